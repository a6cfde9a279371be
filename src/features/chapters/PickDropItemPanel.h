#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// The drops of a level, for the player to pick.
class PickDropItemPanel final : public ScreenBase {
 public:
  void Show(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
  void PickAllItem() { NOT_SHOWN; }
  void HideEff(bool show) { NOT_SHOWN; }
};
