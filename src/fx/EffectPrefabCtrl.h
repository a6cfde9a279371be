#pragma once
#include <string>

#include "engine/scene/Component.h"

class EntityBase;

// One effect that plays in a scene.
class EffectPrefabCtrl final : public Component {
 public:
  std::string effectName;
  Handle<EntityBase> role;  // whose it is

  void SetSpeed(float speed) { NOT_SHOWN; }
  void finishEffect(bool isPreLoad = false) { NOT_SHOWN; }
};
