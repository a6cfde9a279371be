/*
 * Lets the player's ship fire at the world boss and other monsters. Shoot is the centre: it checks
 * the cooldown that Update counts down, plays the muzzle effect, asks HitEnermy what lies under
 * the screen point, and takes a figure from Damage for the numbers on screen. The monster then
 * gets its events and the server a message. PlayerShip has to be set before a shot hits, since
 * Damage reads the ship's bonus through it.
 */
#include "battle/entity/EntityShipWeapon.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/ShakeManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/CalculationFormula.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitShipInfo.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/common/Geometry.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/Language.h"
#include "data/data_role_resource.pb.h"
#include "data/data_ship_weapon.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "fx/EffectManager.h"
#include "net/NetDataMgr.h"
#include "net/send/WorldBoss.h"
#include "ui/SmallWords.h"
#include "ui/bars/HudTextManager.h"

namespace {

constexpr int32 kCannon = 101001, kRapidFire = 101002, kDragon = 101003;
constexpr float kReach = 1000;

}  // namespace

EntityShipWeapon::EntityShipWeapon() : ShipWeaponInfo(std::make_unique<UnitShipWeaponInfo>()) {
  ShipWeaponInfo->owner = this;
}
EntityShipWeapon::~EntityShipWeapon() = default;

Handle<UnitBaseInfo> EntityShipWeapon::GetUnitInfo() const { return ShipWeaponInfo.get(); }

void EntityShipWeapon::CreateShipWeapon(int32 uid) {
  ShipWeaponInfo->init(uid);
  const std::string& path = ShipWeaponInfo->roleResource->prefab();
  // The weapon is looked up in the scene and not loaded, so OnLeaveWorld clears its effects and
  // leaves the object itself alone.
  m_EntityGo = CommonUtil::Find(path);
  if (!m_EntityGo) Logger::Error(LoggerChannel::LOADING_CHANNEL, "A ship's weapon can't be loaded: ", path);
  AppGlobal::ActiveGameWrold->AddEntity(this);
  if (m_EntityGo) weaponAnimator_ = m_EntityGo->Get<Animator>();
  mInitCB(m_EntityGo, nullptr);
}

void EntityShipWeapon::SetIsWeaponInUse(bool inUse) {
  isWeaponInUse_ = inUse;
  if (m_EntityGo) m_EntityGo->SetActive(inUse);
}

void EntityShipWeapon::Update() {
  // The value may end slightly below zero; Shoot takes everything that is not above zero as ready.
  if (currentCDTimes_ > 0) currentCDTimes_ -= Time::deltaTime;
}
// The table holds milliseconds: 1500 gives 1.5 s.
float EntityShipWeapon::GetCDValue() const { return static_cast<float>(ShipWeaponInfo->ShipWeaponData->cd()) / 1000; }

void EntityShipWeapon::OnLeaveWorld() {
  if (m_EntityGo) ClearEffect();
}

// ---- Shots

void EntityShipWeapon::Shoot(Vector3 screenPos) {
  if (currentCDTimes_ > 0) return Tip("fireCDTip");
  const Data::ShipWeapon& row = *ShipWeaponInfo->ShipWeaponData;
  if (weaponAnimator_) weaponAnimator_->Play("shoot", 0);
  const auto muzzle = Split(row.shoot_effect_info(), '|');  // offset, seconds
  EffectManager::Instance()->PlayEffectTransform(m_EntityGo, row.shoot_effect(), Ex::ParseVector3(muzzle[0]),
                                                 muzzle.size() > 1 ? Ex::ParseFloat(muzzle[1]) : 0, true);
  // The cooldown starts before the target is known, so a miss costs as much as a hit.
  currentCDTimes_ = GetCDValue();

  const Target target = HitEnermy(screenPos);
  // Without a target, or with one that is no EntityMonsterNormal, the shot ends here: no numbers,
  // no shake, and nothing sent to the server.
  auto monster = target.entity.As<EntityMonsterNormal>();
  if (!monster) return;
  bool isCrit = false;
  const float damage = Damage(monster, target.isWeakness, isCrit);
  constexpr HurtType kNumber = HurtType::PHYSICS_TYPE;
  auto numbers = HudTextManager::Instance();
  // A critical hit sends its event even when the damage is 0; only the number is left out then.
  if (isCrit) {
    monster->SendEvent(StateEventType::FSM_EVENT_HIT, {1});
    if (damage != 0) numbers->AddBaoJiHud(monster->m_EntityGo, ToInt(damage), static_cast<int32>(kNumber));
  } else if (damage != 0) {
    numbers->AddPuGongHud(monster->m_EntityGo, ToInt(damage), static_cast<int32>(kNumber));
  }
  const int32 id = ShipWeaponInfo->property_id;
  // A weak point is used up by one hit. Cannon and rapid fire send 1 with the event and other
  // weapons 2, while the dragon sends 2 on an ordinary body as well. A critical hit on the weak
  // point therefore sends FSM_EVENT_HIT twice.
  if (target.isWeakness) {
    WorldBossManager::Instance()->HideWeakness();
    monster->SendEvent(StateEventType::FSM_EVENT_HIT, {id == kCannon || id == kRapidFire ? 1 : 2});
  } else if (id == kDragon) {
    monster->SendEvent(StateEventType::FSM_EVENT_HIT, {2});
  }
  monster->SendEvent(StateEventType::FSM_EVENT_HURT);
  EffectManager::Instance()->PlayEffectTransform(nullptr, row.hit_effect(), target.pos,
                                                 Ex::ParseFloat(row.hit_effect_info()), false);
  ShakeManager::Shake("cannon_fire_shake_01", 0);
  // The server learns the weapon and the two flags, but not the damage worked out here.
  CClientSendMessage::SendWorldBossAttackBossReq(id, isCrit, target.isWeakness);
}

