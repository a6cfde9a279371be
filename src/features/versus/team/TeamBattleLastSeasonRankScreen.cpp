/*
 * Shows how the last season ended: its period, the best three of a ranking, the player's own place
 * and the reward for it. Two tabs switch between rankings, and their number is the key under which
 * the store's season record keeps each one. The record has to be in the store before the screen
 * loads, since it is dereferenced at once. Closing leads on to the screen of the new season.
 */
#include "features/versus/team/TeamBattleLastSeasonRankScreen.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "core/ex/Pairs.h"
#include "cs/cs_team_battle.pb.h"
#include "data/Language.h"
#include "features/friends/HeadIconInfo.h"
#include "features/items/ItemShowCompent.h"
#include "features/versus/team/TeamBattleSeasonControls.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "ui/GameUIRoots.h"

class TeamBattleNewSeasonScreen;

void TeamBattleLastSeasonRankScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& info = *Store()->TeamBattleLastSeasonInfo;
  BindClick(control->btnMask, On<&TeamBattleLastSeasonRankScreen::OnClickClose>(this));
  BindClick(control->btnClose, On<&TeamBattleLastSeasonRankScreen::OnClickClose>(this));
  // The template only serves for copies, so it must not appear as a row itself.
  Show(control->rankItemTemplate, false);
  InitTabButton();
  control->lbSeasonTime->SetText(ServerPeriod(info.start_time(), info.end_time()));
  ShowMyRoleInfo();
}

void TeamBattleLastSeasonRankScreen::InitTabButton() {
  Show(control->tabButtonTemplate, false);
  // The order of the captions matters: the first gets stage 1 and the second stage 2, and these
  // are the keys searched for in RefreshRankInfo.
  for (int32 stage = 1; auto* caption : {"uiRank_teamBtatleTotalRushBtn", "uiRank_teamBtatleGuildRushBtn"}) {
    auto tab = AddChild(control->tabGrid->object, control->tabButtonTemplate);
    tab->object->name = std::to_string(stage);
    tab->object->FindBelow("Text")->Get<Label>()->SetText(GetUIText(caption));
    // stage is captured by value, since the loop goes on to change it.
    tab->BindClick({this, [this, stage](auto) {
                      SoundManager::PlayUISound(UISoundID::BtnBack);
                      RefreshRankInfo(stage);
                    }});
    // The first tab is switched on only after its handler is bound, as nothing else in loading
    // fills the ranking. The increment comes after the comparison, so stage 1 is the one chosen.
    if (stage++ == 1) tab->SetValue(true);
  }
  control->tabGrid->Reposition();
}

void TeamBattleLastSeasonRankScreen::ShowMyRoleInfo() {
  HeadIconInfo::SetSelfHeadshotIcon(control->spHeadshot);
  HeadIconInfo::SetSelfHeadframesIconWithLv(control->spHeadframe, control->spLvFrame);
  control->lbLevel->SetText(Store()->GetLevelShow());
  control->lbName->SetText(CommonUtil::Typed(Store()->RoleBaseInfo->name()));
}

// A ranking that the server hasn't told leaves the other.
void TeamBattleLastSeasonRankScreen::RefreshRankInfo(int32 stage) {
  auto& rankings = Store()->TeamBattleLastSeasonInfo->rank_info();
  auto found = std::ranges::find_if(rankings, [&](auto& entry) { return entry.key() == stage; });
  // Returns before anything is changed, so list, place and rewards still belong together.
  if (found == rankings.end()) return;
  auto& ranking = found->value();

  constexpr int kBest = 3;
  std::vector<RankEntry> best;
  // Fewer than three entries are fine: with two in the ranking, two rows are filled.
  for (int i = 0; i < std::min(kBest, ranking.rank_list_size()); i++) best.emplace_back(ranking.rank_list(i));
  rankList.Fill(control->rankGrid, control->rankItemTemplate, best,
                [](auto& row, const RankEntry& entry) { row->Init(entry, nullptr); });
  // Places count from 1; anything lower means that the player isn't ranked.
  control->lbMyRank->SetText(ranking.user_rank() < 1 ? GetUIText("uiRank_lbNoInRank")
                                                     : std::to_string(ranking.user_rank()));

  std::vector<ItemShowVo> rewards;
  // The rewards come as one text, which is split at ',' and ':' into pairs of item and count.
  for (auto& [item, count] : Ex::PairsOf(ranking.reward_list(), ',', ':')) rewards.push_back({item, count});
  for (auto& icon : ItemShowCompent::ShowItemsGain(control->rewardGrid, rewards, 0.86f)) Show(icon->lbItemName, true);
}

// Both the button and the mask around the window end here, so the new season's screen follows
// either way.
void TeamBattleLastSeasonRankScreen::OnClickClose() {
  GoBack();
  GameUIRoots::Open<TeamBattleNewSeasonScreen>();
}

SCREEN(TeamBattleLastSeasonRankScreen);
