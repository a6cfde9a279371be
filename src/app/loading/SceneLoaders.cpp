#include "account/QevApplication.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/SceneTranistion.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/events/PSPoolMsg.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/scene/Scenes.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/NetworkUserServer.h"
#include "fx/EffectManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "player/input/InputManager.h"
#include "ui/BlankWhitePanel.h"
#include "ui/SmallWords.h"

static constexpr const char* kGameRunner = "arts/Prefab_Preload/$GameRunner/GameRunner.prefab";
static constexpr int32 kPvpInstance = 6002;
static constexpr int32 kWorldBossLevel = 80000;

void SceneTranistion::LoadScene(const std::string& sceneRes, ResLoadDelegate callbackFunc, LoadSceneMode sceneMode) {
  const std::string name = Replace(sceneRes.substr(sceneRes.rfind('/') + 1), ".scene", "");
  LoadScene(sceneRes, name, std::move(callbackFunc), sceneMode);
}

void SceneTranistion::LoadScene(const std::string& bundleName, const std::string& sceneName,
                                ResLoadDelegate callbackFunc, LoadSceneMode sceneMode) {
  Console::Info("Loading the scene " + sceneName);
  MessageDispatcher<PSPoolMsg>::SendMessage(PSPoolMsg::Msg_BeforeSwitchScene, 0, sceneName);
  AssetBundleManager::Instance()->StartLoadBundleLevel(bundleName, sceneName, std::move(callbackFunc), sceneMode);
}

void SceneTranistion::LoadWorldViewIfRequired() {
  LoadScene(DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID)->scene_res(),
            On<&SceneTranistion::LoadMainCitySceneOk>(this), LoadSceneMode::Single);
}
void SceneTranistion::LoadGuildMySpace() { LoadWorldViewIfRequired(); }

void SceneTranistion::LoadMainCitySceneOk() {
  ResourceManager::Instance()->LoadResourceFromPreload(kGameRunner, On<&SceneTranistion::OnGameRunnerLoad>(this));
}

void SceneTranistion::OnGameRunnerLoad(Shared<ResLoadParams>, Handle<Object> obj) {
  for (size_t extra = 1; extra < std::min<size_t>(Scenes::Count(), 3); extra++)
    Ex::SetAllLightEnable(Scenes::At(extra), false);
  if (auto runner = obj.As<SceneObject>())
    runner->Copy();
  else
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "The scene's runner could not be loaded");
}

void SceneTranistion::LoadBattlePVE() { LoadBattlePVEByInfo(AppGlobal::nLevelID); }

void SceneTranistion::LoadBattlePVEByInfo(int32 nID) {
  auto row = DataManager::Instance()->GetLevelCfg(nID);
  std::vector<std::string> more;
  for (auto& scene : {row->scene_2(), row->scene_3()})
    if (!scene.empty()) more.push_back(scene);
  LoadScene(row->scene_res(), ResLoadDelegate(this, [this, more](auto...) { LoadMore(more); }), LoadSceneMode::Single);
}

// Loads further scenes beside the level's own, one after the other.
void SceneTranistion::LoadMore(std::vector<std::string> scenes) {
  if (scenes.empty()) return LoadPVESceneOk();
  const std::string next = scenes.front();
  scenes.erase(scenes.begin());
  LoadScene(next, ResLoadDelegate(this, [this, scenes](auto...) { LoadMore(scenes); }), LoadSceneMode::Additive);
}

void SceneTranistion::LoadBattlePVP() {
  Store()->SetInstEnterId(kPvpInstance);
  auto room = MultiplayManager::Instance()->RoomProperty;
  AppGlobal::nLevelID = room ? room->ScenceId : DataManager::Instance()->GetInstLevelId(kPvpInstance);
  LoadScene(DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID)->scene_res(),
            On<&SceneTranistion::LoadPVESceneOk>(this), LoadSceneMode::Single);
}

void SceneTranistion::LoadPVESceneOk() {
  if (AppGlobal::IsInstanceRankHelper && !AppGlobal::isInPvp) {  // whoever has called him for help has gone meanwhile
    Tip("PushTipTheRoomFightIsFinish");
    return GameAppStateManager::GoToCity();
  }
  if (!AppGlobal::isInPvp) return LoadMainCitySceneOk();
  const bool isTrial = DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
  if (isTrial && !GameAppStateManager::IsIn(GameAppState::BattlePVP)) LoadMainCitySceneOk();
  NetworkUserServer::Local()->SendLoadSceneDoneServerRpc();  // the battle starts once everybody is there
}

void SceneTranistion::LoadWorldBossScene() {
  AppGlobal::nLevelID = kWorldBossLevel;
  LoadScene(DataManager::Instance()->GetLevelCfg(kWorldBossLevel)->scene_res(),
            On<&SceneTranistion::LoadWorldBossSceneOk>(this), LoadSceneMode::Single);
}

void SceneTranistion::LoadWorldBossSceneOk() {
  InputManager::Instance()->LoadInputResourceNew();
  auto row = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
  BattleSceneManager::Instance()->InitSceneLevel(*row);
  XoqComplexLevelConfig::Instance()->CreateLevelConfig(row->scene_info());
  EmissionManager::Instance();
  EffectManager::Instance();
  NetPlayerManager::Instance();
  GameAppStateManager::Instance()->OnSceneLoadOK();
  GameAppStateManager::Instance()->RemoveLoadingMask();
}

void SceneTranistion::LoadMapView() {
  QevApplication::LoadLevel("worldmap");
  StartRoutine(FadeOut());
}
Routine SceneTranistion::FadeOut() {
  AWAIT(Seconds(0.5f));
  BlankWhitePanel::FadeOut();
}
