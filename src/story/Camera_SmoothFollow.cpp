/*
 * Sets a camera behind its target and turns it towards him, easing heading and height separately;
 * the derived class takes the main player when no target is set.
 */
#include "story/Camera_SmoothFollow.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "engine/scene/Time.h"

void Camera_SmoothFollowTest::Fields(FieldList& f) {
  f("target", target, Optional)("distance", distance, Optional)("height", height, Optional);
  f("heightDamping", heightDamping, Optional)("rotationDamping", rotationDamping, Optional);
}

void Camera_SmoothFollowTest::LateUpdate() {
  if (!target) return;
  const float heading =
      Maths::LerpAngle(object->EulerAngles().y, target->EulerAngles().y, rotationDamping * Time::deltaTime);
  Vector3 place = target->Position() - Quaternion::Euler(0, heading, 0) * Vector3::forward * distance;
  // A damping of 2 and a frame of 0.02 s close 4% of the gap in height. The distance isn't eased.
  place.y = Maths::Lerp(object->Position().y, target->Position().y + height, heightDamping * Time::deltaTime);
  object->SetPosition(place);
  object->LookAt(target->Position());
}

void Camera_SmoothFollow::Start() {
  if (!target && AppGlobal::m_MainPlayer) target = AppGlobal::m_MainPlayer->m_EntityGo;
}
