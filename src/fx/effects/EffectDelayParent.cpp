/*
 * Puts its object under a parent at a stored local pose, then lets two deadlines run in Update:
 * one gives the object to EffectManager, the other switches it off. Delay sets both and can be
 * called again to start over; SetOrigin must come before it to have a say in the pose.
 */
#include "fx/effects/EffectDelayParent.h"

#include "engine/scene/Time.h"
#include "fx/EffectManager.h"

void EffectDelayParent::Fields(FieldList& f) {
  f("autoDestroy", autoDestroy, Optional)("DelayTime", DelayTime, Optional)("DestroyTime", DestroyTime, Optional);
}

void EffectDelayParent::Start() {
  originPos_ = object->localPosition;
  originRotation_ = object->localRotation;
  if (!autoDestroy) Delay(DelayTime, DestroyTime, object->Parent());
}

void EffectDelayParent::SetOrigin(Handle<SceneObject> target, Handle<SceneObject> host) {
  // Turns the target's world pose into one local to the host, so it holds only if Delay then gets
  // that same host as parent.
  originPos_ = host->InverseTransformPoint(target->Position());
  originRotation_ = host->Rotation().Inverse() * target->Rotation();
}

void EffectDelayParent::Delay(float delay, float destroy, Handle<SceneObject> parent) {
  // Both times count from this call, not one from the other: at 10 s, Delay(1, 3, parent) leaves
  // at 11 s and hides at 13 s.
  leavesAt_ = Time::time + static_cast<double>(delay);
  hidesAt_ = Time::time + static_cast<double>(destroy);
  object->SetParent(parent);
  // Has to follow SetParent, as a local pose counts from the parent.
  object->localPosition = originPos_;
  object->localRotation = originRotation_;
  object->SetActive(true);
}

void EffectDelayParent::Update() {
  if (Time::time > leavesAt_) {
    // Makes each deadline act once per Delay.
    leavesAt_ = kNever;
    EffectManager::TakeBack(object);
  }
  if (Time::time > hidesAt_) {
    hidesAt_ = kNever;
    object->SetActive(false);
  }
}
