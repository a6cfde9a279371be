/*
 * Measures and moves objects while they are dragged. The start of a drag is judged in pixels and
 * the landing in world units.
 */
#include "features/skills/SkillDrag.h"

#include "core/TimerBehaviour.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "ui/GameUIRoots.h"

bool SkillDrag::AreNear(const SceneObject& a, const SceneObject& b) {
  constexpr float kNear = 0.1f;  // in the world
  const Vector3 from = a.Position(), to = b.Position();
  // Depth is left out, since objects at different depths can still cover each other on the
  // display.
  return Vector2{from.x - to.x, from.y - to.y}.Length() < kNear;
}
bool SkillDrag::HasBegun(Vector2 pressedAt) {
  constexpr float kFar = 50;  // pixels
  return (Input::MousePosition() - pressedAt).Length() > kFar;
}
void SkillDrag::FollowPointer(SceneObject& object) {
  const Vector2 pointer = Input::MousePosition();
  object.SetPosition(EventCamera::Current()->ScreenToWorldPoint({pointer.x, pointer.y, 0}));
}
void SkillDrag::MoveBelow(SceneObject& object, Handle<SceneObject> parent) {
  object.SetParent(parent);
  // Switching off and on makes the object start afresh below its new parent.
  object.SetActive(false);
  object.SetActive(true);
}

Handle<SceneObject> SkillDrag::ShowReplaced(Handle<SceneObject> object, Kind kind) {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return nullptr;
  auto effect = screen->control->goSkilllinkReplaceEffs.at(kind)->Copy(object);
  effect->SetActive(true);
  // The returned handle is good for this one second, so a caller must not hold on to it for
  // longer.
  TimerBehaviour::After(1, [effect] { Destroy(effect); });
  return effect;
}
