// Attacks that strike with shapes for a span of an animation, and the hits that they leave.
#include "app/AppGlobal.h"
#include "battle/action/AttackEventData.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/HitReaction.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/common/Geometry.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Time.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimCtrl.h"
#include "level/traps/SceneTrapCtrl.h"
#include "level/traps/XoqTrapItemData.h"
#include "player/ActorCtrl.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Finds whom the attack windows of an animation strike and decides when each hit counts. A Start
// call lists the living others as candidates, the matching Update tests them against spheres,
// boxes or a line, and the End call empties the list. Ordinary hits queue in battleHurtDatas_,
// from which UpdateHurts takes them to Land; that applies them or parks them in farHurts_ until a
// network delay has passed. Emissions enter through EmissionHurt without any list. Both end in
// TakeEffect, while traps hurt directly.
constexpr int32 maxHitNumPer = 10;  // that one attacker hits in one frame

using HitPos = std::optional<Vector3>;

bool IsThere(const SphereData& sphere) { return sphere.parent && sphere.parent->ActiveInHierarchy(); }

// Whom an attack may strike, as its player sees him.
struct Seen {
  // A reference: a Seen must not be kept beyond the call that it is made for.
  const EntityBase& who;
  Vector3 aside;  // of where he is
  // Converts implicitly, so that TrapHurt and ReachesLater can pass a plain entity, which is then
  // tested exactly where it stands.
  Seen(const EntityBase& who, Vector3 aside = {}) : who(who), aside(aside) {}
};

// The first of its spheres that the test gives a place for.
template <class Test>
HitPos FirstHit(const Seen& defender, Test test) {
  // The test gets each sphere shifted by aside, and its answer is shifted back to where the
  // defender stands here. With aside -2 along x, a sphere at 10 is tested at 8, and a hit found at
  // 8.5 is returned as 10.5.
  for (auto& sphere : defender.who.GetHitAreaDatas)
    if (IsThere(sphere))
      if (HitPos place = test(sphere.CurPos() + defender.aside, sphere.radius)) return *place - defender.aside;
  return std::nullopt;
}

HitPos HitBySphere(const Seen& defender, Vector3 center, float radius) {
  return FirstHit(defender, [&](Vector3 at, float size) {
    // Mere touching is no hit: with radii 1 and 0.5 a distance of 1.4 counts and 1.5 doesn't. The
    // place is midway between the centers, whatever the radii.
    return Vector3::Distance(center, at) < radius + size ? HitPos((center + at) / 2) : std::nullopt;
  });
}

// What an attack covers in this moment: a sphere, or a box.
struct Shape {
  Vector3 center;
  // Above 0 it makes the shape a sphere; otherwise IsHited takes it for a box and goes by half and
  // rotation.
  float radius = 0;
  Vector3 half = {};
  Quaternion rotation = {};
};

// Finds the point of the box that is closest to the sphere by clamping in the box's own axes. For
// a box at the origin with half (1, 1, 1) and a sphere of radius 2.5 at (3, 0, 0), the closest
// point is (1, 0, 0). Its squared distance 4 is below 6.25, so the hit is at (2, 0, 0).
HitPos HitByBox(const Seen& defender, const Shape& box) {
  // Half the diagonal: no point of the box is farther from its center, so the early exit below
  // can't lose a hit.
  const float reach = box.half.Length();
  // A negative scale makes a half extent negative; the absolute value keeps the limits in order.
  auto within = [](float value, float limit) { return Maths::Clamp(value, -std::abs(limit), std::abs(limit)); };
  return FirstHit(defender, [&](Vector3 at, float size) -> HitPos {
    const Vector3 way = at - box.center;
    if (way.Length() > reach + size) return std::nullopt;  // as most are
    const Vector3 seen = box.rotation.Inverse() * way;
    const Vector3 closest = box.center + box.rotation * Vector3(within(seen.x, box.half.x), within(seen.y, box.half.y),
                                                                within(seen.z, box.half.z));
    if ((closest - at).SqrLength() >= size * size) return std::nullopt;
    return (at + closest) / 2;
  });
}

