// How emissions fly, and what they touch on the way.
#include <cmath>

#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityBase.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TagManager.h"
#include "core/common/Geometry.h"
#include "data/rows/Emissions.h"
#include "engine/physics/Physics.h"
#include "fx/effects/BreakObject.h"
#include "xml_data/data_XoqEmissionData.pb.h"

// Moves an emission through the air and finds whom its areas touch. Fly is the step: it chooses
// the flying segment, works out rise and way, lets Steer turn the object and then moves it, before
// it launches others and pulls enemies. Throws need StartParabola first, which sets their speeds.
// For hits, FindInside places the areas at the current time and collects who stands in them, while
// ReachesLater keeps that place for a later check of somebody who may have moved.
constexpr float kAimedGravity = 10;  // of a throw that is to land on somebody

// If either is missing the answer is no, and a tracking emission then keeps its direction.
static bool CanCatch(Handle<EntityBase> launcher, Handle<EntityBase> enemy) {
  if (!launcher || !enemy) return false;
  return enemy->canBeCatchByEmission || launcher->GetUnitInfo()->Kyv2NewCamp == enemy->GetUnitInfo()->Kyv2NewCamp;
}

void XoqEmission::StartParabola() {
  if (emissionData->arabolaangle() == 0) return;
  const float angle = static_cast<float>(emissionData->arabolaangle()) * Maths::kRadians;
  float speed = emissionData->startspeed();
  if (emissionData->isautoforwardtoenermy() && enermy) {
    const float distance = Vector3::Distance(object->Position(), enermy->GetPos());
    const float lift = std::sin(2 * angle);
    // A throw reaches speed² · sin(2 · angle) / gravity, solved here for the speed. At 45 degrees
    // and a distance of 10 that is sqrt(10 · 10 / 1) = 10, about 7.07 forwards and 7.07 upwards.
    // If the sine isn't positive no speed gets there, and it is 0.
    speed = lift > 0 ? std::sqrt(kAimedGravity * distance / lift) : 0;
  }
  parabola_ = {speed * std::cos(angle), speed * std::sin(angle)};
  // From here on moveSpeed_ is only the forward part; the upward part stays in parabola_.
  moveSpeed_ = parabola_.x;
}

// The segment with the latest start already reached wins, and the later in the list if two are
// equal: with starts at 0, 1 and 2, time 1.5 gives the second. Before the first start segment_
// stays null.
void XoqEmission::ChooseSegment(float time) {
  for (auto& segment : emissionData->flyingspeed())
    if (segment.safetime() <= time && (!segment_ || segment.safetime() >= segment_->safetime())) segment_ = &segment;
  for (int32 i = 0; i < emissionData->grabenemyfunction_size(); i++) {
    const auto& grab = emissionData->grabenemyfunction(i);
    if (i <= grabEffNum || grab.starttime() >= time) continue;
    // Each grab is taken once and at most one per call. Taking one also rules out those before it,
    // so they should be listed by start time.
    grabEffNum = i;
    if (grab.grabstate() == Data::UnGrab) LetGo(launcher);
    return;
  }
}

