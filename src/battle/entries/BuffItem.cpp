/*
 * Builds a buff's affixes from its table row and counts down its time and its uses. PassTime first
 * runs down the total time, then, for a buff of several stacks whose row has buffcount_less, the
 * periods after which stacks fall away. A buff that is over only sets waitForDelete; EntryControl
 * holds it and takes it out. Stacks that fall away in a period go through EntryControl too, so
 * that the values of the affixes follow.
 */
#include "battle/entries/BuffItem.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/skill/buffs/BuffItemCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_entry.pb.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"

namespace {

constexpr int32 kNoLimit = -1;

// Makes an affix row out of the buff row and one of its parameters, so a buff with three
// parameters yields three affixes that share trigger and condition.
Shared<Data::Entry> EntryOf(const Data::BuffEntry& buff, int32 parameter) {
  auto entry = MakeShared<Data::Entry>();
  entry->set_trigger_event(buff.buff_condition());
  entry->set_condition1(buff.condition1());
  entry->set_condition1_pram(buff.condition1_pram());
  entry->set_entry_type(buff.buff_function());
  entry->set_entry_pram(parameter);
  return entry;
}

}  // namespace

BuffItem::BuffItem(Ptr<Data::BuffEntry> row, Handle<EntityBase> from, Handle<EntityBase> owner)
    : buffData(row), from(from), owner_(owner), totalTime_(row->duration_pram()) {
  SetBuffLeftCount(row->count());
  if (row->buff_function_pram().empty()) return;
  for (auto& id : Split(row->buff_function_pram(), ';')) {
    auto item = MakeShared<EntryItem>(EntryOf(*row, Ex::ParseInt(id)));
    // The value for one stack; ChangeBuffCount later sets a multiple of FullVal.
    item->entryAttr->set_val(item->FullVal());
    item->buff = this;
    funList.push_back(item);
  }
}

void BuffItem::SetTotalTime(int32 time) {
  if (isInAttenuationState_ || buffData->duration_pram() == kNoLimit) return;
  totalTime_ = std::max(time, 0);
  if (time < 1) CheckAttenuation();
}

void BuffItem::SetAttenuationTime(int32 time) {
  attenuationTime_ = time;
  if (time < 1) Attenuation();
}

void BuffItem::SetBuffLeftCount(int32 count) {
  if (buffData->count() == kNoLimit) return;
  buffLeftCount_ = count;
  if (count < 1) waitForDelete = true;
}

void BuffItem::PassTime(int32 time) {
  if (isInAttenuationState_)
    SetAttenuationTime(attenuationTime_ - time);
  else
    SetTotalTime(totalTime_ - time);
}

void BuffItem::TriggerAttenuation() {
  if (isInAttenuationState_)
    SetAttenuationTime(0);
  else
    SetTotalTime(0);
}

void BuffItem::RecRefreshTime() {
  isInAttenuationState_ = false;
  totalTime_ = buffData->duration_pram();
  attenuationTime_ = 0;
  SetBuffLeftCount(buffData->count());
}

void BuffItem::CheckAttenuation() {
  auto step = Split(buffData->buffcount_less(), ';');  // "count;time"
  if (buffTotalCount == 1 || step.size() < 2) {
    waitForDelete = true;
    return;
  }
  lessCount_ = std::max(Ex::ParseInt(step[0]), 1);
  lessTime_ = attenuationTime_ = Ex::ParseInt(step[1]);
  buffTotalCount--;
  isInAttenuationState_ = true;
  SetAroundBuffCount();
}

// With 2 to fall away each time, 4 stacks become 2, and the next period ends the buff. Ending it
// by the flag keeps ChangeBuffCount from deleting it from within this call.
void BuffItem::Attenuation() {
  if (!isInAttenuationState_) return;
  if (lessCount_ >= buffTotalCount) {
    waitForDelete = true;
    return;
  }
  // Adding carries over what went past zero: at -50 with a period of 300, 250 remain.
  attenuationTime_ += lessTime_;
  owner_->GetUnitInfo()->EntryControl()->ChangeBuffCount(*this, -lessCount_);
}

// ---- Effects

void BuffItem::StartEffects() {
  // Effects and points pair up by position, and an effect without a point of its own takes the
  // first.
  const auto points = Split(buffData->parent_vp(), ','), effects = Split(buffData->effect_id(), ',');
  for (size_t i = 0; i < effects.size(); i++) {
    const int32 effect = Ex::ParseInt(effects[i]);
    if (effect == 0) continue;
    Vector3 offset;
    auto place = PlaceForBuff(owner_, points[i < points.size() ? i : 0], offset);
    EffectManager::Instance()->PlayEffectTransform(place, effect, offset, 1, true, On<&BuffItem::OnEffect>(this));
  }
}

void BuffItem::OnEffect(Handle<EffectPrefabCtrl> effect) {
  if (totalTime_ > 0) {
    effect->existTime = -1;
    effect->fadeOut = true;
  }
  effect->isIgnoreRotation = true;
  effect->SetAroundEffectCount(buffTotalCount);
  effects_.push_back(effect);
}

void BuffItem::SetAroundBuffCount() {
  for (auto& effect : effects_)
    if (effect) effect->SetAroundEffectCount(buffTotalCount);
}

void BuffItem::FinishBuff() {
  // The list is emptied first, so a second call finds nothing to finish.
  for (auto& effect : std::exchange(effects_, {}))
    if (effect) effect->finishEffect(false);
}
