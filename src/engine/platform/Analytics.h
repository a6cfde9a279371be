#pragma once
#include <deque>
#include <string>

#include "lang/Boxed.h"
#include "lang/Map.h"
#include "lang/Statics.h"

// Takes what is reported about the player's doings. Nothing is sent; the latest events can be read.
class Analytics {
 public:
  struct Event {
    std::string name;
    Map<std::string, Boxed> properties;
  };

  static Analytics& Get() { return Global<Analytics>(); }

  void Track(std::string name, Map<std::string, Boxed> properties);

  std::string token, distinctId;
  std::string accountId;     // empty while nobody is logged in
  std::deque<Event> events;  // the last 1000, oldest first
};
