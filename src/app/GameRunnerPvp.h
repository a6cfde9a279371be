#pragma once
#include "app/GameRunner.h"

// The runner of battles between members, around the hero that its mode has made.
class GameRunnerPvp final : public GameRunner {
 public:
  static inline bool levelLoadFinish = false;  // this member has the level
  void SetMainPlayer(Handle<EntityPlayerMain> tMainPlayer);

  void Start() override {}  // there is a hero
  void OnDestroy() override;

 private:
  void OnLevelInit() override;
  std::vector<int32> EffectsOfLevel() const override { return EffectsOfScene(); }
  void WarmUpLightWall() override {}
  Routine PreloadLevelMonsterResources() override;
  void OnPreloadLevelResourcesFinished() override;
  void LiftLoadingScreen();
};