// A hit box may stay lost for a whole fight: that is said once.
void TellLost(const EntityBase& defender, const SphereData& sphere) {
  static std::string told;
  const std::string whose = defender.m_EntityGo ? defender.m_EntityGo->name : "somebody without a model";
  const std::string text = "A hit box of " + whose + " is lost: " + sphere.name;
  if (std::exchange(told, text) != text) Console::Error(text);
}

std::vector<Shape> ShapesOf(const EntityBase& attacker) {
  std::vector<Shape> shapes;
  for (auto& sphere : attacker.AttackAreaPoints)
    if (IsThere(sphere)) shapes.push_back({sphere.CurPos(), sphere.radius});
  // The area is a full size, hence the halving after the parent's scale: (2, 4, 2) at scale 1.5
  // gives half extents of (1.5, 3, 1.5).
  for (auto& box : attacker.AttackCubeAreaPoints)
    if (box.parent->ActiveInHierarchy())
      shapes.push_back({box.CurPos(), 0, Vector3::Scale(box.area, box.parent->Scale()) * 0.5f,
                        box.parent->Rotation() * Quaternion::Euler(box.rotate)});
  return shapes;
}

HitPos IsHited(const std::vector<Shape>& shapes, const Seen& defender) {
  for (auto& sphere : defender.who.GetHitAreaDatas)
    if (!IsThere(sphere)) TellLost(defender.who, sphere);
  // The first shape that strikes gives the place. ShapesOf lists spheres before boxes, so a
  // sphere's place wins where both would hit.
  for (auto& shape : shapes)
    if (HitPos place = shape.radius > 0 ? HitBySphere(defender, shape.center, shape.radius) : HitByBox(defender, shape))
      return place;
  return std::nullopt;
}

Vector3 PlaceAt(const EntityBase& entity, const std::string& virtualPoint, Vector3 deltaPos) {
  const auto point = entity.GetVirtualPoint(virtualPoint);
  return point->Position() + point->TransformVector(deltaPos);
}

struct Line {
  Vector3 start, end;
};

Line LineOf(const ActionAttackLineData& data) {
  const EntityBase& attacker = *data.entity;
  Line line{PlaceAt(attacker, data.startTransformName, data.startDeltaPos),
            PlaceAt(attacker, data.endTransformName, data.endDeltaPos)};
  // The heights are made equal before the direction is taken, so the line is level. Its length
  // then comes from the data and not from the two points: for an attacker at height 2 both ends
  // are at 2.8, and points 3 apart with a length of 5 give a line of 5.
  if (data.ignoreYAxis) {
    line.start.y = line.end.y = attacker.GetPos().y + 0.8f;
    line.end = line.start + (line.end - line.start).Normalized() * data.length;
  }
  return line;
}

HitPos IsLineHitted(const Seen& defender, const Line& line, float radius) {
  const Vector3 along = (line.end - line.start).Normalized();
  return FirstHit(defender, [&](Vector3 at, float size) {
    // The line is drawn out by this much at both ends, so that its tips strike as well: 4 long,
    // with radius 0.5 and a sphere of 0.5, it is tested over a length of 6.
    const float reach = radius + size;
    int32 side = 0;
    const float distance =
        CommonUtil::DistancePointToVector(at, line.start - along * reach, line.end + along * reach, side);
    // FirstHit subtracts aside again, so the caller gets the zero vector, the same place that
    // EmissionHurt gives its hits.
    return side == 0 && distance <= reach ? HitPos(defender.aside) : std::nullopt;  // at no place of its own
  });
}

