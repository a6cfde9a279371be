#pragma once
#include "battle/unit/UnitTypes.h"
#include "player/IStatePlayer.h"

// The hero uses a skill.
class PlayerStateSkill final : public IStatePlayer {
 public:
  using IStatePlayer::IStatePlayer;

  UnitSkillSlotType SlotType{};  // of that skill

  void Process(EntityPlayerBase& owner, const Args& args) override { NOT_SHOWN; }
};
