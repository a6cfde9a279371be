#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "level/XoqTriggerActionType.h"

// Sends an action over the level's event bus when something happens to its object.
class XoqTriggerEvent final : public Component {
 public:
  std::string eventName;  // channel
  XoqTriggerEventType triggerOn = XoqTriggerEventType::Start;
  XoqTriggerActionType action{};
  int32 count = 1;  // times left; below 0 without end
  float delay = 0;  // s
  std::vector<std::string> actionParams;

  void SendEvent();  // after currentDelay, and once there is a bus

  void Start() override { Fire(XoqTriggerEventType::Start); }
  void Update() override { Fire(XoqTriggerEventType::Update); }
  void OnEnable() override { Fire(XoqTriggerEventType::Enable); }
  void OnDisable() override { Fire(XoqTriggerEventType::Disable); }
  void OnDestroy() override { Fire(XoqTriggerEventType::Destroy); }
  void OnTriggerEnter(Handle<Collider> other) override { Touch(XoqTriggerEventType::TriggerEnter, other); }
  void OnTriggerStay(Handle<Collider> other) override { Touch(XoqTriggerEventType::TriggerStay, other); }
  void OnTriggerExit(Handle<Collider> other) override { Touch(XoqTriggerEventType::TriggerExit, other); }
  void OnCollisionEnter(Handle<Collider> other) override { Touch(XoqTriggerEventType::CollisionEnter, other); }
  void OnCollisionStay(Handle<Collider> other) override { Touch(XoqTriggerEventType::CollisionStay, other); }
  void OnCollisionExit(Handle<Collider> other) override { Touch(XoqTriggerEventType::CollisionExit, other); }

 private:
  void Fire(XoqTriggerEventType event);
  void Touch(XoqTriggerEventType event, Handle<Collider> other);
  Routine WaitAndSend();
  float currentDelay_ = 0;  // of the send that waits
};
