// Whom heroes and others choose to strike at.
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/common/SceneSearch.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/HurtDetailItem.h"
#include "features/session/NetPlayerManager.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/WeaponState.h"
#include "player/moves/MoveControl.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Start value of the searches below, so whatever is 10000 or more away isn't found.
constexpr float kFarAway = 10000;
// Scope for picking whom to strike at; FaceJoystick has much shorter reaches of its own.
constexpr float kSearchRange = 40;

// Where the joystick leads; zero while it rests.
Vector3 SteerDirection(EntityPlayerMain& hero) {
  const auto joystick = hero.m_ActorCtrl->_moveCtrl;  // only on heroes that are steered here
  return joystick ? joystick->JoystickDirection() : Vector3::zero;
}

// Level, from the fighter to a point.
Vector3 DirectionTo(const EntityBase& from, Vector3 point) { return (point - from.GetPos()).Flat().Normalized(); }

// Who rolls, leaps or hangs on a wall goes on as he began: a blow that is pressed meanwhile turns him once it begins.
bool CanTurn(const EntityPlayerMain& hero) {
  // A hero without a scene object can't turn either, so callers may use m_EntityGo once this has
  // returned true.
  const std::string& state = hero.CurrentMotionState;
  return hero.m_EntityGo && state != MotionState::ROLL && state != MotionState::JUMP && state != MotionState::CLIMB;
}

// Where the player steers, and there to the nearest foe that he can reach: keys know eight directions only. While he
// doesn't steer, to whoever is nearest, also after a roll away from him.
void FaceJoystick(EntityPlayerMain& hero) {
  // SearchTarget lets foes through up to 90 degrees off the stick; a steered hero is drawn aside
  // by less than 60. A foe at 45 degrees turns him to it, one at 70 leaves him facing where the
  // stick points.
  constexpr float kAside = 60;
  hero.SetLockTarget(nullptr);
  Vector3 direction = SteerDirection(hero);
  const bool steers = direction != Vector3::zero;
  const bool hasPistols = hero.roleInfo->WeaponId == static_cast<int32>(WeaponState::TwoGuns);
  // An ordinary foe 5 away draws a hero whose stick rests, but not one who steers. With pistols
  // the reach is 11.5 either way.
  const float reach = hasPistols ? 11.5f : steers ? 4 : 5.5f;
  if (!hero.IsMirror())
    if (auto near = BattleLogicManager::Instance()->SearchTarget(&hero, steers, reach, true)) {
      const Vector3 way = DirectionTo(hero, near->CurPos());
      if (!steers || Vector3::Angle(direction, way) < kAside) direction = way;
    }
  // Still zero when the stick rests and nobody is near; he then keeps his facing.
  if (direction != Vector3::zero) hero.m_EntityGo->SetForward(direction);
}

// For heroes the motion state tells of death, which SearchTarget asks besides IsDie. Whoever is no
// hero gives false.
bool LiesDead(Handle<EntityBase> entity) {
  auto hero = entity.As<EntityPlayerMain>();
  return hero && (hero->CurrentMotionState == MotionState::DEAD || hero->CurrentMotionState == MotionState::BS_DEAD);
}

// Bosses are so large that a part of them may be near while they are far.
bool ReachesInto(Handle<EntityBase> entity, Vector3 center, float range) {
  auto monster = entity.As<EntityMonsterNormal>();
  // For bosses alone, and a sphere has to lie inside the range as a whole: with range 6 and radius
  // 1 it counts at distance 4.5, but not at 5, as 6 isn't below 6.
  if (!monster || !monster->monsterInfo->IsBoss()) return false;
  auto& spheres = monster->GetHitAreaDatas;
  return std::any_of(spheres.begin(), spheres.end(),
                     [&](auto& sphere) { return Vector3::Distance(center, sphere.CurPos()) + sphere.radius < range; });
}

Ptr<const SphereData> NearestSphere(const EntityBase& entity, Vector3 point) {
  Ptr<const SphereData> nearest;
  float best = kFarAway;
  for (auto& sphere : entity.GetHitAreaDatas) {
    const float distance = Vector3::Distance(point, sphere.CurPos()) + sphere.radius;
    if (distance >= best) continue;
    best = distance;
    nearest = &sphere;
  }
  return nearest;
}

// The camp that a wish for one means, seen from an entity.
Data::Camp WantedCamp(Data::Camp camp, const EntityBase& from) {
  // Camps are meant relative to the asker: CampFRIENDLY is his own side, CampENERMY the other. A
  // monster of CampENERMY that asks for CampENERMY therefore gets CampFRIENDLY.
  if (camp == Data::Camp::CampFRIENDLY) return CampOf(from);
  if (camp != Data::Camp::CampENERMY) return Data::Camp::CampNONE;
  return CampOf(from) == Data::Camp::CampFRIENDLY ? Data::Camp::CampENERMY : Data::Camp::CampFRIENDLY;
}

}  // namespace

