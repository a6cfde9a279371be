/*
 * Draws one day's row from the values given to Init and keeps no state but its icons. Init can
 * therefore be called again whenever the day's state changes.
 */
#include "features/activities/ChargeRewardItem.h"

#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/RewardState.h"
#include "net/send/Shop.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void ChargeRewardItem::Init(int32 dayIndex, const Map<int32, int32>& rewardMap, RewardState rewardState) {
  lbDay->SetText(GetUIText("UIChargeRewardDay" + std::to_string(dayIndex)));
  UpdateItemList(rewardMap);
  // The four buttons share one state, so at most one is visible, and its click either explains the
  // refusal or claims.
  Show(btnLock, rewardState == RewardState::Lock);
  Show(btnUnableClaim, rewardState == RewardState::UnableClaim);
  Show(btnClaim, rewardState == RewardState::AbleClaim);
  Show(btnClaimed, rewardState == RewardState::Claimed);
  BindClick(btnLock, [](auto) { Refuse("uiChargeRewardClaimLock"); });
  BindClick(btnUnableClaim, [](auto) { Refuse("尚未到领取时间"); });
  // Only sends the request; the row keeps its look until Init is called with the new state.
  BindClick(btnClaim, [dayIndex](auto) { CClientSendMessage::SendShopChargeRewardClaimReq(dayIndex); });
  BindClick(btnClaimed, [](auto) { Refuse("UIPayShopScreen_FundQuestRewardAlreadyGet"); });
}

void ChargeRewardItem::UpdateItemList(const Map<int32, int32>& rewardMap) {
  size_t shown = 0;
  for (auto& [id, count] : rewardMap) {
    // Icons are reused between calls: with three made, a map of two hides the third, and a map of
    // four adds one.
    if (shown == itemList.size()) itemList.push_back(AddChild(gridReward->object, templateReward));
    auto& icon = itemList[shown++];
    Show(icon, true);
    icon->SetItemIcon(id, count);
    icon->SetIconScale(1.6f);
    icon->BindClick();
  }
  for (size_t i = shown; i < itemList.size(); i++) Show(itemList[i], false);
  gridReward->Reposition();
}

void ChargeRewardItem::Fields(FieldList& f) {
  f("lbDay", lbDay)("btnLock", btnLock)("btnUnableClaim", btnUnableClaim)("btnClaim", btnClaim);
  f("btnClaimed", btnClaimed)("gridReward", gridReward)("templateReward", templateReward);
}
