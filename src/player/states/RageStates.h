/*
 * Declares the states of a transformed hero: the change itself, rest, attack, skill, helplessness
 * and death. They stand side by side, each derived directly from IStatePlayer and built by its
 * constructors. What a state is to do reaches it as Args in Enter and Process, and later
 * happenings reach it through UpdateStateEvent. Where a state has progress to remember between
 * those calls, it keeps it in a private field of its own.
 */
#pragma once
#include <array>

#include "player/IStatePlayer.h"
#include "player/LedHero.h"

class EntityPlayerMain;

// ---- States of the rage form

// The change into it and back; the argument says where it is.
class PlayerStateBS final : public IStatePlayer {
 public:
  enum class BSState : int32 { RoleToRage, RageAppear, RageToRole, RoleAppear };

  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  // Holds the first part of the change until an argument has named another.
  BSState state_ = BSState::RoleToRage;
};

// The transformed hero stands or walks.
class PlayerStateBSRest final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};

// Three light attacks, one after the other.
class PlayerStateBSAttack final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  // Among these states this is the only one with an update of its own; the others go on by events
  // alone.
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  // Attack and skill answer true here; the other four keep the answer of the base class.
  bool IsMotionMove() const override { return true; }

 private:
  // Takes no step number, so step_ has to be right before the call.
  void PlayStep(EntityPlayerBase& owner);
  int32 step_ = 0;
};

class PlayerStateBSSkill final : public IStatePlayer {
 public:
  enum class BSSkillState : int32 { SKILL01, SKILL02, SKILL03 };

  using IStatePlayer::IStatePlayer;
  BSSkillState SkillState() const { return skillState_; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }

 private:
  BSSkillState skillState_ = BSSkillState::SKILL01;
};

class PlayerStateBSDead final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;

 private:
  // A member, so that it can last from Enter to Exit and not just for one call.
  Held<LeadHero> joystick_;
};

// The transformed hero is faint or frozen.
class PlayerStateBSHelpless final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
};
