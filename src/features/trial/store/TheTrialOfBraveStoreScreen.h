#pragma once
#include <vector>

#include "ui/Screen.h"

class TheTrialOfBraveStoreBuffItem;
class TheTrialOfBraveStoreControl;

// What can be bought and sold between the layers of a trial: buffs for the run, and services.
class TheTrialOfBraveStoreScreen final : public Screen<TheTrialOfBraveStoreControl> {
 public:
  void UpdateStore();
  void PushAction();  // keys of its own; nobody uses them yet
  void PopActionBtn();

  void OnLoadSuccess() override;

 private:
  void UpdateServices();
  void UpdateBuffHave();
  std::vector<Handle<TheTrialOfBraveStoreBuffItem>> buffItems;  // on offer
};
