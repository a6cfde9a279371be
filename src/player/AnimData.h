#pragma once
#include <string>
#include <vector>

#include "lang/NamedEnum.h"

// The animation state that is being watched for its end.
struct AnimData {
  enum class AnimState : int32 { Idle, Move, Hit, Die, Show, Skill, Attack, Relive, Restore, Force, Max };

  AnimState State{};
  std::string Name;  // of the animator's state
  float NormalizedTime = 0;

  void Set(AnimState state, std::string name) { *this = {state, std::move(name), 0}; }
};

NAMED_ENUM(eAnimState, Unknown, Idle_1, Transform_1, Climbend, Climbidle, Climbstart, Climbup, Run_1, Run_2, Dash, Roll,
           Injured_1, InjuredDown, InjuredUp, Death, Shake, Attack_1, Attack_2, Attack_3, Attack_4, Attack_5,
           Attack_HA1, Attack_HA2, Skill_01, Skill_02, Skill_03, Skill_04, Skill_05, Grab, GrabInjured, GrabRun,
           GrabFlick, GrabFail, GrabThrow, GrabHold, Skill_Kill, Opening1, Opening2, Opening3, Jump);

// One animation of a role's figure, and the state that shows it.
struct RoleAnimNodeInfo {
  int32 nRoleID = 0;
  std::string sArtResourceName, sArtAnimName, sMecNameInEditor;
  eAnimState eAnmState = eAnimState::Unknown;
};

// One action of a role.
struct RoleActionSetNodeInfo {
  int32 nRoleID = 0;
  std::string nActionSetName;
  eAnimState eAnmState = eAnimState::Unknown;
  float fLen = 0;
  int32 nCtrlLayer = 0;
  bool bLoop = false;
  float fCrossfade = 0;
  int32 nEventID = 0;
};

// A state of a figure, as one or more animations.
struct MecanimStateStruct {
  struct StateInfo {
    eAnimState animationState = eAnimState::Unknown;
    std::string AnmStr;
    float crossfade = 0;  // s
    bool loop = false;
  };
  eAnimState mecanimState = eAnimState::Unknown;
  bool loop = false;
  std::vector<StateInfo> states;
};

// What an actor has by itself, and one of its skills.
struct ActorPropData {
  int32 MaxHP = 0, MaxMP = 0, Atk = 0, RateCrit = 0;
  int32 DamFire = 0, DamIce = 0, DamLight = 0, DamPoison = 0;
  int32 RistFire = 0, RistIce = 0, RistLight = 0, RistPoison = 0;
  int32 MoreDropItem = 0, MoreDropCoin = 0;
};
struct ActorSkill {
  int32 SkillID = 0, BaseLevel = 0, ExLevel = 0;
  int32 addDamage = 0, addMP = 0, addCd = 0;
  int32 GetLevel() const { return BaseLevel + ExLevel; }
};
