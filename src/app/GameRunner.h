#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "lang/Action.h"

class EntityPlayerMain;
class GameWorld;
class PostProcessLayer;
enum class GameAppState : int32;

// Makes a level out of a scene that has just been loaded: the hero, the level's description, and everything that the
// level will need, one stage after the other; then the loading screen may go. Afterwards screens run their delayed
// actions and routines on it: they end with the scene.
class GameRunner : public Component {
 public:
  Ptr<GameWorld> world;
  Handle<EntityPlayerMain> m_MainPlayer;

  static std::vector<int32>& CurrentLevelMonsters();  // in place of the level's own, unless empty
  static bool& MainCityLoadFinish();
  static bool& CampLoadFinish();
  static void TakeCamera();  // of the scene

  void DelayInvoke(float time, Action<> action);  // seconds of game time
  void GoStartCoroutine(Routine routine) { StartRoutine(std::move(routine)); }

  void Awake() override;
  void Start() override;
  void OnDestroy() override;

 protected:
  virtual void OnLevelInit();
  std::string BeginBattle(const Data::SceneCfg& scene, Ptr<Data::InstanceRank> rank);  // gives its description
  Routine PreloadLevelResources();
  std::vector<int32> EffectsOfScene() const;
  virtual std::vector<int32> EffectsOfLevel() const;  // and of the hero's movements
  virtual void WarmUpLightWall();
  virtual Routine PreloadLevelMonsterResources();
  void OnStartPreLoadSound();
  virtual void OnPreloadLevelResourcesFinished();
  void CreateLevelExtras();

  Handle<PostProcessLayer> mainCameraPostLayer_;

 private:
  void CreateHero();
  GameAppState state_{};  // that the scene is for
  void OnResLoadResult(Handle<SceneObject> go, Handle<Object> obj);
  void InitBattle();
  void OnStaerPreLoadPrePrefab();
  Routine PreLoadSoundMainCityIE();
  Routine PreloadLevelSoundResources();
  void OnCityLoaded();
  void CreateLevelCheckNpc();
  Routine ChangeStateSLEEP();
};
