/*
 * Moves one entity according to moveType. Stick events, straight moves, walks through the
 * navigation mesh and ways from the server each set their type, and Update carries out one frame
 * of it unless the entity is paused or dead. SetMoveDest tells the server where he is heading, and
 * StopMove tells it of the stop, puts him to idle and calls what waits for the arrival. A hero's
 * state must agree with the type: the stick moves him only in states that allow walking, and the
 * ways first put him into WALKING.
 */
#include "player/moves/MoveControl.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "core/VectorUtil.h"
#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "engine/animation/Animator.h"
#include "engine/nav/NavMeshAgent.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Joystick.h"
#include "features/chapters/AdventureNavigationManager.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/session/NetPlayerManager.h"
#include "fx/AnimCtrl.h"
#include "fx/WalkInWaterControl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

constexpr float kAhead = 0.04f;    // squared: as good as there
constexpr float kStep = 0.64f;     // of a straight way
constexpr float kTurnSpeed = 720;  // degrees a second
constexpr float kTouch = 0.05f;    // between two bodies

Quaternion LookAlong(Vector3 direction) { return Quaternion::LookRotation(direction, Vector3::up); }

}  // namespace

Handle<EntityPlayerMain> MoveControl::Hero() const { return theOwner.As<EntityPlayerMain>(); }

// An owner that isn't an ActorCtrl leaves theOwner as it was. Only a hero gets an agent, which
// stays disabled until GoToNavTarget needs it.
void MoveControl::Init(Handle<Component> owner) {
  theOwner = owner.As<ActorCtrl>() ? Handle<EntityBase>(owner.As<ActorCtrl>()->m_OwnerEnity.Get()) : theOwner;
  controller_ = object->GetAbove<CharacterController>();
  if (!Hero()) return;
  agent_ = object->GetAbove<NavMeshAgent>();
  if (!agent_) agent_ = object->Add<NavMeshAgent>();
  agent_->SetEnabled(false);
}

void MoveControl::Start() { desPos_ = object->Position(); }

void MoveControl::Update() {
  if (moveType != MoveType::SLine_Move) joystick_ = buttons_ = false;  // whatever has ended it
  if (moveType == MoveType::Stop) {
    // NavMeshStop clears this flag itself. If it is still set here, something else has set the
    // type to Stop, and the agent would go on walking him.
    if (!std::exchange(isMovingNavTarget_, false)) return;
    agent_->SetEnabled(false);
    navEnded_ = nullptr;  // a screen came up: he neither arrives nor has given it up
    if (auto hero = Hero(); hero && hero->CurrentMotionState == MotionState::WALKING)
      hero->ForceChangeMotionState(MotionState::IDLE);
    return;
  }
  // The type is kept during a pause, so the movement goes on when the animation does.
  if (auto hero = Hero(); hero && (hero->m_ActorCtrl->m_AnimCtrl->IsPause() || hero->roleInfo->IsDie)) return;
  if (auto monster = theOwner.As<EntityMonsterNormal>();
      monster && (monster->CurAnimCtrl()->IsPause() || monster->monsterInfo->IsDie))
    return;
  switch (moveType) {
    case MoveType::Joystick_Move: return UpdateJoystickMove();
    case MoveType::Joystick_Move_Auto: return UpdateJoystickMoveAuto();
    case MoveType::ServerSync_Move:
    case MoveType::SLine_Move: return UpdateWayMove();
    case MoveType::NAVMesh_Move: return UpdateNavMove();
    default: return;
  }
}

// ---- Joystick

float MoveControl::FrameTime() const {
  // With Un_deltatime set he keeps his pace in slow motion: at a timeScale of 0.2, a frame of 0.02
  // s counts in full for him and not as about 0.004 s. A timeScale of 0 falls back to the scaled
  // time.
  auto hero = Hero();
  const bool isInSlowMotion = Time::timeScale != 0 && hero && hero->roleInfo->Un_deltatime != 0;
  return isInSlowMotion ? Time::unscaledDeltaTime : Time::smoothDeltaTime;
}

