/*
 * Keeps the virtual camera behind the hero at a pitch and a heading that drags, running and blends
 * can change. Input and events only set dragState_ or turn the camera; Move acts on that state,
 * then eases the camera to its distance from LookPoint, and Show deals with the real one.
 * yawAngle_ is the pitch, about the x axis, while the heading is read from the virtual camera
 * itself. Face and Turn apply yawAngle_, so SetYawAngle has to come before them.
 */
#include "level/cameras/XoqFixedFollowCamera.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/ex/Parse.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tweening.h"
#include "fx/AnimCtrl.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/input/InputManager.h"

using namespace XoqGameComplexUtil;

XoqFixedFollowCamera::XoqFixedFollowCamera() {
  EnableDrag = true;
  DragSpeedX = 8;
}

void XoqFixedFollowCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "freeCamera");
  if (!root) return;
  MakeVirtualCamera(VectorIn(root, "virtualCameraPos"));
  EnableDrag = BoolIn(root, "drag");
  SetIsStart(BoolIn(root, "IsStart"));
  IsRealCameraActive = BoolIn(root, "IsRealCameraActive");
  rate = FloatIn(root, "rate");
  resetYawAngle = FloatIn(root, "resetYawAngle");
  const float scale = CameraScaleOfRole();
  // Lengths in the file are divided by the role's scale: a distance of 10 at scale 2 becomes 5.
  LookYOffset = FloatIn(root, "LookYOffset") / scale;
  LookXOffset = root.Child("LookXOffset") ? FloatIn(root, "LookXOffset") / scale : 0;
  distance = FloatIn(root, "distance") / scale;
  startYawAngle = FloatIn(root, "startYawAngle");
  nearestDistance = FloatIn(root, "nearestDistance");
  // -1 means that Show leaves the real camera's field of view alone.
  fieldOfView = root.Child("fieldOfView") ? FloatIn(root, "fieldOfView") : -1;
  // Puts the angle just read to use. Without a hero yet, Start does it later.
  if (hero) initVirtualCamera();
}

void XoqFixedFollowCamera::Awake() {
  DragCamera::Awake();
  AddTriggerReciever(object, ConstComplexEvent::FreeCameraEvents);
}

void XoqFixedFollowCamera::Start() {
  DragCamera::Start();
  initVirtualCamera();
}

void XoqFixedFollowCamera::OnStarted() {
  if (EnableDrag) {
    SetDragState(DragCameraState::None);
    DragCamera::OnStarted();
    InputManager::OnMove.Add(On<&XoqFixedFollowCamera::OnMove>(this));
    InputManager::OnMoveEnd.Add(On<&XoqFixedFollowCamera::OnMoveEnd>(this));
  }
  // In the main city the camera keeps the angles it had; elsewhere each start puts it behind the
  // hero.
  if (!GameAppStateManager::IsIn(GameAppState::MainCity)) initVirtualCamera();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CameraChangeFree, 0, object->name);
  if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->FollowCamera = this;
}

void XoqFixedFollowCamera::OnStopped() {
  if (EnableDrag) SetDragState(DragCameraState::None);
  DragCamera::OnStopped();
  // Removed whatever EnableDrag says, since it may have been switched off after OnStarted added
  // them.
  InputManager::OnMove.Remove(On<&XoqFixedFollowCamera::OnMove>(this));
  InputManager::OnMoveEnd.Remove(On<&XoqFixedFollowCamera::OnMoveEnd>(this));
}

// ---- How it is turned

void XoqFixedFollowCamera::Face(float heading) { VirtualCamera->SetEulerAngles({yawAngle_, heading, 0}); }

Vector3 XoqFixedFollowCamera::LookPoint() const {
  return hero->Position() + VirtualCamera->Right() * LookXOffset + Vector3::up * LookYOffset;
}
// Turns the place along with the view: first round the hero for the heading, then round LookPoint
// for the pitch. LookPoint depends on the camera's right side, so it is asked for only after the
// first rotation. DeltaAngle takes the short way, so from 350 to 10 is 20 degrees. Face then sets
// the exact angles, so rounding can't build up into a roll.
void XoqFixedFollowCamera::Turn(float heading) {
  const Vector3 before = VirtualCamera->EulerAngles();
  VirtualCamera->RotateAround(hero->Position(), Vector3::up, Maths::DeltaAngle(before.y, heading));
  VirtualCamera->RotateAround(LookPoint(), VirtualCamera->Right(), Maths::DeltaAngle(before.x, yawAngle_));
  Face(heading);
}

void XoqFixedFollowCamera::initVirtualCamera() {
  if (!IsStart() || !VirtualCamera) return;
  SetYawAngle(resetYawAngle);
  // Sets the rotation only; Move draws the place after it, since that hangs on the view's
  // direction.
  Face(hero ? hero->EulerAngles().y : 0);
}

