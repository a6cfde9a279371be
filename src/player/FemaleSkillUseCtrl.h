#pragma once
#include <string>

#include "engine/scene/Component.h"

class EntityBase;

// Skills of jobs with a second weapon, and their cool-downs; also that of the long attack.
class FemaleSkillUseCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  void PlaySkill(int32 id) { NOT_BUILT; }
  void PlaySkill1() { NOT_BUILT; }  // of the weapon in hand
  void PlaySkill2() { NOT_BUILT; }
  void PlaySkill3() { NOT_BUILT; }
  void PlaySkill31() { NOT_BUILT; }  // of the sickle
  void PlaySkill32() { NOT_BUILT; }
  void PlaySkill33() { NOT_BUILT; }
  void PlaySwtich() { NOT_BUILT; }
  void PlaySwtichTwoBlade() { NOT_BUILT; }
  bool PozhaoSkill() const { NOT_BUILT; }  // the long attack is ready

  void StartSkill(int32 skillId) { NOT_BUILT; }  // starts its cool-down
  void ResetSkill33() { NOT_BUILT; }
  void SetPoZhaoSoulTimer(float time, bool isThound) { NOT_BUILT; }  // the long attack is ready so much sooner

  // For the combat panel, every frame. Slots are those of the weapon in hand.
  float GetCurSkillCDPer(int32 id) const { NOT_BUILT; }  // share of the cool-down that is left
  float GetCurSkill1CDPer() const { NOT_BUILT; }
  float GetCurSkill2CDPer() const { NOT_BUILT; }
  float GetCurSkill3CDPer() const { NOT_BUILT; }
  std::string GetCurSkill1CD() const { NOT_BUILT; }  // empty without one
  std::string GetCurSkill2CD() const { NOT_BUILT; }
  std::string GetCurSkill3CD() const { NOT_BUILT; }
  bool GetCurSkill1Mp() const { NOT_BUILT; }  // there is enough for it
  bool GetCurSkill2Mp() const { NOT_BUILT; }
  bool GetCurSkill3Mp() const { NOT_BUILT; }

  const Map<int32, Action<>>& KeyActionMap() { NOT_BUILT; }
  const Map<int32, Action<>>& KeyActionMap_Sickle() { NOT_BUILT; }

 private:
  Handle<EntityBase> _entity;
};
