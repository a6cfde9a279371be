/*
 * Moves an entity at a steady speed, over a distance in a set time, to a place, around a point, or
 * along with whoever has grabbed it. The starting methods set flags and numbers; Update then
 * carries out one of these moves a frame, and a turn can run beside it. Monsters that walk or
 * chase may leave the straight way for the corners of a path, which the steady and the distance
 * move share. LateUpdate then sets the entity on the floor and keeps it inside the fighting area.
 */
#include "battle/action/AdditiveMove.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/TagManager.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/animation/FullBodySolver.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"

static Vector3 Level(Vector3 place) { return {place.x, 0, place.z}; }
static Vector3 Turned(Vector3 forward, float angle) { return Quaternion::AngleAxis(angle, Vector3::up) * forward; }

// Either may be missing, so both are tested before use; without a controller the object itself is
// moved.
void AdditiveMove::Start() {
  controller_ = object->Get<CharacterController>();
  IK_ = object->Get<FullBodySolver>();
}

// --- starting and ending ---

void AdditiveMove::StartMove(float speed, float offsetAngle, bool isCheckForwardMove, bool isForceEndMove,
                             float distance) {
  moveSpeed_ = speed;
  offsetAngle_ = offsetAngle;
  // Chase sets this again after its call of StartMove, so a plain move never inherits it.
  isChase_ = false;
  // Lets FindWayRound look at once, not only after the rest of an earlier pause.
  nextLook_ = 0;
  isAutoMove_ = true;
  isCheckMoveForward_ = isCheckForwardMove;
  isForceEndMove_ = isForceEndMove;
  endDistance_ = distance;
  // While the controller is off, Step shifts the object itself, and IsBlocked is what looks out
  // for walls. EndMove turns it on again.
  if (isCheckForwardMove && controller_) controller_->SetEnabled(false);
}

// Ends the steady move, the move to a place, the distance move and the way round. A grab, a move
// around a point and a turn go on.
void AdditiveMove::EndMove() {
  isAutoMove_ = isCheckMoveForward_ = isMovingToTarget_ = false;
  const auto monster = entity_.As<EntityMonsterNormal>();
  const bool isCorpse = monster && monster->monsterInfo->IsDie;  // which is in nobody's way
  if (controller_ && !isCorpse) controller_->SetEnabled(true);
  EndTowardsMove();
}

void AdditiveMove::EndTowardsMove() {
  EndWayRound();
  isForceEndMove_ = isDistanceMove_ = false;
}

void AdditiveMove::StartTowardsMove(Vector3 forward, float distance) {
  EndMove();
  lastPercent_ = 0;
  towardsForward_ = forward;
  distance_ = distance;
  // Without the height, since UpdateTowardsMove puts in the present one.
  originalPos_ = Level(object->Position());
}

void AdditiveMove::UpdateTowardsMove(float percent) {
  // A share that falls back counts as the end, as does one above 1. Over a distance of 4, a share
  // of 0.5 leads to 2, and a following 0.2 leads to 4, not back to 0.8.
  lastPercent_ = percent < lastPercent_ || percent > 1 ? 1 : percent;
  const float height = object->Position().y;
  object->SetPosition(originalPos_ + Vector3{0, height, 0} + towardsForward_ * (distance_ * lastPercent_));
}

void AdditiveMove::MoveToTarget(Vector3 target, float speed) {
  const Vector3 way = target - object->Position();
  // Has to come before the flag is set below, because it calls EndMove, which clears it.
  StartTowardsMove(way.Normalized(), way.Length());
  // A way of 6 at a speed of 3 lasts 2 seconds. If it is already there, the duration isn't above
  // 0, and Update finishes in its next step.
  duration_ = way.Length() / speed;
  pastTime_ = 0;
  isMovingToTarget_ = true;
}