bool MoveControl::CanWalk() const {
  // Needs a hero; callers check for one first. OpenFreeMove lets him walk in whatever state he is.
  auto hero = Hero();
  const std::string& state = hero->CurrentMotionState;
  return state == MotionState::WALKING || state == MotionState::BS_WALK || state == MotionState::Force ||
         hero->roleInfo->OpenFreeMove;
}

static Handle<SceneObject> LockedOn(Handle<EntityPlayerMain> hero) {
  auto foe = hero && hero->UseLockCamera ? BattleLogicManager::Instance()->NowLockTarget() : nullptr;
  return foe ? foe->m_EntityGo : nullptr;
}

static float Girth(const SceneObject& fighter) {
  auto body = fighter.Get<CharacterController>();
  // Half the width of the body, so that two of them add up to the distance at which bodies touch.
  // Without a controller it is 0.
  return body ? body->WorldBounds().extents.x : 0;
}

// Locked on a foe, the stick leads to him: the camera looks past him, and would lead round him.
Vector3 MoveControl::JoystickDirection() const {
  const Vector3 stick{nowDirect.x, 0, nowDirect.y};
  if (stick == Vector3::zero) return stick;
  if (auto foe = LockedOn(Hero())) return LookAlong((foe->Position() - object->Position()).Flat()) * stick;
  Quaternion view = AppGlobal::MainCamera()->Rotation();
  // Under a camera that looks straight down, stick up would turn into (0, -1, 0), and nothing
  // would be left of it once flattened. The yaw alone keeps the direction.
  if (view.EulerAngles().x == 90) view = Quaternion::Euler(0, view.EulerAngles().y, 0);
  return (view * stick).Flat();
}

void MoveControl::UpdateJoystickMove() {
  auto hero = Hero();
  if (!hero || hero->IsMirror()) return;
  if (hero->CurrentMotionState == MotionState::IDLE) hero->ChangeMotionState(MotionState::WALKING);
  if (hero->CurrentMotionState == MotionState::BS_IDLE) hero->ChangeMotionState(MotionState::BS_WALK);
  // The first push only wakes him; it doesn't move him in this frame.
  if (hero->CurrentMotionState == MotionState::SLEEP && !sleepCanEnd) return WakeUp();
  // The type stays, so a stick still held moves him as soon as his state allows it. A release that
  // waits for his turn is settled here, since he won't turn now.
  if (!CanWalk() && !JoystickSkillMoveOpen) {
    if (isEnding_) EndJoystickMove();
    return;
  }
  Vector3 direction = JoystickDirection(), gaze = direction;
  if (auto foe = LockedOn(hero)) {
    gaze = (foe->Position() - object->Position()).Flat();
    // Right before him he stops: pushing on would lead into his body.
    const bool touches = gaze.Length() < Girth(*foe) + Girth(*object) + kTouch;
    // Takes away only the part that leads to the foe: with him straight ahead, a direction of 0.6
    // sideways and 0.8 forward keeps the 0.6. Stepping back has a negative product and stays
    // whole.
    if (touches && Vector3::Dot(direction, gaze) > 0) direction = Vector3::ProjectOnPlane(direction, gaze);
  }
  if (!hero->roleInfo->LockRotation && gaze != Vector3::zero)
    object->SetRotation(Quaternion::RotateTowards(object->Rotation(), LookAlong(gaze), kTurnSpeed * FrameTime()));
  // Tells the server a point one second ahead, 4.5 units at a speed of 4.5. The step itself is
  // taken below and doesn't use this point.
  SetMoveDest(object->Position() + direction * RoleMoveSpeed());
  Vector3 motion = direction * (RoleMoveSpeed() * FrameTime());
  if (UsesController()) {
    // Water slows him only while he runs on scaled time.
    auto water = hero->m_ActorCtrl->walkInWaterCtrl;
    if (water && hero->roleInfo->Un_deltatime == 0) motion = motion * water->SpeedScale(direction);
    TryMove(motion);
  } else {
    object->Translate(motion);
  }
  // After a short flick of the stick he first finishes his turn, at 720 degrees a second a quarter
  // of a second for a half turn. With his rotation locked or the camera on a foe he may never face
  // the stick's direction, so he stops at once.
  const bool turns = !hero->roleInfo->LockRotation && !hero->UseLockCamera;
  if (isEnding_ && (!turns || Quaternion::Angle(object->Rotation(), LookAlong(direction)) < 1)) EndJoystickMove();
}

