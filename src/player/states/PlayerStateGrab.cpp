/*
 * Keeps a hero in the grip of an enemy. Enter switches off the floor check and the body, which
 * would work against the pull, and UpdateState then moves the hero to the grip on each update.
 * Exit undoes both and clears the grab on the holder's side too. The hero comes free when the
 * holder dies or is gone, or when "UNGRAB" arrives.
 */
#include "player/states/PlayerStateGrab.h"

#include "battle/action/AdditiveMove.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "player/BoneCamera.h"
#include "player/MotionState.h"

using enum StateEventType;

void PlayerStateGrab::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  attackEntity_ = args.size() > 1 ? args[1].As<EntityBase>() : nullptr;
  if (auto move = owner.m_ActorCtrl->additiveMove) move->EndMove();
  joystick_ = IsOwnHero(owner);
  owner.CheckFloor = false;
  PlayAnim(owner, "TestGrab");
  EnableBody(owner, false);
  // Measured once here and used on each update to hang the body below the grip.
  delPos_ = (owner.GetBip001Pos()->Position() - owner.GetPos()).Length();
}

// From afar it is pulled over; once near, its root bone stays at the point of the grip.
void PlayerStateGrab::UpdateState(EntityPlayerBase& owner) {
  constexpr float kNear = 3;
  const bool isHeld = attackEntity_ && !attackEntity_->GetUnitInfo()->IsDie;  // he may fall as he seizes
  if (!isHeld) owner.ChangeMotionState(MotionState::IDLE);
  // A holder without a grip point yet keeps the hero waiting where it is.
  if (!isHeld || !attackEntity_->grabPoint) return;
  const SceneObject& grip = *attackEntity_->grabPoint;
  SceneObject& body = *owner.m_EntityGo;
  if ((grip.Position() - body.Position()).Length() > kNear) {
    // A share of the distance left: at 0.02 s and speed 5 it covers a tenth of it per update.
    const float share = Time::deltaTime * attackEntity_->grabSpeed;
    body.SetPosition(Vector3::Lerp(body.Position(), grip.Position(), share));
    body.SetRotation(Quaternion::Slerp(body.Rotation(), grip.Rotation(), share));
  } else {
    body.SetRotation(grip.Rotation());
    // With an upright grip at height 5 and delPos_ 1, the body goes to height 4.
    body.SetPosition(grip.Position() - grip.Up() * delPos_);
  }
}

void PlayerStateGrab::Exit(EntityPlayerBase& owner, const Args& args) {
  joystick_ = false;
  owner.CheckFloor = true;
  owner.m_EntityGo->SetRotation(Quaternion::identity);
  EnableBody(owner, true);
  if (!attackEntity_) return;
  attackEntity_->grabPoint = nullptr;
  attackEntity_->grabSpeed = 0;
  attackEntity_->startGrab = false;
  attackEntity_->GrabEntity = nullptr;
  attackEntity_->SendEvent(FSM_EVENT_BEGRAB, {"UNGRAB"});
}

bool PlayerStateGrab::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Hits don't reach the base class while the hero is held.
  if (event == FSM_EVENT_HIT) return false;
  if (event == FSM_EVENT_BEGRAB && !args.empty() && args[0].Or(std::string()) == "UNGRAB") {
    owner.ChangeMotionState(MotionState::IDLE);
    return true;
  }
  return IStatePlayer::UpdateStateEvent(owner, event, args);
}
