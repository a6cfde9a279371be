/*
 * Moves a virtual camera round the hero on a circle and shows the result through the real camera.
 * Each Move turns the hero's steps into a change of curAngle, brings the angle into what range
 * allows, and eases the virtual camera towards that place. Lock_Target events change the same
 * curAngle, so their effect passes through the same limits. Show then deals with obstacles.
 */
#include "level/cameras/XoqAutoCamera.h"

#include "core/TagManager.h"
#include "core/common/Geometry.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/physics/Physics.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

void XoqAutoCamera::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "autoCamera");
  if (!root) return;
  auto number = [&](const char* name) { return Ex::ParseFloat(root.Attribute(name, "")); };
  SetIsStart(Ex::ParseBool(root.Attribute("IsStart", "")));
  lookHeight = number("lookHeight");
  height = number("height");
  curAngle = number("curAngle");
  radius = number("radius");
  rate = number("rate");
  // Without this attribute the default range of 0 to 360 stays. The numbers above have no such
  // check and are parsed even from an empty text.
  if (const std::string text = root.Attribute("range", ""); !text.empty()) range = Vector2FromString(text);
  if (const std::string text = root.Attribute("isLimitInRange", ""); !text.empty())
    isLimitInRange = Ex::ParseBool(text);
  MakeVirtualCamera(Vector3::zero);
}

void XoqAutoCamera::Awake() {
  LevelCamera::Awake();
  AddTriggerReciever(object, ConstComplexEvent::FreeCameraEvents);
}

void XoqAutoCamera::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  if (action != XoqTriggerActionType::Lock_Target) return LevelCamera::ProcessEvent(action, args);
  if (!IsStart()) return;
  auto target = args.empty() ? nullptr : CommonUtil::Find(args[0]);
  // No name, or one that isn't found, means the hero himself.
  if (!target) target = hero;
  const Vector3 way = (target->Position() - VirtualCamera->Position()).Flat();
  curAngle += CommonUtil::GetVectorAngle(hero->Forward(), way);
}

void XoqAutoCamera::FollowHero() {
  // The last position is replaced on every call, also when the next line returns, so a turn covers
  // one call's movement only.
  const Vector3 now = hero->Position(), last = std::exchange(lastHeroPos_, now), eye = VirtualCamera->Position();
  if (last.x == 0 || last.z == 0 || now.Flat() == last.Flat()) return;
  // The angle is measured from the camera: a step straight away from it gives 0 and leaves
  // curAngle alone, a step sideways turns it.
  curAngle -= CommonUtil::GetVectorAngle((last - eye).Flat(), (now - eye).Flat());
}

float XoqAutoCamera::AllowedAngle() const {
  // Past either end the angle jumps to the other one and drops the excess: 365 becomes 0, and -5
  // becomes 360.
  const float angle = curAngle > 360 ? 0 : curAngle < 0 ? 360 : curAngle;
  if (isLimitInRange) return Maths::Clamp(angle, range.x, range.y);
  if (angle <= range.x || angle >= range.y) return angle;
  // Inside a forbidden range the nearer edge wins. With a range of 100 to 200, 120 goes to 100 and
  // 170 to 200; the middle, 150, goes to 100.
  return angle > (range.x + range.y) / 2 ? range.y : range.x;
}

void XoqAutoCamera::Move(float) {
  FollowHero();
  curAngle = AllowedAngle();
  const float angle = curAngle * Maths::kRadians, share = ShareOf(FullSpeed());
  // At angle 0 this is radius behind on z, at 90 it is radius along +x.
  const Vector3 place = hero->Position() + Vector3(radius * std::sin(angle), height, -radius * std::cos(angle));
  const Vector3 way = hero->Position() + Vector3::up * lookHeight - place;
  VirtualCamera->SetPosition(Vector3::Lerp(VirtualCamera->Position(), place, share));
  VirtualCamera->SetRotation(Quaternion::Lerp(VirtualCamera->Rotation(), Quaternion::LookRotation(way), share));
}

// What stands in the way moves the real camera only.
void XoqAutoCamera::Show() {
  LevelCamera::Show();
  const Vector3 forward = VirtualCamera->Forward();
  // The ray starts radius ahead of the camera and runs back to 1 behind it, so it meets first the
  // obstacle closest to the hero's side.
  if (auto hit = Physics::Raycast({VirtualCamera->Position() + forward * radius, -forward}, radius + 1,
                                  TagManager::CameraDecLayerMask))
    realCamera()->SetPosition(hit->point);
}
