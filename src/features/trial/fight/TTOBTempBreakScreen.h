#pragma once
#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class TTOBTempBreakControl;

// The player breaks a trial off: how things stand, and what has been picked up so far.
class TTOBTempBreakScreen final : public Screen<TTOBTempBreakControl> {
 public:
  void OnLoadSuccess() override;
  void Refresh();
  void RefreshReward();
  void InitImage(const Proto::CS::OtherRoleInfoRes& info);

 private:
  // Or the layer's time would run out. Whoever still fights beside him is on his way home.
  Held<PauseBattle> fight_{true};
  Held<StopTime> time_{true};
  void OnClickBackToCity(Handle<SceneObject> button);
};