void XoqEmission::Fly(float step) {
  const auto& data = *emissionData;
  const float time = currentPastTime - step;
  const float deltaTime = time - lastPastTime_;  // of the last step: the first one doesn't move it
  ChooseSegment(time);
  BreakObject::BreakNear(object->Position());
  // Stands in until a segment has begun: its fields are all zero, so there is no acceleration and
  // no stop.
  static const Data::XoqEmissionFlying kStraight;
  const auto& segment = segment_ ? *segment_ : kStraight;
  // A maximum of 0 means 50, not standing still.
  const float maxSpeed = data.maxspeed() == 0 ? 50 : static_cast<float>(data.maxspeed());
  moveSpeed_ = std::min(moveSpeed_ + step * segment.accelespeed(), maxSpeed);

  float way = deltaTime * moveSpeed_;
  if (data.arabolaangle() != 0) {
    gravityTime_ += deltaTime;
    if (data.isautoforwardtoenermy() && enermy) {
      // Must use the same gravity as StartParabola, or the throw would miss. With 7.07 upwards it
      // rises at 2.07 after half a second and falls from about 0.7 s on. The way uses the fixed
      // forward speed, so acceleration can't spoil the aim either.
      rise_ = deltaTime * (parabola_.y - kAimedGravity * time);
      way = deltaTime * parabola_.x;
    } else {
      // Counts from gravityTime_ instead of the whole flight, because Bounce starts the fall anew.
      rise_ = deltaTime * (parabola_.y - data.accgravity() * gravityTime_);
    }
    // The floor counts only after half a second, so a throw that starts close to it can get away.
    // One that can bounce never comes to lie.
    const bool lies = currentPastTime >= 0.5f && !data.openjump() && Touches(Vector3::down, TagManager::FloorLayerMask);
    if (lies) rise_ = way = 0;
  }
  if (data.openjump()) {
    rise_ += deltaTime * jumpSpeed_.y;
    // The jump speed works against the flight: once it exceeds moveSpeed_, the emission moves
    // backwards without turning.
    way -= deltaTime * jumpSpeed_.z;
  }
  Steer(step);
  // Comes after Steer, so the way home overrules any target, and the way is set anew without throw
  // or jump.
  if (isReturning_) {
    object->SetForward(Home() - object->Position());
    way = deltaTime * moveSpeed_;
  }
  // Stops only the forward way; a rise or fall goes on.
  if (segment.isstopemission()) way = 0;
  // Such an emission sits on its enemy: it leaves its parent and is put at his point in every
  // step, so its own move must be zero. Without an enemy it stays where it is.
  if (!data.isfollowenemypos().empty()) {
    object->SetParent(nullptr);
    rise_ = way = 0;
    if (enermy) {
      const auto root = enermy->GetTransform();
      auto point = root ? root->FindBelow(data.isfollowenemypos()) : nullptr;
      // A point missing from the model is replaced by the virtual point that skeletonpos names.
      if (!point) point = enermy->GetVirtualPoint(data.skeletonpos());
      object->SetPosition(point->Position());
      object->SetForward(enermy->GetForward());
    }
  }
  const Vector3 move = {0, rise_, way};
  // Looks ahead from the old position and changes only speeds, so the move below is still the old
  // one and the bounce shows from the next step on.
  if (data.openjump()) Bounce(move);
  object->TranslateLocal(move);
  LaunchOthers(time);
  Pull(deltaTime);
  // Must come after everything that uses deltaTime, as the next step is measured from here.
  lastPastTime_ = time;
}

void XoqEmission::Steer(float step) {
  if (!segment_) return;
  const auto& segment = *segment_;
  auto battle = BattleLogicManager::Instance();
  Handle<EntityBase> target;
  // The first kind that is set decides: a tracking emission whose enemy can't be caught looks for
  // no other target and isn't turned by the offset angle either.
  if (segment.istracking()) {
    if (CanCatch(launcher, enermy)) target = enermy;
  } else if (segment.istrackingluncher()) {
    target = launcher;
  } else if (segment.istrackingfridend() || segment.trackingid() != 0) {
    // Whether somebody is a friend or an enemy is judged from the launcher.
    const auto camp = segment.istrackingfridend() ? Data::CampFRIENDLY : Data::CampENERMY;
    target = battle->GetNearFridentEnemy(segment.trackingid(), camp, launcher);
  } else {
    object->Rotate(OffsetAngle(segment) * step);
  }
  if (target) {
    const Vector3 aim = (target->EmissionLockPostion() - object->Position()).Normalized();
    // Turns by a share of the difference: a step of 0.02 at a rate of 5 goes a tenth of the way to
    // the aim.
    object->SetForward(Vector3::Lerp(object->Forward(), aim, step * segment.trackingrate()));
  }
  const bool isHoming = segment.istracking() || segment.istrackingluncher();
  if (isHoming && segment.is2dtracking() && CanCatch(launcher, enermy)) object->SetForward(object->Forward().Flat());
}

