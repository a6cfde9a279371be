#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

enum class XoqTriggerActionType : int32;

// The event bus of a level: channels by name.
class XoqEventManager final : public MonoSingleton<XoqEventManager> {
 public:
  void SendEvent(const std::string& channel, XoqTriggerActionType action, const std::vector<std::string>& params) {
    NOT_BUILT;
  }
};