// ---- The player's

Ptr<const SphereData> BattleLogicManager::SearchTarget(Handle<EntityBase> player, bool isJoysTick, float maxScope,
                                                       bool filterDropSceneObj) {
  Vector3 direction = player->m_EntityGo->Forward().Flat();
  // With isJoysTick the entity must be a hero, as the cast isn't checked. Without it the direction
  // plays no part, and foes behind count like those ahead.
  if (isJoysTick) direction = SteerDirection(*player.As<EntityPlayerMain>());
  // A resting stick finds nobody, which is what lets lockType 0 in BattleLockTarget go on to the
  // nearest foe.
  if (isJoysTick && direction == Vector3::zero) return nullptr;

  const Vector3 from = player->m_EntityGo->Position();
  float best = kFarAway;
  Handle<EntityBase> found, foundObject;
  for (auto& entity : battleEntities) {
    const bool isObject = static_cast<bool>(entity.As<EntitySceneObj>());
    if ((filterDropSceneObj && isObject) || entity->IgnoreLock || !entity->m_EntityGo) continue;
    const auto unit = entity->GetUnitInfo();
    if (unit->IsDie || AreFriends(*unit, *player->GetUnitInfo())) continue;
    if (LiesDead(entity)) continue;

    const Vector3 way = entity->m_EntityGo->Position() - from;
    float distance = way.Length();
    // Comparing with best before the angle is known loses nobody, since the division below can
    // only lengthen the distance. The scope holds for the true distance, not for the weighted one.
    if (distance >= best || (distance > maxScope && !ReachesInto(entity, from, maxScope))) continue;
    const float angle = isJoysTick ? Vector3::Angle(direction, way.Normalized()) : 0;
    // At 90 degrees the cosine is 0 and beyond it negative, so the division needs this limit.
    if (angle >= 90) continue;
    // A foe 5 away but 60 degrees aside counts as 5 / 0.5 = 10 and loses to one 8 away straight
    // ahead.
    distance /= std::cos(angle * Maths::kRadians);  // whoever steers at one foe means him, not a nearer one beside him
    if (distance >= best) continue;
    // Objects leave best alone, so a foe isn't passed over for an object that lies nearer; they
    // serve only when no foe is found.
    if (unit->unitType == UnitType::SceneObject) {
      foundObject = entity;
    } else {
      found = entity;
      best = distance;
    }
  }
  if (!found) found = foundObject;
  return found ? NearestSphere(*found, from) : nullptr;
}

// Type 0 tries the stick's direction and then the nearest, 1 the nearest, 3 and 4 the stick alone,
// 4 within maxScope. Type 2 looks for nobody and so ends in FaceJoystick. Any other type drops the
// lock and leaves his facing. Unlike FaceJoystick, these searches let scene objects through.
void BattleLogicManager::BattleLockTarget(Handle<EntityBase> entity, int32 lockType, int32 maxScope) {
  auto hero = entity.As<EntityPlayerMain>();
  if (!hero || !CanTurn(*hero)) return;
  Ptr<const SphereData> target;
  switch (lockType) {
    case 0:
      target = SearchTarget(hero, true, kSearchRange, false);
      if (!target) target = SearchTarget(hero, false, kSearchRange, false);
      break;
    case 1: target = SearchTarget(hero, false, kSearchRange, false); break;
    case 2: break;
    case 3: target = SearchTarget(hero, true, kSearchRange, false); break;
    case 4: target = SearchTarget(hero, true, static_cast<float>(maxScope), false); break;
    default: hero->SetLockTarget(nullptr); return;
  }
  // FaceJoystick drops the old lock as well, so none is left over from an earlier blow.
  if (!target) return FaceJoystick(*hero);

  const Vector3 direction = DirectionTo(*hero, target->CurPos());
  // Right at the target there is no direction to take; lock and facing stay as they were.
  if (direction == Vector3::zero) return;
  hero->SetLockTarget(canLockEnemy ? target->entity : nullptr);
  // While IsSync is set updateDirection turns nobody, so he is turned here, and at once.
  if (NetPlayerManager::IsSync) hero->m_EntityGo->SetForward(direction);
}

