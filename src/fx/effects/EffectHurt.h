#pragma once
#include "battle/action/AttackEventData.h"
#include "engine/scene/Component.h"

class EntityBase;

// A part of an effect that hurts its owner's enemies.
class EffectHurt final : public Component {
 public:
  bool isHurtDie = false;  // even after its owner's death
  int32 hurtID = 0;        // row of what a hit does
  AttackAreaPoint attackArea;
  float delayTime = 0, duration = 0;  // s: when it begins and how long it lasts
  int32 hurtTimes = -1;               // hits; -1: one pass
  float hurtWait = -1;                // s between passes
  int32 EmissionReduceByEnemy = 0;    // percent less for each hit before
  int32 EmissionReduceByTime = 0;     // percent less for each second

  void SetParent(Handle<EntityBase> entity) { parent_ = entity; }

  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Pass();
  bool Touches(const EntityBase& enemy) const;
  void Hurt(Handle<EntityBase> enemy);

  Handle<EntityBase> parent_;
  bool canHurt_ = true;
  int32 hits_ = 0;
  float sincePass_ = 0, time_ = 0;  // s
};
