#pragma once
#include "Forward.h"
#include "battle/unit/UnitTypes.h"
#include "player/IStatePlayer.h"
#include "player/WeaponState.h"

class EntityPlayerMain;

// ---- States that play the skills of a hero

// The skill of a slot, the argument; for the job with a second weapon and with the sickle, a skill by its id.
class PlayerStateSkill final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  UnitSkillSlotType SlotType{};
  int32 SkillID() const { return skillID_; }

  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override { return true; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }

 private:
  void SwitchHammer(EntityPlayerBase& owner);
  void CountSkill() const;  // for the tutorial and daily tasks
  std::string Action(size_t i) const { return i < actions_.size() ? actions_[i] : ""; }

  std::vector<std::string> actions_;
  int32 skillID_ = 0;
  bool isNeedCD_ = false;  // this switch of the hammer starts its cool-down
  Shared<Data::SkillUpgrade> skill_;
};

// Blocks. The job that has learned to counter strikes back with each further press after a blow was caught.
class PlayerStateBlock final : public IStatePlayer {
 public:
  enum class UnitCounterState { None, Start, BlockSucc, HitSucc, End };

  using IStatePlayer::IStatePlayer;
  UnitCounterState CounterState() const { return counterState_; }
  static bool ProCounterattackOpen();

  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override { return true; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  void Counter(EntityPlayerBase& owner);

  std::vector<std::string> actions_;  // the block, and its two counters
  UnitCounterState counterState_ = UnitCounterState::None;
  int32 counters_ = 0;  // struck in this chain
};

// Charges the hammer while the button is held, in three stages, and strikes when it is released.
class PlayerStateForce final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  UnitSkillSlotType SlotType{};

  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override { return true; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  void ShowStage(EntityPlayerBase& owner, int32 stage);

  std::vector<std::string> actions_;
  Shared<Data::SkillUpgrade> skill_;
  std::array<bool, 4> isShown_{};  // by stage, from 1
  int32 standPose_ = 0, walkPose_ = 0;  // their stages; 0: the other one is shown
  bool isOver_ = false;
};

// The skill of a bond between soul cores, the argument.
class PlayerStateYokeSkill final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  Ptr<Data::Yoke> data_;
};

// Three animations, the second until its time is over. Nothing interrupts it.
class PlayerStateGhostGodSkill final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }

 private:
  enum ActionState { PREPARE, STAY, FINISH };
  ActionState state_ = PREPARE;
  std::array<std::string, 3> actions_ = {"rage01", "rage01_1", "rage01_2"};
  std::string emissionGroup_, camera_;
  float stay_ = 2, past_ = 0;  // s since it began
};

// Takes up another weapon, the argument.
class PlayerStateSwitchWeapon final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  bool PreEnter(EntityPlayerBase& owner, const Args& args) override;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  WeaponState weapon_ = WeaponState::NORMAL;
};

// Changes its stance with the status of endurance. The argument names the animation.
class PlayerStateVariant final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
};