void AdditiveMove::StartDistanceMove(float angle, float distance, float seconds, bool isForceEndMove, float endDistance,
                                     bool needCheckWall) {
  EndTowardsMove();
  isMovingToTarget_ = false;  // it counts by the same numbers
  towardsForward_ = Turned(entity_->GetForward(), angle);
  lastPercent_ = 0;
  duration_ = seconds;
  offsetAngle_ = angle;
  distance_ = distance;
  isForceEndMove_ = isForceEndMove;
  endDistance_ = endDistance;
  needCheckWall_ = needCheckWall;
  pastTime_ = 0;
  isDistanceMove_ = true;
}

// A chase isn't over at the given distance: MoveOn only drops the way round and stands still, and
// it goes on when the target gets farther away.
void AdditiveMove::Chase(float speed, float distance) {
  StartMove(speed, 0, false, true, distance);
  isChase_ = true;
}

void AdditiveMove::StartMoveAround(float aroundAngle) {
  EndMove();
  isTurning_ = false;
  isMoveAround_ = true;
  aroundAngle_ = aroundAngle;
  // The place is taken once, so the circle stays where it is if the point moves. aroundPoint has
  // to be set before this call and to stay set, or MoveAround ends the move.
  if (aroundPoint) aroundPos_ = aroundPoint->Position();
}
void AdditiveMove::EndMoveAround() {
  isMoveAround_ = false;
  // This also holds up a turn, which Update carries out only while there is a point.
  aroundPoint = nullptr;
}

// With an angle it turns by that much in the given seconds. With 0 it brings its right side in
// line with aroundPoint, towards it or away from it by the sign of direction.
void AdditiveMove::RotateSelf(float angle, float direction, float seconds) {
  turnAngle_ = angle;
  turnDirection_ = direction;
  turnSeconds_ = seconds;
  turnPast_ = 0;
  isTurning_ = true;
}

void AdditiveMove::HandleGrab(Handle<EntityBase> attacker) {
  isGrab_ = true;
  EndMove();
  entity_->CheckFloor = false;
  grabber_ = attacker;
}

void AdditiveMove::EndGrab(Handle<EntityBase> attacker) {
  isGrab_ = false;
  // The attacker may be left out, as FollowGrab does; then the one from HandleGrab is meant.
  if (!attacker) attacker = grabber_;
  if (!attacker) {  // it has left the fight
    entity_->CheckFloor = true;
    return;
  }
  attacker->grabPoint = nullptr;
  attacker->grabSpeed = 0;
  attacker->startGrab = false;
  if (attacker->GrabEntity) attacker->GrabEntity->CheckFloor = true;
  attacker->GrabEntity = nullptr;
  // This tells the attacker. The one who was held is told in this class only by FollowGrab, when
  // the grabber is gone.
  attacker->SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"UNGRAB"});
}

// --- every frame ---

void AdditiveMove::Update() {
  if (isPause) return;
  // A controller only notices what it touches when it moves.
  if (controller_) controller_->Move(object->Forward() * (Time::deltaTime * 0.001f));
  // A hero whose unit has Un_deltatime set moves by unscaled time, so slowed time doesn't slow
  // him. At a timeScale of 0 he uses the scaled time like the others.
  const bool isInWitchTime =
      Time::timeScale != 0 && entity_->GetUnitInfo()->Un_deltatime != 0 && entity_.As<EntityPlayerMain>();
  const float deltaTime = isInWitchTime ? Time::unscaledDeltaTime : Time::deltaTime;
  // The moves also stop counting their time here, so they go on from the same point after the
  // pause.
  if (auto animation = AnimationOf(entity_); animation && animation->IsPause()) return;

  // The first that applies wins. While a steady move is on, for example, a distance move keeps its
  // flag, but its time doesn't run.
  if (isGrab_) {
    FollowGrab();
  } else if (isMovingToTarget_) {
    pastTime_ += deltaTime;
    const float percent = duration_ > 0 ? pastTime_ / duration_ : 1;
    UpdateTowardsMove(percent);
    if (percent >= 1) isMovingToTarget_ = false;
  } else if (isAutoMove_) {
    MoveOn(deltaTime);
  } else if (isDistanceMove_) {
    MoveDistance(deltaTime);
  } else if (isMoveAround_) {
    MoveAround(deltaTime);
  }
  if (isTurning_ && aroundPoint) Turn(deltaTime);
}