float EntityShipWeapon::Damage(Handle<EntityBase> entity, bool isWeakness, bool& isCrit) const {
  const Proto::Com::RoleAttrLayer role = BaseSumLayer(*Store()->RoleAttackInfo);
  UnitBaseInfo& monster = *entity->GetUnitInfo();
  SimpleHurt hurt;
  // The entries of atk and def belong together by position: an unused 0, then physical, ice, fire,
  // poison and electric. A change of order in one needs the same change in the other. An attack of
  // 0 counts as 1000.
  hurt.atk = {0,
              role.attack() ? role.attack() : 1000,
              role.ice_bonus(),
              role.fire_bonus(),
              role.poison_bonus(),
              role.electric_bonus()};
  hurt.def = {0,
              monster.Defense(),
              monster.IceReduction(),
              monster.FireReduction(),
              monster.PoisonReduction(),
              monster.ElectricReduction()};
  // The multiplier goes in as a percentage: 1.5 becomes 150.
  hurt.skillRadio = {0, ToInt(ShipWeaponInfo->ShipWeaponData->damage_mutiple() * 100)};
  hurt.crit = role.crit();
  hurt.critdamagePercent = role.crit_damage();
  hurt.damageAdd = role.extra_damage();
  hurt.critDef = monster.CritResis();
  hurt.critDefPercent = monster.CritDamageResis();
  hurt.damageMinus = monster.DamageMinus();
  hurt.bDynamic = true;
  bool isCritDef = false;
  const float damage = CalculationFormula::CalculationHurt(hurt, isCrit, isCritDef);
  // HurtAddPercent is a fraction. With 0.2 and a weak point, 1000 becomes 1000 * 1.2 * 3 = 3600.
  return damage * (1 + PlayerShip->ShipInfo->HurtAddPercent) * (isWeakness ? 3 : 1);
}

// The first enemy whose body the shot meets. While the boss shows a weak point, a shot goes on through its body to it.
EntityShipWeapon::Target EntityShipWeapon::HitEnermy(Vector3 screenPos) const {
  const Ray ray = AppGlobal::MCamera()->ScreenPointToRay(screenPos);
  auto boss = WorldBossManager::Instance();
  const float bullet = ShipWeaponInfo->ShipWeaponData->bullet_radius();
  Target target;
  // Enemies are tried in the order of the list, and their distances are not compared.
  for (auto& enemy : BattleLogicManager::Instance()->GetEnermy(const_cast<EntityShipWeapon*>(this))) {
    for (auto& sphere : enemy->GetHitAreaDatas) {
      if (!sphere.parent->ActiveInHierarchy()) continue;
      const Vector3 center = sphere.CurPos();
      int32 side = 0;
      const float distance = CommonUtil::DistancePointToVector(center, ray.origin, ray.At(kReach), side);
      // The shot has a thickness: with a bullet radius of 0.5 and a sphere of radius 1, a line
      // passing 1.4 from the centre still hits.
      if (side != 0 || distance > bullet + sphere.radius) continue;

      const float way = (ray.origin - center).Length();
      // First the depth of the point on the ray nearest the centre, then back to where the ray
      // enters the sphere. With way 10, distance 0.6 and radius 1 that is about 9.98 - 0.8 = 9.18.
      // A shot that only grazes has no entry point, and the root would be of a negative number, so
      // it keeps the nearest point.
      float depth = std::sqrt(way * way - distance * distance);
      if (distance < sphere.radius) depth -= std::sqrt(sphere.radius * sphere.radius - distance * distance);
      target = {enemy, ray.At(depth), boss->IsInWeakness && sphere.name == boss->CurrentWeaknessPoint};
      if (!boss->IsInWeakness || target.isWeakness) return target;
    }
    // The weak point is sought only among the spheres of the same enemy. If the shot misses it,
    // the last sphere met counts as an ordinary hit.
    if (target.entity) return target;
  }
  return target;
}
