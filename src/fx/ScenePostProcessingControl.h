#pragma once
#include "engine/scene/Component.h"

// A level's three worlds, one of which is seen.
class ScenePostProcessingControl final : public Component {
 public:
  void SetWorld(int32 world) { NOT_SHOWN; }  // from 1
};
