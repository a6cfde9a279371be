#pragma once
#include "player/IStatePlayer.h"

// Standing and walking: the states in which a hero is free to do anything. From one to the other it plays a short
// movement, if its model has one.
class RestState : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 protected:
  bool PlayTransition(EntityPlayerBase& owner, const char* from, const char* suffix);
  bool HasPlayed(const EntityPlayerBase& owner, float share) const;  // so much of the transition

  std::string walkAnim_, transition_;  // as last played

 private:
  virtual std::string WalkAnim(const EntityPlayerBase& owner) const = 0;  // in the hero's stance

  std::string lastMotionState_;
};

class PlayerStateIdle final : public RestState {
 public:
  using RestState::RestState;
  void Enter(EntityPlayerBase& owner, const Args& args) override;  // with false: without cross-fades
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override { isPlayPreIdle_ = false; }
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  std::string WalkAnim(const EntityPlayerBase& owner) const override;
  bool isPlayPreIdle_ = false;
  bool isHeld_ = false;  // a pause holds his animations: he plays this one once it is over
};

class PlayerStateWalking final : public RestState {
 public:
  using RestState::RestState;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override { isPlayPreWalk_ = false; }
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  std::string WalkAnim(const EntityPlayerBase& owner) const override;

  bool isPlayPreWalk_ = false;
  float exitTime_ = 0;  // share of the transition after which it walks
};