void AdditiveMove::FollowGrab() {
  if (!grabber_) {
    entity_->SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"UNGRAB"});
    return EndGrab();
  }
  // Held, but without a point to follow: he stays where he is.
  if (!grabber_->grabPoint) return;
  const Vector3 place = object->Position(), target = grabber_->grabPoint->Position();
  // The square of the distance is compared, so far means more than about 1.41. From there he
  // glides, a fifth of the rest in a frame of 0.02 s; nearer he is set on the point itself.
  const bool isFar = (target - place).SqrLength() > 2;
  object->SetPosition(isFar ? Vector3::Lerp(place, target, Time::deltaTime * 10) : target);
}

// The percentage acts on the base speed alone: 5 with a percentAdd of 0.2 and a fixAdd of 1 gives
// 7.
float AdditiveMove::MoveSpeed() const {
  const EntryAdd& bonus = entity_->GetUnitInfo()->EntryControl()->MoveSpeed;
  return moveSpeed_ * (1 + bonus.percentAdd) + static_cast<float>(bonus.fixAdd);
}

// The speed scale comes in here, so callers pass the way without it. GoRound doesn't use Step and
// applies the scale itself.
void AdditiveMove::Step(Vector3 way) {
  way = way * entity_->GetUnitInfo()->CurrentMoveSpeedScale();
  if (controller_ && controller_->Enabled())
    controller_->Move(way);
  else
    object->Translate(way);
}

// Only monsters look for a target of their own. After a false there is no lock target, and
// TargetDistance must not be called.
bool AdditiveMove::TakeTarget() {
  if (!entity_->LockTarget() && entity_.As<EnitiyMonsterBase>()) entity_->SetLockTarget(Heroes::Nearest(*entity_));
  return static_cast<bool>(entity_->LockTarget());
}
float AdditiveMove::TargetDistance() const {
  return Vector3::Distance(object->Position(), entity_->LockTarget()->GetPos());
}

constexpr float kTolerance = 0.1f;  // of the distance at which moves end

void AdditiveMove::MoveOn(float deltaTime) {
  float way = deltaTime * MoveSpeed();
  if (isForceEndMove_ && TakeTarget()) {
    const float distance = TargetDistance();
    if (distance <= endDistance_ + kTolerance) return isChase_ ? EndWayRound() : EndMove();
    // Keeps the last step from going past the end distance: 2.3 away with an end at 2, at most 0.3
    // is left to go, before the speed scale.
    way = std::min(way, distance - endDistance_);
  }
  // After a true the step has been dealt with, and a second one would move it twice.
  if (GoRound(way)) return;
  const Vector3 forward = Turned(entity_->GetForward(), entity_->closeLock ? 0 : offsetAngle_);
  if (!isCheckMoveForward_ || !IsBlocked(forward)) Step(forward * way);
}

// Who is pushed, steps aside or charges goes where he has to.
bool AdditiveMove::WalksToTarget() const {
  // Whether a monster walks is told by the name of its animation, so one without "walk" in the
  // name keeps to the straight way unless it chases.
  const auto monster = entity_.As<EntityMonsterNormal>();
  return monster && entity_->LockTarget() && offsetAngle_ == 0 &&
         (isChase_ || monster->m_ActorCtrl->m_AnimCtrl->NowAnimName().find("walk") != std::string::npos);
}

