#pragma once
#include "player/IStatePlayer.h"
#include "player/LedHero.h"

// ---- How a fight ends for a hero

// Only a revival gets it out of this.
class PlayerStateDead final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  Held<LeadHero> joystick_;
};

class PlayerStateReborn final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};

// Executes a weakened enemy. The argument is the number of the action, 1 without it.
class PlayerStateKilled final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override { return true; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
};

class PlayerStateSuccess final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};
