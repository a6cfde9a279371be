#pragma once
#include <array>
#include <vector>

#include "engine/scene/ActiveList.h"
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

NAMED_ENUM(BodyEffector, Body, LeftShoulder, RightShoulder, LeftThigh, RightThigh, LeftHand, RightHand, LeftFoot,
           RightFoot, Head);

// Bends a figure towards where its effectors are pushed: the trunk leans with body, shoulders and head, limbs turn
// about their roots.
class FullBodySolver final : public Component {
 public:
  struct Limb {
    Handle<SceneObject> upper, lower, end;
    void Fields(FieldList& f) { f("upper", upper)("lower", lower)("end", end); }
  };
  Handle<SceneObject> pelvis, head;
  std::vector<Handle<SceneObject>> spine;  // from below
  Limb leftArm, rightArm, leftLeg, rightLeg;
  Vector3 rootUp = Vector3::up;

  Vector3& Offset(BodyEffector effector) { return offsets_[static_cast<size_t>(effector)]; }  // until the next solve

  static void ReleaseAll();  // before the animation: back to its pose
  static void SolveAll();    // once a frame, after it
  void OnEnable() override { all_.Add(this); }
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void Release();
  void Bend();
  void Turn(Handle<SceneObject> bone, Handle<SceneObject> tip, Vector3 way);

  std::array<Vector3, 10> offsets_, solved_;
  std::vector<std::pair<Handle<SceneObject>, Quaternion>> bent_;  // with the rotation that they had
  static inline ActiveList<FullBodySolver> all_;
};

// Base of components that push effectors. OnModifyOffset comes just before each solve, while the component is on and
// its weight above 0; no solve happens while game time stands.
class OffsetModifier : public Component {
 public:
  float weight = 1;
  Handle<FullBodySolver> ik;  // when nothing is set, the one beside it

  virtual void OnModifyOffset() = 0;
  void OnEnable() override;
  void OnDisable() override { all_.Remove(this); }
  void Fields(FieldList& f) override { f("weight", weight, Optional)("ik", ik, Optional); }

 private:
  friend class FullBodySolver;
  static void Prepare(const FullBodySolver& solver);
  static inline ActiveList<OffsetModifier> all_;
};
