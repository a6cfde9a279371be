#pragma once
#include "player/IStatePlayer.h"
#include "player/LedHero.h"

class EntityBase;

// Hangs in the grip of an enemy, the second argument.
class PlayerStateGrab final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  Handle<EntityBase> attackEntity_;
  float delPos_ = 0;  // height of its root bone
  Held<LeadHero> joystick_;
};