void XoqEmission::Bounce(Vector3 way) {
  int32 layers = 0;
  for (auto& name : Split(emissionData->jumplayers(), ','))
    if (const int32 layer = Layers::Find(name); layer >= 0) layers |= Layers::Mask(layer);
  const Vector3 world = object->TransformDirection(way);
  const auto surface = Physics::Raycast({object->Position(), world}, 1, layers);
  if (!surface) return;
  // The usual mirroring, which needs a normal of length 1. Going (0, -1, 1) onto a floor with
  // normal (0, 1, 0) gives (0, 1, 1): only the sign of y changes, so only the upward jump speed
  // does below.
  const Vector3 mirrored = world - surface->normal * (2 * Vector3::Dot(world, surface->normal));
  // The speed of the fall has to be taken before its time is set back to 0.
  const float gravity = emissionData->accgravity() * gravityTime_;
  gravityTime_ = 0;
  // At speed 10 and a jump speed of 0 this gives 19, so the emission goes back at 10 - 19 = -9. A
  // second hit gives 19 - 19 = 0, and it flies forwards at 10 again.
  if ((mirrored.z < 0) != (world.z < 0)) jumpSpeed_.z = 1.9f * moveSpeed_ - jumpSpeed_.z;
  if ((mirrored.y < 0) != (world.y < 0)) jumpSpeed_.y = 0.3f * gravity - jumpSpeed_.y;
}

// The flags go by the index of their list entry and are set before the launch, so nothing starts
// twice. Other emissions start where this one was launched, while the enemies below are given its
// object.
void XoqEmission::LaunchOthers(float time) {
  for (size_t i = 0; i < othersLaunched_.size(); i++) {
    const auto& other = emissionData->otheremissions(static_cast<int32>(i));
    if (othersLaunched_[i] || other.starttime() > time) continue;
    othersLaunched_[i] = true;
    Launch(other.emissionid(), launchPos_, {});
  }
  for (size_t i = 0; i < enemiesCreated_.size(); i++) {
    const auto& enemy = emissionData->createnemy(static_cast<int32>(i));
    if (enemiesCreated_[i] || enemy.starttime() >= time) continue;
    enemiesCreated_[i] = true;
    BattleSceneManager::Instance()->CreateFoeTgEmission(enemy.monsterid(), enemy.count(), enemy.maxcount(), launcher,
                                                        object, static_cast<Data::Camp>(enemy.camp()));
  }
}

void XoqEmission::Pull(float deltaTime) {
  for (auto& pull : emissionData->adsorbenemyfunction()) {
    if (pull.starttime() > currentPastTime) continue;
    // This lasts: once an entry that lets go has started, no entry pulls any more in this or later
    // steps.
    if (pull.grabstate() == Data::UnGrab) hasStoppedPulling_ = true;
    if (hasStoppedPulling_) return;
    for (auto& enemy : BattleLogicManager::Instance()->GetEnemy(launcher, ToInt(pull.grabradius()), object)) {
      const Vector3 way = object->Position() - enemy->GetPos();
      const Vector3 chest = enemy->GetPos() + Vector3::up;
      if (Physics::Linecast(chest, chest + way, TagManager::WallsMask)) continue;  // it couldn't come back
      // Never further than the emission itself: at speed 5 and 0.1 s the step is 0.5, but an enemy
      // 0.3 away moves only 0.3.
      const float step = std::min(pull.grabspeed() * deltaTime, way.Length());
      enemy->GetTransform()->Translate(way.Normalized() * step);
    }
  }
}

// --- what it touches ---

bool XoqEmission::Touches(Vector3 direction, int32 layers) const {
  return Physics::Raycast({object->Position(), direction}, 0.5f, layers).has_value();
}

