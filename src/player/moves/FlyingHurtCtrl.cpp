/*
 * Watches a thrown fighter frame by frame and deals the damage at the end of his flight.
 * StartFlying remembers who threw him and reads damage and duration from a table; Update then
 * looks one unit ahead. A fighter met there is struck before the thrown one lands; a wall or the
 * end of the time makes him land alone. Landing hurts him, sends the closing event and ends the
 * flight, which lets go of his grabber.
 */
#include "player/moves/FlyingHurtCtrl.h"

#include "battle/action/AdditiveMove.h"
#include "battle/entity/EntityAIBase.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "data/DataManager.h"
#include "data/data_flying_hurt.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"

// Gives null for an entity that is neither a player nor led by an AI, and Update then does
// nothing.
Handle<AnimCtrl> AnimationOf(const Handle<EntityBase>& entity) {
  if (auto hero = entity.As<EntityPlayerBase>()) return hero->m_ActorCtrl ? hero->m_ActorCtrl->m_AnimCtrl : nullptr;
  if (auto actor = entity.As<EntityAIBase>()) return actor->CurAnimCtrl();
  return nullptr;
}

void FlyingHurtCtrl::StartFlying(int32 flyingID) {
  attacker_ = _entity->GrabEntity;
  // A monster may be held through its additive move rather than through GrabEntity, so both are
  // asked.
  if (auto thrown = _entity.As<EntityMonsterNormal>(); thrown && !attacker_)
    attacker_ = thrown->m_ActorCtrl->additiveMove->Grabber();
  auto hero = attacker_.As<EntityPlayerMain>();
  skillLevel = hero ? hero->GetUnitInfo()->currentSkillLevel : 1;
  // These values hold if the table has no row for flyingID; a row replaces all four.
  hurtSelfID = 110102;
  hurtOtherID = 110103;
  hurtType = FlyHurtType::HURT_ALL;
  left_ = 1.3f;
  if (auto row = DataManager::Instance()->GetFlyingHurt(flyingID)) {
    hurtSelfID = row->self_hurtid();
    hurtOtherID = row->other_hurtid();
    hurtType = static_cast<FlyHurtType>(row->hurt_type());
    left_ = row->duration();
  }
  isStart = true;
  if (auto body = _entity->m_EntityGo->Get<CharacterController>()) body->SetEnabled(true);
}

void FlyingHurtCtrl::EndFlying() {
  isStart = false;
  _entity->GrabEntity = nullptr;
}

void FlyingHurtCtrl::Update() {
  auto animation = isStart ? AnimationOf(_entity) : nullptr;
  // While the animation is paused neither the time runs nor is an obstacle looked for, so the
  // flight goes on afterwards with what was left.
  if (!animation || animation->IsPause()) return;
  const Obstacle found = FindObstacle();
  if (found.entity && found.entity != _entity && found.entity != attacker_) {
    Strike(*found.entity);
    return Land(0);
  }
  left_ -= Time::deltaTime;
  if (found.isWall || left_ <= 0) Land(found.isWall ? 0 : 1);
}

FlyingHurtCtrl::Obstacle FlyingHurtCtrl::FindObstacle() const {
  constexpr float kReach = 1;
  const Vector3 here = _entity->GetPos() + Vector3::up;
  auto all = BattleLogicManager::Instance()->GetEnermy(attacker_);
  if (attacker_.As<EntityPlayerMain>())  // whoever a hero throws flies past his friends
    std::erase_if(all, [&](auto& entity) { return CampOf(*entity) == CampOf(*attacker_); });
  // The first hit with one of these four tags decides; hits with other tags are passed over.
  for (auto& hit : Physics::RaycastAll({here, _entity->m_EntityGo->Forward()}, kReach)) {
    auto struck = hit.collider->object;
    if (struck->tag == "Wall" || struck->tag == "AirWall") return {true, nullptr};
    if (struck->tag != "Monster" && struck->tag != "hero") continue;
    for (auto& entity : all)
      if (entity->m_EntityGo == struck) return {false, entity};
    return {false, _entity};  // the attacker, or nobody of the fight: he flies on
  }
  for (auto& entity : all) {
    if (entity == _entity) continue;
    // The ray may miss a body, so the hit spheres are tried too, grown by the reach: one of radius
    // 0.5 counts when its centre is nearer than 1.5.
    for (auto& sphere : entity->GetHitAreaDatas)
      if (sphere.parent && sphere.parent->ActiveInHierarchy() &&
          Vector3::Distance(sphere.CurPos(), here) < sphere.radius + kReach)
        return {false, entity};
  }
  return {};
}

void FlyingHurtCtrl::Strike(EntityBase& other) {
  auto hurt = DataManager::Instance()->GetSkillHurt(hurtOtherID, skillLevel);
  // With NO_HURT or HURT_SELF, or without a row, the other takes no damage here but still gets the
  // hit event, with attack type 1 if there is no row.
  if (hurt && (hurtType == FlyHurtType::HURT_OTHER || hurtType == FlyHurtType::HURT_ALL))
    other.DirectHurt(hurt, true, attacker_, -1);
  else
    other.SendEvent(StateEventType::FSM_EVENT_HIT, {hurt ? hurt->atk_type() : 1});
}

void FlyingHurtCtrl::Land(int32 how) {
  auto hurt = DataManager::Instance()->GetSkillHurt(hurtSelfID, skillLevel);
  if (hurt && (hurtType == FlyHurtType::HURT_SELF || hurtType == FlyHurtType::HURT_ALL))
    _entity->DirectHurt(hurt, false, attacker_, -1);
  // The damage above may have killed him; the dead get no closing event, but the flight ends for
  // them as well.
  if (!_entity->GetUnitInfo()->IsDie) _entity->SendEvent(StateEventType::FSM_EVENT_FLYING_END, {how});
  EndFlying();
}