void AdditiveMove::FindWayRound() {
  constexpr float kPause = 0.25f;  // s
  // Until the pause is over the corners found before stay in use, so there isn't a search in each
  // frame.
  if (Time::time < nextLook_) return;
  nextLook_ = Time::time + static_cast<double>(kPause);
  EndWayRound();
  const Vector3 target = entity_->LockTarget()->GetPos();
  // A walk leaves the straight line only for something solid; a chase asks the mesh each time.
  // Without a mesh corners_ stays empty, and the straight way is taken.
  if (!isChase_ && !IsWallBefore(target)) return;
  if (const NavMesh* mesh = NavMesh::OfLevelInTime()) corners_ = mesh->FindPath(object->Position(), target);
}

void AdditiveMove::EndWayRound() {
  // Many methods call this without a way round. The old offset angle is then left alone, since
  // only GoRound changes it here.
  if (corners_.empty()) return;
  entity_->GetUnitInfo()->offsetAngle = entity_->GetUnitInfo()->OldOffSetAngle;
  corners_.clear();
}

// As broad as it is. No line meets a body that it begins in, so what it touches counts, too.
bool AdditiveMove::IsWallBefore(Vector3 target) const {
  constexpr float kTouch = 0.05f;  // m
  const float radius = controller_ ? controller_->radius : 0;
  const Vector3 knee = Vector3::up * 0.5f, from = object->Position() + knee, to = target + knee;
  if (!Physics::OverlapSphere(from, radius + kTouch, TagManager::SolidMask).empty()) return true;
  // Three parallel lines, one through the middle and one along each edge, cover the breadth of the
  // body. With a radius of 0.4 the outer ones lie 0.4 to either side.
  const Vector3 side = Turned(Level(to - from).Normalized(), 90) * radius;
  for (const Vector3& beside : {Vector3::zero, side, side * -1})
    if (Physics::Linecast(from + beside, to + beside, TagManager::SolidMask)) return true;
  return false;
}

// Two who want through the same gap would hold each other for ever, also from both sides: the one nearer to its target
// goes first.
bool AdditiveMove::GoesBefore(const EntityBase& other) const {
  // True only if the other is on a way round as well. With 3 left to go here and 5 for the other,
  // this one passes and the other is held.
  const auto move = other.m_EntityGo->Get<AdditiveMove>();
  return move && !move->corners_.empty() && other.LockTarget() && move->TargetDistance() > TargetDistance();
}

// Whether it would come into somebody's body there, or deeper into it.
bool AdditiveMove::MeetsAnother(Vector3 place) const {
  for (auto& other : BattleLogicManager::Instance()->battleEntities) {
    const auto body = other != entity_ && other->m_EntityGo ? other->m_EntityGo->Get<CharacterController>()
                                                            : Handle<CharacterController>();
    if (!body || !body->Enabled()) continue;
    const float distance = Vector3::Distance(other->GetPos(), place);
    // The second comparison lets two who already overlap come apart. With radii of 0.5 each and
    // centres 0.8 apart, a step to 0.9 is free, while one to 0.7 meets the body. The caller makes
    // sure that there is a controller.
    if (distance < body->radius + controller_->radius &&
        distance < Vector3::Distance(other->GetPos(), object->Position()) && !GoesBefore(*other))
      return true;
  }
  return false;
}

