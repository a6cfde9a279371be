#pragma once
#include "Forward.h"
#include "battle/unit/UnitTypes.h"
#include "player/IStatePlayer.h"

// ---- States in which a hero has lost control of itself

// Reels from a hit until the animation says that it is over. Arguments: hurt type, then how it flies; or "BEBLOCK" and
// the animation of a blocked attack.
class PlayerStateHit final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  UnitHurtType CurrentHitState() const { return hurtType_; }

  bool PreEnter(EntityPlayerBase& owner, const Args& args) override;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }

 private:
  bool PlayHit(EntityPlayerBase& owner);  // is there something to play?

  UnitHurtType hurtType_ = UnitHurtType::CommmonBlow;
  UnitHurtType hurtFlyType_ = UnitHurtType::Min;
  std::string beBlockAnim_;
};

// Its attack has been broken. Without a hit before, the argument names the animation.
class PlayerStateBreakup : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;

 private:
  virtual std::string AnimOf(const Data::RoleHurtAnim& row) const;
};

// Out of endurance. In a duel the hero is weak meanwhile.
class PlayerStateStagger final : public PlayerStateBreakup {
 public:
  using PlayerStateBreakup::PlayerStateBreakup;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;

 private:
  std::string AnimOf(const Data::RoleHurtAnim& row) const override;
};

// A charged attack was let go too early. The argument names the animation.
class PlayerStateChargeFail final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
};

class PlayerStateFaint final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};

// A frozen hero, whom nobody can grab.
class PlayerStateFrozen final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  float since_ = 0;
};

class PlayerStateProvocation final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};

// Breaks off what the hero does when it is fully healed; over at once.
class PlayerStateRecoveryMax final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
};
