#pragma once
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class EntityBase;

// Arrows at the border of the screen that point at enemies outside of it.
class FightingIndicatorManager final : public BehaviorSingleton<FightingIndicatorManager> {
 public:
  struct IndicatorEntity {
    Handle<SceneObject> go;
    Handle<EntityBase> eb;
    double until = 0;  // it shows
  };
  std::vector<IndicatorEntity> indicators;
  void AddEntityIndicator(Handle<EntityBase> eb);  // as long as it lives

  static Vector2 BorderPoint(float angle);  // degrees from the right, on a frame of 1136 by 640

  void Start() override;
  void Update() override;
  void OnDestroy() override;

 private:
  Handle<SceneObject> indicatorTemplate, indicatorRoot;
};
