#pragma once
#include "core/MessageDispatcher.h"
#include "ui/Screen.h"

class PopDialogProBarControl;
enum class UIMsg : int32;

// How far the download of the rest of the game is, and what there is to see meanwhile.
class PopDialogProBarScreen final : public Screen<PopDialogProBarControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void ShowGoReLoginBtn(bool hideGoBgBack);

 private:
  void refreshProgress();
  void RefreshAgain();
  void OnClickStop();
  void OnClickStart();
  void OnClickFastLoad();
  void OnClickReward();
  void OnChessLotteryInfo();
  void OnClickIntroduction(int32 index);

  int32 curShowIndex = 0;  // the introduction that is shown
};
