#include "level/XoqTriggerEvent.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "level/XoqEventManager.h"

void XoqTriggerEvent::Fire(XoqTriggerEventType event) {
  if (triggerOn != event) return;
  currentDelay_ = delay;
  SendEvent();
}

void XoqTriggerEvent::Touch(XoqTriggerEventType event, Handle<Collider> other) {
  if (triggerOn != event) return;
  const bool isSolid = event >= XoqTriggerEventType::CollisionEnter;
  const bool isSound = !isSolid && action == XoqTriggerActionType::Level_SetSoundParam;
  if (other->object->tag != (isSound ? "SoundTrigger" : "hero")) return;
  currentDelay_ = isSound ? 0 : delay;
  SendEvent();
}

void XoqTriggerEvent::SendEvent() {
  if (count == 0) return;
  auto bus = XoqEventManager::Instance();
  if (currentDelay_ > 0 || !bus) {
    StartRoutine(WaitAndSend());
    return;
  }
  count--;
  bus->SendEvent(eventName, action, actionParams);
}

Routine XoqTriggerEvent::WaitAndSend() {
  if (currentDelay_ > 0) {
    AWAIT(Seconds(currentDelay_));
    currentDelay_ = 0;
  } else {
    AWAIT(EndOfFrame());
  }
  SendEvent();
}
