#pragma once
#include <string>

#include "engine/scene/Component.h"

// Fading copies of a character along its path.
class AboutVFXGhostTrail final : public Component {
 public:
  void ResetList() { NOT_SHOWN; }                                                            // its meshes have changed
  void GetskinnedMesh(const std::string& material, const std::string& param) { NOT_SHOWN; }  // starts
};