// Corners lie nearer to walls than the greatest can stand, so only others stop it here. False: its way is straight.
bool AdditiveMove::GoRound(float way) {
  // A negative way leads backwards, for which a path to the target is of no use.
  if (way < 0 || !WalksToTarget())
    EndWayRound();
  else
    FindWayRound();
  if (corners_.empty()) return false;
  const Vector3 place = object->Position();
  way *= entity_->GetUnitInfo()->CurrentMoveSpeedScale();
  while (corners_.size() > 1 && Level(corners_.front() - place).Length() <= way) corners_.erase(corners_.begin());
  // The loop above drops corners within reach of this step but leaves the last one, so front() is
  // valid.
  const Vector3 to = Level(corners_.front() - place), aim = Level(entity_->LockTarget()->GetPos() - place);
  constexpr float kThere = 0.05f;  // m: nearer he can't come, and looks at his target
  if (to.Length() < kThere) {
    // With nothing more to go, the true below keeps the caller from a straight step.
    EndWayRound();
    return true;
  }
  // It looks where the way leads, and nobody walks backwards; but for a mere step aside nobody turns.
  constexpr float kStep = 0.5f;  // m
  // The first corner that is more than a step away decides the gaze. With corners at 0.3 and 4 it
  // walks to the first and looks to the second.
  const auto leg = std::ranges::find_if(corners_, [&](auto& c) { return Level(c - place).Length() > kStep; });
  const Vector3 gaze = leg == corners_.end() ? aim : Level(*leg - place), ahead = to.Normalized();
  // The farther it faces from its way, the slower it goes: at 60 degrees half as far, at 90 or
  // more not at all until it has turned. With a rotation speed of 0 it couldn't turn and would
  // stand for ever, so it isn't slowed.
  if (to.Length() > kStep && entity_->GetUnitInfo()->CurrentRotateSpeed() != 0)
    way *= std::max(Vector3::Dot(entity_->GetForward(), ahead), 0.0f);
  const Vector3 step = ahead * std::min(way, to.Length());
  // The controller takes the step only where a body is in the way, so that this body holds it
  // back. Otherwise the place is set directly, as a controller would catch on walls near the
  // corners.
  if (controller_ && MeetsAnother(place + step))
    controller_->Move(step);
  else
    object->SetPosition(place + step);
  auto yaw = [](Vector3 direction) { return std::atan2(direction.x, direction.z) * Maths::kDegrees; };
  // The offset is the angle from the line to the target to the gaze: with the target along z and
  // the gaze along x they are 90 degrees apart. EndWayRound puts the old angle back.
  entity_->GetUnitInfo()->offsetAngle = Maths::DeltaAngle(yaw(aim), yaw(gaze));
  return true;
}

bool AdditiveMove::IsBlocked(Vector3 forward) const {
  return Physics::Raycast({object->Position() + Vector3::up, forward}, 0.5f, TagManager::WallsMask).has_value();
}

void AdditiveMove::MoveDistance(float deltaTime) {
  const Vector3 forward = entity_->GetForward();
  // A lunge straight ahead that looks out for walls keeps the way it began with.
  const bool isSteered = entity_->LockTarget() && (!needCheckWall_ || offsetAngle_ != 0);
  // closeLock overrules the offset angle. With a steering target the direction is taken anew in
  // each frame and follows the entity as it turns; otherwise the one from StartDistanceMove stays.
  if (entity_->closeLock)
    towardsForward_ = forward;
  else if (isSteered)
    towardsForward_ = Turned(forward, offsetAngle_);
  // With a direction of zero the time would run out without a step being made.
  if (towardsForward_ == Vector3::zero) towardsForward_ = Turned(forward, offsetAngle_);
  pastTime_ += deltaTime;
  UpdateDistanceMove(duration_ > 0 ? pastTime_ / duration_ : 1);
}

void AdditiveMove::UpdateDistanceMove(float percent) {
  if (isForceEndMove_ && TakeTarget() && TargetDistance() <= endDistance_ + kTolerance) {
    EndTowardsMove();
    return;
  }
  if (percent < lastPercent_ || percent > 1) percent = 1;
  // Only the share since the last frame: over a distance of 4, going from 0.25 to 0.5 gives a way
  // of 1.
  const float way = distance_ * (percent - lastPercent_);
  if (!needCheckWall_ || !GoRound(way)) Step(towardsForward_ * way);
  lastPercent_ = percent;
  // A share above 1 was set to exactly 1, so this comparison can't miss the end.
  if (percent == 1) EndTowardsMove();
}

void AdditiveMove::MoveAround(float deltaTime) {
  if (!aroundPoint) {
    EndMoveAround();
    Console::Error("A turning move has no point to turn about");
    return;
  }
  // The angle is in degrees per second, so 45 makes a full circle in 8 seconds.
  object->RotateAround(aroundPos_, Vector3::up, deltaTime * aroundAngle_);
}

