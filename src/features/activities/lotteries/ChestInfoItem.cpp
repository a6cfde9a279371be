/*
 * Shows a chest as closed, ready or emptied, for two separate uses. Init sets up a chest of daily
 * activity from the points reached; InitProgressReward sets up one earned by draws, and has to
 * come before UpdateProgressRewardState and GetReward, which read the record it stores. A click on
 * a ready chest only sends a request. For draws, GetReward then marks the record as received and
 * changes the look.
 */
#include "features/activities/lotteries/ChestInfoItem.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_shop.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/QuestNetInfo.h"
#include "net/send/Lotteries.h"
#include "net/send/Quests.h"
#include "ui/SmallWords.h"

void ChestInfoItem::Init(Shared<QuestChestData> info, int32 currentActVal) {
  // A null chest is stored as well, but the widgets then stay as they were.
  info_ = info;
  if (!info) return;
  BindClick(btnNormal2, On<&ChestInfoItem::Select>(this));
  BindClick(btnClaimed, On<&ChestInfoItem::Select>(this));
  BindClick(btnClaim, On<&ChestInfoItem::Claim>(this));
  SetTxt(lbChestValue, info->ActivityValue);
  // With 60 points, a chest that needs 50 and isn't complete can be claimed; with 40 it stays
  // closed.
  const bool isReached = currentActVal >= info->ActivityValue, canClaim = isReached && !info->IsComplete;
  // Index counts from 0 here, so the first chest, still closed, gets Daily_Act_State1Cl.
  spChest->spriteName = "Daily_Act_State" + std::to_string(info->Index + 1) + (info->IsComplete ? "Op" : "Cl");
  // Exactly one of the three buttons shows. A complete chest counts as claimed even if the points
  // are below its value.
  btnNormal2->SetActive(!isReached && !info->IsComplete);
  btnClaim->SetActive(canClaim);
  btnClaimed->SetActive(info->IsComplete);
  goRedPoint->SetActive(canClaim);
  Glisten(canClaim);
}

void ChestInfoItem::Glisten(bool on) {
  // The wish is remembered because the effect loads later: if the chest has been emptied by then,
  // the effect arrives hidden.
  isGlistening_ = on;
  Show(effect_, on);
  // The asset is asked for once. As the test for off comes first, a call that turns the effect off
  // doesn't use up that one request.
  if (!on || std::exchange(isEffectAsked_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", object,
              {this, [this](Handle<SceneObject> effect) {
                 effect_ = effect;
                 effect->localPosition = {0, -15, 0};
                 effect->SetActive(isGlistening_);
               }});
}

void ChestInfoItem::Select() {
  Click();
  // The chest sends itself along, so that the listener knows which one was chosen.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Quest_DailyChest_Select, 0, Handle<ChestInfoItem>(this));
}
void ChestInfoItem::Claim() {
  Click();
  CClientSendMessage::SendQuestDailyChestRewardGetReq(info_->Index);
}

// ---- For draws

void ChestInfoItem::InitProgressReward(Shared<Proto::CS::TLProgressReward> reward, int32 drawCount, int32 ActivityId,
                                       int32) {
  progressInfo = reward;
  activityId_ = ActivityId;
  FillPreview(gridReward, spPreviewBg, false);
  FillPreview(gridFinish, spFinishBg, true);
  BindClick(btnNormal, On<&ChestInfoItem::PreviewReward>(this));
  BindClick(btnGetReward, On<&ChestInfoItem::ClaimProgress>(this));
  BindClick(btnFinish, On<&ChestInfoItem::PreviewFinish>(this));
  // The flag isDiceLottery must be set before this call, because the sprites are chosen here.
  // Unlike in Init, the index goes into the name as it is, without adding 1.
  if (isDiceLottery) {
    const std::string name = "Daily_Act_State" + std::to_string(reward->index());
    btnNormal->spriteName = btnGetReward->spriteName = name + "Cl";
    btnFinish->spriteName = name + "Op";
  }
  SetTxt(lbActivityVal, reward->requirecount());
  UpdateProgressRewardState(drawCount);
}

// Both panels list the same rewards; in the one for a finished chest each icon also gets the goGot
// mark.
void ChestInfoItem::FillPreview(Handle<Grid> grid, Handle<Sprite> back, bool isGot) {
  for (auto& reward : progressInfo->reward()) {
    auto icon = ItemShowCompent::CopyItemShowCompent(reward.key(), reward.value(), grid->object);
    icon->object->localScale = Vector3::one * 0.6f;
    if (isGot) AddChild(icon->object, goGot);
  }
  // The background follows the number of rewards: three cells of 60 make 3 * 60 + 10 = 190.
  back->SetWidth(static_cast<int32>(grid->cellWidth * static_cast<float>(progressInfo->reward_size())) + 10);
  grid->Reposition();
}

void ChestInfoItem::UpdateProgressRewardState(int32 drawCount) {
  // A received chest shows as finished whatever the draw count is.
  const bool isGot = progressInfo->isreceive(), isReached = drawCount >= progressInfo->requirecount();
  Show(btnNormal, !isGot && !isReached);
  Show(btnGetReward, !isGot && isReached);
  Show(btnFinish, isGot);
  // This effect hangs on the claim button and so comes and goes with it; no flag has to follow its
  // state. The request is spent only when the chest can really be claimed.
  if (isGot || !isReached || std::exchange(isEffectAsked_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", btnGetReward->object,
              [](Handle<SceneObject> effect) {
                effect->localPosition = {0, -21, 0};
              });
}

void ChestInfoItem::GetReward() {
  // The flag has to be set before the update. A draw count of 0 will do there, since a received
  // chest ignores it.
  progressInfo->set_isreceive(true);
  UpdateProgressRewardState(0);
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_overflow_eff.prefab", btnFinish->object,
              {this, [this](Handle<SceneObject> effect) {
                 effect->localPosition = {0, -21, 0};
                 // The burst is removed after two seconds, while the finished button stays.
                 Invoke(Action<>(effect, [effect] { Destroy(effect); }), 2);
               }});
}

void ChestInfoItem::Preview(Handle<SceneObject> panel) {
  Show(panel, true);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_TurntableLotteryPreview, 0, panel);
}
void ChestInfoItem::ClaimProgress() {
  // For other lotteries the click sends nothing from here.
  if (isDiceLottery) CClientSendMessage::SendShopDLProgressRewardGetReq(activityId_, progressInfo->index());
}

// Everything is Optional, as a layout needs to carry only the widgets of one of the two uses.
void ChestInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spChest", spChest, Optional)("btnNormal2", btnNormal2, Optional)("btnClaim", btnClaim, Optional);
  f("btnClaimed", btnClaimed, Optional)("goRedPoint", goRedPoint, Optional)("lbChestValue", lbChestValue, Optional);
  f("lbActivityVal", lbActivityVal, Optional)("btnNormal", btnNormal, Optional)("btnGetReward", btnGetReward, Optional);
  f("btnFinish", btnFinish, Optional)("goRewardPreview", goRewardPreview, Optional);
  f("goFinishPreview", goFinishPreview, Optional)("goGot", goGot, Optional)("spPreviewBg", spPreviewBg, Optional);
  f("spFinishBg", spFinishBg, Optional)("gridReward", gridReward, Optional)("gridFinish", gridFinish, Optional);
}
