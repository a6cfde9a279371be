#pragma once
#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class TTOBTempBreakControl;

// The player breaks a trial off: how things stand, and what has been picked up so far.
class TTOBTempBreakScreen final : public Screen<TTOBTempBreakControl> {
 public:
  TTOBTempBreakScreen();
  void OnLoadSuccess() override;
  void Refresh();
  void RefreshReward();
  void InitImage(const Proto::CS::OtherRoleInfoRes& info);

 private:
  Held<PauseBattle> battle_;
  Held<StopTime> time_;  // or the layer's would run out
  void OnClickBackToCity(Handle<SceneObject> button);
};
