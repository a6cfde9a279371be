#pragma once
#include <string>

#include "engine/scene/Component.h"

class EntityBase;

// The skills of a transformed hero.
class BSSkillUseCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  void PlaySkill1() { NOT_BUILT; }
  void PlaySkill2() { NOT_BUILT; }
  void PlaySkill3() { NOT_BUILT; }
  void PlayLightAttack() { NOT_BUILT; }
  void StartSkill() { NOT_BUILT; }  // starts the cool-down of the skill that plays

  bool IsSkill1MpEnough() const { NOT_BUILT; }
  bool IsSkill2MpEnough() const { NOT_BUILT; }
  bool IsSkill3MpEnough() const { NOT_BUILT; }
  float GetCurSkill1CDPer() const { NOT_BUILT; }  // share of the cool-down that is left
  float GetCurSkill2CDPer() const { NOT_BUILT; }
  float GetCurSkill3CDPer() const { NOT_BUILT; }

 private:
  Handle<EntityBase> _entity;
};
