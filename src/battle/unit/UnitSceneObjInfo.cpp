/*
 * Counts hits on a breakable object: one from a player takes one HP whatever the skill, and below
 * 1 it is dead.
 */
#include "battle/unit/UnitSceneObjInfo.h"

#include "battle/entity/player/EntityPlayerBase.h"

void UnitSceneObjInfo::init(int32 uid) {
  UnitBaseInfo::init(uid);
  unitType = UnitType::SceneObject;
  SetHp(0);
  InitRoleResource(uid);
}

void UnitSceneObjInfo::handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt>, int32) {
  if (!entity.As<EntityPlayerBase>()) return;
  SetHp(Hp() - 1);
  IsDie = Hp() < 1;
}
