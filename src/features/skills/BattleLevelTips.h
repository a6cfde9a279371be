#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// What the strength of a role is made of.
class BattleLevelTips final : public Component {
 public:
  void Init() { NOT_SHOWN; }        // texts and buttons, once
  void UpdateInfo() { NOT_SHOWN; }  // of the own role
  void UpdateInfo(Shared<Proto::CS::OtherRoleInfoRes> role) { NOT_SHOWN; }
};