// A guest sees a foe's blow later than the host, and may have walked out of it by then.
template <class Test>
std::function<bool(const EntityBase&)> ReachesLater(const Handle<EntityBase>& attacker, const EntityBase& defender,
                                                    Test test) {
  constexpr float kFastest = 7;  // m/s, of who walks: nobody is elsewhere at once
  // Only a monster's blow is tested a second time. An empty function tells UpdateHurts to let the
  // hit stand.
  if (!attacker.As<EntityMonsterNormal>()) return nullptr;
  // Runs when the hit is due, with the defender's position of that time. After 0.2 s the limit is
  // 1.4 m: whoever is 1 m away from the old place is tested again, while for one who is 3 m away
  // the hit stands without a test. The test is copied, because it outlives the frame of the
  // strike.
  return [test, from = defender.GetPos(), since = Time::time](const EntityBase& now) {
    const bool hasWalked = Vector3::Distance(now.GetPos(), from) < kFastest * static_cast<float>(Time::time - since);
    return !hasWalked || test(now);
  };
}

}  // namespace

Ptr<Data::SkillHurt> HurtOf(const Handle<EntityBase>& attacker, int32 hurtID, int32 skillLevel) {
  // In PvP a hero's numbers come from himself and skillLevel isn't used; for everybody else the
  // table decides by level. The result may be null, and TakeEffect then drops the hit.
  auto hero = AppGlobal::isInPvp ? attacker.As<EntityPlayerMain>() : nullptr;
  return hero ? hero->GetNetSkillHurt(hurtID) : DataManager::Instance()->GetSkillHurt(hurtID, skillLevel);
}

// A guest sees a foe where the host had him before, and his blow comes here later still: it counts as he has seen it.
Vector3 SeenAside(const Handle<EntityBase>& attacker, const EntityBase& defender) {
  // It is 0 unless the attacker is a hero with a m_NetworkRoleServer; then nothing is shifted.
  const float late = SecondsToPlayer(attacker);
  auto monster = late > 0 ? dynamic_cast<const EntityMonsterNormal*>(&defender) : nullptr;
  if (!monster || !monster->m_NetworkMonsterServer) return {};
  // An offset from the present place, not a place: a monster at x = 10 that the trail had at 9.4
  // gives -0.6.
  return monster->m_NetworkMonsterServer->trail.Before(late, defender.GetPos()) - defender.GetPos();
}

// Nobody flinches in the middle of an attack but ordinary monsters, and nobody who is stiff with ice.
void Flinch(const EntityBase& attacker, Handle<EntityBase> defender, int32 hurtID) {
  if (defender->isFrozen) return;
  Handle<HitReaction> reaction;
  if (auto monster = defender.As<EntityMonsterNormal>()) {
    if (monster->m_ActorCtrl->m_AnimCtrl->BInAtkStatus() && monster->monsterInfo->IsBoss()) return;
    reaction = monster->m_EntityGo->Get<HitReaction>();
  } else if (auto hero = defender.As<EntityPlayerMain>()) {
    if (hero->m_ActorCtrl->m_AnimCtrl->BInAtkStatus()) return;
    if (hero->m_EntityGoTemp) reaction = hero->m_EntityGoTemp->Get<HitReaction>();  // he may just change his style
  }
  // A model may have a manager of several reactions besides the single one or in place of it;
  // whichever exist are hit with the same force.
  const auto several = defender->m_EntityGo ? defender->m_EntityGo->Get<HitReactionManager>() : nullptr;
  if (!reaction && !several) return;

  int32 strength;
  // The lock puts one strength in place of the table's, so the row isn't read and its -1, which
  // means no flinching, has no say.
  if (BattleLogicManager::HurtPowerLock) {
    strength = Ex::ParseInt(BattleLogicManager::HurtPower);
  } else {
    auto row = DataManager::Instance()->GetSkillHurt(hurtID, 1);
    if (!row || row->hitpower() == -1) return;
    strength = row->hitpower();
  }
  // The push leads away from the attacker with length 2, and its point lies as far before the
  // defender: from an attacker at x = 0 to a defender at x = 5 the force is 2 and the point is at
  // 3.
  const Vector3 force = (defender->GetPos() - attacker.GetPos()).Normalized() * 2;
  const Vector3 point = defender->GetPos() - force;
  if (reaction) reaction->Hit(force, point, strength);
  if (several)
    for (auto& part : several->reactions) part->Hit(force, point, strength);
}

