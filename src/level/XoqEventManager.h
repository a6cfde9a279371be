#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "core/Singletons.h"

enum class XoqTriggerActionType : int32;

// The event bus of a level: channels by name. A message reaches whoever listens to its channel now.
class XoqEventManager final : public MonoSingleton<XoqEventManager> {
 public:
  using XoqEventHandler = Action<XoqTriggerActionType, const std::vector<std::string>&>;

  void RegisterEvent(const std::string& channel, XoqEventHandler handler);  // twice: it is called twice
  void RemoveEvent(const std::string& channel, const XoqEventHandler& handler);
  void SendEvent(const std::string& channel, XoqTriggerActionType action, const std::vector<std::string>& params);
  void Clear() { channels_.clear(); }

 private:
  std::unordered_map<std::string, Event<XoqTriggerActionType, const std::vector<std::string>&>> channels_;
};
