// The lobby of the trial and its seasons: ranking, rewards, and a word when one ends or begins.
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/loading/LoadingPanel.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_rank_stage.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/ranks/RankMenuUICtrl.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TTOBSeasonScreens.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "net/send/Trials.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Lobby = TheTrialOfBraveScreen;
using UIBus = MessageDispatcher<UIMsg>;

namespace {

// The season's id is added to each tag, so every season has its own sign: season 7 is remembered
// as "CurrentSeasonShowTag.TTOB7".
constexpr const char *LastSeasonShowTag = "LastSeasonShowTag.TTOB", *CurrentSeasonShowTag = "CurrentSeasonShowTag.TTOB";

// Whatever text is stored counts as seen; the methods here save "1".
bool IsSeen(const std::string& key) { return !Store()->GetSignStrValue(key).empty(); }

std::string SignOf(const Proto::CS::TTOBSeasonInfoRes& season) {
  return CurrentSeasonShowTag + std::to_string(season.seasonid());
}

// Needs the role's base data to have arrived. The result can be null, which callers check.
Ptr<Data::RankStage> OwnStage() {
  const auto& role = *Store()->RoleBaseInfo;
  return DataManager::Instance()->GetRankStageByLevel(role.level(), role.top_level());
}

}  // namespace

// Pages that open by themselves would lie over the end of the loading screen.
Routine Lobby::Greet() {
  // Season news that arrives during loading is held back by this flag in TellOfSeason. The call at
  // the end of Greet makes up for it.
  readsRules_ = true;  // the season waits, too
  while (LoadingPanel::IsLoading) AWAIT(NextFrame());
  if (IsClosed()) co_return;  // he is off already: they would lie over his fight
  readsRules_ = false;
  FristShowRule();
  ShowLastSeasonTip();
  TellOfSeason();
}

void Lobby::FristShowRule() {
  if (!IsSeen(fristShowRuleSign)) OnClickShowRule(nullptr);
  CClientSendMessage::SaveRoleSignStrValue(fristShowRuleSign, "1");
}

void Lobby::ShowLastSeasonTip() {
  auto season = Store()->ttobLastSeasonInfoRes;
  if (!season || season->rankstage_id() == 0) return;  // there was none
  const std::string key = LastSeasonShowTag + std::to_string(season->seasonid());
  if (IsSeen(key)) return;
  // Remembered so that TellOfSeason can tell whether this page is still open and wait for it.
  TTOBSeasonEndScreen::shown = GameUIRoots::Open<TTOBSeasonEndScreen>();
  CClientSendMessage::SaveRoleSignStrValue(key, "1");
}

void Lobby::OnMsg_TTOBSeasonInfo() {
  auto store = Store();
  ShowRewardsLeft();
  // The rewards left are shown even when no season is open, but neither a ranking is asked for nor
  // a new season announced.
  if (!store->ttobSeasonOpen) return Tip("uiTip_SeasonNoOpen");
  if (GameUIRoots::Get<RankDetailPanelScreen>()) return;  // which asks for itself
  const int32 season = store->ttobSeasonInfoRes->seasonid();
  if (auto stage = OwnStage()) CClientSendMessage::SendTheTrialOfBraveRankInfoReq(season, stage->id());
  TellOfSeason();
}

// Tells of a new season one page after the other: first the rules, then how the last season went.
void Lobby::TellOfSeason() {
  auto season = Store()->ttobSeasonInfoRes;
  // Can be called repeatedly: a season already announced, or one that isn't open, goes no further.
  if (readsRules_ || !season || !Store()->ttobSeasonOpen || IsSeen(SignOf(*season))) return;
  if (auto& last = TTOBSeasonEndScreen::shown; !last || last->IsClosed()) return OnMsg_TTOBSeasonStart();
  // The info can arrive again while the end page is still open. Removing the listener first keeps
  // it to one, so the start page won't open twice.
  UIBus::RemoveListener(UIMsg::TTOBSeasonStartOpenUI);
  Listen(UIMsg::TTOBSeasonStartOpenUI, On<&Lobby::OnMsg_TTOBSeasonStart>(this));
}

void Lobby::OnMsg_TTOBSeasonStart() {
  UIBus::RemoveListener(UIMsg::TTOBSeasonStartOpenUI);
  GameUIRoots::Open<TTOBSeasonStartScreen>();
  // Saved as soon as the page opens, so the next season info doesn't bring it up again. The season
  // info must exist here, which TellOfSeason has checked.
  CClientSendMessage::SaveRoleSignStrValue(SignOf(*Store()->ttobSeasonInfoRes), "1");
}

// An answer about another stage was asked for by the ranking.
void Lobby::RefreshDragArea() {
  auto store = Store();
  auto stage = OwnStage();
  if (!stage || stage->id() != TTOBManager::Instance()->RankStage) return;
  const auto& ranks = *store->ttobRankListRes;
  // A rank of -1 means that the player isn't in the ranking, and words take the place of the
  // number.
  control->rankindex->SetText(
      GetUIText("uiTheTrialOfBraveScreen_lbRankIndex") + "[F7E5BE]" +
      (ranks.user_rank() == -1 ? GetUIText("uiTheTrialOfBraveScreen_NoInRank") : std::to_string(ranks.user_rank())));
  control->rankindexscore->SetText(GetUIText("uiTheTrialOfBraveScreen_lbHostScore") +
                                   std::to_string(ranks.host_score()));
  // Cleared before the test for rewards, so a rank that earns nothing doesn't keep showing those
  // of an earlier answer.
  TransformExtension::DestroyImmediateAllChild(control->diffawardGrid->object);
  auto list = control->diffawardGrid->object->GetAbove<ScrollView>();
  const auto rewards = store->GetRewardByrank(ranks.user_rank());
  if (rewards.empty()) return;
  for (auto& reward : rewards)
    ItemShowCompent::CopyItemShowCompent(reward->itemid(), reward->itemcount(), control->diffawardGrid->object, list)
        ->SetIconScale(0.7f);
  control->diffawardGrid->Reposition();
}

void Lobby::OnClickRank() {
  Click();
  auto season = Store()->ttobSeasonInfoRes;
  const int64 now = ProxyUser::Instance()->ServerTime();
  // The start belongs to the season, the end doesn't: from 100 to 200, a click at 100 opens the
  // ranking and one at 200 is refused. An end time of 0 skips both checks. After a refusal the
  // season info is asked for again, so a later click can judge by newer data.
  if (!season || (season->end_time() != 0 && (now < season->start_time() || now >= season->end_time()))) {
    Tip("uiTip_SeasonNoOpen");
    return CClientSendMessage::SendTheTrialOfBraveSeasonInfoReq(AppGlobal::GetChannelId());
  }
  RankDetailPanelScreen::OpenRank(RankType::BossRush, -1);
}