// Areas can grow and shrink for a while; that holds for the next ones too.
static float ScaleAt(const Data::XoqEmissionArea& area, float time, float scale) {
  for (auto& part : area.attarkarealist()) {
    const float past = time - part.starttime();
    // An area that grows from 1 to 3 over 2 s, begun at 1 s, has scale 2 at 2 s. The check also
    // keeps the division from a duration of 0. Outside such a span the scale passed in is
    // returned.
    if (past >= 0 && past < part.delaytime())
      return Maths::Lerp(part.minarea(), part.maxarea(), past / part.delaytime());
  }
  return scale;
}

static bool IsShape(const Data::XoqEmissionArea& area, Data::AreaType type) {
  return area.areatype() == static_cast<float>(type);
}

// Without a size vector the single radius takes its x, the only part that spheres use.
static Vector3 SizeOf(const Data::XoqEmissionArea& area) {
  const Vector3 size = RadiusVector(area);
  return size == Vector3::zero ? Vector3{area.radius(), 0, 0} : size;
}

// Tests a sphere against a turned box. The body is brought into the space of the place, where the
// box is straight, and clamped to it for the closest point. The distance is then measured in the
// world, as the body's radius is. With half a width of 1 and a body at 3, the closest point is 1,
// and at scale 1 a radius of 2 just touches.
static bool IsInBox(const SceneObject& place, Vector3 center, Vector3 size, const SphereData& body,
                    Vector3 aside = {}) {
  const Vector3 at = body.CurPos() + aside;
  const Vector3 seen = place.InverseTransformPoint(at) - center;
  auto within = [](float value, float limit) { return Maths::Clamp(value, -std::abs(limit), std::abs(limit)); };
  const Vector3 half = size * 0.5f;
  const Vector3 closest = center + Vector3{within(seen.x, half.x), within(seen.y, half.y), within(seen.z, half.z)};
  return Vector3::Distance(place.TransformPoint(closest), at) <= body.radius;
}

// One of the areas of an emission as it stands now.
struct Zone {
  const Data::XoqEmissionArea* area;
  float scale, reach;
  Vector3 center, end;  // from one to the other, if it is long
};

template <class Areas>
static void PlaceZones(std::vector<Zone>& zones, const Areas& areas, const SceneObject& object, float time) {
  zones.clear();
  const Vector3 place = object.Position();
  float scale = 1;
  for (auto& area : areas) {
    // The scale is handed from area to area, so the order of the list matters.
    scale = ScaleAt(area, time, scale);
    zones.push_back({&area, scale, scale * SizeOf(area).x, place + object.TransformVector(DeltaPos(area)), {}});
    if (area.isuseadditivepos()) zones.back().end = place + object.TransformVector(AdditiveDeltaPos(area));
  }
}

// As if he stood so far from where he is.
static bool IsInside(const Zone& zone, const SceneObject& object, const EntityBase& entity, Vector3 aside) {
  const auto& area = *zone.area;
  for (auto& body : entity.GetHitAreaDatas) {
    if (!body.parent) {
      Console::Error("An emission's hit range is misconfigured");
      // Ends the search without a hit, as an earlier body that was inside would have returned
      // already.
      break;
    }
    if (IsShape(area, Data::Cube)) {
      // The box is taken from the object as it stands now; of the zone only the scale is used.
      if (IsInBox(object, DeltaPos(area), SizeOf(area) * zone.scale, body, aside)) return true;
      continue;
    }
    if (!IsShape(area, Data::Sphere)) break;
    const Vector3 at = body.parent->Position() + aside;
    float distance = Vector3::Distance(zone.center, at);
    if (area.isuseadditivepos()) {
      // A long area is lengthened by its reach at both ends: from 0 to 4 with a reach of 1 it runs
      // from -1 to 5. Bodies that the search puts to a side, not beside the line, are skipped.
      const Vector3 along = (zone.end - zone.center).Normalized() * zone.reach;
      int32 side = 0;
      distance = CommonUtil::DistancePointToVector(at, zone.center - along, zone.end + along, side);
      if (side != 0) continue;
    }
    if (distance <= zone.reach + body.radius) return true;
  }
  return false;
}

