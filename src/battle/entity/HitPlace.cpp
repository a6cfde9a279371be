/*
 * Works out the direction, height and point at which the effect of a hit plays.
 */
#include "battle/entity/HitPlace.h"

#include "battle/action/RoleActionData.h"
#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/common/Comparing.h"

float TurnHitEffect(Handle<SceneObject> effect, const EntityBase& attacker) {
  // The attacker's own height goes first, then that of its direction node, then 1.5.
  float height = attacker.hitHeight;
  if (auto direction = attacker.hitDirectionTransform) {
    effect->SetForward(direction->Forward());
    if (height <= 0) height = direction->Position().y;
  }
  return height > 0 ? height : 1.5f;
}

Vector3 SideOfBody(const EntityBase& defender, const EntityBase& attacker, float height) {
  float radius = defender.GetUnitInfo()->actionData()->beHittedRadius;
  // A radius of 0 counts as unset and becomes 0.3; a negative one becomes 1.
  if (CommonUtil::CompareFloat(radius, 0) == 0) radius = 0.3f;
  if (radius < 0) radius = 1;
  const Vector3 towards = (attacker.GetPos() - defender.GetPos()).Normalized();
  return defender.GetPos() + Vector3{0, height, 0} + towards * radius;
}
