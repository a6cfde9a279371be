/*
 * Fills one row of the season's track and decides what a click on its reward cells does.
 * UpdateRewardItem keeps the level and its reward message, works out whether the row is reached,
 * and hands that through ShowRewards to ShowReward. A cell whose item is known then claims
 * everything, announces itself for a preview through Item_Select, or takes the plain click of the
 * cell class.
 */
#include "features/quests/passport/PassportRewardItem.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "ui/SmallWords.h"

using Proto::Com::IT_Fashion, Proto::Com::IT_FashionFragment, Proto::Com::IT_SoulCore;

// Shares the int with real levels, so it is tested for before any comparison: -1 would pass
// current >= level at once.
static constexpr int32 kRepeat = -1;

static void ClaimAll(Handle<SceneObject>) {
  Click();
  CClientSendMessage::SendPassportAllRewardsGetReq();
}

void PassportRewardItem::UpdateRewardItem(int32 level, Shared<Proto::CS::PassportLevelReward> reward,
                                          Shared<PassportInfoManager> passport) {
  constexpr int32 kChest = 1312;
  // Both are kept before the early return, since ShowRewards and ShowReward read them as members
  // and GetRewardLevel has to answer for an empty row too.
  level_ = level;
  reward_ = reward;
  Show(goItem, level != kRepeat);
  if (level == 0 || !reward) return;
  const int32 current = passport->CurrentLevel();
  SetTxt(lbLevel, GetUIText("UIPassportScreen_ItemLevel", {level == kRepeat ? "∞" : std::to_string(level)}));
  lbLevel->color = level == current ? curColor : normalColor;
  // At level 12 the row of level 10 is reached and that of 13 is not. The repeated reward has no
  // such number, so the manager decides.
  ShowRewards(level == kRepeat ? passport->IsHaveRepeatReward() : current >= level, passport->IsBuy());
  if (itemRepeatChest) {
    const bool canClaim = passport->IsHaveRepeatReward();
    itemRepeatChest->SetItemIcon(kChest, 1);
    Show(itemRepeatChest->object->Find("lowEffect"), canClaim);
    if (canClaim)
      BindClick(itemRepeatChest->btnIcon, On<&ClaimAll>());
    else
      itemRepeatChest->BindClick();
  }
  SetTxt(lbTip, GetUIText("UIPassportScreen_ChestTip", {std::to_string(passport->MaxLevel())}));
}

void PassportRewardItem::ShowRewards(bool isReached, bool isUnlocked) {
  Show(lowRewardItem, reward_->normal_reward_size() > 0);
  if (reward_->normal_reward_size() > 0) {
    auto& reward = reward_->normal_reward(0);
    ShowReward(lowRewardItem, reward, isReached && !reward.is_receive(), false);
  }
  for (size_t i = 0; i < highRewardItemList.size(); i++) {
    auto cell = highRewardItemList[i];
    const auto place = static_cast<int32>(i);
    // A place can be missing from the message or be there with item 0. Both hide the cell, and the
    // size is tested first because the index must be valid.
    const bool isThere = place < reward_->high_reward_size() && reward_->high_reward(place).item_id() != 0;
    Show(cell, isThere);
    if (!isThere) continue;
    auto& reward = reward_->high_reward(place);
    ShowReward(cell, reward, isReached && isUnlocked && !reward.is_receive(), true);
    cell->SetLockState(!isUnlocked);
    // Levels 5, 10 and 15 glow. The repeated reward does not, as -1 % 5 is -1 in C++.
    Show(cell->object->Find("goSpecialEff"), level_ % 5 == 0);
  }
  gridReward->Reposition();
}

void PassportRewardItem::ShowReward(Handle<ItemShowCompent> cell, const Proto::CS::PassportRewardInfo& reward,
                                    bool canClaim, bool isHigh) {
  cell->SetItemIcon(reward.item_id(), reward.item_count());
  cell->SetClaimeState(reward.is_receive());
  SetTxt(cell->lbItemNum, reward.item_count());
  Show(cell->object->Find(isHigh ? "highEffect" : "lowEffect"), canClaim);
  auto row = DataManager::Instance()->GetItemInfo(reward.item_id());
  if (!row) return;
  if (canClaim) {
    BindClick(cell->btnIcon, On<&ClaimAll>());
  } else if (row->type() == IT_Fashion || row->type() == IT_FashionFragment || row->type() == IT_SoulCore) {
    // Id and level are copied now, because the row may show another level by the time of the
    // click.
    BindClick(cell->btnIcon, [chosen = PassportReward{reward.item_id(), level_, isHigh}](auto) {
      Click();
      MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Select, 0, chosen);
    });
  } else {
    cell->BindClick();
  }
}

void PassportRewardItem::ShowIsCurrentLevel(bool on) { Show(goCurrEff, on); }
void PassportRewardItem::ShowIsPreview(bool on) { Show(goPreviewEff, on); }
// Sets goItem as UpdateRewardItem does, so whichever of the two runs last decides whether it is
// seen.
void PassportRewardItem::ShowRepeatChest(bool on) {
  if (!goRepeatChest) return;
  Show(goRepeatChest, on);
  Show(goItem, !on);
}

void PassportRewardItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbLevel", lbLevel)("lowRewardItem", lowRewardItem)("highRewardItemList", highRewardItemList, 3);
  f("gridReward", gridReward)("normalColor", normalColor, Optional)("curColor", curColor, Optional);
  f("itemRepeatChest", itemRepeatChest, Optional)("goRepeatChest", goRepeatChest, Optional);
  f("lbTip", lbTip, Optional)("goItem", goItem, Optional);
  f("goCurrEff", goCurrEff, Optional)("goPreviewEff", goPreviewEff, Optional);
}
