/*
 * Shows a daily chest as closed, claimable or emptied, from its data and the activity reached.
 * Clicks only send a message or a request, so the look changes at the next Init.
 */
#include "features/activities/ChestInfoItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/quests/QuestNetInfo.h"
#include "net/send/Quests.h"
#include "ui/SmallWords.h"

void ChestInfoItem::Init(Shared<QuestChestData> info, int32 currentActVal) {
  info_ = info;
  if (!info) return;
  BindClick(btnNormal2, On<&ChestInfoItem::Select>(this));
  BindClick(btnClaimed, On<&ChestInfoItem::Select>(this));
  BindClick(btnClaim, On<&ChestInfoItem::Claim>(this));
  SetTxt(lbChestValue, info->ActivityValue);
  // A chest at 40 with 60 reached can be claimed; once complete it counts as emptied, whatever the
  // activity.
  const bool isReached = currentActVal >= info->ActivityValue, canClaim = isReached && !info->IsComplete;
  // Index 0 gives "Daily_Act_State1Op" when complete and "Daily_Act_State1Cl" before.
  spChest->spriteName = "Daily_Act_State" + std::to_string(info->Index + 1) + (info->IsComplete ? "Op" : "Cl");
  btnNormal2->SetActive(!isReached && !info->IsComplete);
  btnClaim->SetActive(canClaim);
  btnClaimed->SetActive(info->IsComplete);
  goRedPoint->SetActive(canClaim);
  Glisten(canClaim);
}

void ChestInfoItem::Glisten(bool on) {
  isGlistening_ = on;
  Show(effect_, on);
  // The effect is requested once, at the first need. If the glow is turned off while it loads, the
  // callback reads isGlistening_ and leaves it hidden.
  if (!on || std::exchange(isEffectAsked_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", object,
              Action<Handle<SceneObject>>(this, [this](Handle<SceneObject> effect) {
                effect_ = effect;
                effect->localPosition = {0, -15, 0};
                effect->SetActive(isGlistening_);
              }));
}

void ChestInfoItem::Select() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Quest_DailyChest_Select, 0, Handle<ChestInfoItem>(this));
}
void ChestInfoItem::Claim() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  CClientSendMessage::SendQuestDailyChestRewardGetReq(info_->Index);
}
