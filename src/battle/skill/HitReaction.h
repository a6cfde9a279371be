#pragma once
#include <string>

#include "engine/scene/Component.h"

// Makes a body flinch where it is hit.
class HitReaction final : public Component {
 public:
  void LoadXML(const std::string& path) { NOT_SHOWN; }
};

// The same for a model of several bodies.
class HitReactionManager final : public Component {
 public:
  void LoadXML(const std::string& path) { NOT_SHOWN; }
};