void XoqFixedFollowCamera::SetDragState(DragCameraState state) {
  // Running doesn't break off a drag. A reset, RecoveryRotateAroundReset, does.
  if (state == DragCameraState::RecoveryRotateAround && dragState_ == DragCameraState::DragStart) return;
  const bool isNew = std::exchange(dragState_, state) != state;  // a running hero says the same in each frame
  // Done even when the state is the same, so the goal follows a hero who changes direction, and
  // the recovery doesn't run out while he runs.
  if (state == DragCameraState::RecoveryRotateAround || state == DragCameraState::RecoveryRotateAroundReset) {
    currentRecoveryTime_ = 0;
    tRecoveryEluY_ = hero ? hero->EulerAngles().y : 0;
  }
  if (isNew) TellDrag(state == DragCameraState::DragStart);
}

// It turns behind who runs. Who strikes aside keeps his view: otherwise that way would lead him round and round, away
// from his foe.
void XoqFixedFollowCamera::OnMove() {
  auto player = AppGlobal::m_MainPlayer;
  if (player && player->m_ActorCtrl->m_AnimCtrl->BInAtkStatus()) return OnMoveEnd();
  if (EnableDrag) SetDragState(DragCameraState::RecoveryRotateAround);
}
void XoqFixedFollowCamera::OnMoveEnd() {
  if (EnableDrag && dragState_ == DragCameraState::RecoveryRotateAround) StartRoutine(DragStateReset());
}

Routine XoqFixedFollowCamera::DragStateReset() {
  // The state holds until the end of the frame, so what else this frame still finds it.
  AWAIT(EndOfFrame());
  SetDragState(DragCameraState::None);
}

void XoqFixedFollowCamera::OnDragCamera(Vector2 delta) {
  if (dragState_ != DragCameraState::DragStart) return;
  // The pitch is set first, as Turn applies it. At DragSpeedX 8, half a kDragUnit sideways turns
  // the camera by 4 degrees; a drag upwards, with positive y, lowers the pitch.
  SetYawAngle(yawAngle_ - delta.y / kDragUnit * static_cast<float>(DragSpeedY));
  Turn(VirtualCamera->EulerAngles().y + delta.x / kDragUnit * static_cast<float>(DragSpeedX));
}
void XoqFixedFollowCamera::OnDragSetCamera(Vector2 angles) {
  if (dragState_ != DragCameraState::DragStart) return;
  SetYawAngle(angles.x);
  Turn(angles.y);
}
void XoqFixedFollowCamera::OnDragCameraEnd() {
  if (dragState_ == DragCameraState::DragStart) StartRoutine(DragStateReset());
}
DragCameraResetState XoqFixedFollowCamera::CanReset() {
  return dragState_ == DragCameraState::None ? DragCameraResetState::CanReset : DragCameraResetState::CannotReset;
}

// ---- Each frame

void XoqFixedFollowCamera::BlendIn(float seconds) {
  // Remembers the pitch at the beginning of a blend only, because during it yawAngle_ is
  // overwritten with the blended camera's. Move leads it back to this one.
  if (!IsInTranslate) ownYawAngle_ = yawAngle_;
  DragCamera::BlendIn(seconds);
  // Euler angles may come as 350; DeltaAngle makes that -10, so that it compares rightly with
  // startYawAngle.
  SetYawAngle(Maths::DeltaAngle(0, VirtualCamera->EulerAngles().x));
}

void XoqFixedFollowCamera::Move(float speed) {
  const float heading = VirtualCamera->EulerAngles().y;
  if (dragState_ == DragCameraState::RecoveryRotateAroundReset) {
    Recover(recoveryDuration, 0.1f, yawAngle_);
  } else if (dragState_ == DragCameraState::RecoveryRotateAround) {
    // A hero who runs towards the camera, straight or aslant (135), doesn't make it go round him.
    if (std::abs(Maths::DeltaAngle(heading, tRecoveryEluY_)) > 130)
      SetDragState(DragCameraState::None);
    else
      Recover(recoveryFreeDuration, recoveryFreePower, Maths::DeltaAngle(0, VirtualCamera->EulerAngles().x));
  } else if (IsInTranslate && dragState_ == DragCameraState::None) {
    const float left = translateDuration - currentTranslateTime;  // s
    // A share of what is left gives an even pace: with 0.1 s a frame and 0.3, 0.2, 0.1 and 0 s
    // left, the shares are 1/4, 1/3, 1/2 and 1, each a quarter of the whole way. The last one
    // lands exactly on ownYawAngle_.
    SetYawAngle(Maths::Lerp(yawAngle_, ownYawAngle_, Time::deltaTime / (left + Time::deltaTime)));
    Turn(heading);
  }

  // Below startYawAngle the camera comes closer. With a start of 20, a lowest of -10, distance 6
  // and nearestDistance 2, a pitch of 5 gives a lowness of 0.5 and stands 4 away.
  const float lowness = (startYawAngle - yawAngle_) / (startYawAngle - lowestYawAngle);
  const float away = yawAngle_ < startYawAngle ? Maths::Lerp(distance, nearestDistance, lowness) : distance;
  // Read after the turns above, since both LookPoint and the view's direction change with them.
  const Vector3 place = LookPoint() - VirtualCamera->Forward() * away;
  VirtualCamera->SetPosition(Vector3::Lerp(VirtualCamera->Position(), place, ShareOf(speed)));
}

