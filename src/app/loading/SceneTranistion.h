#pragma once
#include "content/bundles/LoadRequest.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "lang/Action.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(SceneDestination, None = 0, TileWorld, Map, Login, ReLogin, SelectRole, CreateRole, StoryLevel,
           TileWorldToMap, MapToTileWorld, TileWorldToTerritoryMap, TerritoryMap, TerritoryMapToTileWorld,
           BattlePVEToTileWorld, TileWorldToBattlePVE, TileWorldToBattlePVP, TileWorldToWorldBoss, TileWorldToBattleCOG,
           GuildMySpace, Quit, TileWorldToBattleCOGOffline, GuildCampSpace);
NAMED_ENUM(TransitionType, Auto = 0, Instant, Cloud, Bamboo);

// Leads from one scene to the next: the loading screen comes up, the old scene goes, the new one is loaded and gets its
// runner, which builds the level and has the loading screen closed.
class SceneTranistion final : public Component {
 public:
  SceneDestination Destination = SceneDestination::None;  // the latest

  void StartTransition(SceneDestination destination, Action<> onNavigationComplete, TransitionType transitionType);
  void InitForDestination(SceneDestination dest, Action<> onNavigationComplete, TransitionType transitionType);
  void Ended();

  // ---- Loading, once the old scene has gone. A scene goes by its path: "arts/scenes/$shore01/Shore01.scene".
  void LoadScene(const std::string& sceneRes, ResLoadDelegate callbackFunc, LoadSceneMode sceneMode);
  void LoadScene(const std::string& bundleName, const std::string& sceneName, ResLoadDelegate callbackFunc,
                 LoadSceneMode sceneMode);
  void LoadWorldViewIfRequired();  // the city
  void LoadMainCitySceneOk();
  void LoadBattlePVE();
  void LoadBattlePVEByInfo(int32 nID);
  void LoadBattlePVP();
  void LoadPVESceneOk();
  void LoadWorldBossScene();
  void LoadWorldBossSceneOk();
  void LoadGuildMySpace();
  void LoadMapView();
  void OnGameRunnerLoad(Shared<ResLoadParams> param, Handle<Object> obj);

 private:
  struct Road;
  static const Road kRoads[];
  Routine Travel(const Road* road);
  Routine BackToCity();
  Routine ShowLoadingScreen();
  Routine ReleaseUnused();
  Routine ToLogin();
  Routine ToReLogin();
  Routine ToSelectRole();
  Routine ToCreateRole();
  Routine ToStoryLevel();
  Routine FadeOut();
  void TakeChallenge();
  void TakeOfflineChallenge();
  void EnterChallenge(int32 instance);
  void TakeGuildSpace();
  void LoadMore(std::vector<std::string> scenes);

  Action<> onComplete_;
};
