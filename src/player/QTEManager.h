#pragma once
#include "core/Singletons.h"

class ActionQuickHitQTEEventData;
class ActionSeriesHitQTEEventData;
class ActionSliderQTEEventData;
class EntityBase;

// Runs the quick-time events of the hero.
class QTEManager final : public BehaviorSingleton<QTEManager> {
 public:
  // Opens or closes the area around a monster, by how near the hero is.
  void CheckQTEArea(Handle<EntityBase> monster, Vector3 deltaPos, float radius, int32 fov) { NOT_BUILT; }

  // Prompts of actions; they end as failed when the action is left.
  void EnterActionQuickHitQTE(const ActionQuickHitQTEEventData& data) { NOT_BUILT; }
  void EnterActionSeriesHitQTE(const ActionSeriesHitQTEEventData& data) { NOT_BUILT; }
  void EnterActionSlierQTE(const ActionSliderQTEEventData& data) { NOT_BUILT; }
  void ExitActionQuickHit() { NOT_BUILT; }
  void ExitActionSeriesHit() { NOT_BUILT; }
  void ExitActionSlider() { NOT_BUILT; }
};
