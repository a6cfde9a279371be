/*
 * Adds up what a unit has taken of each buff and turns the sums into buff levels. Sums lie in
 * buffersValue_ by buff id, the tables say which row a sum has reached, and currentbuffs keeps the
 * highest row until ResetBuff empties it. The setters store a value and then pass through
 * AddBuffValue, so the checks there hold for them too. Buff areas are kept apart from this, in
 * lists by area name.
 */
#include <algorithm>

#include "battle/entries/EntryControl.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "engine/scene/SceneObject.h"

static Ptr<DataManager> Tables() { return DataManager::Instance(); }

// A buff numbers its elements one below the kinds of damage.
static HurtType HurtTypeOf(const Data::Buffer& buff) { return static_cast<HurtType>(buff.magic_type() + 1); }

void UnitBaseInfo::AddBuffValue(int32 buffid, int32 value, bool ismechanism_buff) {
  if (ismechanism_buff) {
    // A mechanism buff counts only when its cooldown has run out. The table gives milliseconds and
    // the map holds whole seconds, so 1500 becomes 1.
    if (mechanismBuffs_.Or(buffid) > 0) return;
    auto row = Tables()->GetMechanismBufferByID(buffid);
    if (!row) return;
    mechanismBuffs_[buffid] = row->monster_buff_cd() / 1000;
  } else {
    auto first = Tables()->GetBuffer(buffid, 1);
    if (!first || EntryControl()->GetAbnormalImmune(HurtTypeOf(*first))) return;
  }

  const int32 sum = buffersValue_[buffid] += value;
  auto reached = Tables()->GetBufferByValue(buffid, sum);
  if (!reached) return;
  auto& current = currentbuffs[reached->id()];
  // A lower row never replaces a higher one; only the null that ResetBuff leaves lets the buff
  // start again from below.
  if (!current || current->level() < reached->level()) current = reached;
}

void UnitBaseInfo::SetBuffValue(int32 buffid, int32 value) {
  buffersValue_[buffid] = value;
  AddBuffValue(buffid, 0, false);
}

void UnitBaseInfo::SetBuffValueToNeed(int32 buffid, bool ismechanism_buff) {
  auto first = Tables()->GetBuffer(buffid, 1);
  buffersValue_[buffid] = first ? first->buff_value_need() : 0;
  AddBuffValue(buffid, 0, ismechanism_buff);
}

void UnitBaseInfo::ReduceBuffValue(int32 buffid, int32 amount) {
  int32* value = buffersValue_.Find(buffid);
  if (!value) return;
  *value -= amount;
  if (*value < 1) ResetBuff(buffid);
}

void UnitBaseInfo::ParseBuffString(const std::string& bs, const PerKind& attackerBonus, const PerKind& reduction) {
  auto parts = Split(bs, ',');
  if (parts.size() != 2) return;
  const int32 buffid = Ex::ParseInt(parts[0]);
  int32 value = Ex::ParseInt(parts[1]);
  auto first = Tables()->GetBuffer(buffid, 1);
  if (!first) return;
  const HurtType element = HurtTypeOf(*first);
  if (element >= HurtType::ICE_TYPE && element <= HurtType::ELECTRIC_TYPE) {
    const int32 bonus = attackerBonus[static_cast<size_t>(element)];
    const int32 both = bonus + reduction[static_cast<size_t>(element)];
    // The element's share is bonus over bonus plus reduction: 100 with bonus 30 and reduction 10
    // becomes 75. When both add up to zero the value stays whole, which also avoids dividing by
    // zero.
    if (both != 0) value = ToInt(static_cast<float>(value) * (static_cast<float>(bonus) / static_cast<float>(both)));
  }
  AddBuffValue(buffid, value, false);
}

void UnitBaseInfo::ResetBuff(int32 buffid) {
  buffersValue_[buffid] = 0;
  if (auto* current = currentbuffs.Find(buffid)) {
    *current = nullptr;  // the buff controller finishes it
    return;
  }
  if (currentDebuff && currentDebuff->id() == buffid) buffersValue_.erase(buffid);
  ChangeNewBuff();
}

void UnitBaseInfo::ChangeNewBuff() {
  int32* value = currentDebuff ? buffersValue_.Find(currentDebuff->id()) : nullptr;
  currentDebuff = nullptr;
  if (!value) return;
  *value = 0;
  for (auto& [buffid, reachedBy] : buffersValue_) {
    auto reached = Tables()->GetBufferByValue(buffid, reachedBy);
    if (!reached || reached->buff_type() != 0) continue;
    if (!currentDebuff || reached->level() > currentDebuff->level()) currentDebuff = reached;
  }
}

void UnitBaseInfo::CleanBuffByType(int32 magicType) {
  // ResetBuff may erase from buffersValue_, so the loop runs over a copy. Buffs with an entry in
  // mechanismBuffs_ stay even after their cooldown, and type 0 clears the others whatever their
  // element.
  for (auto& [buffid, value] : Map(buffersValue_)) {
    if (mechanismBuffs_.contains(buffid)) continue;
    auto reached = Tables()->GetBufferByValue(buffid, value);
    if (magicType == 0 || (reached && reached->magic_type() == magicType)) ResetBuff(buffid);
  }
}

void UnitBaseInfo::SetBuffIsmechanisValue(int32 buffid, int32 seconds) {
  if (int32* left = mechanismBuffs_.Find(buffid)) *left = seconds;
}

void UnitBaseInfo::AddBufferAreaDic(const BuffAreaItemData& data, Handle<EntityBase> entity) {
  auto area = SceneObject::Create(data.areaName)->Add<BuffAreaItem>();
  area->InitBuffArea(data, entity);
  bufferAreas_[data.areaName].push_back(area);
}

void UnitBaseInfo::CloseBuffArea(const std::string& areaName, Handle<BuffAreaItem> area) {
  auto* areas = bufferAreas_.Find(areaName);
  // Only an area still in the list is closed, so a second call for it does nothing.
  if (!areas || !std::erase(*areas, area)) return;
  area->CloseArea();
}

void UnitBaseInfo::CloseBuffArea(const std::string& areaNames) {
  for (auto& name : Split(areaNames, ',')) {
    auto* areas = bufferAreas_.Find(name);
    if (!areas) continue;
    // The list leaves the map before its areas close, so a CloseArea that came back here would
    // find nothing and could not disturb the loop.
    auto closing = std::move(*areas);
    bufferAreas_.erase(name);
    for (auto& area : closing)
      if (area) area->CloseArea();
  }
}
