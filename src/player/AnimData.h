#pragma once
#include "lang/NamedEnum.h"

// The animation state that is being watched for its end.
struct AnimData {
  enum class AnimState : int32 { Idle, Move, Hit, Die, Show, Skill, Attack, Relive, Restore, Force, Max };

  AnimState State{};
  int32 NameHash = 0;  // of the state's full path
  float NormalizedTime = 0;

  void Set(AnimState state, int32 nameHash) { *this = {state, nameHash, 0}; }
};

NAMED_ENUM(eMecanimState, Unknown, Idle_1, Transform_1, Climbend, Climbidle, Climbstart, Climbup, Run_1, Run_2, Dash,
           Roll, Injured_1, InjuredDown, InjuredUp, Death, Shake, Attack_1, Attack_2, Attack_3, Attack_4, Attack_5,
           Attack_HA1, Attack_HA2, Skill_01, Skill_02, Skill_03, Skill_04, Skill_05, Grab, GrabInjured, GrabRun,
           GrabFlick, GrabFail, GrabThrow, GrabHold, Skill_Kill, Opening1, Opening2, Opening3, Jump);
