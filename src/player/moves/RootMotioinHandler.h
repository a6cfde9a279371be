#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Moves a hero as the root bone of its animation moves, which then stays where it is.
class RootMotioinHandler final : public Component {
 public:
  void Start() override { Init(); }
  void LateUpdate() override;
  void Init();

  void SetRootMotionEnable(bool enable) { bEnableRootMotion = enable; }
  void SetInTransDuring(bool isIn) { bIsInTransitionDuration = isIn; }
  // A change of the hero's state: between the two nothing is measured.
  void StateExit() {
    exacteEnterState--;
    StateReset();
  }
  void StateEnter() {
    exacteEnterState++;
    StateReset();
  }
  void StateReset() { m_lastRootPos = m_rootMotion = {}; }

  float motionScale = 1;  // set by actions
  bool bEnableRootMotion = false;
  bool bIsInTransitionDuration = false;
  int32 exacteEnterState = 1;  // 1 while a state lasts
  Vector3 m_lastRootPos;
  Vector3 m_rootMotion;  // of the last frame, made in this one

 private:
  Handle<SceneObject> m_rootBone;
  float verticalSpeed_ = 0;
};
