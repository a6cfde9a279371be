/*
 * Queues reported events in memory and drops the oldest beyond 1000.
 */
#include "engine/platform/Analytics.h"

void Analytics::Track(std::string name, Map<std::string, Boxed> properties) {
  events.push_back({std::move(name), std::move(properties)});
  if (events.size() > 1000) events.pop_front();
}
