#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class EntityBase;

// Stands between whoever wants a hero to act and its state machine: cool-downs, costs and targets.
class SkillUseCtrl final : public Component {
 public:
  void SetEnity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  // ---- Requests: one event for the hero, when nothing speaks against it
  void PlayLightAttack() { NOT_BUILT; }
  void PlayHeavyAttack() { NOT_BUILT; }
  void PlayLongttack() { NOT_BUILT; }
  void PlayHLongttack() { NOT_BUILT; }
  void PlaySkillHurt() { NOT_BUILT; }
  void PlaySkillGrab() { NOT_BUILT; }
  void PlaySkillBlock() { NOT_BUILT; }
  void PlaySkillForce() { NOT_BUILT; }
  void PlaySkillHammer2() { NOT_BUILT; }
  void PlayDodge() { NOT_BUILT; }  // one of the next two
  void PlayNormalDodge() { NOT_BUILT; }
  void PlayHitDodge() { NOT_BUILT; }
  void PlaySeniorDodge(int32 dogeType) { NOT_BUILT; }
  void PlayGhostGodSkill(Proto::Com::GhostGodPos pos) { NOT_BUILT; }
  void PlayKill() { NOT_BUILT; }  // executes the nearest weak monster
  void HPMax() { NOT_BUILT; }
  void RecoverHp(float recoverPercent) { NOT_BUILT; }

  // ---- Cool-downs, which begin with the action
  void StartSkill() { NOT_BUILT; }  // of the skill that plays
  void StartSkillBlockCD() { NOT_BUILT; }
  void StartRoll() { NOT_BUILT; }
  void StartSkillForceCD() { NOT_BUILT; }
  void StartSkillHammerCD() { NOT_BUILT; }
  void ResetSkillHammerCD() { NOT_BUILT; }
  void ClearGrabCD() { NOT_BUILT; }
  void ClearBlockCD() { NOT_BUILT; }
  void ClearHurtCD() { NOT_BUILT; }
  void Reset() { NOT_BUILT; }  // no skill has to cool down any more

  // ---- For the combat panel, every frame. Shares of a cool-down that are left; texts are empty without one.
  float GetCurDodgeCD() const { NOT_BUILT; }
  float GetCurGOGSkillCDper() const { NOT_BUILT; }
  std::string GetCurGOGSkillCD() const { NOT_BUILT; }
  float GetHPMaxCDPer() const { NOT_BUILT; }
  bool HasCanKillEnermy() const { NOT_BUILT; }

  const Map<int32, Action<>>& KeyActionMap() { NOT_BUILT; }  // attacks and dodge
  const Map<int32, Action<>>& KeySkillActionMap() { NOT_BUILT; }

 private:
  Handle<EntityBase> _entity;
};
