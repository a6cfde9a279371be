#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "player/SkillTimer.h"

class EntityBase;
class EntityPlayerMain;
enum class StateEventType : int32;

inline constexpr int32 kLongAttack = 5030;  // the skill of the weapon's own button

// Skills of jobs with a second weapon, and their cool-downs; also that of the long attack.
class FemaleSkillUseCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  void PlaySkill(int32 id);
  void PlaySkill1() { PlaySkill(OfWeapon(1)); }  // of the weapon in hand
  void PlaySkill2() { PlaySkill(OfWeapon(2)); }
  void PlaySkill3() { PlaySkill(OfWeapon(3)); }
  void PlaySkill31() { PlaySkill(OfOutfit(1)); }  // of the sickle, or what has skills in its place
  void PlaySkill32() { PlaySkill(OfOutfit(2)); }
  void PlaySkill33() { PlaySkill(OfOutfit(3)); }
  int32 OfOutfit(int32 slot) const;
  void PlaySwtich() { SwitchTo(1); }
  void PlaySwtichTwoBlade() { SwitchTo(2); }
  bool PozhaoSkill();  // the long attack is ready

  void StartSkill(int32 skillId);  // starts its cool-down
  void ResetSkill33() { Skill(3033).left = 0; }
  void SetPoZhaoSoulTimer(float time, bool isThound);  // the long attack is ready so much sooner

  // For the combat panel, every frame. Slots are those of the weapon in hand.
  float GetCurSkillCDPer(int32 id);  // share of the cool-down that is left
  float GetCurSkill1CDPer() { return GetCurSkillCDPer(SlotSkill(1)); }
  float GetCurSkill2CDPer() { return GetCurSkillCDPer(SlotSkill(2)); }
  float GetCurSkill3CDPer() { return GetCurSkillCDPer(SlotSkill(3)); }
  std::string GetCusSkillCD(int32 id) { return Skill(id).Text(); }  // empty without one
  std::string GetCurSkill1CD() { return GetCusSkillCD(SlotSkill(1)); }
  std::string GetCurSkill2CD() { return GetCusSkillCD(SlotSkill(2)); }
  std::string GetCurSkill3CD() { return GetCusSkillCD(SlotSkill(3)); }
  bool IsSkillMpEnough(int32 id);
  bool GetCurSkill1Mp() { return IsSkillMpEnough(SlotSkill(1)); }
  bool GetCurSkill2Mp() { return IsSkillMpEnough(SlotSkill(2)); }
  bool GetCurSkill3Mp() { return IsSkillMpEnough(SlotSkill(3)); }

  const Map<int32, Action<>>& KeyActionMap();
  const Map<int32, Action<>>& KeyActionMap_Sickle();

  void Start() override;
  void Update() override;

 private:
  struct WeaponSkill : SkillTimer {
    StateEventType event{};
  };

  Handle<EntityPlayerMain> Player() const;
  int32 OfWeapon(int32 slot) const;
  int32 SlotSkill(int32 slot) const;  // the sickle's while it is worn
  WeaponSkill& Skill(int32 id);       // made when it is first asked for
  float CoolDown(int32 id);           // s, with what affixes take off
  void SwitchTo(int32 weapon);
  void FireSoulCore();

  Handle<EntityBase> _entity;
  Map<int32, WeaponSkill> skills_;
  Map<int32, Action<>> keyActionMap_, keyActionMapSickle_;
};
