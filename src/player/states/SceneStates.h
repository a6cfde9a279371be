#pragma once
#include <array>

#include "player/IStatePlayer.h"

// ---- What a hero does outside of fights

// Plays these animations, the arguments, one after the other.
class PlayerStateSceneInteraction final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  std::vector<std::string> actions_;
  size_t index_ = 0;
};

// Rests at the great tree of the city until the player moves.
class PlayerStateSleepTree final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};

class PlayerStateDance final : public IStatePlayer {
 public:
  enum class DANCESTATE : int32 { Idle, Dancing, Finish, Fail, Cheer };

  using IStatePlayer::IStatePlayer;
  DANCESTATE DanceState() const { return state_; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  void Step(EntityPlayerBase& owner, DANCESTATE state);
  DANCESTATE state_ = DANCESTATE::Idle;
};

// The ritual by which it joins a camp. Arguments: the camp, and how long it takes in seconds.
class PlayerStateCampSelecting final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  void PlayStep(EntityPlayerBase& owner);
  int32 camp_ = 0, step_ = 0, steps_ = 0;
  float time_ = 0, past_ = 0, moved_ = 0;  // s
};

// Crosses a gap: up, through the air until it is over the other side, and down.
class PlayerStateJump final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  enum Phase { Up, Air, Down };
  Phase phase_ = Up;
  Vector3 start_, last_;
  float inAir_ = 0;  // s, since the way is used up
  std::array<std::string, 3> actions_ = {"jump01", "jump02", "jump03"};
};