// The first move of the hero that rests at the city's tree.
void MoveControl::WakeUp() {
  // Set before the timer runs, so that the next frames of a held stick don't start the getting up
  // again.
  sleepCanEnd = true;
  AppGlobal::m_MainPlayer->m_ActorCtrl->m_AnimCtrl->Play("npcbaobao_3");
  if (auto city = MainCityTimeLineCtrl::Instance; city && city->tree) city->tree->Play("treeopen");
  auto getUp = Action<>(this, [this] {  // unless he has been sent somewhere meanwhile
    if (Hero()->CurrentMotionState == MotionState::SLEEP) Hero()->ChangeMotionState(MotionState::IDLE);
  });
  TimerBehaviour::After(1.5f, getUp, true, "openHugFinishTag");
}

void MoveControl::UpdateJoystickMoveAuto() {
  auto hero = Hero();
  if (hero && !CanWalk()) return;
  // The axis is taken as a direction in the world, without the camera. A hero with locked rotation
  // goes where he faces instead.
  if (!hero || !hero->roleInfo->LockRotation) object->SetForward({nowDirect.x, 0, nowDirect.y});
  SetMoveDest(object->Position() + object->Forward() * RoleMoveSpeed());
  Move(object->Forward() * (RoleMoveSpeed() * FrameTime()));
}

void MoveControl::HandleOn_JoystickMove(const JoystickMove& move) {
  // A new push calls off a stop that still waits for the turn.
  isEnding_ = false;
  bJoystickMove_ = true;
  // Comes before the type is set below, because NavMeshStop sets it to Stop and the hero to idle.
  if (isMovingNavTarget_) {
    NavMeshStop(true);
    AdventureNavigationManager::Instance()->ResetDefaultNavInfo();
    StoryLevelScreen2::ClearShowChapter();
  }
  nowDirect = move.joystickAxis.Normalized();
  // In this mode the stick only turns him. As the type is Stop, Update doesn't turn him further;
  // each stick event does one step.
  if (changeMoveToRotate) {
    if (auto drag = CameraDragCtrl::Instance()) drag->OnClickReset();
    moveType = MoveType::Stop;
    if (const Vector3 direction = JoystickDirection(); direction != Vector3::zero)
      object->SetRotation(
          Quaternion::RotateTowards(object->Rotation(), LookAlong(direction), tempRotateSpd * Time::deltaTime));
    return;
  }
  moveType = MoveType::Joystick_Move;
  auto hero = Hero();
  if (!hero) return;
  if (auto mind = hero->playerAI) {
    mind->IsHandMove = true;
    mind->Delay();  // who plays by itself follows its player first
  }
  hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
  // With a free camera he turns to where he walks, so the walk is always the forward one. Locked
  // on a foe he faces the foe, and the stick picks forward, back or sideways.
  AddBlend(hero->UseLockCamera ? move.joystickAxis : Vector2{0, 1});
}

void MoveControl::HandleOn_JoystickMoveEnd(const JoystickMove&) {
  auto hero = Hero();
  // Here nowDirect must survive, since UpdateJoystickMove still turns him towards it; it then
  // calls EndJoystickMove. In the other cases there is no turn to wait for.
  if (hero && !hero->UseLockCamera && !changeMoveToRotate) {
    isEnding_ = true;
  } else if (hero) {
    EndJoystickMove();
  } else {
    moveType = MoveType::Stop;
    Reset();
  }
}