// A target already chosen goes first: NowLockTarget, then lockPoint while it lives. Only without
// both does the hero fall back on FaceJoystick.
void BattleLogicManager::PlayerLockTarget(Handle<EntityBase> entity, int32 /*maxScope*/) {
  auto hero = entity.As<EntityPlayerMain>();
  if (!hero || !CanTurn(*hero)) return;
  if (hero->IsMirror()) {  // its player turns it; here it only needs whom it strikes at
    auto near = SearchTarget(hero, false, kSearchRange, true);
    return hero->SetLockTarget(near ? near->entity : nullptr);
  }
  Handle<EntityBase> target = NowLockTarget();
  if (!target && lockPoint && !lockPoint->GetUnitInfo()->IsDie) target = lockPoint;
  if (!target) {
    // Under playerAI the stick has no say: the lock goes, and his facing stays.
    if (AppGlobal::m_MainPlayer && AppGlobal::m_MainPlayer->playerAI)
      hero->SetLockTarget(nullptr);
    else
      FaceJoystick(*hero);
    return;
  }
  hero->m_EntityGo->SetForward(DirectionTo(*hero, target->LockPoint()));
  hero->SetLockTarget(target);
}

void BattleLogicManager::UpdateJoystic(Handle<EntityPlayerMain> entity, float angle) {
  if (entity->IsMirror()) return;
  const Vector3 direction = SteerDirection(*entity);
  if (direction == Vector3::zero) return;
  const Vector3 aim = Quaternion::Euler(0, 10, 0) * direction;
  // The parameter angle works as a rate: at 10 and a frame of 0.02 s he covers 0.2 of the turn
  // still left, so he slows down as he nears the aim.
  entity->m_EntityGo->SetForward(Vector3::Slerp(entity->m_EntityGo->Forward(), aim, Time::deltaTime * angle));
}

// One step of a gradual turn, sized by the frame's time, so it has to be called frame after frame.
// It aims at the node named by HitPoint; without that node nothing turns.
void BattleLogicManager::updateDirection(Handle<EntityBase> target, Handle<EntityBase> ebSelf, float rotateSpeed) {
  if (NetPlayerManager::IsSync || !target || ebSelf->closeLock || rotateSpeed == 0) return;
  if (target->GetUnitInfo()->IsDie || !target->m_EntityGo) return;
  const auto hitPoint = CommonUtil::FindTransform(target->m_EntityGo, target->HitPoint, false);
  if (!hitPoint) return;
  const Vector3 direction = (hitPoint->Position() - ebSelf->GetPos()).Normalized().Flat();
  // Zero when the node is straight above or below, where no level direction exists.
  if (direction == Vector3::zero) return;
  TurnTowards(*ebSelf->m_EntityGo, direction, Time::deltaTime * rotateSpeed);
}

// ---- By camp

Handle<EntityBase> BattleLogicManager::ForceLockEnemy(Handle<EntityBase> entity, int32 property_id, bool isLockfar,
                                                      Data::Camp camp) const {
  const auto wanted = WantedCamp(camp, *entity);
  Handle<EntityBase> found;
  // For squared distances 9, 25 and 16 the farthest gives 25 and the nearest 9. With isLockfar a
  // monster on the very same spot isn't found, as 0 doesn't exceed the start value.
  float best = isLockfar ? 0 : 2147483648.0f;
  for (auto& other : battleEntities) {
    auto monster = other.As<EntityMonsterNormal>();
    if (!monster || other == entity || CampOf(*other) != wanted || monster->monsterInfo->property_id != property_id)
      continue;
    const float distance = SqrDistance(*entity, *other);
    if (isLockfar ? distance <= best : distance >= best) continue;
    best = distance;
    found = other;
  }
  return found;
}

// Nearest of the wanted camp, not limited to monsters as ForceLockEnemy is. A monsterID of 0 lets
// any property_id through, and on a tie the earlier one in battleEntities stays.
Handle<EntityBase> BattleLogicManager::GetNearFridentEnemy(int32 monsterID, Data::Camp camp,
                                                           Handle<EntityBase> entity) const {
  const auto wanted = WantedCamp(camp, *entity);
  Handle<EntityBase> found;
  float best = std::numeric_limits<float>::max();
  for (auto& other : battleEntities) {
    if (other == entity || CampOf(*other) != wanted) continue;
    if (monsterID != 0 && other->GetUnitInfo()->property_id != monsterID) continue;
    const float distance = SqrDistance(*entity, *other);
    if (distance >= best) continue;
    best = distance;
    found = other;
  }
  return found;
}

Handle<EntityBase> BattleLogicManager::ChooseTarget(Handle<EntityBase> entity, int32 chooseType) const {
  if (!entity || !entity->m_EntityGo) return nullptr;
  Handle<EntityBase> found;
  // For type 2 a start of 1 leaves out the unhurt: 100 of 100 isn't below 1, while 50 of 200 gives
  // 0.25 and beats 40 of 100 with 0.4. Type 3 yields 0 or less, so its first candidate passes.
  double best = chooseType == 1 ? std::numeric_limits<int32>::max() : 1;  // the lowest wins
  for (auto& other : battleEntities) {
    if (CampOf(*other) == CampOf(*entity)) {
      Logger::Info(LoggerChannel::FIGHTING_CHANNEL,
                   "Not a target, on the same side: " + (other->m_EntityGo ? other->m_EntityGo->name : std::string()));
      continue;
    }
    const auto unit = other->GetUnitInfo();
    double value;
    switch (chooseType) {
      case 1: value = unit->Hp(); break;
      case 2: value = static_cast<double>(unit->Hp()) / unit->HpMax(); break;
      // Negated so that the farthest is the lowest: -25 beats -9.
      case 3: value = -static_cast<double>(SqrDistance(*entity, *other)); break;
      default: return nullptr;
    }
    // Put this way round, the test also passes over a value that is no number, as 0 of 0 gives for
    // type 2.
    if (!(value < best)) continue;
    best = value;
    found = other;
  }
  return found;
}

