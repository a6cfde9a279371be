/*
 * Keeps a hero's cool-downs and the costs of his skills, and decides by them which requests reach
 * his state machine. Requests come in through the Play methods, the Start methods begin the
 * cool-downs of actions that play, and the getters give the panel shares and texts of the same
 * CoolDown values. Skills of a slot find theirs in slots_ through Of(); dodges, the ghost god
 * skill and the refill have one each. SetEnity has to come before the other calls.
 */
#pragma once
#include <array>
#include <string>

#include "Forward.h"
#include "battle/unit/UnitTypes.h"
#include "engine/scene/Component.h"

enum class StateEventType : int32;
class EntityBase;
class EntityPlayerMain;
class UnitRoleInfo;

// Stands between whoever wants a hero to act and its state machine: cool-downs, costs and targets.
class SkillUseCtrl final : public Component {
 public:
  void SetEnity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  // ---- Requests: one event for the hero, when nothing speaks against it
  void PlayLightAttack();
  void PlayHeavyAttack();
  void PlayLongttack();
  void PlayHLongttack();
  void PlaySkillHurt();
  void PlaySkillGrab();
  // Also asks for the counter, which needs no mp.
  void PlaySkillBlock();
  void PlaySkillForce();
  void PlaySkillHammer2();
  void PlayDodge();  // one of the next two
  void PlayNormalDodge();
  void PlayHitDodge();
  void PlaySeniorDodge(int32 dogeType);
  void PlayGhostGodSkill(Proto::Com::GhostGodPos pos);
  void PlayKill();  // executes the nearest weak monster
  // Fills up hp and mp, then waits for its own cool-down.
  void HPMax();
  void RecoverHp(float recoverPercent);

  // ---- Cool-downs, which begin with the action
  void StartSkill();  // of the skill that plays
  void StartSkillBlockCD();
  void StartRoll();
  void StartSkillForceCD();
  void StartSkillHammerCD();
  // When the hammer is ready already, this adds one to the role's count of hammer attacks instead.
  void ResetSkillHammerCD();
  // The Clear methods end the present wait only; full stays, so the next Begin waits the whole
  // time again.
  void ClearGrabCD() { Of(UnitSkillSlotType::Grab_slot).left = 0; }
  void ClearBlockCD() { Of(UnitSkillSlotType::Counteraatack_slot).left = 0; }
  void ClearHurtCD() { Of(UnitSkillSlotType::Hurt_slot).left = 0; }
  void ClearForceCD() { Of(UnitSkillSlotType::Force_slot).left = 0; }
  void ClearGOGCD() { ghostGod_.left = 0; }
  void ClearHPMaxCD() { refill_.left = 0; }
  void Reset();  // but for dodges and the hammer

