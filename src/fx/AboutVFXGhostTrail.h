#pragma once
#include <string>

#include "engine/scene/Component.h"

// Images of a fighter that stay behind for a moment.
class AboutVFXGhostTrail final : public Component {
 public:
  void GetskinnedMesh(const std::string& material, const std::string& param) { NOT_SHOWN; }
};
