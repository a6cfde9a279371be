/*
 * Shows the outcome of an offline god battle and offers the ways on from it. A win plays a banner
 * and then opens the rewards, a defeat shows the failure part at once. A quick run that was won is
 * also sent to the ranking, whose answer arrives on its own and fills the rank line independently
 * of the banner. To play again, the current season is fetched first, because the level may no
 * longer belong to it.
 */
#include "features/challenges/gods/offline/ChallengeGodOfflineResultScreen.h"

#include <algorithm>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_cog_offline.pb.h"
#include "data/Language.h"
#include "features/challenges/gods/ChallengeGodResultControl.h"
#include "features/items/RoleLevelUpScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class PickDropItemPanel;

static bool IsQuick() { return Store()->COGMode == COG_MODE::QUICK; }

void ChallengeGodOfflineResultScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  // All parts start hidden, since the methods below only reveal what their case needs.
  for (auto& part : {c.successResultControl->object, c.failedResultControl->object, c.rewardPanel->object, c.HurtDetail,
                     c.rankRoot, c.goNetWaitingMask})
    Show(part, false);
  Show(c.rewardPanel->treasureObj, false);
  BindClick(c.HurtDetailClosebtn, {this, [this] { Show(control->HurtDetail, false); }});
  // This comes after the hiding above, because UploadRecord may already write to the rank line.
  if (IsQuick()) UploadRecord();
  auto reward = Store()->COGOfflineResultReward;
  // Without a stored result the battle counts as lost.
  NotifyLeaveResult(reward && reward->is_win());
}

void ChallengeGodOfflineResultScreen::InitLanguage() { control->lbRecord->SetText(GetUIText("uiCOGRankUp")); }

void ChallengeGodOfflineResultScreen::NotifyLeaveResult(bool isSuccess) {
  if (isSuccess)
    StartRoutine(Banner());
  else
    ShowLoss();
}

Routine ChallengeGodOfflineResultScreen::Banner() {
  auto reward = Store()->COGOfflineResultReward;
  // Read before the wait, so the level-up screen gets the experience of this battle even if the
  // store changes in the meantime.
  const int32 experience = reward ? reward->exp() : 0;
  Show(control->successResultControl, true);
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
  SoundManager::PlayUISound(UISoundID::InstanceSuccessed);
  AWAIT(Seconds(2));
  Show(control->successResultControl, false);
  // Ends the SUCCESS pose into which the battle screen has put the hero.
  AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Instance_Success_Finish, 0);
  RoleLevelUpScreen::ShowAfterFight(mPanelRoot, experience);
  control->rewardPanel->Show(true, false);
  // The damage table belongs to battles with helpers; a quick run leaves it hidden.
  if (!IsQuick()) ShowDamage();
}

void ChallengeGodOfflineResultScreen::ShowLoss() {
  GameUIRoots::Close<PickDropItemPanel>();
  Show(control->failedResultControl, true);
  control->curPower->SetText(std::to_string(Store()->GetRoleEnergyCurrent()));
  BattleSceneManager::Instance()->OnLevelEnd();
  control->rewardPanel->Show(false, false);
}

void ChallengeGodOfflineResultScreen::ShowDamage() {
  Show(control->HurtDetail, true);
  int32 total = AppGlobal::m_MainPlayer->roleInfo->RealTotalHurt;
  BattleLogicManager::Instance()->ShowHurtDetail(total, control->hurtDetailItems);
}

// ---- The ranking

void ChallengeGodOfflineResultScreen::ShowRank(const std::string& rank, bool isShown) {
  control->lbNewRank->SetText(rank);
  Show(control->rankRoot, isShown);
}

