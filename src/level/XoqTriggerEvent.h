#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "level/XoqTriggerActionType.h"

// Sends an action over the level's event bus when something happens to its object.
class XoqTriggerEvent final : public Component {
 public:
  std::string eventName;  // channel
  XoqTriggerEventType triggerOn = XoqTriggerEventType::Start;
  XoqTriggerActionType action{};
  int32 count = 1;  // times left; below 0 without end
  float delay = 0;  // s
  std::vector<std::string> actionParams;
};
