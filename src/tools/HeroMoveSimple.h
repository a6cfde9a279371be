#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Animator;
class CharacterController;

// Lets the keys W, S, A and D walk an object about, with the camera behind it.
class HeroMoveSimple final : public Component {
 public:
  float speed = 4;                                    // units a second
  Vector3 deltaPos{0, 3.6f, -3.8f}, angle{30, 0, 0};  // of the camera
  bool enabledCamera = true, enabledAction = true;
  bool m_checkFloor = true;
  std::string idleState = "standby", walkState = "walk";

  void Start() override;
  void Update() override;
  void LateUpdate() override { CheckFloor(); }
  void CheckFloor();
  void Fields(FieldList& f) override;

 private:
  Handle<Animator> _animtor;
  Handle<CharacterController> cc;
  Handle<SceneObject> cam;
  bool lastMoving = false;
  float checkLen = 1, checkDis = 1;  // how far above and below its feet the floor is looked for
};
