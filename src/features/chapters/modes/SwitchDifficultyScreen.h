#pragma once
#include "ui/Screen.h"

class SwitchDifficultyScreenControl;

// How hard the whole world is for the role. Higher ones open with his top level and drop better equipment.
class SwitchDifficultyScreen final : public Screen<SwitchDifficultyScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  static constexpr int32 minDiff = 1, maxDiff = 6;
  void initDiffModeList();
  void selectDiffMode(int32 mode, bool force);
  void onSelectDiffMode(int32 mode) { selectDiffMode(mode, false); }
  void ShowDetails(int32 mode);
  void onClickSwitch();
  int32 selectDifficulty = 1;
  bool canSwitch = true;
};