void AdditiveMove::Turn(float deltaTime) {
  turnPast_ += deltaTime;
  const bool isOver = turnPast_ >= turnSeconds_;
  if (turnAngle_ != 0) {
    // An angle of 90 in 0.5 s gives 3.6 degrees in a frame of 0.02 s.
    object->Rotate({0, deltaTime * turnAngle_ / turnSeconds_, 0});
  } else {
    const Vector3 side = Level(((aroundPoint->Position() - object->Position()) * turnDirection_).Normalized());
    const Vector3 right = object->Right();
    // The sign of the cross product's height tells which way round is shorter.
    const float sign = Vector3::Dot(Vector3::up, Vector3::Cross(right, side)) < 0 ? -1.0f : 1.0f;
    // Turns by a share of the angle that is left, 1.2 of 60 degrees in a frame of 0.02 s, so it
    // slows down and wouldn't quite arrive. The last step therefore sets the side exactly.
    object->Rotate({0, deltaTime * sign * Vector3::Angle(right, side), 0});
    if (isOver) object->SetRight(side);
  }
  if (isOver) isTurning_ = false;
}

// --- floor and fighting area ---

void AdditiveMove::LateUpdate() {
  if (!entity_->CheckFloor && !AppGlobal::IsCheckFightingArea) return;
  const auto monster = entity_.As<EnitiyMonsterBase>();
  // A monster out of a fight is left alone only after it has once stood on the floor, so one that
  // was placed too high still comes down.
  const bool isIdle = monster && hasStoodOnFloor_ && !monster->isRoleMonster && !monster->IsFight() &&
                      DataManager::Instance()->GetCurrentInstType() != Proto::CS::IT_Active;
  // The solver should run just when the monster isn't idle, so equal values mean that it has to be
  // switched.
  if (IK_ && IK_->Enabled() == isIdle) IK_->SetEnabled(!isIdle);
  if (!isIdle) CheckFloor();
}

void AdditiveMove::CheckFloor() {
  constexpr float kGap = 0.08f;   // between floor and feet
  constexpr float kFall = 0.25f;  // higher up it sinks, below it stands
  constexpr float kAboveAll = 100;
  const Vector3 place = object->Position();
  // It begins as far above the feet as it reaches below them, so a floor that the entity has sunk
  // under is found, too.
  const Ray down = {place + Vector3::up * floorReach_, Vector3::down};
  // From above its volume: a ray that begins inside doesn't meet it.
  const Ray fromAbove = {place + Vector3::up * kAboveAll, Vector3::down};
  const bool isInArea = AppGlobal::IsCheckFightingArea &&
                        Physics::Raycast(fromAbove, kAboveAll * 2, TagManager::FightingAreaLayerMask).has_value();
  if (entity_->CheckFloor && !isGrab_) {  // what had lifted him gives the floor back when it is cut short
    if (const auto floor = Physics::Raycast(down, floorReach_ * 2, TagManager::FloorLayerMask)) {
      const float height = floor->point.y;
      if (place.y - height > kFall) {
        object->SetPosition(Vector3::Lerp(place, floor->point, Time::deltaTime * 10));
      } else {
        object->SetPosition({place.x, height + kGap, place.z});
        floorReach_ = 1;
        hasStoodOnFloor_ = true;
      }
    } else {
      // No floor within reach: the next frame looks half a metre farther both ways, from 1 to 3 in
      // four frames, and at most 100. Standing on a floor sets it back to 1.
      floorReach_ = std::min(floorReach_ + 0.5f, 100.0f);
    }
  }
  // Outside the area the entity goes back to its last place inside. Zero means that there is none
  // yet, so one that begins outside isn't moved and can still walk in.
  if (!AppGlobal::IsCheckFightingArea)
    lastFightingPos_ = Vector3::zero;
  else if (isInArea)
    lastFightingPos_ = object->Position();
  else if (lastFightingPos_ != Vector3::zero)
    object->SetPosition(lastFightingPos_);
}