// The stop is told even if the hero stands already.
void MoveControl::EndJoystickMove() {
  isEnding_ = false;
  Reset();
  // StopMove returns early when the type is Stop, before it has told the server. Setting a moving
  // type first makes it go through.
  moveType = MoveType::Joystick_Move;
  StopMove(eSYNC_MOVESTOPTYPE::NormalStop, true);
  auto hero = Hero();
  hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
  if (hero->playerAI) hero->playerAI->IsHandMove = false;
}

void MoveControl::HandleOn_JoystickMoveAuto(const JoystickMove& move) {
  bJoystickMove_ = true;
  // Must precede the new type, which NavMeshStop would overwrite with Stop. The walk counts as
  // ended, not as broken off.
  if (isMovingNavTarget_) NavMeshStop(false);
  AddBlend(move.joystickAxis);
  nowDirect = move.joystickAxis.Normalized();
  moveType = MoveType::Joystick_Move_Auto;
  if (auto hero = Hero()) hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
}

void MoveControl::Reset() {
  bJoystickMove_ = false;
  SetBlend({});
  nowDirect = {};
}

MoveControl::DIR MoveControl::CurDir() const {
  constexpr float kSin75 = 0.9659258f, kSin20 = 0.3420201f;
  if (!IsClicked()) return DIR::NONE;
  // Up and down reach 15 degrees to either side of the vertical, left and right 20 degrees above
  // and below the level, and the slanting directions fill the rest: (1, 1) has y = 0.707 and gives
  // RIGHTUP.
  const float y = nowDirect.Normalized().y;
  const bool isRight = nowDirect.x > 0;
  if (y > kSin75) return DIR::UP;
  if (y > kSin20) return isRight ? DIR::RIGHTUP : DIR::LEFTUP;
  if (y > -kSin20) return isRight ? DIR::RIGHT : DIR::LEFT;
  if (y > -kSin75) return isRight ? DIR::RIGHTDOWN : DIR::LEFTDOWN;
  return DIR::DOWN;
}

void MoveControl::SetRoleDirection() { object->SetForward(JoystickDirection()); }

// ---- How far the walk leans into each direction

void MoveControl::SetBlend(Vector2 axis) {
  // Jumps to the axis at once, where AddBlend approaches it by one step per call.
  auto hero = Hero();
  if (!hero) return;
  blend_ = axis;
  hero->m_ActorCtrl->m_AnimCtrl->UpdateBlendTreeParameter(axis);
}

void MoveControl::AddBlend(Vector2 axis) {
  constexpr float kFlat = 0.21f, kForwardStep = 0.1f;
  auto hero = Hero();
  if (!hero) return;
  blendTarget_ = axis.Normalized();
  // Nearly level axes become purely sideways: (0.98, 0.2) turns into (1, 0).
  if (std::abs(blendTarget_.y) < kFlat) blendTarget_ = Vector2{blendTarget_.x, 0}.Normalized();
  blend_ = NextBlend();
  auto job = DataManager::Instance()->GetJobChangeByIDJOB(hero->roleInfo->property_id, hero->roleInfo->JobSign);
  auto& anim = *hero->m_ActorCtrl->m_AnimCtrl;
  if (!job || job->other_job_id() <= 1000) return anim.UpdateBlendTreeParameter(blend_);
  // Goes up by 0.1 per call while the blend doesn't point back and down while it does, so a full
  // change takes ten calls.
  forwardBlend_ = std::clamp(forwardBlend_ + (blend_.y < 0 ? -kForwardStep : kForwardStep), 0.0f, 1.0f);
  anim.UpdateBlendTreeParameter(blend_, forwardBlend_);
}

