/*
 * Deals damage in an area during a span of time. Update runs the clock and, inside the span,
 * starts a pass whenever hurtWait has gone by; the pass collects the enemies that Touches finds
 * and gives each to Hurt. Hurt counts the hits and clears canHurt_ when the work is done, which
 * stops Update until OnEnable arms it again. SetParent has to name the owner, as a pass without
 * one hurts nobody.
 */
#include "fx/effects/EffectHurt.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "data/DataManager.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"

void EffectHurt::Fields(FieldList& f) {
  f("isHurtDie", isHurtDie, Optional)("hurtID", hurtID)("areaType", attackArea.areaType, Optional);
  f("deltaPos", attackArea.deltaPos, Optional)("size", attackArea.size)("delayTime", delayTime, Optional);
  f("duration", duration)("hurtTimes", hurtTimes, Optional)("hurtWait", hurtWait, Optional);
  f("EmissionReduceByEnemy", EmissionReduceByEnemy, Optional)("EmissionReduceByTime", EmissionReduceByTime, Optional);
}

void EffectHurt::OnEnable() {
  canHurt_ = true;
  hits_ = 0;
  sincePass_ = hurtWait;  // the first one comes at once
  time_ = 0;
}

void EffectHurt::Update() {
  if (!canHurt_ || AreMonstersPaused()) return;
  // Slow motion spares whoever has caused it, and his effects. When time stands still, so do they.
  const bool isSlowMotion = Time::timeScale != 0 && parent_ && parent_->GetUnitInfo()->Un_deltatime != 0;
  const float passed = isSlowMotion ? Time::unscaledDeltaTime : Time::deltaTime;
  time_ += passed;
  // With delayTime 0.5 and duration 1, passes come after 0.5 s and up to 1.5 s.
  if (time_ <= delayTime || time_ > delayTime + duration) return;
  // Grows only inside the span. As OnEnable has filled it up to hurtWait, the first frame in there
  // already makes a pass.
  sincePass_ += passed;
  if (sincePass_ < hurtWait) return;
  Pass();
  // Starts from zero instead of keeping the surplus, so a long frame isn't made up for by extra
  // passes.
  sincePass_ = 0;
}

void EffectHurt::Pass() {
  if (!parent_ || (parent_->GetUnitInfo()->IsDie && !isHurtDie)) return;
  if (attackArea.areaType == AreaType::Cube) {
    // Must be in place before Touches, which uses the box without a check. Later passes find the
    // same one and set it again.
    auto box = object->GetOrAdd<BoxCollider>();
    box->isTrigger = true;
    box->center = attackArea.deltaPos;
    box->size = attackArea.size;
  }
  // Collected before anybody is hurt, so whatever a hit does to battleEntities can't upset the
  // loop over it. The handles are tested again below, as an earlier hit may have cost one its
  // entity.
  std::vector<Handle<EntityBase>> hit;
  for (auto& entity : BattleLogicManager::Instance()->battleEntities)
    if (entity && CampOf(*entity) != CampOf(*parent_) && Touches(*entity)) hit.push_back(entity);
  for (auto& entity : hit)
    if (entity) Hurt(entity);
}

// Tests the enemy's hit spheres against the box or, for other area types, against a sphere of
// radius size.x around the object. One that touches is enough.
bool EffectHurt::Touches(const EntityBase& enemy) const {
  const bool isBox = attackArea.areaType == AreaType::Cube;
  auto box = isBox ? Get<BoxCollider>() : nullptr;
  for (auto& sphere : enemy.GetHitAreaDatas) {
    const Vector3 center = sphere.CurPos();
    const Vector3 nearest = isBox ? box->ClosestPoint(center) : object->Position();
    // With a sphere of 0.5 and size.x 2, it touches up to a distance of 2.5; for a box only the
    // 0.5 counts, from its nearest point.
    const float reach = sphere.radius + (isBox ? 0 : attackArea.size.x);
    if ((center - nearest).SqrLength() <= reach * reach) return true;
  }
  return false;
}

void EffectHurt::Hurt(Handle<EntityBase> enemy) {
  // Only a hit gets here, so a pass that finds nobody leaves canHurt_ set and the next one tries
  // again. Update looks at the flag before a pass, so the others in this pass are still hurt.
  if (hurtTimes < 0 || hurtWait <= 0) canHurt_ = false;  // after this pass
  // Uses the count before this hit: the third hit, at 3 s, with 10 per enemy and 5 per second,
  // loses 2 * 10 + 5 * 3 = 35. The seconds run from OnEnable and include delayTime.
  const int32 reduction = hits_ * EmissionReduceByEnemy + EmissionReduceByTime * ToInt(time_);
  if (++hits_ == hurtTimes) canHurt_ = false;
  auto row = DataManager::Instance()->GetSkillHurt(hurtID, 1);
  if (!row) return;
  if (auto hero = enemy.As<EntityPlayerMain>())
    hero->ProcessNormalHurt(row, parent_, reduction);
  else if (auto monster = enemy.As<EntityMonsterNormal>())
    monster->ProcessNormalHurt(row, parent_, reduction);
}
