#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

enum class XoqTriggerActionType : int32;

// Hands what arrives on a channel of the level's event bus to the part of the level that stands on the same object,
// while that object is active.
class XoqTriggerReciever final : public Component {
 public:
  std::string eventName;  // channel; settled before the end of the frame in which it is made

  void OnEnable() override;
  void OnDestroy() override;

 private:
  Routine Register();
  void _EventHandler(XoqTriggerActionType action, const std::vector<std::string>& args);
  bool isRegistered_ = false;
};
