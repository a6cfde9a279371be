/*
 * Keeps an aura on a scene object that gives buffs to the targets around it at an interval. Open
 * puts the component on the place and fills it from the buff's row; from then on Update paces it
 * and Process picks the targets afresh at each pass. Remove ends it when the time is up or the
 * owner is gone.
 */
#include "battle/skill/buffs/BuffAreaCtrl.h"

#include "battle/entity/EntityBase.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/TargetFilter.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"

void BuffAreaCtrl::Open(Ptr<Data::BuffEntry> buffEntry, Handle<EntityBase> owner, Handle<SceneObject> place,
                        float duration, int32 selectionId) {
  constexpr float kUsualInterval = 0.2f;
  auto aura = place->Add<BuffAreaCtrl>();
  aura->buffEntry_ = buffEntry;
  aura->owner_ = owner;
  const auto interval = static_cast<float>(buffEntry->interval()) / 1000;
  // Rows give ms, the fields hold s: 500 becomes 0.5, and 0 or less falls back to 0.2.
  aura->buffUpdate_.recoverInterval = interval > 0 ? interval : kUsualInterval;
  aura->durationTime_ = duration != 0 ? duration : static_cast<float>(buffEntry->duration_pram()) / 1000;
  aura->selectionTarget_ =
      DataManager::Instance()->GetSelectionTargetById(selectionId != 0 ? selectionId : buffEntry->buff_selection());
  // Comes last, as the effects' callback reads durationTime_ and owner_.
  aura->StartEffects();
}

void BuffAreaCtrl::Update() {
  if (AreStatesPaused()) return;
  if (!owner_) return Remove();
  if (!buffUpdate_.Tick(Time::unscaledDeltaTime)) return;
  // Takes off a whole interval for each pass, and the end is checked after Process, so even an
  // aura without duration gives its buffs once. With 0.7 s at 0.5 s it makes two passes: 0.2 s are
  // left, then -0.3.
  durationTime_ -= buffUpdate_.recoverInterval;
  Process();
  if (durationTime_ <= 0) Remove();
}

void BuffAreaCtrl::Remove() {
  for (auto& effect : effectList_)
    if (effect) effect->finishEffect();
  // Takes the place itself along, with whatever else sits on it.
  Destroy(object);
}

void BuffAreaCtrl::Process() {
  if (!selectionTarget_) return;
  std::vector<Handle<EntityBase>> targets;
  owner_->GetUnitInfo()->EntryControl()->ChoseTarget(static_cast<TargetSelection>(selectionTarget_->target_selection()),
                                                     targets);
  Ex::TargetFilter(selectionTarget_, targets, owner_, object->Position());

  constexpr int32 kOtherBuffs = 2;
  std::vector<int32> buffs = {buffEntry_->id()};
  // This function gives the buffs of a list such as "11;12" in place of the entry's own id.
  if (buffEntry_->buff_function() == kOtherBuffs) buffs = Ex::SplitToListInt(buffEntry_->buff_function_pram(), ';');
  for (auto& target : targets) {
    auto affixes = target->GetUnitInfo()->EntryControl();
    if (!affixes->GetEntity()) affixes->SetEntity(target);
    for (int32 buff : buffs) affixes->AddBuff(buff, buffEntry_->level(), owner_);
  }
}

void BuffAreaCtrl::StartEffects() {
  for (auto& id : Split(buffEntry_->effect_id(), ',')) {
    const int32 effect = Ex::ParseInt(id);
    if (effect == 0) continue;
    EffectManager::Instance()->PlayEffectTransform(
        object, effect, Vector3::zero, 1, true,
        Action<Handle<EffectPrefabCtrl>>(this, [this](Handle<EffectPrefabCtrl> played) {
          if (durationTime_ > 0) {
            played->existTime = -1;
            played->fadeOut = true;
            played->role = owner_;
          }
          played->isIgnoreRotation = true;
          effectList_.push_back(played);
        }));
  }
}