// ---- Windows

BattleLogicManager::Entities BattleLogicManager::GetEnermy(Handle<EntityBase> attacker) const {
  // Camps aren't asked about, so the attacker's friends are candidates too. Who enters
  // battleEntities after the window has opened isn't among them.
  Entities others;
  others.reserve(battleEntities.size());
  for (auto& entity : battleEntities)
    if (entity && entity != attacker && !entity->GetUnitInfo()->IsDie) others.push_back(entity);
  return others;
}

void BattleLogicManager::Open(Candidates& lists, Handle<EntityBase> attacker, const ActionAttackEventData& data) {
  // Reset first, or an attack without a hitDirectionParent would keep the direction of the one
  // before.
  attacker->hitDirectionTransform = nullptr;
  if (!data.hitDirectionParent.empty()) {
    attacker->hitDirectionTransform = attacker->GetVirtualPoint(data.hitDirectionParent);
    if (auto point = attacker->VirtualPoints.Or(data.hitDirectionParent))  // never the fighter himself
      point->SetLocalEulerAngles(data.hitDeltaEluAngle);
  }
  attacker->hitHeight = data.hitHeight;
  // Replaces whatever an earlier window has left: everyone can be struck once more.
  lists[attacker] = GetEnermy(attacker);
}

// One step of an open window: tests the remaining candidates and queues a hit for each who is
// struck. Without a list for the attacker nothing happens, so Open has to come first.
template <class Test, class Reduction>
void BattleLogicManager::UpdateBaseAttack(Candidates& lists, const ActionAttackEventData& data, Test test,
                                          Reduction reduction) {
  const Handle<EntityBase> attacker = data.entity;
  attacker->CurHitNum = 0;
  Entities* candidates = lists.Find(attacker);
  if (!candidates) return;
  // Goes backwards, since a struck candidate is erased on the way. With 14 in reach, 10 are struck
  // in this call; the other 4 stay in the list and have their turn in the next, if they are still
  // in reach.
  for (size_t i = candidates->size(); i-- > 0 && attacker->CurHitNum < maxHitNumPer;) {
    // A copy of the handle, because the element is erased before the defender is last needed.
    const auto defender = (*candidates)[i];
    const HitPos place = defender ? test(Seen(*defender, SeenAside(attacker, *defender))) : std::nullopt;
    if (!place) continue;
    attacker->CurHitNum++;
    if (data.attackAreaType == AttackAreaType::Killed) {
      // If the kill fails the candidate stays and is tried again in the next update, though he has
      // used up one of this call's hits.
      if (!defender->BeKilled(attacker)) continue;
      ClearCandidates(lists, attacker);  // it kills once
      return;
    }
    // Other types only count in CurHitNum; their candidates stay listed and no hit is queued.
    if (data.attackAreaType != AttackAreaType::ATTACK) continue;
    // Leaving the list is what keeps one window from striking the same defender in every frame.
    candidates->erase(candidates->begin() + static_cast<std::ptrdiff_t>(i));
    // Kept with the hit, as the attacker may be using another skill by the time it lands.
    const int32 skillLevel = attacker->GetUnitInfo()->currentSkillLevel;
    battleHurtDatas_.push_back({attacker, defender, data.hurtID, skillLevel, *place, reduction(), Time::frameCount});
    if (SecondsToPlayer(defender) > 0) battleHurtDatas_.back().reaches = ReachesLater(attacker, *defender, test);
    if (CampOf(*attacker) != CampOf(*defender)) Flinch(*attacker, defender, data.hurtID);
  }
}

