#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Collider;

// A part of the body that gives way when it is hit.
struct HitPointEffector {
  Handle<Collider> collider;
};

// Makes a body flinch where it is hit.
class HitReaction final : public Component {
 public:
  std::vector<HitPointEffector> effectorHitPoints;

  void LoadXML(const std::string& path) { NOT_SHOWN; }
  void Hit(Vector3 force, Vector3 point, int32 strength) { NOT_SHOWN; }
};

// The same for a model of several bodies.
class HitReactionManager final : public Component {
 public:
  std::vector<Handle<HitReaction>> reactions;

  void LoadXML(const std::string& path) { NOT_SHOWN; }
};
