#pragma once
#include "engine/scene/Component.h"

// Its camera draws into the textures that all such cameras share.
class DepthAndColorRT final : public Component {
 public:
  void ResetRT() { NOT_SHOWN; }  // for another quality
};
