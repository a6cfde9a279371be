/*
 * Keeps whom an AI entity is after and derives its fight state from a string variable.
 */
#include "battle/entity/EntityAIBase.h"

#include "battle/unit/UnitMonsterInfo.h"
#include "core/ex/Parse.h"
#include "data/data_monster_property.pb.h"

void EntityAIBase::SetCurrentAttractionPlayer(Handle<EntityBase> target) {
  // A forced lock overrides the wish, even a null one.
  currentAttractionPlayer_ = forceLockEntity ? forceLockEntity : target;
  SetLockTarget(currentAttractionPlayer_);
}

void EntityAIBase::SetTempThreat(Handle<EntityBase> entity) { attractionPlayers[entity].SetThreat(1000); }

int32 EntityAIBase::GetFightState() const { return Ex::ParseInt(mGlobalStrValue.Or(Fight)); }

bool EntityAIBase::IsFight() const {
  auto monster = GetUnitInfo().As<UnitMonsterInfo>();
  // Such a monster never counts as fighting, even with a fight state of 2.
  if (monster && monster->monsterProperty && monster->monsterProperty->area_monster() == 1) return false;
  return GetFightState() > 1;
}
// The id gives each entity its own timer.
std::string EntityAIBase::ForceLockTimer() { return "CloseForceLock" + std::to_string(GetUnitInfo()->FightObjId); }
