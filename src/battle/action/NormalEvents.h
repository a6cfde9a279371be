/*
 * Building blocks for behaviours of action events: typed views of whoever acts, strict parsing of
 * numbers, and functions that switch a flag, the collision of layers, the lock or a monster's
 * materials. The behaviours take the event's type as a template parameter, so one body serves
 * events that happen once and events that last.
 */
#pragma once
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TagManager.h"
#include "core/ex/Parse.h"
#include "engine/physics/Physics.h"
#include "fx/materials/MaterialChangeCtrl.h"

// What the events of actions share, whether they happen once or hold for a while.
namespace NormalEvents {

using Owner = const Handle<EntityBase>&;

// Text that is no number ends in Give, which must not return, because the result is dereferenced
// right after it.
template <class T = int32>
T Strict(const std::string& text) {
  const auto number = ParseNumber<T>(text);
  if (!number) Give("parameter of an action's event: \"" + text + "\"");
  return *number;
}

inline Handle<EntityPlayerMain> Hero(Owner owner) { return owner.As<EntityPlayerMain>(); }
inline Handle<EntityMonsterNormal> Monster(Owner owner) { return owner.As<EntityMonsterNormal>(); }
inline UnitBaseInfo& Unit(Owner owner) { return *owner->GetUnitInfo(); }
inline Ptr<BattleLogicManager> Battle() { return BattleLogicManager::Instance(); }

// The flag and its value are template arguments, so each pair becomes a plain function.
template <bool UnitBaseInfo::*Flag, bool value, class Event>
void Set(Owner owner, Event&) {
  Unit(owner).*Flag = value;
}

// This works on two whole layers and not on the owner, so it touches every hero and monster on
// them.
template <bool ignore, class Event>
void IgnoreBodies(Owner, Event&) {
  Physics::IgnoreLayerCollision(TagManager::heroLayer, TagManager::MonsterLayer, ignore);
}

template <class Event>
void PauseLock(Owner owner, Event&) {
  Battle()->PauseLockEnemy(owner);
}
template <class Event>
void ResumeLock(Owner, Event&) {
  Battle()->ResetLockEnemy();
}

// Null for owners that are no monsters; the callers then skip the parameter without parsing it.
inline Handle<MaterialChangeCtrl> MaterialsOf(Owner owner) {
  auto monster = owner.As<EnitiyMonsterBase>();
  return monster ? monster->m_ActorCtrl->materialChangeCtrl : nullptr;
}
template <class Event>
void ChangeMaterial(Owner owner, Event& event) {
  if (auto materials = MaterialsOf(owner)) materials->ChangeMaterial(Strict(event.param), -1);
}
template <class Event>
void ResetMaterial(Owner owner, Event& event) {
  if (auto materials = MaterialsOf(owner)) materials->ResetMaterial(Strict(event.param));
}
template <class Event>
void ChangeMaterialType(Owner owner, Event& event) {
  if (auto materials = MaterialsOf(owner))
    materials->ChangeMaterialByType(static_cast<MaterialChangeType>(Strict(event.param)));
}
template <class Event>
void ResetMaterialType(Owner owner, Event& event) {
  if (auto materials = MaterialsOf(owner))
    materials->ResetMaterialByType(static_cast<MaterialChangeType>(Strict(event.param)));
}

}  // namespace NormalEvents
