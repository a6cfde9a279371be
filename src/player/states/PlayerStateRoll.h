/*
 * Holds what a roll costs and plays, and whether the next press counts while it is in progress.
 */
#pragma once
#include <array>

#include "player/IStatePlayer.h"

// Dodges: into the direction of the joystick, or on the spot. Further presses in time roll again.
class PlayerStateRoll final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;
  RollState CurRollState() const { return rollState_; }

  int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) override;
  bool NeedEndurance(EntityPlayerBase& owner, const Args& args) override { return true; }
  void Enter(EntityPlayerBase& owner, const Args& args) override;
  void Process(EntityPlayerBase& owner, const Args& args) override;
  void Exit(EntityPlayerBase& owner, const Args& args) override;
  void UpdateState(EntityPlayerBase& owner) override;
  bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) override;
  bool IsMotionMove() const override { return true; }

 private:
  // Closed drops a normal press except with two blades, Wait keeps it, Immediate rolls at once.
  enum class Window { Closed, Wait, Immediate };
  // The order is fixed: it indexes rolls_ and gives the last digit of the skill row, so Senior, 2,
  // ends with 3.
  enum Kind { Normal, Hit, Senior, Limit, TwoBlade };
  struct Roll {
    std::string actions;  // one for each status of endurance, separated by commas
    float endurance = 0, energy = 0;
  };

  void LoadRolls(EntityPlayerBase& owner);
  std::string Direction(EntityPlayerBase& owner);
  void PlayRoll(EntityPlayerBase& owner, Kind kind);

  RollState rollState_ = RollState::NORMAL;
  Window window_ = Window::Closed;
  bool normalRollPressed_ = false;
  // These names stand until LoadRolls finds a row for their kind; costs are 0 until then.
  std::array<Roll, 5> rolls_ = {{{"roll01"}, {"roll02"}, {"roll03"}, {"roll04"}, {"roll05"}}};
};
