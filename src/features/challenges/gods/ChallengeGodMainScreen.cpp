/*
 * Runs quick matching for the challenge on the battle server. A tap on a level's card leads to
 * EnterQuickMatch, which checks, asks the server and puts the matching state under way; the
 * server's notifications then end it or lead into the battle. The state itself is kept by the
 * matching member, which works on the loading cover.
 */
#include "features/challenges/gods/ChallengeGodMainScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppState.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/Language.h"
#include "features/challenges/gods/ChallengeGodInstanceList.h"
#include "features/challenges/gods/ChallengeGodScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "ui/SmallWords.h"

void ChallengeGodMainScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBack, On<&ChallengeGodMainScreen::OnClose>(this));
  instanceList = control->Add<ChallengeGodInstanceList>();
  // The list stores the chosen level and then calls EnterQuickMatch, so one tap both chooses and
  // starts.
  instanceList->Init(On<&ChallengeGodMainScreen::EnterQuickMatch>(this));
  matching.Init(control->goLoading->object);
  CClientSendMessage::SendCOGGetInfo();
  CClientSendMessage::SendCOGGetEverInvitedReq();
}

void ChallengeGodMainScreen::InitLanguage() { control->lbBattleCancel->SetText(GetUIText("UIPopDialogCancel")); }

void ChallengeGodMainScreen::UpdateSurpplusNumber() { GodRules::ShowEntries(control->lbSurplusTime); }

bool ChallengeGodMainScreen::EnterQuickMatch() {
  SoundManager::PlayUISound(UISoundID::Matching);
  // The order matters: a tap during a running match ends here before the other checks can speak
  // up. The level comes last, as its check may tell the player why not.
  if (IsMatching() || !GodRules::MayStart(AppGlobal::CanCOG()) || !instanceList->IsCurrentInstanceCanEnter())
    return false;
  CClientSendMessage::SendCOGQuickMatch(Store()->COGCurrentInstanceId);
  matching.Begin(On<&ChallengeGodMainScreen::cancelCOGMatch>(this));
  return true;
}

// The server is told first; the state is then closed by EndLater, while a failure or a kick uses
// End.
void ChallengeGodMainScreen::cancelCOGMatch() {
  CClientSendMessage::SendCOGCancelQuickMatch(Store()->COGCurrentInstanceId);
  matching.EndLater(this);
}

void ChallengeGodMainScreen::NotifyQuickMatchResult(bool isSuccess) {
  // Success changes nothing yet: the cover stays until the battle is entered or a later notice
  // ends the matching.
  if (isSuccess) return;
  Tip("ECCOGFastMatchingFail");
  matching.End();
}

void ChallengeGodMainScreen::NotifyEnterBattleTrap() { matching.EnterBattle(this, GameAppState::BattleCOG); }

void ChallengeGodMainScreen::NotifyBeKicked() {
  matching.End();
  Tip("ECCOGYouAreKick");
}

SCREEN(ChallengeGodMainScreen);
