#pragma once
#include "engine/scene/SceneObject.h"

enum class MultiBattleGameMode : int32 { None, TeamBattle, BossRush, InstanceRank, PVP };

// The party on the combat panel: members, phrases, voices.
class TeamInfoPanel final : public Component {
 public:
  Handle<SceneObject> btnMicrophone, btnTeamSound;
  void Init(MultiBattleGameMode mode) { NOT_SHOWN; }
};
