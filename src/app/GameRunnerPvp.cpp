/*
 * Sets up a battle scene around a hero that was made elsewhere. SetMainPlayer takes the place of
 * Start, which does nothing here: it records the hero and, for most level types, goes on to
 * OnLevelInit. That fills the battle managers from the level's tables and starts the preloading
 * routine inherited from GameRunner. The stages overridden here load monsters on the host only
 * and, at the end, report this client as ready, lift the loading screen and set levelLoadFinish.
 */
#include "app/GameRunnerPvp.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/render/PostProcessing.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/RelaySceneClient.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/EffectManager.h"
#include "fx/SceneQualityManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "ui/TittleBar.h"

static void Hint(const char* text) { GameAppStateManager::Instance()->SetLoadingProcessHint(text); }
static Proto::CS::InstanceType LevelType() { return DataManager::Instance()->GetCurrentInstType(); }

// The world and the hero are stored first because OnLevelInit dereferences m_MainPlayer. For
// IT_Active the level is not set up again, so no preloading starts from here either.
void GameRunnerPvp::SetMainPlayer(Handle<EntityPlayerMain> tMainPlayer) {
  world = AppGlobal::ActiveGameWrold;
  m_MainPlayer = AppGlobal::m_MainPlayer = tMainPlayer;
  TakeCamera();
  if (LevelType() != Proto::CS::IT_Active) OnLevelInit();  // a trial's scene has had a runner of its own
  // Reaches only the entities that are in the world's list by now; those added later do not get
  // the water flag from this call.
  AppGlobal::ActiveGameWrold->ShowMonsterShadow(static_cast<bool>(CommonUtil::Find("AQUASContainer")));
  AppGlobal::GameSetting()->applyShaderLodLOW();
}

void GameRunnerPvp::OnLevelInit() {
  auto tables = DataManager::Instance();
  auto store = Store();
  auto fight = BattleLogicManager::Instance();
  auto level = XoqComplexLevelConfig::Instance();
  level->SetMainCamera(AppGlobal::MainCamera());

  auto scene = tables->GetLevelCfg(AppGlobal::nLevelID);
  auto rank = tables->GetInstRankByIdByDiffByRank(store->InstEnterId(), store->LevelDif(), store->LevelRank);
  auto monsters = tables->GetInstRankMonsterInfo(rank, 0);
  // A rank without monster information gives an empty list of entries, so the fight is still
  // initialised.
  fight->InitNowInstEntity(monsters ? monsters->level_entrys : std::vector<int32>());
  const std::string info = BeginBattle(*scene, rank);
  BattleSceneManager::Instance()->InitSceneLevel(*scene);
  // Comes before StartRoutine, so that loading is marked as under way before a stage of it can
  // run.
  BattleSceneManager::SetIsMonsterPreloading(true);
  level->CreateLevelConfig(info);
  // The camp is set before the hero joins the fight, so BattleLogicManager receives it with its
  // side already decided.
  m_MainPlayer->roleInfo->camp = UnitCamp::FRIENDLY;
  fight->AddEntity(m_MainPlayer);
  StartRoutine(PreloadLevelResources());
  SceneDropingManager::Instance()->InitDropping();

  SeperateSceneCfgManger::Instance()->InitHeroCameras();
  EmissionManager::Instance();
  EffectManager::Instance();
  NetPlayerManager::Instance();
}

// The host's monsters come to everybody.
Routine GameRunnerPvp::PreloadLevelMonsterResources() {
  // Guests, and battles outside PvP, have nothing to load here. They report the monsters as done
  // and start the sound stage themselves, since no callback will do it for them.
  if (!AppGlobal::isInPvp || !AppGlobal::isServer()) {
    BattleSceneManager::Instance()->SetMonstersPreloaded();
    OnStartPreLoadSound();
    co_return;
  }
  AWAIT(Seconds(0.01f));
  Hint("正在加载怪物资源..");
  std::vector<int32> monsters;
  // In a BattlePVP duel the list stays empty. PreloadEntityMonsters is called all the same,
  // because the sound stage hangs on its callback.
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP))
    monsters = DataManager::Instance()->GetLevelMonstersAll(AppGlobal::nLevelID,
                                                            BattleSceneManager::Instance()->CurrentSceneLevel());
  BattleSceneManager::Instance()->PreloadEntityMonsters(monsters, On<&GameRunnerPvp::OnStartPreLoadSound>(this));
}

void GameRunnerPvp::OnPreloadLevelResourcesFinished() {
  auto store = Store();
  if (!store->isLimitState) CClientSendMessage::SendSyncRoleInfoReq(store->FightForce(), store->FightLevel());
  Hint("即将开启..");
  // The relay hears of this client before the level's extras exist and before the loading screen
  // goes.
  RelaySceneClient::Instance->ClientReady();
  Guard("a level's extras", [&] { CreateLevelExtras(); });
  LiftLoadingScreen();
  if (mainCameraPostLayer_) mainCameraPostLayer_->SetEnabled(true);
  // In a ranked room LiftLoadingScreen has only set a timer, so this can turn true while the
  // loading screen is still up.
  levelLoadFinish = true;
  CClientSendMessage::SendSyncServerTimeReq();
}

// Nests and duels do it themselves when they begin.
void GameRunnerPvp::LiftLoadingScreen() {
  if (LevelType() == Proto::CS::IT_MultiplayerNest || GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  // Captures nothing, so it can still run from the timer after this method has returned.
  auto lift = [] {
    TittleBar::ClearTittleBar();
    GameAppStateManager::Instance()->OnSceneLoadOK();
    GameAppStateManager::Instance()->RemoveLoadingMask();
    SceneQualityManager::InitQualitySetting();
  };
  auto rooms = MultiplayManager::Instance();
  // RoomProperty is read only once the mode is known to be InstanceRank. Such a room with the type
  // None waits 2 on the timer; with another type, or in another mode, the screen is lifted at
  // once.
  const bool isRankedRoom = rooms->BattleMode() == MultiplayerType::InstanceRank &&
                            rooms->RoomProperty->InstanceRankType == static_cast<int32>(InstanceRankType::None);
  if (isRankedRoom)
    TimerBehaviour::After(2, Action<>(this, lift));
  else
    lift();
}

// The flag is static and outlives the runner; left at true, it would tell the next battle that its
// level is already loaded.
void GameRunnerPvp::OnDestroy() {
  GameRunner::OnDestroy();
  levelLoadFinish = false;
}