// Somebody is held if any attack area has him and no hole does. Place must come before Hold, and
// again whenever the time or the object has changed.
struct Zones {
  std::vector<Zone> zones, holes;
  void Place(const Data::XoqEmissionData& data, const SceneObject& object, float time) {
    PlaceZones(zones, data.attackarea(), object, time);
    PlaceZones(holes, data.unattackarea(), object, time);
  }
  bool Hold(const SceneObject& object, const EntityBase& entity, Vector3 aside) const {
    auto holds = [&](const Zone& zone) { return IsInside(zone, object, entity, aside); };
    return std::any_of(zones.begin(), zones.end(), holds) && std::none_of(holes.begin(), holes.end(), holds);
  }
};

void XoqEmission::FindInside() {
  // Static so that the lists keep their memory between calls; Place replaces what they held. Calls
  // must therefore not overlap.
  static Zones zones;
  zones.Place(*emissionData, *object, currentPastTime);
  inside_.clear();
  const bool isGift = emissionData->emissiontype() != Data::SKILL;  // for nobody whom it passes
  // By its player, at what he has seen. Others find their enemy wherever he is.
  const bool isAimed = emissionData->appeartype() == Data::LAUNCHER && !emissionData->isautoforwardtoenermy();
  for (auto& entity : BattleLogicManager::Instance()->battleEntities) {
    if (!entity || entity == launcher || entity->GetUnitInfo()->IsDie || (isGift && entity != enermy)) continue;
    const bool mayEndTooSoon = IsInTimeOf(entity) && HasDodged(*entity, true);  // his dodge: it counts now
    if (zones.Hold(*object, *entity, isAimed ? SeenAside(launcher, *entity) : Vector3::zero) ||
        (mayEndTooSoon && zones.Hold(*object, *entity, object->Forward() * (-moveSpeed_ * kUnsure))))
      inside_.push_back(entity);
  }
}

// A step along its way doesn't help him, and none at all if it follows him.
std::function<bool(const EntityBase&)> XoqEmission::ReachesLater(const EntityBase& struck) const {
  // An empty function tells the caller that there is no later check.
  if ((segment_ && segment_->istracking()) || !emissionData->isfollowenemypos().empty()) return nullptr;
  constexpr float kLongest = 1;  // s, that anybody waits
  auto spot = SceneObject::Create(object->name);
  spot->SetPosition(object->Position());
  spot->SetRotation(object->Rotation());
  Destroy(spot, kLongest);
  const Vector3 along = moveSpeed_ > 0 ? object->Forward() : Vector3::zero;
  return [spot, along, data = emissionData, time = currentPastTime, from = struck.GetPos()](const EntityBase& now) {
    if (!spot) return true;
    Zones zones;
    zones.Place(*data, *spot, time);
    // Takes back the part of his movement that goes along the flight: of 3 along it and 1 aside,
    // only the 1 aside can save him. If the emission stands still, along is zero and his whole
    // movement counts.
    return zones.Hold(*spot, now, -along * Vector3::Dot(now.GetPos() - from, along));
  };
}

// Simpler than the search for others: areas keep their plain size, whatever the time, and holes
// don't matter. Shapes other than a cube are tested as spheres.
bool XoqEmission::TouchesLauncher() const {
  if (!launcher) return false;
  for (auto& area : emissionData->attackarea()) {
    const Vector3 center = object->Position() + object->TransformVector(DeltaPos(area));
    for (auto& body : launcher->GetHitAreaDatas) {
      const bool touches = IsShape(area, Data::Cube)
                               ? IsInBox(*object, DeltaPos(area), SizeOf(area), body)
                               : Vector3::Distance(center, body.CurPos()) <= body.radius + SizeOf(area).x;
      if (touches) return true;
    }
  }
  return false;
}
