/*
 * Runs a small window over the city. DisplayRewards turns a text or a list of pairs into icons in
 * a grid, and the two buttons call onClickClose and onClickGo, which a derived window can
 * override. GuideToPoint needs no window and sends the hero to a place of the level.
 */
#include "features/city/MainCityPushPop.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ExUIEvent.h"
#include "core/ex/Pairs.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "level/XoqComplexLevelConfig.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/SmallWords.h"

void MainCityPushPop::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose, Optional)("btnGo", btnGo, Optional)("rewardGrid", rewardGrid, Optional);
  f("rewardScrollView", rewardScrollView, Optional)("rewardPrefab", rewardPrefab, Optional);
}

void MainCityPushPop::Awake() {
  UIControlBase::Awake();
  BindClick(btnClose, {this, [this] { onClickClose(); }});
  BindClick(btnGo, {this, [this] { onClickGo(); }});
}
void MainCityPushPop::onClickClose() { Destroy(object); }

void MainCityPushPop::DisplayRewards(const std::string& rewards) { DisplayRewards(Ex::LeadingPairsOf(rewards)); }

void MainCityPushPop::DisplayRewards(const std::vector<std::pair<int32, int32>>& items) {
  if (!rewardPrefab || !rewardGrid) return;
  for (size_t i = 0; i < items.size(); i++) {
    // Cells are made once and used again: three items and then one leave three cells, of which the
    // second and third are hidden below.
    if (i == rewardList_.size()) rewardList_.push_back(AddChild(rewardGrid, rewardPrefab));
    rewardList_[i]->SetItemIcon(items[i].first, items[i].second);
  }
  for (size_t i = 0; i < rewardList_.size(); i++) Show(rewardList_[i], i < items.size());
  if (auto grid = rewardGrid->Get<Grid>()) grid->Reposition();
}

bool MainCityPushPop::GuideToPoint(int32 groupID) {
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(groupID);
  if (places.empty()) return false;
  // Of several places in the group the first is taken.
  AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl->GoToNavTarget(places[0]->Position());
  return true;
}
