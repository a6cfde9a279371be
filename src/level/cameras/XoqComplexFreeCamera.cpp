/*
 * Circles the hero at a pitch the player sets, and can swing round by itself to line up with a
 * target. Dragging orbits the virtual camera at once and changes yawAngle_; Lock_Target and
 * ResetCamera only store a turn, which Move then plays out over the next frames. Move takes its
 * heading from where the camera stands, so an orbit needs no angle of its own.
 */
#include "level/cameras/XoqComplexFreeCamera.h"

#include "core/TagManager.h"
#include "core/common/Geometry.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

static constexpr float kTurnSpeed = 180;  // degrees a second

void XoqComplexFreeCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "freeCamera");
  if (!root) return;
  MakeVirtualCamera(VectorIn(root, "virtualCameraPos"));
  if (root.Child("drag")) EnableDrag = BoolIn(root, "drag");
  SetIsStart(BoolIn(root, "IsStart"));
  IsRealCameraActive = BoolIn(root, "IsRealCameraActive");
  rate = FloatIn(root, "rate");
  exchangeDistance = FloatIn(root, "exchangeDistance");
  SetYawAngle(FloatIn(root, "yawAngle"));
  // Taken after the clamp, so a reset gives a pitch within the limits: 60 in the file becomes 45
  // with the default ones.
  resetYawAngle_ = yawAngle_;
  LookYPos = FloatIn(root, "LookYPos");
  distance = FloatIn(root, "distance");
}

void XoqComplexFreeCamera::Awake() {
  DragCamera::Awake();
  AddTriggerReciever(object, ConstComplexEvent::FreeCameraEvents);
}

void XoqComplexFreeCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  if (action != XoqTriggerActionType::Lock_Target) return DragCamera::ProcessEvent(action, args);
  if (!IsStart()) return;
  const bool hasSpeed = args.size() > 1 && !args[1].empty();
  // Without a target that can be found, the camera goes behind the hero.
  SetRFoward(args.empty() ? nullptr : CommonUtil::Find(args[0]), hasSpeed ? Ex::ParseFloat(args[1]) : kTurnSpeed);
}

void XoqComplexFreeCamera::SetRFoward(Handle<SceneObject> go, float speed) {
  // The first way runs from the camera to the hero, the second from him to the target. When they
  // agree, the camera looks past him at it.
  const Vector3 from = (hero->Position() - VirtualCamera->Position()).Flat();
  const Vector3 to = go ? (go->Position() - hero->Position()).Flat() : hero->Forward();
  const float angle = CommonUtil::GetVectorAngle(from, to);
  // Small differences aren't worth a turn. One that is already running isn't stopped by this.
  if (std::abs(angle) < 10) return;
  turnLeft_ = std::abs(angle);
  turnSpeed_ = angle < 0 ? -speed : speed;
}

void XoqComplexFreeCamera::Orbit(float degrees) { VirtualCamera->RotateAround(hero->Position(), Vector3::up, degrees); }

void XoqComplexFreeCamera::OnDragCamera(Vector2 delta) {
  // With the default speeds, a drag of one kDragUnit orbits 8 degrees across and changes the pitch
  // by 3 the other way.
  Orbit(delta.x / kDragUnit * static_cast<float>(DragSpeedX));
  SetYawAngle(yawAngle_ - delta.y / kDragUnit * static_cast<float>(DragSpeedY));
}

// Behind him again.
void XoqComplexFreeCamera::ResetCamera() {
  if (!IsStart() || !HasTargets()) return;
  SetYawAngle(resetYawAngle_);
  SetRFoward(nullptr, kTurnSpeed);
}

void XoqComplexFreeCamera::Move(float speed) {
  if (turnLeft_ > 0) {  // he may run on meanwhile
    // Orbits by time, so 90 degrees at 180 a second take half a second. It has to come before
    // toHero, which reads the new position.
    Orbit(Time::deltaTime * turnSpeed_);
    turnLeft_ -= std::abs(Time::deltaTime * turnSpeed_);
  }
  const float share = ShareOf(speed);
  const Vector3 toHero = Quaternion::LookRotation(hero->Position() - VirtualCamera->Position()).EulerAngles();
  const auto goal = Quaternion::Euler(yawAngle_, toHero.y, toHero.z);
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), goal, share));
  // Runs from 0 at startYawAngle to 1 at lowestYawAngle. With 20 and -30, a pitch of -5 gives 0.5,
  // and an exchangeDistance of 3 with a nearestDistance of 1 gives 2.
  const float lowness = (startYawAngle - yawAngle_) / (startYawAngle - lowestYawAngle);
  const float back =
      yawAngle_ < startYawAngle ? Maths::Lerp(exchangeDistance, nearestDistance, lowness) : exchangeDistance;
  const Vector3 aside = VirtualCamera->Rotation() * Vector3(0, LookYPos, -distance - back);
  VirtualCamera->SetPosition(Vector3::Lerp(VirtualCamera->Position(), hero->Position() + aside, share));
}

void XoqComplexFreeCamera::Show() {
  // The floor counts here as well: looking up puts the camera lower. At a pitch of -30, a place 6
  // behind the hero lies 3 further down.
  DetectFloor(TagManager::CameraDecLayerMask | TagManager::FloorLayerMask);
  DragCamera::Show();
}
