#pragma once
#include "battle/skill/SkillLinkSystem.h"
#include "player/states/AttackStates.h"

class EnduranceView;
class EntityPlayerMain;

// Heavy attacks: each entry plays the next skill of the hero's chain. Some can be charged while the button is held,
// others hit again with each press in time.
class PlayerStateHAttack final : public AttackState {
 public:
  using AttackState::AttackState;
  static PlayerStateHAttack& Of(const EntityPlayerBase& hero);

  // Steps of the present attack, from its action: "seconds,loop,success" to charge, "seconds,animation" to hit again.
  std::vector<std::string> chargeAnim;

  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override;
  bool PreEnter(EntityPlayerBase& owner, const Args& args) override;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }
  bool IsHeavyAttack() const override { return true; }
  void PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) override;

  enum class HAttackState : int32 { Attack01, Attack02, Attack03 };
  HAttackState hattackState() const { return hattackState_; }  // the step it was entered with

 private:
  HAttackState hattackState_{};
  void TriggerSkill(EntityPlayerBase& owner);
  bool GoOn(EntityPlayerBase& owner);  // with the next skill, if the player has asked for it
  void ShowMark(const EntityPlayerBase& owner);
  void Reset();
  void ReleaseCoolDown(EntityPlayerBase& owner);

  void StartCharge(EntityPlayerBase& owner,
                   const std::string& param);  // "seconds until the first step,animation of failure"
  void Charge(EntityPlayerBase& owner);
  bool LoadChargeStep();
  void EndCharge(EntityPlayerBase& owner);

  void StartDoubleHit(EntityPlayerBase& owner);
  void QueueHit(EntityPlayerBase& owner);
  void DoubleHit(EntityPlayerBase& owner);
  void EndDoubleHit(EntityPlayerBase& owner);

  bool isAfterRoll_ = false;
  int32 enteredIn_ = -1;      // frame
  float nextMarkTime_ = 0;    // s of game time
  TriggeredSkill triggered_;  // of the own hero

  int32 curSkillCount_ = 0;         // steps reached
  float delay_ = 0, curDelay_ = 0;  // s: until the next step or of the present window, and how much of it is over
  float duration_ = 0;              // s, of the next charge step
  bool enterDoubleHit_ = false;     // the next hit is waiting
  std::string loopAction_, successAction_, failAction_;
};
