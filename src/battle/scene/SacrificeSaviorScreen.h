#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class SacrificeSaviorContral;

// What becomes of a beaten soul: sacrificed or saved. The server gives the reward.
class SacrificeSaviorScreen final : public Screen<SacrificeSaviorContral> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void EnableJoystick(bool) override {}

 private:
  void ShowHelpOnce();
  void ShowCampBonus();
  void AutiFight();
  void Choose(int32 choice);
  bool hasKeys_ = false;
};
