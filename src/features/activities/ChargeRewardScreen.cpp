/*
 * Shows a row for each day of the first purchase's rewards, working out each state from
 * ChargeRewardInfoManager, which must already have its info. Opening, a new day and a claimed
 * reward all lead to the same full refresh in UpdateItemList.
 */
#include "features/activities/ChargeRewardScreen.h"

#include "core/events/DayMsg.h"
#include "cs/cs_shop.pb.h"
#include "engine/render/ParticleSystem.h"
#include "features/activities/ChargeRewardScreenControl.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/RewardState.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"

void ChargeRewardScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&ChargeRewardScreen::OnClose>(this));
  Listen(UIMsg::Event_RewardGot, On<&ChargeRewardScreen::OnMsgEvent_RewardGot>(this));
  Listen(DayMsg::NewDay, On<&ChargeRewardScreen::UpdateItemList>(this));
  UpdateItemList();
  LoadUIEff();
}

void ChargeRewardScreen::UpdateItemList() {
  auto info = Store()->EventInfoManager()->ChargeRewardInfoManager();
  for (int32 day = 1; auto& row : control->itemList) {
    // The order decides: a claimed day also passes the test of days, so it has to be caught first.
    // With a count of 1, days 1 and 2 can be claimed and day 3 can't yet, as 1 < 2.
    const auto state = !info->IsCharged()                     ? RewardState::Lock
                       : info->IsClaimed(day)                 ? RewardState::Claimed
                       : info->GetChargeDayCount() >= day - 1 ? RewardState::AbleClaim
                                                              : RewardState::UnableClaim;
    row->Init(day, info->GetRewardByDay(day), state);
    day++;
  }
}

void ChargeRewardScreen::LoadUIEff() {
  AttachAsset("arts/effect/$2d_prefeb/$Common/UI_startgift_right_eff.prefab", control->traTitle,
              [](Handle<SceneObject> effect) {
                effect->localPosition = {15, 0, 0};
                effect->localScale = Vector3::one;
                // The sorting order belongs to each renderer, so setting it on the root alone
                // wouldn't do.
                for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = 4;
              });
}

void ChargeRewardScreen::OnMsgEvent_RewardGot(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<Proto::CS::ChargeRewardClaimRes>());
  if (!reply) return;  // the reward of another page
  GetItemScreen::ShowGetItems(MapOf(reply->reward()));
  // Reads the manager again, so the row turns to claimed only if the claim is recorded there by
  // now.
  UpdateItemList();
}

SCREEN(ChargeRewardScreen);
