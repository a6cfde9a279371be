#pragma once
#include "engine/scene/Component.h"

class SceneObject;

// The wheel at the end of a level.
class LuckyDrawControl final : public Component {
 public:
  static inline bool isLuckState = false;  // it turns; fights stand still

  Handle<SceneObject> diceRotate, diceRotateParent, diceEff;  // the die, what holds it, and an effect below it
};
