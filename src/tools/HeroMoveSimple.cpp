/*
 * Moves its object by keys, turns it the way it goes and plays the walking or idle state. Update
 * reads the keys, takes the step and then sets the camera at a fixed offset; LateUpdate puts the
 * feet back on the floor by casting a ray down through them.
 */
#include "tools/HeroMoveSimple.h"

#include "app/AppGlobal.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void HeroMoveSimple::Fields(FieldList& f) {
  f("speed", speed, Optional)("deltaPos", deltaPos, Optional)("angle", angle, Optional);
  f("enabledCamera", enabledCamera, Optional)("enabledAction", enabledAction, Optional);
  f("m_checkFloor", m_checkFloor, Optional)("idleState", idleState, Optional)("walkState", walkState, Optional);
}

void HeroMoveSimple::Start() {
  _animtor = Get<Animator>();
  cc = Get<CharacterController>();
  cam = AppGlobal::MainCamera();
  if (!cam) cam = SceneObject::Create("Camera")->Add<Camera>()->object;
}

void HeroMoveSimple::Update() {
  struct Way {
    int32 key;
    Vector3 direction;
  };
  static constexpr Way kWays[] = {{'w', {0, 0, 1}}, {'s', {0, 0, -1}}, {'a', {-1, 0, 0}}, {'d', {1, 0, 0}}};
  // The first held key in the order of the table wins, so W with D walks straight ahead, not
  // diagonally.
  auto way = std::find_if(std::begin(kWays), std::end(kWays), [](auto& w) { return Input::GetKey(w.key); });
  const bool isMoving = way != std::end(kWays);
  if (isMoving) {
    // Only the camera's turn about the vertical counts; its downward tilt would otherwise push the
    // step into the ground.
    const Vector3 step = Quaternion::Euler({0, cam->EulerAngles().y, 0}) * way->direction * (Time::deltaTime * speed);
    if (cc)
      cc->Move(step);
    else
      object->Translate(step);
    object->SetForward(step);
  }
  // With enabledAction off, the idle state is played just once on stopping, which leaves other
  // animations alone while standing.
  if (_animtor && (isMoving || enabledAction || lastMoving)) _animtor->Play(isMoving ? walkState : idleState);
  lastMoving = isMoving;
  if (!cam || !enabledCamera) return;
  cam->SetPosition(object->Position() + deltaPos);
  cam->SetEulerAngles(angle);
}

void HeroMoveSimple::CheckFloor() {
  if (!m_checkFloor) return;
  const Vector3 feet = object->Position();
  constexpr float kNone = -1e8f;
  float floor = kNone;
  // The ray starts checkLen above the feet and ends checkDis below them. Of several floors hit,
  // the highest counts.
  for (auto& hit : Physics::RaycastAll({feet + Vector3::up * checkLen, Vector3::down}, checkLen + checkDis))
    if (hit.collider->object->tag == "Floor") floor = std::max(floor, hit.point.y);
  if (floor == kNone) {
    checkLen = 5;  // it may have fallen through
    checkDis = 2;
    return;
  }
  checkLen = checkDis = 1;
  // Small differences are left alone. Feet at 0.3 over a floor at 0 are set to 0.08, which lies
  // within the limits and isn't corrected again.
  if (feet.y > floor + 0.1f || feet.y < floor - 0.5f) object->SetPosition({feet.x, floor + 0.08f, feet.z});
}