void BattleLogicManager::StartAttack(Handle<EntityBase> attacker, ActionAttackAreaEventData& data) {
  Open(currentHurtList_, attacker, data);
  attacker->ClearAttackAreaPoints();
  const auto parent = attacker->GetVirtualPoint(data.parentTransformName);
  for (auto& point : data.points) {
    if (point.areaType == AreaType::Sphere)
      attacker->AttackAreaPoints.push_back({attacker, parent, point.deltaPos, point.size.x, ""});
    else if (point.areaType == AreaType::Cube)
      attacker->AttackCubeAreaPoints.push_back(
          {attacker, parent, point.deltaPos, point.rotateAngle, "", point.size, {}});
  }
  // The reduction grows with this count, so each attack has to begin at 0.
  data.hurtCount = 0;
}

void BattleLogicManager::UpdateAttack(ActionAttackAreaEventData& data) {
  // The shapes are worked out once for all candidates and captured by value, as a waiting hit may
  // keep the test. The reduction grows by one step per queued hit: with EmissionReduceByEnemy at
  // 10 the first three get 0, 10 and 20.
  UpdateBaseAttack(
      currentHurtList_, data,
      [shapes = ShapesOf(*data.entity)](const Seen& defender) { return IsHited(shapes, defender); },
      [&] { return data.EmissionReduceByEnemy * data.hurtCount++; });
}

void BattleLogicManager::EndAttack(Handle<EntityBase> attacker) {
  CloseWindows(attacker);
  attacker->ClearAttackAreaPoints();
}

void BattleLogicManager::StartSphereAttack(const ActionAttackSphereData& data) {
  Open(currentSphereHurtList_, data.entity, data);
}

void BattleLogicManager::UpdateSphereAttack(const ActionAttackSphereData& data) {
  // Taken anew in every update, so that the sphere follows its point on the moving attacker.
  const Vector3 center = PlaceAt(*data.entity, data.parentTransformName, data.deltaPos);
  UpdateBaseAttack(
      currentSphereHurtList_, data,
      [center, radius = data.CurrentRadius](const Seen& defender) { return HitBySphere(defender, center, radius); },
      [] { return 0; });
}

void BattleLogicManager::EndSphereAttack(const ActionAttackSphereData& data) { CloseWindows(data.entity); }

void BattleLogicManager::StartLineAttack(const ActionAttackLineData& data) {
  Open(currentLineHurtList_, data.entity, data);
}

void BattleLogicManager::UpdateLineAttack(const ActionAttackLineData& data) {
  const Line line = LineOf(data);
  UpdateBaseAttack(
      currentLineHurtList_, data,
      [line, radius = data.radius](const Seen& defender) { return IsLineHitted(defender, line, radius); },
      [] { return 0; });
}

void BattleLogicManager::EndLineAttack(const ActionAttackLineData& data) { CloseWindows(data.entity); }

// ---- Hits that wait

void BattleLogicManager::ClearCandidates(Candidates& lists, Handle<EntityBase> attacker) {
  if (auto* candidates = lists.Find(attacker)) candidates->clear();
}

// Whom it has hit already is hit, whoever's attack ends: of several struck at once the last ones still wait.
void BattleLogicManager::CloseWindows(Handle<EntityBase> attacker) {
  // All three kinds close together: the end of a sphere attack also empties the attacker's area
  // and line candidates.
  for (Candidates* lists : {&currentHurtList_, &currentSphereHurtList_, &currentLineHurtList_})
    ClearCandidates(*lists, attacker);
}

void BattleLogicManager::ClearHurtList(Handle<EntityBase> attacker) {
  CloseWindows(attacker);
  // Only hits that haven't been through Land are taken back; those in farHurts_ stay.
  std::erase_if(battleHurtDatas_, [&](auto& hit) { return hit.attacker == attacker; });
}

