#pragma once
#include "engine/scene/Component.h"

// The name of a level, as it begins.
class SceneHintTexCtrl final : public Component {
 public:
  void UpdataUI(int32 instance, int32 difficulty) { NOT_SHOWN; }
};
