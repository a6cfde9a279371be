#pragma once
#include <string>

#include "engine/scene/Component.h"

class EntityBase;

// One effect that plays in a scene.
class EffectPrefabCtrl final : public Component {
 public:
  static inline bool isPause = false;  // none goes on

  std::string effectName;
  Handle<EntityBase> role;  // whose it is

  float existTime = 0;            // s; -1: until it is finished
  bool fadeOut = false;           // when it is finished
  bool isIgnoreRotation = false;  // of what it is fixed to
  bool UnscaleTime = false;       // lives in real time

  void SetAroundEffectCount(int32 count) { NOT_SHOWN; }  // of parts that circle around
  void SetSpeed(float speed) { NOT_SHOWN; }
  void finishEffect(bool isPreLoad = false) { NOT_SHOWN; }
};