// The host decides, but a guest sees each blow later than he, and his dodge comes later still: until then it waits.
// So it does in the games of his friends.
float SecondsToPlayer(Handle<EntityBase> entity) {
  auto hero = entity.As<EntityPlayerMain>();
  if (!hero || !hero->m_NetworkRoleServer) return 0;
  return hero->m_NetworkRoleServer->Get<NetworkRoleClient>()->SecondsThereAndBack();
}

// Of the hero who is played here: he would see himself hit, and lose nothing.
static float SecondsToEscape(Handle<EntityBase> entity) {
  auto online = entity == AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_NetworkRoleServer : nullptr;
  return online ? online->Get<NetworkRoleClient>()->SecondsToEscape() : 0;
}

bool HasDodged(const EntityBase& defender, bool isEmission) {
  // IsInBackEmission helps against emissions alone, the other states against every hit.
  const UnitBaseInfo& unit = *defender.GetUnitInfo();
  return unit.IsInHarmlessArea || unit.IsInSeniorDodgeArea || unit.IsInvincible ||
         (isEmission && unit.IsInBackEmission);
}

// The hit leaves the queue before it takes effect: it may empty the queue itself.
void BattleLogicManager::UpdateHurts() {
  // At most one hit is handled per call, and one that is due here goes before those in
  // battleHurtDatas_. For a defender who is dodging it is due earlier by kUnsure, so that it meets
  // him while the dodge still lasts: if that were 0.1, a hit for second 5 would be taken from 4.9
  // on.
  auto due = std::ranges::find_if(farHurts_, [](auto& far) {
    const bool hasDodged = far.hit.defender && HasDodged(*far.hit.defender, far.hit.emission != nullptr);
    return far.due <= Time::time + (hasDodged ? kUnsure : 0);
  });
  if (due != farHurts_.end()) {
    const BattleHurtItemData hit = due->hit;
    farHurts_.erase(due);
    const bool endsWhenBroken = !hit.emission || hit.emission->iscanpozhao();
    // A break in the frame of the strike or later cancels the hit: struck in frame 300 and broken
    // in 305 it is lost, but a break in 290 leaves it alone. Emissions are exempt unless
    // iscanpozhao is set.
    if (endsWhenBroken && hit.attacker && hit.attacker->GetUnitInfo()->BreakLogic()->brokenIn >= hit.frame)
      return;  // he came before it
    // The hit has already left the queue, so a failed second test drops it for good.
    if (hit.reaches && hit.defender && !hit.reaches(*hit.defender)) return;
    return TakeEffect(hit);
  }
  if (battleHurtDatas_.empty()) return;
  const BattleHurtItemData hit = battleHurtDatas_.front();
  battleHurtDatas_.erase(battleHurtDatas_.begin());
  Land(hit);
}

void BattleLogicManager::EmissionHurt(Handle<EntityBase> attacker, EntityBase& defender, const XoqEmission& emission,
                                      int32 reduction, bool isGrab) {
  const auto& data = emission.emissionData;
  const int32 skillLevel = attacker->GetUnitInfo()->currentSkillLevel;
  BattleHurtItemData hit{attacker, &defender, data->hurtid(), skillLevel, Vector3::zero, reduction, Time::frameCount};
  hit.emission = data;
  hit.isGrab = isGrab;
  // An emission that is in time for this defender skips both the delay and the second test.
  if (emission.IsInTimeOf(&defender)) return TakeEffect(hit);
  const auto test = SecondsToPlayer(&defender) > 0 ? emission.ReachesLater(defender) : nullptr;
  if (test) hit.reaches = ReachesLater(attacker, defender, test);
  Land(hit);
}