// Nearest first. The side is taken from the entity even when luncherPos sets the centre. Without
// an entity the main player stands in, and has to exist then.
BattleLogicManager::Entities BattleLogicManager::GetEnemy(Handle<EntityBase> entity, int32 r,
                                                          Handle<SceneObject> luncherPos) const {
  if (!entity) entity = AppGlobal::m_MainPlayer;
  const Vector3 center = luncherPos ? luncherPos->Position() : entity->GetPos();
  const float reach = static_cast<float>(r);
  std::vector<std::pair<float, Handle<EntityBase>>> near;
  for (auto& other : battleEntities) {
    if (CampOf(*other) == CampOf(*entity)) continue;
    if (auto monster = other.As<EntityMonsterNormal>(); monster && !monster->IsFight()) continue;
    const float distance = (other->GetPos() - center).SqrLength();
    // Squared on both sides: r of 5 lets in up to 25, the edge included.
    if (distance <= reach * reach) near.emplace_back(distance, other);
  }
  // Compares distances alone; comparing whole pairs would go on to the handles on a tie.
  Sort(near, [](auto& a, auto& b) { return a.first < b.first; });
  Entities found;
  for (auto& [distance, other] : near) found.push_back(other);
  return found;
}

// Keeps the order of battleEntities and doesn't look at distance. It goes by the unit's camp
// field, where the searches above ask CampOf.
BattleLogicManager::Entities BattleLogicManager::FiltAttack(UnitCamp camp) const {
  Entities found;
  for (auto& entity : battleEntities)
    if (auto unit = entity->GetUnitInfo(); entity->m_EntityGo && unit->camp != camp && !unit->IsDie)
      found.push_back(entity);
  return found;
}

// The player is added on top of the list, for CampFRIENDLY alone: a list of 2 gives 3 with
// includePlayer. A camp without a list gives 0 even then.
int32 BattleLogicManager::GetNumber_EntityByCamp(Data::Camp camp, bool includePlayer) const {
  if (camp == Data::Camp::CampNONE) return 0;
  auto* list = ListOf(static_cast<int32>(camp));
  if (!list) return 0;
  return static_cast<int32>(list->size()) + (includePlayer && camp == Data::Camp::CampFRIENDLY);
}

void BattleLogicManager::ShowHurtDetail(int32& _hurtAll, const std::vector<Handle<HurtDetailItem>>& _itemArr) const {
  constexpr size_t kHero = 2;
  // Summed up before the first row is filled, so that the rows get the same total: 500 from the
  // caller and helpers with 200 and 300 make 1000, which the caller gets back too. Helpers after
  // the second count in it but have no row.
  for (auto& helper : helpers) _hurtAll += helper->monsterInfo->RealTotalHurt;
  for (size_t i = 0; i < std::min(kHero, helpers.size()); i++) _itemArr.at(i)->Init(false, _hurtAll, helpers[i]);
  // The hero's row is the third even with fewer helpers, so _itemArr must hold at least three;
  // at() throws otherwise.
  _itemArr.at(kHero)->Init(true, _hurtAll, nullptr);
}

bool BattleLogicManager::IsEntityInPos(Vector3 pos) const {
  return std::any_of(battleEntities.begin(), battleEntities.end(),
                     [&](auto& entity) { return (entity->GetPos() - pos).SqrLength() <= 1; });
}

Handle<SceneObject> BattleLogicManager::GetTarget(Handle<SceneObject> root, const std::string& path) {
  // The part before the first slash is dropped, then the root's own name if it follows. With root
  // Body, the path Model/Body/Arm shrinks to Body/Arm and then to Arm.
  const size_t slash = path.find('/');
  if (slash == std::string::npos) return root;
  std::string_view below = std::string_view(path).substr(slash + 1);
  const std::string self = root->name + "/";  // a path may begin with the root itself
  if (below.starts_with(self)) below.remove_prefix(self.size());
  // The path itself is tried first, then FindTransform; when both fail the root is the answer, so
  // a valid root never yields null.
  if (auto node = root->Find(below)) return node;
  auto node = CommonUtil::FindTransform(root, below, false);
  return node ? node : root;
}
