#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

class Drop;

// The drops of a level, for the player to pick.
class PickDropItemPanel final : public ScreenBase {
 public:
  void Show(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
  bool isGetDis = false;                               // drops have come: those near the hero are looked for
  void TTOBPickItem(Handle<Drop> drop) { NOT_BUILT; }  // of a trial
  void PickAllItem() { NOT_SHOWN; }
  void HideEff(bool show) { NOT_SHOWN; }
};
