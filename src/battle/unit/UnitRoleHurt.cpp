#include "battle/unit/UnitRoleInfo.h"

void UnitRoleInfo::handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) {
  NOT_BUILT;
}
void UnitRoleInfo::calculateERRecord(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh) { NOT_BUILT; }
