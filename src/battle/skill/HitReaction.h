#pragma once
#include <string>
#include <vector>

#include "engine/animation/FullBodySolver.h"

class Collider;
class XmlNode;

// A part of the body that gives way when it is hit: for a second it pushes effectors, along the blow and upwards.
struct HitPointEffector {
  struct EffectorLink {
    BodyEffector effector{};
    float weight = 1;
    Handle<FullBodySolver> EffectIK{};  // of another part of the model; absent: the fighter's own
    Vector3 lastValue{}, current{};
  };

  std::string name;
  Handle<Collider> collider;
  AnimationCurve offsetInForceDirection, offsetInUpDirection;
  std::vector<EffectorLink> effectorLinks;
  float crossFadeTime = 0.1f;  // s, from the reaction before

  float timer = 1;  // 1: over
  float crossFader = 1;
  Vector3 force;

  void Hit(Vector3 by);
  void Push(FullBodySolver& own, float weight);
};

// Makes a body flinch where it is hit.
class HitReaction final : public OffsetModifier {
 public:
  std::vector<HitPointEffector> effectorHitPoints;  // for the strength of the latest hit

  static void AddTo(Handle<SceneObject> model);  // with a solver for its bones, if it has none yet

  void LoadXML(const std::string& path, Handle<SceneObject> parent = nullptr);  // parent: of further solvers
  void Hit(Vector3 force, Vector3 point, int32 strength);                       // -1: none
  void Hit(Handle<Collider> part, Vector3 direction, Vector3 point) {}          // a mere touch: nothing
  bool InProgress() const;
  void OnModifyOffset() override;

 private:
  void ReadPower(const XmlNode& power, Handle<SceneObject> parent);
  Handle<SceneObject> BoneOf(const std::string& name) const;
  void UsePower(int32 strength);

  Map<int32, std::vector<HitPointEffector>> effectorLinkPowers;  // the other strengths
  int32 HitPower = 0;
  Handle<Collider> tcollider;  // those that have it react
};

// The same for a model of several bodies.
class HitReactionManager final : public Component {
 public:
  std::vector<Handle<HitReaction>> reactions;
  void LoadXML(const std::string& path);
};

// On a part of a model, tells the body what touches it there.
class IKHitTrigger final : public Component {
 public:
  Handle<HitReaction> hitReaction;
  Handle<Collider> col;  // the part
  void Fields(FieldList& f) override;
  void OnTriggerEnter(Handle<Collider> other) override;
};
