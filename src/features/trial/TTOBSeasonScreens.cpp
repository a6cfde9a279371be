/*
 * Fills the two pages shown around a change of season, one for the season that has ended and one
 * for the present one. Both read their answer straight from the store, so it has to be there
 * before the page loads. The first page shows period, rank, rewards, the best players and the
 * player's own row. Closing it sends the message that asks for the second page, so the order of
 * the two rests on OnClose.
 */
#include "features/trial/TTOBSeasonScreens.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_rank_stage.pb.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "ui/GameUIRoots.h"

// ---- The end of the last one

void TTOBSeasonEndScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->closeBtn, On<&TTOBSeasonEndScreen::GoBack>(this));
  BindClick(control->closeBtn2, On<&TTOBSeasonEndScreen::GoBack>(this));
  RefreshUI();
}

void TTOBSeasonEndScreen::RefreshUI() {
  const auto& season = *Store()->ttobLastSeasonInfoRes;
  // A stage without a row leaves the title as the layout has it.
  if (auto stage = DataManager::Instance()->GetRankStageById(season.rankstage_id()))
    control->tittleLb->SetText(
        GetUIText(stage->if_peakedness() ? "TTOBSeasonEndScreen_LbTopLevel" : "TTOBSeasonEndScreen_LbNormalLevel",
                  {std::to_string(stage->min()), std::to_string(stage->max())}));
  control->timeLb->SetText(ServerPeriod(season.start_time(), season.end_time()));
  // Only a negative rank means that the player isn't in the ranking; 0 would be printed as a
  // number.
  control->rankNumLb->SetText(season.user_rank() < 0 ? GetUIText("uiRank_lbNoInRank")
                                                     : std::to_string(season.user_rank()));
  RefreshMyinfo();

  // Emptied first, so that another refresh doesn't add the rewards a second time. The cells have
  // to be gone at once, or Reposition below would still count them. The cell to copy from must not
  // lie in this grid, or it would go too.
  TransformExtension::DestroyImmediateAllChild(control->awardGrid->object);
  auto list = control->awardGrid->object->GetAbove<ScrollView>();
  for (auto& reward : season.rewards()) {
    auto cell = AddChild(control->awardGrid->object, control->dropItem);
    // A drag that begins on a cell has to move the list around the grid, which is looked up once
    // above the loop.
    cell->object->GetOrAdd<DragScroll>()->scrollView = list;
    cell->object->localScale = Vector3::one * 0.7f;
    cell->InitItem(reward.itemid(), reward.itemcount(), nullptr);
    cell->ShowNameAndNum(true);
    Show(cell->typeLabel, false);
  }
  Show(control->dropItem, false);
  control->awardGrid->Reposition();

  // The rows are fixed by the layout and only shown or hidden: with 3 rows and 2 players the third
  // row is hidden, and players beyond the last row are left out.
  for (size_t i = 0; i < control->rankDetailItems.size(); i++) {
    const bool isThere = static_cast<int>(i) < season.ranklist_size();
    Show(control->rankDetailItems[i], isThere);
    if (!isThere) continue;
    RankEntry entry(season.ranklist(static_cast<int>(i)));
    entry.value.clear();  // only who it is
    control->rankDetailItems[i]->Init(entry, nullptr);
  }
}

void TTOBSeasonEndScreen::RefreshMyinfo() {
  auto store = Store();
  auto own = control->myRankDetailItems;
  HeadIconInfo::SetSelfHeadshotIcon(own->spIcon);
  HeadIconInfo::SetSelfHeadframesIconWithLv(own->spHeadFrame, own->spLvFrame);
  // The id is read at the click, not now. The player's page opens only if the ranking panel is
  // found to hang it on; the sound comes either way.
  BindClick(own->spIcon, {this, [] {
                            if (auto ranks = GameUIRoots::Get<RankDetailPanelScreen>())
                              RoleInfoScreen::ShowOtherRoleInfo(
                                  Store()->RoleBaseInfo->id(), ranks->mPanelRoot,
                                  [] { GameUIRoots::Close<RankDetailPanelScreen>(); }, false);
                            SoundManager::PlayUISound(UISoundID::RankIconClickBtn);
                          }});
  Show(own->lbCombat, false);
  own->lbName->SetText(store->RoleBaseInfo->name());
  SetTxt(own->lbLeve, store->GetLevelShow());
  ShowCamp(store->RoleBaseInfo->camp(), own->spCamp, own->lbName);
}

void TTOBSeasonEndScreen::OnClose() {
  // A second call must not send the message again, or the next page would be asked for twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOBSeasonStartOpenUI, 0);
}

SCREEN(TTOBSeasonEndScreen);

// ---- The beginning of the present one

void TTOBSeasonStartScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->closeBtn, On<&TTOBSeasonStartScreen::GoBack>(this));
  // The second close button is bound in the routine, a second later than the first.
  StartRoutine(ShowLater());
  RefreshUI();
}

Routine TTOBSeasonStartScreen::ShowLater() {
  AWAIT(Seconds(1));
  Show(control->obj, true);
  BindClick(control->closeBtn2, On<&TTOBSeasonStartScreen::GoBack>(this));  // nobody closes what he hasn't seen yet
}

void TTOBSeasonStartScreen::RefreshUI() {
  const auto& season = *Store()->ttobSeasonInfoRes;
  control->timeLb->SetText(ServerPeriod(season.start_time(), season.end_time()));
}

SCREEN(TTOBSeasonStartScreen);
