#pragma once
#include "engine/scene/SceneObject.h"

enum class TrapType : int32 { None, Kill, FixedHurt, PercentHurt, Blow };  // the last by a row of skill_hurt

// A blade or log that travels through a level and hurts the hero on its way.
class SceneTrapCtrl final : public Component {
 public:
  // From one point to another, in so many seconds. The hurt is in points, or in percent of the hero's health.
  void Init(Handle<SceneObject> startPoint, Handle<SceneObject> targetPoint, float totalTime, TrapType trapType,
            int32 hurt);
  void EnableTrap(bool enable);

  void Update() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerStay(Handle<Collider> other) override;

 private:
  void Touch(Handle<Collider> other);
  Handle<SceneObject> startPoint_, targetPoint_;
  Vector3 moveSpeed_;
  float totalTime_ = 0, curTime_ = 0;  // s
  TrapType trapType_ = TrapType::None;
  int32 hurt_ = 0;
  Map<uint64, float> spared_;  // s until it can hurt them again, by hero
  bool isStart_ = false;
};
