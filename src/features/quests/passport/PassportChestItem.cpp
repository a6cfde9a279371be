/*
 * Shows one daily chest: its threshold, whether it has been claimed, and a glow while it can be.
 * Init fills it and may run again with new data; a click only sends a message with the chest
 * itself, and SetRecieive records the claim in the shared reward data.
 */
#include "features/quests/passport/PassportChestItem.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/QualityColors.h"
#include "engine/render/ParticleSystem.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void PassportChestItem::Init(Shared<Proto::CS::PassportChestReward> data) {
  rewardData_ = data;
  Show(rewardGet, data->is_receive());
  SetTxt(lbDailyProgressVal, data->receive_progress());
  BindClick(btnReward, {this, [this] {
                          MessageDispatcher<UIMsg>::SendMessage(UIMsg::Passport_Select_ChestReward, 0,
                                                                Handle<PassportChestItem>(this));
                        }});
  const bool isReached = Store()->PassportInfo()->DailyReceiveExp() >= data->receive_progress();
  Glisten(isReached && !data->is_receive());
  lbDailyProgressVal->color = isReached ? receiveColor : ToColor(0x9fb2c0);  // another day may begin
}

void PassportChestItem::Glisten(bool on) {
  isGlistening_ = on;
  Show(effect_, on);
  // The effect is requested once, at the first glow. If Glisten(false) comes before it has loaded,
  // the callback reads isGlistening_ and leaves it hidden.
  if (!on || std::exchange(isEffectAsked_, true)) return;
  auto loaded = [this](Handle<SceneObject> effect) {
    constexpr int32 kAboveChests = 6;
    effect_ = effect;
    effect->localPosition = {0, -15, 0};
    effect->localScale = Vector3::one;
    effect->SetActive(isGlistening_);
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = kAboveChests;
  };
  AttachAsset("arts/effect/$2d_prefeb/$Common/box_glisten_eff.prefab", object, {this, loaded});
}

void PassportChestItem::SetRecieive() {
  // A second claim is logged and changes nothing.
  if (rewardData_->is_receive()) return Console::Error("The reward has been claimed already");
  rewardData_->set_is_receive(true);
  Show(rewardGet, true);
  Glisten(false);
}
