#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "player/IStatePlayer.h"
#include "player/LedHero.h"
#include "ui/Holds.h"

class EnitiyMonsterBase;
class EntityMonsterNormal;
class SceneObject;

// Acts with a weakened monster: one animation after the other, as long as the player answers their prompts. Arguments:
// the chain of animations, and the monster.
class PlayerStateQTE final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  using Chain = std::vector<std::string>;
  bool IsLastStep() const;
  void checkQTE(EntityPlayerBase& owner);
  void Fail(EntityPlayerBase& owner);

  Chain actions_, failures_;  // a failure has its own animation for each step
  size_t step_ = 0;
  bool hasFailed_ = false;  // its animation plays
  bool isWon_ = false;      // the monster's action ends it all
  bool isQTESuccess = true, isRecieveQTEMSG = false, isAnimationEnd = false;
  Handle<EnitiyMonsterBase> monster_;
  Handle<SceneObject> heroYPos_;
  bool originalCheckFightingArea_ = false;
};

// Rides a monster. The joystick steers it, light attacks are its attacks. Argument: the monster.
class PlayerStateRiding final : public IStatePlayer {
 public:
  enum class RidingState : int32 { UP, DOWN, IDLE, WALK, ATTACK01, ATTACK02, ATTACK03, ATTACK04, ATTACK05 };

  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  void Play(EntityPlayerBase& owner, RidingState state);
  void PlayWith(EntityPlayerBase& owner, RidingState state, StateEventType event);  // the monster hears of it
  void Attack(EntityPlayerBase& owner, int32 number);                               // from 1
  void OnAnimationEnd(EntityPlayerBase& owner);
  void TakeSeat(EntityPlayerBase& owner);

  RidingState state_ = RidingState::UP;
  Handle<EntityMonsterNormal> monster_;
  Handle<SceneObject> heroYPos_;
  std::vector<std::string> actions_ = {"monster_l001_qicheng_up",       "monster_l001_qicheng_down",
                                       "monster_l001_qicheng_standby",  "monster_l001_qicheng_walk",
                                       "monster_l001_qicheng_attack01", "monster_l001_qicheng_attack02",
                                       "monster_l001_qicheng_attack03"};
};

// Climbs a wall: up, down and to the sides by the joystick. Argument: how he begins.
class PlayerStateClimb final : public IStatePlayer {
 public:
  enum class ClimbState : int32 { start, idle, moveup, movedown, moveleft, moveright, end };

  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  static ClimbState GetClimbState(const EntityPlayerBase& owner);
  static bool HitCollider(const EntityPlayerBase& owner, ClimbState state);
  void Play(EntityPlayerBase& owner, ClimbState state);
  void ComeOver(EntityPlayerBase& owner);

  ClimbState state_ = ClimbState::start;
  Held<HideFightButtons> buttons_;        // he has no hand free
  Held<LeadHero> joystick_;               // while he comes over the edge
  Handle<SceneObject> climbColliderObj_;  // where his body is meanwhile
  Vector3 endHeroPos_, endRepairPos_;
};