// Never past the two lines on which the walks to the sides lie.
Vector2 MoveControl::NextBlend() const {
  constexpr float kStepX = 0.4f, kStepY = 0.21f, kFlat = 0.21f;
  const Vector2 a = blend_, to = blendTarget_;
  const float slope = a.Normalized().y;
  // The narrow wedge between the two lines, to the right just below the level and to the left just
  // above it. In it x and y approach separately: from (1, 0) towards (0, 1) the next blend is
  // about (0.72, 0.15).
  if ((a.x > 0 && slope >= -kFlat && slope <= 0) || (a.x < 0 && slope >= 0 && slope <= kFlat)) {
    const Vector2 way = (to - a).Normalized();
    auto approach = [](float from, float target, float step) {
      return std::abs(target - from) <= std::abs(step) ? target : from + step;
    };
    return {approach(a.x, to.x, way.x * kStepX), approach(a.y, to.y, way.y * kStepY)};
  }
  // Outside the wedge it goes straight on by at most 0.4, and is then cut off at the first line it
  // meets. From (0.6, 0.2) towards (0.707, -0.707) the step would end near (0.65, -0.2), but stops
  // on the level near (0.62, 0); from there the wedge's rule takes over.
  const Vector2 next = (to - a).Length() <= kStepX ? to : a + (to - a).Normalized() * kStepX;
  const bool isSame = std::abs(next.x - a.x) <= 0.001f && std::abs(next.y - a.y) <= 0.001f;
  // A step too small to cross anything, or one from the centre or the lower left, isn't cut off.
  if (isSame || (a.x < 0.001f && a.y < 0.001f)) return next;
  const Vector2 level = VectorUtil::GetIntersection(a, next, {-2, 0}, {2, 0});
  const Vector2 sloping = VectorUtil::GetIntersection(a, next, {-9.78f, 2}, {9.78f, -2});
  const bool isLevel = level != VectorUtil::NoIntersection, isSloping = sloping != VectorUtil::NoIntersection;
  if (isLevel && isSloping) return (level - a).Length() < (sloping - a).Length() ? level : sloping;
  return isLevel ? level : isSloping ? sloping : next;
}

// ---- Along a way

float MoveControl::RoleMoveSpeed() const {
  auto unit = theOwner->GetUnitInfo();
  const float scale = std::max(unit->CurrentMoveSpeedScale(), 0.0f);  // who is slowed and stands doesn't slip back
  // MoveSpeed counts in hundredths: 450 at a scale of 0.8 gives 3.6, before the last factor.
  return static_cast<float>(unit->MoveSpeed()) / 100 * scale * unit->RoleSPstateSpeedScale();
}

float MoveControl::WaySpeed() const {
  if (moveType == MoveType::SLine_Move) return inputSpeed_;
  const float speed = RoleMoveSpeed();
  // Catching up adds at least 3: with catchUp_ at 0.5, a speed of 4 becomes 7 and one of 10
  // becomes 15.
  return catchUp_ > 0 ? speed + std::max(speed * catchUp_, 3.0f) : speed;
}

void MoveControl::UpdateWayMove() {
  auto hero = Hero();
  // The change of state takes this frame; he sets off once he is in WALKING.
  if (hero && hero->CurrentMotionState != MotionState::WALKING) {
    hero->ChangeMotionState(MotionState::WALKING);
    return;
  }
  const Vector3 way = desPos_ - object->Position();
  // kAhead is a square, so he is put on the spot from less than 0.2 away.
  if (way.SqrLength() < kAhead) {
    object->SetPosition(desPos_);
    return EndOfWay();
  }
  const float step = WaySpeed() * Time::smoothDeltaTime;
  Move(way.Length() < step ? way : way.Normalized() * step);
  TurnToDest();
}

void MoveControl::EndOfWay() {
  catchUp_ = 0;
  // The points of the track come first, one per arrival; the type stays, and Update walks to the
  // next.
  if (!track_.empty()) {
    const Vector3 next = track_.front();
    track_.pop_front();
    return SetMoveDest(next);
  }
  // Before stopping he waits a while on the spot without leaving his walk, so that a way that
  // arrives in time continues it. Update comes back here each frame until the time is used up.
  if (moveType == MoveType::ServerSync_Move && waitForServer_ > 0) {
    waitForServer_ -= Time::smoothDeltaTime;
    return;
  }
  StopMove(eSYNC_MOVESTOPTYPE::NormalStop, true);
}

