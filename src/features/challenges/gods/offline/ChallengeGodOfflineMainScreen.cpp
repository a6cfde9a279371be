/*
 * Lets the player choose an offline level and wait for the match to be made. Loading asks the
 * server for the entry count, which is shown when NotifyGetInfo comes. The level list calls
 * EnterQuickMatch, which raises the matching flag and the overlay; a cancel by the player, a
 * cancel from outside or the start of the battle lowers the flag again.
 */
#include "features/challenges/gods/offline/ChallengeGodOfflineMainScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/Language.h"
#include "features/challenges/gods/ChallengeGodInstanceList.h"
#include "features/challenges/gods/ChallengeGodLoadingTips.h"
#include "features/challenges/gods/ChallengeGodScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"

void ChallengeGodOfflineMainScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBack, On<&ChallengeGodOfflineMainScreen::OnClose>(this));
  instanceList = control->Add<ChallengeGodOfflineInstanceList>();
  instanceList->Init(On<&ChallengeGodOfflineMainScreen::EnterQuickMatch>(this));
  loadingTips = control->goLoading->Add<ChallengeGodOfflineLoadingTips>();
  Show(control->goLoading, false);
  CClientSendMessage::SendCOGGetInfo();
}

void ChallengeGodOfflineMainScreen::InitLanguage() { control->lbBattleCancel->SetText(GetUIText("UIPopDialogCancel")); }

void ChallengeGodOfflineMainScreen::NotifyGetInfo() { GodRules::ShowEntries(control->lbSurplusTime); }

bool ChallengeGodOfflineMainScreen::EnterQuickMatch() {
  SoundManager::PlayUISound(UISoundID::Matching);
  // The order matters: a second click during a search ends here without a tip, and the level is
  // checked only after MayStart has agreed.
  if (isMatching || !GodRules::MayStart(AppGlobal::CanCOGOffline()) || !instanceList->IsCurrentInstanceCanEnter())
    return false;
  isMatching = true;
  // Runs when the player gives up: the flag falls at once, without waiting for an answer, and the
  // server is told which level is meant.
  loadingTips->Show({this, [this] {
                       isMatching = false;
                       CClientSendMessage::SendCOGOfflineCancelQuickMatch(Store()->COGCurrentInstanceId);
                     }});
  return true;
}

void ChallengeGodOfflineMainScreen::OnReceivedTeamMatchCanceled() {
  loadingTips->Hide();
  isMatching = false;
}

void ChallengeGodOfflineMainScreen::NotifyEnterBattleTrap() {
  // The search is over here as well, so the overlay and the flag are cleared the same way as after
  // a cancel, before the state changes and the screen closes.
  OnReceivedTeamMatchCanceled();
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattleCOGOffline, 0.01f);
  OnClose();
}

SCREEN(ChallengeGodOfflineMainScreen);