void XoqFixedFollowCamera::Recover(float duration, float share, float pitch) {
  constexpr float kTurnSpeed = 360;    // degrees a second, at most: what is behind the hero doesn't leap into view
  constexpr float kFirst = 1 / 60.0f;  // s: who runs begins anew in each frame, however short
  // SetDragState puts the time back to 0 in each frame of a run, so without kFirst the share would
  // be 0 and the pitch would never move.
  SetYawAngle(Maths::Lerp(pitch, resetYawAngle, InThisFrame((currentRecoveryTime_ + kFirst) / duration)));
  currentRecoveryTime_ += Time::deltaTime;
  // In unscaled time, so slow motion doesn't lower the limit. In a frame of 1/60 s it is 6
  // degrees, and a turn of 9 is cut to that.
  const float heading = VirtualCamera->EulerAngles().y, most = kTurnSpeed * Time::unscaledDeltaTime;
  const float turn = Maths::DeltaAngle(heading, tRecoveryEluY_) * InThisFrame(share);
  Turn(heading + Maths::Clamp(turn, -most, most));
  if (currentRecoveryTime_ >= duration) SetDragState(DragCameraState::None);
}

void XoqFixedFollowCamera::Show() {
  DetectFloor(TagManager::CameraDecLayerMask | TagManager::FloorLayerMask);
  DragCamera::Show();
  KeepInSight();  // passers-by don't hide him either
  if (fieldOfView != -1) realCamera()->Get<Camera>()->fieldOfView = fieldOfView * AppGlobal::fovScale;
}

// ---- What it is told

void XoqFixedFollowCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  if (action == XoqTriggerActionType::NPCDialogueCamera)
    NPCDialogueCamera(args);
  else
    DragCamera::ProcessEvent(action, args);
}

void XoqFixedFollowCamera::StopRealCamera(const Words& args) {
  DragCamera::StopRealCamera(args);
  // Words for another camera don't end this one's drag.
  if (!args.empty() && IsMe(args)) SetDragState(DragCameraState::None);
}
void XoqFixedFollowCamera::BeginExcuteHeroAnim() {
  DragCamera::BeginExcuteHeroAnim();
  SetDragState(DragCameraState::None);
}
void XoqFixedFollowCamera::EndExcuteHeroAnim(const Words& args) {
  // The handover is ended before the camera resumes; the first word, if there is one, says how
  // long the way back takes.
  EndHandOver();
  Resume(args.empty() ? translateDuration : Ex::ParseFloat(args[0]));
}
// Towards the next pack, wherever the last foe has left the hero looking.
void XoqFixedFollowCamera::FixCameraPos() {
  if (!IsStart() || IsJumping() || !hero) return;
  // Comes before the search, which then overwrites the recovery's heading. If there is no foe, the
  // heading stays as it is.
  ResetCamera();
  std::pair nearest(true, std::numeric_limits<float>::max());  // barrels are aimed at, too, but they come last
  for (auto& foe : BattleLogicManager::Instance()->LockTargetList()) {
    if (!foe) continue;
    const Vector3 way = foe->GetPos() - hero->Position();
    // Pairs compare their first part first, and false is less than true: a foe 10 away ranks
    // (false, 100) and beats a barrel 2 away with (true, 4). Squared lengths are enough for the
    // order.
    const std::pair rank(static_cast<bool>(foe.As<EntitySceneObj>()), way.SqrLength());
    if (rank >= nearest) continue;
    nearest = rank;
    // Heading 0 is along z and 90 along x, hence x before z.
    tRecoveryEluY_ = std::atan2(way.x, way.z) * Maths::kDegrees;
  }
  // It jumps after a hero who has been put elsewhere, not after one who runs.
  constexpr float kLag = 2;  // m
  // At distance 6 it jumps only when more than 8 from LookPoint.
  if (Vector3::Distance(VirtualCamera->Position(), LookPoint()) > distance + kLag) DragCamera::FixCameraPos();
}

// After a talk the real camera comes back before it follows again.
void XoqFixedFollowCamera::NPCDialogueCamera(const Words& args) {
  if (args.empty()) return LogWarning("ResumeStart parms must not less 1");
  const bool isMe = args[0] == object->name;
  if (IsStart() && isMe) return;
  // Stops for a talk that names another camera as well. When it names this one, the camera stays
  // stopped until the tween is over, so that following doesn't fight the tween.
  SetIsStart(false);
  if (!isMe) return;
  translateDuration = args.size() > 1 ? std::max(0.0f, Seconds(args[1])) : 0;
  // Ends the tweens of the talk's camera first, which would still hold the real one.
  Tweening::StopAll();
  auto camera = realCamera();
  Tweening::Move(camera, VirtualCamera->Position(), translateDuration)
      ->OnComplete(On<&XoqFixedFollowCamera::StartAtOnce>(this));
  Tweening::RotateLocal(camera, VirtualCamera->EulerAngles(), translateDuration);
}

void XoqFixedFollowCamera::StartAtOnce() {
  SetIsStart(true);
  // The tween has already brought the real camera to the virtual one's place, so no second blend
  // is asked for.
  Jump(0);
}