void ChallengeGodOfflineResultScreen::UploadRecord() {
  auto reward = Store()->COGOfflineResultReward;
  auto account = ProxyUser::Instance();
  auto season = account->RankSeason;
  // Only a win with a known season can be ranked; otherwise the rank line stays hidden.
  if (!reward || !reward->is_win() || !season) return;
  // The season held by the account must be the one the quick ranking info speaks of. If they
  // differ, no time is sent, and the player is told of the new season.
  if (!AppGlobal::COGQuickRankInfo || season->RankId != AppGlobal::COGQuickRankInfo->RankId) {
    ShowRank("", false);
    return Tip("uiCOGQuickSeasonNew");
  }
  const int32 level = Store()->COGCurrentInstanceId;
  auto ranking = account->GetRankLst(season->RankId, level);
  // The player's record as it was before this run, or null if there is none. Both answers below
  // hold on to it, so it is still there when they come.
  auto before = ranking ? ranking->SelfRecord : nullptr;
  // The time goes out under the season's index and the level; success leads to OnRecord, failure
  // to the tip below.
  account->ReqUpdateRecord(ExRankId::RankIndex(*season), level, reward->pass_time(),
                           {this, [this, before](const std::string& json) { OnRecord(before, json); }},
                           {this, [this, before] {
                              ShowRank("", before && before->RankIndex > 0);
                              control->lbRecord->SetText("");
                              if (before) Tip("uiCOGUpdateQuickRecordFailed");
                            }});
}

void ChallengeGodOfflineResultScreen::OnRecord(Shared<RecordInfo> before, const std::string& json) {
  auto reply = FromJson<RecUpdateRecord>(json);
  // An answer that can't be read or has no record of the player changes nothing on the screen.
  if (!reply || !reply->SelfRecord) return;
  auto& now = *reply->SelfRecord;
  ShowRank(std::to_string(now.RankIndex), true);
  // With no earlier record there is nothing to compare, so the rank and the text set by
  // InitLanguage simply stay.
  if (!before) return;
  // A smaller number is the better rank, and one below 1 means that there was none. From 12 to 8
  // is a rise, from 8 to 8 isn't.
  if (before->RankIndex < 1 || now.RankIndex < before->RankIndex) {
    // The rank is copied into the action, because the reply is gone when the tip appears 2 s
    // later.
    AppGlobal::mGameRunner->DelayInvoke(2,
                                        [rank = now.RankIndex] { Tip("PushTipRankUpgrade", {std::to_string(rank)}); });
    // The earlier record is brought up to date in place, so whoever shares it sees the new rank as
    // well.
    before->RankIndex = now.RankIndex;
    before->PassTime = now.PassTime;
  } else {
    // Without a rise the rank is still shown, but not the text about it. The shorter time is kept:
    // of 60500 before and 61000 now, 60500 stays.
    control->lbRecord->SetText("");
    before->PassTime = std::min(before->PassTime, now.PassTime);
  }
}

// ---- Ways on

void ChallengeGodOfflineResultScreen::OnClickedAgain() {
  // The run isn't repeated right away: OnSeason decides once the season has come, and a failed
  // request only gives a tip.
  CClientSendMessage::SendCOGOffRankSeasonReq(AppGlobal::RankTypeQuickCOG,
                                              On<&ChallengeGodOfflineResultScreen::OnSeason>(this),
                                              {this, [] { Tip("uiCOGQuickModeNotOpen"); }});
}

void ChallengeGodOfflineResultScreen::OnSeason(const std::string& json) {
  auto season = FromJson<RecRankSeason>(json);
  if (!season) return Tip("uiCOGQuickModeNotOpen");
  // Stored before the level is checked, so the account knows the new season even if this level
  // can't be played again. UploadRecord compares against it after the next run.
  ProxyUser::Instance()->RankSeason = season;  // maybe a new one
  CClientSendMessage::SendCOGOffRankRewardReq(ExRankId::RankType(*season), ExRankId::RankIndex(*season));
  // A season has its own set of levels; if this one isn't among them, the result screen stays
  // open.
  if (!Has(season->ActiveLvIdArr, Store()->COGCurrentInstanceId)) return Tip("uiCOGQuickSeasonNew");
  // The screen closes only when again() reports success, so after a refusal the player can still
  // choose to leave.
  if (Store()->again()) GameUIRoots::CloseUIPostAction(On<&ChallengeGodOfflineResultScreen::OnClose>(this));
}

void ChallengeGodOfflineResultScreen::OnClickedConfirm() {
  // The closing is handed over first, then the way back to the city begins.
  GameUIRoots::CloseUIPostAction(On<&ChallengeGodOfflineResultScreen::OnClose>(this));
  GameAppStateManager::GoToCity();
}

SCREEN(ChallengeGodOfflineResultScreen);