// In whole steps; what is left of the way isn't walked.
bool MoveControl::StraightMove(Vector3 targetPosition, float speed) {
  const Vector3 from = object->Position();
  const Vector3 way = targetPosition - from;
  if (way.Length() < 0.05f) {
    SetPosition(targetPosition);
    OnMoveToTargetFinish();
    return false;
  }
  // The last step, whole or in part, is dropped: a way of 2 gives ceil(3.125) - 1 = 3 steps, or
  // 1.92, and one no longer than a step gives none. Then the arrival is reported at once and false
  // returned.
  const float steps = std::ceil(way.Length() / kStep) - 1;
  if (steps < 1) {
    OnMoveToTargetFinish();
    return false;
  }
  isStraightSmooth_ = true;
  inputSpeed_ = speed;
  if (auto hero = Hero()) {
    joystick_ = buttons_ = true;
    hero->ChangeMotionState(MotionState::WALKING);
  }
  moveType = MoveType::SLine_Move;
  SetMoveDest(from + way.Normalized() * (steps * kStep));
  // Called by StopMove, which EndOfWay reaches at the last point. Any other stop on the way calls
  // it as well.
  onArrival_ = On<&MoveControl::OnMoveToTargetFinish>(this);
  return true;
}

void MoveControl::OnMoveToTargetFinish() {
  // Cleared before the event goes out, so that a stop which the event brings about doesn't report
  // the arrival a second time.
  onArrival_ = nullptr;
  if (auto hero = Hero()) hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
}

// ---- Through the navigation mesh

// Heights don't count: a target may hang above the floor.
bool MoveControl::IsNear(Vector3 target) const { return (target - object->Position()).Flat().SqrLength() < 0.4f; }

void MoveControl::GoToNavTarget(Vector3 pos, Action<bool> ended) {
  // A walk under way isn't replaced: the new target is dropped and its callback not called.
  if (isMovingNavTarget_) return;
  navTarget_ = pos;
  // Near means less than about 0.63 away on the floor. He then needn't walk, and both message and
  // callback report an end that wasn't broken off.
  if (IsNear(pos)) {
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_NavMoveEnd, 0);
    return ended(false);
  }
  navEnded_ = std::move(ended);
  agent_->SetEnabled(true);
  // Speed and acceleration are set for the whole walk here, UpdateNavMove doesn't renew them. Five
  // times the speed as acceleration brings him to full pace in 0.2 s.
  agent_->speed = RoleMoveSpeed();
  agent_->acceleration = RoleMoveSpeed() * 5;
  agent_->SetDestination(pos);
  object->LookAt(pos);
  Hero()->ForceChangeMotionState(MotionState::WALKING);
  moveType = MoveType::NAVMesh_Move;
  isMovingNavTarget_ = true;
}

void MoveControl::UpdateNavMove() {
  if (!isMovingNavTarget_) return;
  if (IsNear(navTarget_) || agent_->HasArrived()) {
    NavMeshStop(false);
    // NavMeshStop doesn't pass through StopMove, so the server has to be told of the stop here.
    SendLocalMoveStop2Server(object->Position(), eSYNC_MOVESTOPTYPE::NormalStop);
  } else {
    // The agent moves the body; this only tells the server a point two seconds ahead.
    SetMoveDest(object->Position() + object->Forward() * (agent_->speed * 2));
  }
}

void MoveControl::NavMeshStop(bool isBreak) {
  if (auto hero = Hero()) {
    hero->ForceChangeMotionState(MotionState::IDLE);
    moveType = MoveType::Stop;
    agent_->SetEnabled(false);
    isMovingNavTarget_ = false;
  }
  // Taken out before it is called, and after the flag is cleared, so that the callback may itself
  // start the next walk without being refused or losing its own callback.
  const auto ended = std::exchange(navEnded_, nullptr);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_NavMoveEnd, 0, std::string(isBreak ? "True" : "False"));
  ended(isBreak);
}

