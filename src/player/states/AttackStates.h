#pragma once
#include "Forward.h"
#include "player/IStatePlayer.h"

// Attacks of the hero, which play the skills of a combo.
class AttackState : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  virtual void PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) = 0;  // it has been paid for

 protected:
  // An attack right after a roll, for which a buff has made the hero ready: it turns to whom it has locked on.
  static bool TakeRollCombo(EntityPlayerBase& owner, const std::string& bone);
  static void UseAttackSpeed(EntityPlayerBase& owner, const Data::SkillUpgrade& skill);
  static std::vector<std::string> ActionsOf(EntityPlayerBase& owner, const Data::SkillUpgrade& skill);
};

// Light attacks. Presses during one count as its input windows say.
class PlayerStateLAttack final : public AttackState {
 public:
  using AttackState::AttackState;
  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }
  void PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) override;

  enum class LAttackState : int32 { Attack01, Attack02, Attack03, Attack04, Attack05 };
  LAttackState lAttackState() const { return lAttackState_; }  // the step it was entered with
  bool IsEndLAttackState() const { return lAttackState_ == LAttackState::Attack05; }

 private:
  LAttackState lAttackState_{};
  bool isAfterRoll_ = false;
};

// The long attack, which breaks others, and with an argument other than 0 its heavy form. Another press goes on to the
// second action of the skill.
class PlayerStateLongAttack final : public AttackState {
 public:
  using AttackState::AttackState;
  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  void PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) override;

 private:
  std::string secondAction_;
  bool isFirstAction_ = false;
};
