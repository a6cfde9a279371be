/*
 * Shows how far a download has come, lets the player start, pause or speed it up, and offers
 * introductions and a reward meanwhile. The state lives in ProxyUser: the buttons change it there,
 * and refreshProgress reads it back into the labels and the slider. A repeating timer does the
 * same while the download isn't paused. OnLoadSuccess must have run before the buttons do
 * anything.
 */
#include "account/PopDialogProBarScreen.h"

#include "account/PopDialogProBarControl.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/lotteries/ChessLotteryInfoManager.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "net/send/Lotteries.h"
#include "story/MoviePlayScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class ChessLotteryScreen;

// ---- How far it is

void PopDialogProBarScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->goBgBack, On<&PopDialogProBarScreen::GoBack>(this));
  BindClick(control->btnStart, On<&PopDialogProBarScreen::OnClickStart>(this));
  BindClick(control->btnStop, On<&PopDialogProBarScreen::OnClickStop>(this));
  BindClick(control->btnReward, On<&PopDialogProBarScreen::OnClickReward>(this));
  BindClick(control->btnFastLoad, On<&PopDialogProBarScreen::OnClickFastLoad>(this));
  // Stays hidden until ShowGoReLoginBtn gives it a handler.
  Show(control->btnBack, false);
  // Fills the labels at once, since the first tick of the timer comes only after 1.1 s.
  refreshProgress();
  control->InvokeRepeating(On<&PopDialogProBarScreen::RefreshAgain>(this), 1.1f, 1.1f);  // hidden as well
  // Each handler captures its own i by value, so a click still knows its position after the loop
  // has ended.
  for (size_t i = 0; i < control->btnIntroduceList.size(); i++)
    BindClick(control->btnIntroduceList[i]->btnSelect,
              {this, [this, i] { OnClickIntroduction(static_cast<int32>(i)); }});
}

void PopDialogProBarScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  SetTxt(control->lbTitle, GetUIText("UIPopProBar_Title"));
  SetTxt(control->lbContext, GetUIText("uiDownloadResourcesTip_2"));
}

void PopDialogProBarScreen::refreshProgress() {
  auto user = ProxyUser::Instance();
  const int32 flag = user->SmallPackageDownloadingFlag;
  SetTxt(control->lbProgress, user->GetSmallPackageDownloadProgressDes());
  // The slider gets the whole percent divided by 100, so 45 becomes 0.45.
  control->sdProgressBar->SetValue(user->GetSmallPackageDownloadPercentFloat());
  // A finished download wins over the flag, whatever that is. Otherwise 1 reads as downloading and
  // 2 as paused, while 0, before the player has started it, has no text.
  const char* state = user->isSmallPackageDownloadEnd() ? "UIPopProBar_Finsh"
                      : flag == 1                       ? "UIPopProBar_Downloading"
                      : flag == 2                       ? "UIPopProBar_IsPush"
                                                        : "";
  SetTxt(control->lbState, *state ? GetUIText(state) : "");
}

// A paused download rests until a button wakes it.
void PopDialogProBarScreen::RefreshAgain() {
  if (ProxyUser::Instance()->SmallPackageDownloadingFlag != 2) refreshProgress();
}

// ---- Buttons

void PopDialogProBarScreen::OnClickStop() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Console::Info("The download is paused");
  // Comes before the refresh, which shows the state that this call leaves behind.
  ProxyUser::Instance()->closeSmallPackageDownload();
  refreshProgress();
}
void PopDialogProBarScreen::OnClickStart() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Console::Info("The download goes on");
  ProxyUser::Instance()->openSmallPackageDownload();
  refreshProgress();
}
void PopDialogProBarScreen::OnClickFastLoad() {
  Click();
  Console::Info("The download goes on at full speed");
  ProxyUser::Instance()->startFastDownload();
}

void PopDialogProBarScreen::OnClickReward() {
  Click();
  // Without a login nothing is sent, and the player gets a tip instead.
  if (!AppGlobal::HaveAccountLogin()) return Tip("PushTipBeforeLogin");
  CClientSendMessage::SendChessLotteryInfoReq(On<&PopDialogProBarScreen::OnChessLotteryInfo>(this));
}
void PopDialogProBarScreen::OnChessLotteryInfo() {
  if (Store()->EventInfoManager()->ChessLotteryInfoManager()->IsInActive())
    GameUIRoots::Open<ChessLotteryScreen>();
  else
    Tip("uiEventNotOpen");
}

// Hiding goBgBack also takes away the click that leads to GoBack, so btnBack then remains for
// leaving.
void PopDialogProBarScreen::ShowGoReLoginBtn(bool hideGoBgBack) {
  BindClick(control->btnBack, [](auto) { GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin); });
  if (hideGoBgBack) Show(control->goBgBack, false);
  Show(control->btnBack, true);
}

// ---- Introductions

void PopDialogProBarScreen::OnClickIntroduction(int32 index) {
  auto& items = control->btnIntroduceList;
  auto& item = *items[static_cast<size_t>(index)];
  // A movie leaves curShowIndex and the marks alone, so the text or gift chosen before stays
  // selected.
  if (item.ShowType == IntroduceType::MovieType) {
    MoviePlayScreen::PlayMoive("Movie/" + item.movieName + ".mp4", 0, nullptr);
  } else {
    const bool isText = item.ShowType == IntroduceType::TextType;
    if (isText) SetTxt(control->lbIntroduce, GetUIText(item.ShowInfo));
    Show(control->goText, isText);
    Show(control->goRewardPag, !isText);
    // The old mark goes off before the new one comes on. When the shown item is clicked again both
    // lines touch the same object, and the reverse order would leave it unmarked.
    Show(items[static_cast<size_t>(curShowIndex)]->goSelect, false);
    Show(item.goSelect, true);
    curShowIndex = index;
  }
  Click();
}

// ---- End

void PopDialogProBarScreen::OnClose() {
  SoundManager::ResetSettingVolume();
  ScreenBase::OnClose();
}
SCREEN(PopDialogProBarScreen);