// ---- Stops

void MoveControl::StopMove(eSYNC_MOVESTOPTYPE stopType, bool iSendCallback) {
  // Track and destination are cleared even if he stands already; in that case nothing else
  // follows, neither a message nor a callback.
  track_.clear();
  desPos_ = object->Position();
  sentAngle_ = -1;
  isStraightSmooth_ = false;
  if (moveType == MoveType::Stop) return;
  SendLocalMoveStop2Server(object->Position(), stopType);
  // Set before the idle state and the callback, so that a further stop from within them ends at
  // the check above. The callback comes last and may start a new movement.
  moveType = MoveType::Stop;
  auto monster = theOwner.As<EntityMonsterNormal>();
  if (iSendCallback && !(monster && monster->IsMirror())) ChangeToIdle();
  onArrival_();
}

// The body is moved first, so that the stop reports the new place and not the old one.
void MoveControl::SetPosition(Vector3 iPosition) {
  object->SetPosition(iPosition);
  StopMove(eSYNC_MOVESTOPTYPE::NormalStop, true);
}

void MoveControl::SetMoveStop() {
  // Each kind ends in its own way. A walk through the mesh only gets its type set to Stop, and the
  // next Update disables the agent and drops the callback.
  if (bJoystickMove_) return EndJoystickMove();
  if (moveType == MoveType::SLine_Move) return;  // he is led, not steered
  moveType = MoveType::Stop;
  ChangeToIdle();
}

// ---- One step

// In shared worlds heroes pass through each other, unless a wall is right ahead.
bool MoveControl::UsesController() const {
  if (!NetPlayerManager::IsSync) return true;
  const char* other = theOwner->IsMirror() ? "hero" : "NetHero";
  // The first hero of the other kind within about 1.1 decides. The ray starts half a unit up and
  // reaches 1: with a wall there the controller must hold him back, without one he is simply
  // shifted through the other.
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList) {
    if (!entity->m_EntityGo || entity->m_EntityGo->tag != other) continue;
    if ((entity->GetPos() - object->Position()).SqrLength() >= 1.25f) continue;
    const Ray ahead{object->Position() + Vector3::up * 0.5f, object->Forward()};
    return Physics::Raycast(ahead, 1, TagManager::WallsMask).has_value();
  }
  return true;
}

bool MoveControl::TryMove(Vector3 motion) { return controller_ && controller_->Move(motion); }

void MoveControl::Move(Vector3 motion) {
  if (UsesController())
    TryMove(motion);
  else
    object->Translate(motion);
}

void MoveControl::SetMoveDest(Vector3 dest) {
  desPos_ = dest;
  const Vector3 direction = (dest - object->Position()).Normalized();
  // Without a distance there is no direction, so the old rotation stays; the server gets the
  // message all the same.
  if (direction != Vector3::zero) {
    rotation_ = LookAlong(direction);
    angle_ = Quaternion::Angle(object->Rotation(), rotation_);
  }
  SendLocalMove2Server(object->Position(), dest);
}

void MoveControl::TurnToDest() {
  const Vector3 way = desPos_ - object->Position();
  // An angle of 0 means that he faced the way when it was set or last checked.
  if (angle_ == 0 || way == Vector3::zero) return;
  rotation_ = LookAlong(way);
  angle_ = Quaternion::Angle(object->Rotation(), rotation_);
  // A straight way not marked as smooth turns him at once. Otherwise he closes a part of the
  // remaining angle each frame, a fifth at 0.02 s, and only about the vertical, so that a way up
  // or down doesn't tilt him.
  if (moveType == MoveType::SLine_Move && !isStraightSmooth_) return object->SetRotation(rotation_);
  const Quaternion level = Quaternion::Euler(0, rotation_.EulerAngles().y, 0);
  object->SetRotation(Quaternion::Lerp(object->Rotation(), level, Time::smoothDeltaTime * 10));
}