  // ---- For the combat panel, every frame. Shares of a cool-down that are left; texts are empty without one.
  bool IsSkillHurtMpEnough() const { return CanPay(UnitSkillSlotType::Hurt_slot); }
  bool IsSkillGrabMpEnough() const { return CanPay(UnitSkillSlotType::Grab_slot); }
  bool IsSkillBlockMpEnough() const { return CanPay(UnitSkillSlotType::Counteraatack_slot); }
  bool IsSkillForceMapEnough() const { return CanPay(UnitSkillSlotType::Force_slot); }
  bool IsSkillHammerMpEnough() const { return CanPay(UnitSkillSlotType::Hammer_switch); }
  static bool IsSkillUnLock(int32 sid);
  // A share is 1 as the cool-down begins and 0 when the skill is ready.
  float GetCurSkillHurtCDPer() const { return Of(UnitSkillSlotType::Hurt_slot).Share(); }
  float GetCurSkillGrabCDPer() const { return Of(UnitSkillSlotType::Grab_slot).Share(); }
  float GetCurSkillBlockCDPer() const { return Of(UnitSkillSlotType::Counteraatack_slot).Share(); }
  float GetCurrSkillForceCDPer() const { return Of(UnitSkillSlotType::Force_slot).Share(); }
  float GetCurrSkillHammer2CDPer() const { return Of(UnitSkillSlotType::Hammer_switch).Share(); }
  float GetCurDodgeCD() const { return dodge_.Share(); }
  float GetCurGOGSkillCDper() const { return ghostGod_.Share(); }
  float GetHPMaxCDPer() const { return refill_.Share(); }
  static std::string GetCurCD(float seconds);
  std::string GetCurSkillHurtCD() const { return GetCurCD(Of(UnitSkillSlotType::Hurt_slot).left); }
  std::string GetCurSkillGrabCD() const { return GetCurCD(Of(UnitSkillSlotType::Grab_slot).left); }
  std::string GetCurSkillBlockCD() const { return GetCurCD(Of(UnitSkillSlotType::Counteraatack_slot).left); }
  std::string GetCurForceHurtCD() const { return GetCurCD(Of(UnitSkillSlotType::Force_slot).left); }
  std::string GetCurHammerHurtCD() const { return GetCurCD(Of(UnitSkillSlotType::Hammer_switch).left); }
  std::string GetCurSkillDodgeCD() const { return GetCurCD(dodge_.left); }
  std::string GetCurGOGSkillCD() const { return GetCurCD(ghostGod_.left); }
  bool HasCanKillEnermy() const;

  const Map<int32, Action<>>& KeyActionMap();  // attacks and dodge
  const Map<int32, Action<>>& KeySkillActionMap();

  void Start() override;
  void Update() override;

 private:
  // One wait, counted down: Begin fills left, Run lowers it, and at 0 the action is free again.
  struct CoolDown {
    float full = 10, left = 0;  // s
    float mp = 0;               // what the skill costs
    // Without a length there is nothing to wait for, and the check avoids dividing by 0: dodge_
    // has a full of 0 until Start.
    float Share() const { return full > 0 ? left / full : 0; }
    // Starts from the full time even if an earlier wait still runs; the two aren't added up.
    void Begin() { left = full; }
    // Stops at exactly 0, which ResetSkillHammerCD relies on.
    void Run(float seconds) { left = std::max(0.0f, left - seconds); }
  };

  // The slot's number is used unchecked, so it has to be below 6, the size of slots_.
  CoolDown& Of(UnitSkillSlotType slot) { return slots_[static_cast<size_t>(slot)]; }
  const CoolDown& Of(UnitSkillSlotType slot) const { return slots_[static_cast<size_t>(slot)]; }
  Handle<EntityPlayerMain> Player() const;
  UnitRoleInfo& Role() const;
  bool IsOwnHero() const;
  // For display only: silent, and endurance counts. The requests go by CheckCost, which may show a
  // message.
  bool CanPay(UnitSkillSlotType slot) const;
  // busyState is the movement during which the skill can't be asked for again.
  bool CanUse(UnitSkillSlotType slot, const char* busyState) const;
  bool IsReady(UnitSkillSlotType slot) const;
  bool CheckCost(UnitSkillSlotType slot) const;
  void Strike(StateEventType event) const;
  void LockTarget() const;
  std::vector<Handle<EntityBase>> WeakMonsters() const;

  Handle<EntityBase> _entity;
  // Indexed by UnitSkillSlotType. The 10 s and the costs hold until Start finds a skill for the
  // slot and puts its values in their place.
  std::array<CoolDown, 6> slots_ = {{{}, {10, 0, 80}, {10, 0, 100}, {10, 0, 120}, {10, 0, 20}, {10, 0, 10}}};
  // Start replaces these lengths from the tables, except for seniorDodge_, which stays at 8 s.
  CoolDown dodge_{0}, seniorDodge_{8}, ghostGod_{10}, refill_{5};
  Map<int32, Action<>> keyActionMap_, keySkillActionMap_;
};