void BattleLogicManager::Land(const BattleHurtItemData& hit) {
  // The longer wait counts: 0.12 s and 0.2 s make the hit due in 0.2 s. Without a delay it takes
  // effect within this call.
  if (const float delay = std::max(SecondsToPlayer(hit.defender), SecondsToEscape(hit.defender)); delay > 0)
    farHurts_.push_back({Time::time + delay, hit});
  else
    TakeEffect(hit);
}

bool BattleLogicManager::IsStruck(Handle<EntityBase> defender, Handle<EntityBase> attacker) const {
  // True only while the hit waits in one of the queues; once it has been taken out, it no longer
  // counts.
  auto isIt = [&](const BattleHurtItemData& hit) { return hit.defender == defender && hit.attacker == attacker; };
  return std::ranges::any_of(battleHurtDatas_, isIt) || std::ranges::any_of(farHurts_, isIt, &FarHurt::hit);
}

void BattleLogicManager::LandFarHurts(Handle<EntityBase> defender) {
  // The hits are moved out before any takes effect, as TakeEffect may change farHurts_ during the
  // pass. Neither the break nor the second test is looked at here.
  std::vector<BattleHurtItemData> landing;
  std::erase_if(farHurts_, [&](auto& far) {
    const bool isHis = far.hit.defender == defender;
    if (isHis) landing.push_back(far.hit);
    return isHis;
  });
  for (auto& hit : landing) TakeEffect(hit);
}

void BattleLogicManager::TakeEffect(const BattleHurtItemData& hit) {
  if (!hit.attacker || !hit.defender) return;  // the world has been cleared
  auto row = HurtOf(hit.attacker, hit.hurtID, hit.skillLevel);
  if (!row) return;
  if (hit.emission) {  // its launcher has heard of it
    auto hero = hit.defender.As<EntityPlayerMain>();
    if (hero && hero->SendsBack(hit.attacker, *hit.emission)) return;
  } else {
    // The attacker hears of it before the defender does. An emission skips this and can instead be
    // sent back, in which case the defender isn't hit.
    hit.attacker->Hitted(hit.defender, row);
  }
  const bool finds = hit.emission && hit.emission->ishurtreturn();  // also who is invincible
  hit.defender->BeHitted(hit.attacker, row, hit.HitPos, finds, hit.reduceByEmission, hit.isGrab);
}

// ---- Traps. Other players' heroes are hurt by those that their players see.

void BattleLogicManager::TrapHurt(const XoqTrapItemData& data, Entities& alreadyHurts) {
  auto row = DataManager::Instance()->GetSkillHurt(data.hurtID, 1);
  EachBackwards<EntityBase>(battleEntities, [&](Handle<EntityBase> entity) {
    const auto hero = entity.As<EntityPlayerMain>();
    // The caller keeps alreadyHurts between calls: while an entity is in it, this trap doesn't
    // hurt it again.
    if (!entity->m_EntityGo || Has(alreadyHurts, entity) || (hero && hero->IsMirror())) return;
    const bool isInside = std::any_of(data.dataArea.begin(), data.dataArea.end(), [&](auto& area) {
      // The areas are placed relative to the trap and turn with it; the first that touches is
      // enough.
      const Vector3 center = data.position + data.rotation * area.deltaPos;
      return HitBySphere(*entity, center, area.radius).has_value();
    });
    if (!isInside) return;
    alreadyHurts.push_back(entity);

    // Always true for monsters. Of those, only bosses are counted below; ordinary ones are hurt
    // without any count.
    const bool isAction = !hero || !hero->playerAI;  // one that plays by itself doesn't stumble
    if (isAction) {
      const auto monster = entity.As<EntityMonsterNormal>();
      if (!monster)
        AchievementMangaer::CogMainHurt();
      else if (monster->monsterInfo->IsBoss())
        AchievementMangaer::MonsterMainHurt();
    }
    // A hero looks after the blow himself and gets just the id; the row is for the others.
    hero ? hero->RunInto(TrapType::Blow, data.hurtID) : entity->DirectHurt(row, true, nullptr, -1);
  });
}
