/*
 * Declares the screen that lists a trial's rewards and the row for one layer, which fills itself
 * from its table row.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class ButtonAndTxt;
class Grid;
class Label;
class TheTrialOfBraveRewardControl;

// What a layer gives.
class TheTrialOfBraveRewardItem final : public Component {
 public:
  Handle<Label> lbLayer;
  Handle<Grid> rewardGrid;
  void UpdateReward(const Data::WarriorTrial& row);
  void Fields(FieldList& f) override;
};

// The layers of each difficulty of the trial.
class TheTrialOfBraveRewardScreen final : public Screen<TheTrialOfBraveRewardControl> {
 public:
  void OnLoadSuccess() override;
  void InitScreen();
  void InitReward(int32 diff);

 private:
  void OnClickDiff(Handle<SceneObject> button);
  void OnScrollBar();
  void ScrollTo(Handle<ButtonAndTxt> button);
  // In order of difficulty: index 0 is difficulty 1.
  std::vector<Handle<ButtonAndTxt>> btnDiffs;
  // Kept for reuse; those beyond the current difficulty's layers are hidden.
  std::vector<Handle<TheTrialOfBraveRewardItem>> rewardItems;
};
