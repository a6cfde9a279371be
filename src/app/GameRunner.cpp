/*
 * Takes a scene from its start to the moment of play. It makes the hero, and once his model is
 * there it sets up the level; then effects, monsters and sounds load in a chain in which each
 * stage starts the next by a routine or a callback. The city leaves out effects and monsters and
 * joins at the sounds. The end of the chain opens the screens and removes the loading mask, so a
 * stage that doesn't call its successor would leave the player waiting.
 */
#include "app/GameRunner.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "battle/action/RoleActionData.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/TransformExtension.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_npc_deadalive.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/results/GameOverScreen.h"
#include "features/city/CityAreas.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcCtrl.h"
#include "features/guide/GuideMgr.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/NetPlayerManager.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "fx/EffectManager.h"
#include "fx/SceneQualityManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Kept globally, not in the runner, so the values can be set before a runner exists and read after
// it is gone.
struct Preloaded {
  // If empty, the stages take monsters and effects from the level's tables; otherwise from this
  // list. It is valid for one load and cleared at its end.
  std::vector<int32> monsters;
  bool mainCity = false, camp = false;
};

constexpr float kBreath = 0.01f;  // between the stages, for the loading screen
// The group of the level whose positions the companions take in CreateLevelExtras().
constexpr int32 kCompanionSpawnGroup = 1000000;

void Log(const char* text) { Logger::Log(LoggerChannel::LOADING_CHANNEL, text); }
void Hint(const char* text) { GameAppStateManager::Instance()->SetLoadingProcessHint(text); }

}  // namespace

// These three return references, so callers can write through them as well as read.
std::vector<int32>& GameRunner::CurrentLevelMonsters() { return Global<Preloaded>().monsters; }
bool& GameRunner::MainCityLoadFinish() { return Global<Preloaded>().mainCity; }
bool& GameRunner::CampLoadFinish() { return Global<Preloaded>().camp; }

// Post-processing stays off while the scene loads; OnPreloadLevelResourcesFinished() switches it
// on again. A scene without a camera or without this layer is accepted.
void GameRunner::Awake() {
  auto camera = Camera::Main();
  if (camera) mainCameraPostLayer_ = camera->object->Get<PostProcessLayer>();
  if (mainCameraPostLayer_) mainCameraPostLayer_->SetEnabled(false);
}

void GameRunner::Start() { CreateHero(); }

// ---- The hero

void GameRunner::TakeCamera() {
  // Without a main camera AppGlobal keeps the one it had; the error is logged and loading goes on.
  if (auto camera = Camera::Main())
    AppGlobal::SetMainCamera(camera->object);
  else
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "The scene has no main camera");
}

void GameRunner::CreateHero() {
  // Remembered so that the end of the chain can tell whether the application is still in the state
  // for which this scene was loaded.
  state_ = GameAppStateManager::GetCurrentWorldState();
  world = AppGlobal::ActiveGameWrold;
  m_MainPlayer = world->Make<EntityPlayerMain>();
  AppGlobal::m_MainPlayer = m_MainPlayer;
  TakeCamera();
  InputManager::Instance()->LoadInputResource();

  auto store = Store();
  store->SetDoingTestChangeJobSign(false);  // the last scene may have ended in the middle of one
  // Set before the model is requested, so that its arrival can't be missed.
  m_MainPlayer->mInitCB = On<&GameRunner::OnResLoadResult>(this);
  m_MainPlayer->CreateActualModel(store->RoleBaseInfo->role_job(), store->JobSkillType(),
                                  store->FashionInfo()->GetMyLoadFashionInfo());
  auto& role = *m_MainPlayer->roleInfo;
  role.InitNetRoleInfo(store->RoleAttackInfo.Get());
  role.InitBaseInfo(store->RoleBaseInfo->name(), store->RoleBaseInfo->level(), store->RoleBaseInfo->top_level());
  role.InitNetSkill(store->GetEquipSkillInfos());
  role.InitGhostSkill(store->GhostGodList());
  role.fightLevel = store->FightLevel();
  // The first InitNetSkill() took the skills the store held before TrialRoomPreInit(), so they
  // have to be read again afterwards.
  if (store->isInTrialRoom()) {
    AppGlobal::TrialRoomPreInit();
    role.InitNetSkill(store->GetEquipSkillInfos());  // those that it lends
  }
}

// Goes on only for the hero's own object; a report about another one must not set up the level.
void GameRunner::OnResLoadResult(Handle<SceneObject> go, Handle<Object>) {
  if (go != m_MainPlayer->m_EntityGo) return;
  InputManager::Instance()->SetMainRole(m_MainPlayer);
  OnLevelInit();
  // The shadow setting depends on whether the scene has an object named "AQUASContainer".
  AppGlobal::ActiveGameWrold->ShowMonsterShadow(static_cast<bool>(CommonUtil::Find("AQUASContainer")));
}

// ---- The level

void GameRunner::OnLevelInit() {
  // The camera is passed on first, and then the ways part: the city builds its configuration and
  // goes straight to the sounds, while everything else goes through InitBattle().
  auto level = XoqComplexLevelConfig::Instance();
  level->SetMainCamera(AppGlobal::MainCamera());
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) {
    level->CreateLevelConfig(DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID)->scene_info());
    StartRoutine(PreLoadSoundMainCityIE());
  } else {
    InitBattle();
  }
  AppGlobal::mGameRunner = this;
  SeperateSceneCfgManger::Instance()->InitHeroCameras();
  // The results of the next Instance() calls are not used; the calls are there so that these
  // managers exist before play begins.
  EmissionManager::Instance();
  EffectManager::Instance();
  NetPlayerManager::Instance();
}

void GameRunner::InitBattle() {
  auto data = DataManager::Instance();
  auto store = Store();
  auto fight = BattleLogicManager::Instance();
  const auto type = data->GetCurrentInstType();

  // In the endless cloister one level has several rows, and the selected floor names the scene
  // level that picks the right one.
  auto scene = data->GetLevelCfg(AppGlobal::nLevelID);
  if (type == Proto::CS::IT_EndlessCloister)
    scene = data->GetLevelCfg(AppGlobal::nLevelID, data->GetFloorInfo(EndlessCloisterFloor::curSelectedFloorNo,
                                                                      EndlessCloisterScreen::EndlessTypeCur)
                                                       ->scene_level());
  // May find no row. BeginBattle() checks for that, and the monster list below is then empty.
  auto rank = data->GetInstRankByIdByDiffByRank(store->InstEnterId(), store->LevelDif(), store->LevelRank);
  if (store->IsChaosInstance) AppGlobal::bossBattleLevel = AppGlobal::nLevelID;

  std::string info = BeginBattle(*scene, rank);
  // Replaces only the scene's name. BeginBattle() still has to run, because it also resets the
  // fight and stores the rank row.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE) && type == Proto::CS::IT_Active)
    info = data->GetGlobalValue(GlobalType::TTOBSceneInfo, "");

  XoqComplexLevelConfig::Instance()->CreateLevelConfig(info);
  // Has to come before the preloading, whose stages ask for CurrentSceneLevel().
  BattleSceneManager::Instance()->InitSceneLevel(*scene);
  BattleSceneManager::SetIsMonsterPreloading(true);
  auto monsters = data->GetInstRankMonsterInfo(rank, 0);
  fight->InitNowInstEntity(monsters ? monsters->level_entrys : std::vector<int32>());
  // The hero gets his camp before he joins the fight, so that he isn't entered without a side.
  m_MainPlayer->roleInfo->camp = UnitCamp::FRIENDLY;
  fight->AddEntity(m_MainPlayer);
  OnStaerPreLoadPrePrefab();
  SceneDropingManager::Instance()->InitDropping();
}

// Begins the fight and names its scene: that of the whole way, or that of the boss alone.
std::string GameRunner::BeginBattle(const Data::SceneCfg& scene, Ptr<Data::InstanceRank> rank) {
  // The boss alone is fought if AppGlobal says so or if the rank row doesn't cover the whole way.
  // Without a row, AppGlobal decides.
  const bool isBoss = AppGlobal::isEnterBossBattle(false) || (rank && !rank->whole_process());
  // Stored even when null: CreateLevelExtras() later places invaders only if there is no rank row.
  BattleSceneManager::Instance()->instanceRank = rank;
  auto fight = BattleLogicManager::Instance();
  // The old timer and sign are cleared before StartBossBattle(), which would otherwise have its
  // work undone.
  fight->ReSetBossFightTimt();
  fight->isInBossFight = false;
  if (isBoss) fight->StartBossBattle();
  // A boss fight without a scene of its own uses that of the whole way.
  return isBoss && !scene.scene_info_boss().empty() ? scene.scene_info_boss() : scene.scene_info();
}

// ---- Stage by stage

void GameRunner::OnStaerPreLoadPrePrefab() {
  Log("The level's resources load");
  // Loaded with no callback, so the chain doesn't wait for these two.
  for (auto* common : {ResPathConst::Shadow, ResPathConst::SiWangEff})
    BattleLogicManager::Instance()->LoadResourceFromBattlePreload(common, nullptr);
  StartRoutine(PreloadLevelResources());
}

Routine GameRunner::PreloadLevelResources() {
  auto store = Store();
  Hint("正在加载场景资源..");
  // New means not yet passed at this difficulty; a level passed at difficulty 1 is new again at 2.
  // Only then are the story cameras prepared and the level's events told, in this order.
  const bool isNew = !store->IsInstancePass(store->InstEnterId(), store->LevelDif());
  if (isNew) SeperateSceneCfgManger::Instance()->InitStoryCameras(AppGlobal::nLevelID);
  AWAIT(Seconds(kBreath));
  if (isNew) XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Enter_NewLevel);
  Log("Effects load");
  WarmUpLightWall();
  // The next stage starts from the callback, once the effects have been dealt with, and not when
  // this routine ends.
  EffectManager::Instance()->PreloadEffectsByIDs(
      EffectsOfLevel(), Action<>(this, [this] { StartRoutine(PreloadLevelMonsterResources()); }));
}

// Gathers effects from the level, its monsters, the hero and the emissions of his ghost gods. An
// id that occurs in several sources stays in the list several times.
std::vector<int32> GameRunner::EffectsOfScene() const {
  auto data = DataManager::Instance();
  std::vector<int32> all;
  auto add = [&](const auto& ids) { all.insert(all.end(), ids.begin(), ids.end()); };
  add(data->GetLevelOtherEffects(AppGlobal::nLevelID));
  if (CurrentLevelMonsters().empty()) {
    add(data->GetLevelEffects(AppGlobal::nLevelID, BattleSceneManager::Instance()->CurrentSceneLevel()));
  } else {
    for (int32 monster : CurrentLevelMonsters()) add(data->GetRoleResourceEffects(monster));
  }
  add(data->GetRoleResourceEffects(m_MainPlayer->roleInfo->property_id));
  add(EmissionManager::Instance()->GetEmissionGroupEffects(m_MainPlayer->roleInfo->GetGhostGodEmissionGroups()));
  return all;
}
// Adds the ids from the hero's action data, a text with commas: "12,15" adds 12 and 15.
std::vector<int32> GameRunner::EffectsOfLevel() const {
  auto all = EffectsOfScene();
  for (auto& id : Split(m_MainPlayer->ActionData()->preloadEffectids, ',')) all.push_back(Ex::ParseInt(id));
  return all;
}

// Its first real use shall cost no load: one stands far out of view.
void GameRunner::WarmUpLightWall() {
  constexpr float kFarAway = 2147483648.0f;
  ResourceManager::Instance()->LoadResource(
      "arts/scenes/scenefiles/pve_level00_01_demo/prefab/$aquaswater_prefabs/pve_level_LightWall_eff.prefab",
      [](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto wall = loaded.As<SceneObject>();
        // A failed load only means that nothing is warmed up; the chain doesn't depend on it.
        if (!wall) return;
        auto copy = wall->Copy();
        // Cuts what a copy's name has from the first bracket on: "wall(Clone)" becomes "wall".
        // Without a bracket, find() gives npos and the name stays whole.
        copy->name = copy->name.substr(0, copy->name.find('('));
        if (copy->ChildCount() > 0) copy->Child(0)->SetPosition({kFarAway, kFarAway, kFarAway});
      });
}

Routine GameRunner::PreloadLevelMonsterResources() {
  AWAIT(Seconds(kBreath));
  Log("Monsters load");
  Hint("正在加载怪物资源..");
  auto data = DataManager::Instance();
  std::vector<int32> monsters;
  // In this case the list stays empty, but PreloadEntityMonsters() is called all the same, because
  // its callback leads on to the sounds.
  const bool isNextTrialLayer = data->GetCurrentInstType() == Proto::CS::IT_Active && Store()->NextLevelBossCount != 0;
  if (!isNextTrialLayer)
    monsters = CurrentLevelMonsters().empty()
                   ? data->GetLevelMonstersAll(AppGlobal::nLevelID, BattleSceneManager::Instance()->CurrentSceneLevel())
                   : CurrentLevelMonsters();
  BattleSceneManager::Instance()->PreloadEntityMonsters(monsters, On<&GameRunner::OnStartPreLoadSound>(this));
}

// The city's way into the chain: its own bank list first, then the same sound stage as in a
// battle.
Routine GameRunner::PreLoadSoundMainCityIE() {
  AWAIT(SoundManager::Instance()->AudioBankPreLoad("Audio_bank_Load_Follow.txt"));
  OnStartPreLoadSound();
}

void GameRunner::OnStartPreLoadSound() { StartRoutine(PreloadLevelSoundResources()); }

Routine GameRunner::PreloadLevelSoundResources() {
  AWAIT(Seconds(kBreath));
  Hint("正在加载声效资源..");
  auto banks = DataManager::Instance()->GetLevelSoundBankInfo(AppGlobal::nLevelID,
                                                              BattleSceneManager::Instance()->CurrentSceneLevel());
  // The level's common music banks join its own, so that one wait covers both.
  for (auto& bank : SoundManager::GetPreLoadCommBGMBankFiles(AppGlobal::nLevelID)) banks.push_back(bank);
  AWAIT(SoundManager::Instance()->LoadBanks(banks));
  // Only a scene with this component has a show to load, and which part is loaded depends on the
  // state. The level isn't finished before that is done.
  if (auto show = MainCityTimeLineCtrl::Instance) {
    if (GameAppStateManager::IsIn(GameAppState::MainCity)) AWAIT(show->Load());
    if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) AWAIT(show->LoadDrawCard());
  }
  OnPreloadLevelResourcesFinished();
}

// ---- Everything is there

void GameRunner::OnPreloadLevelResourcesFinished() {
  if (!GameAppStateManager::IsIn(state_)) return;  // the player has left while it loaded: the next scene is on its way
  auto store = Store();
  if (!store->isLimitState && !store->isInTrialRoom())  // what is only lent isn't told
    CClientSendMessage::SendSyncRoleInfoReq(store->FightForce(), store->FightLevel());
  Hint("即将开启..");
  // Otherwise the next level would load this one's monsters instead of its own.
  CurrentLevelMonsters().clear();
  Log("The level is ready");
  if (!store->ttobRandomBoss.empty()) {
    store->ttobRandomBoss.clear();
    store->ttobRandomBossIndex = 0;
  }
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) {
    Guard("the city's beginning", [&] { OnCityLoaded(); });  // the loading screen goes, whatever it comes to
  } else if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active) {
    // The sign is read and cleared in one step, so it counts for one entry only.
    if (std::exchange(store->ttobLobbyIn, false)) AppGlobal::isInPvp = true;
  } else if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) {
    CampLoadFinish() = true;
  } else {
    MainCityLoadFinish() = false;
  }
  // Guarded as well: extras that fail must not keep the mask on the screen.
  Guard("a level's extras", [&] { CreateLevelExtras(); });
  TittleBar::ClearTittleBar();
  // The screens open while the mask still covers the scene; in the other order the player would
  // see it without them.
  GameAppStateManager::Instance()->OnSceneLoadOK();
  GameAppStateManager::Instance()->RemoveLoadingMask();
  SceneQualityManager::InitQualitySetting();
  if (mainCameraPostLayer_) mainCameraPostLayer_->SetEnabled(true);
  CClientSendMessage::SendSyncServerTimeReq();
}

void GameRunner::OnCityLoaded() {
  auto store = Store();
  HandbookDataMgr::Instance()->SendHandbookInfoReq();
  // Needs the finished scene, as it looks for its places there by name.
  CreateLevelCheckNpc();
  store->UpdataAreaInfo(nullptr);
  CityAreas::Begin();
  // Nobody greets the hero over a page that leads him on.
  const bool opensPage = GameAppStateManager::Instance()->backToWorld > 0 || MainCityScreen::loadSuccessCallback;
  if (!opensPage && !GameOverScreen::IsDue()) SensibilityEventManager::Instance()->MainCityTriggerSensilityEvent();
  if (store->AreaIsActive(7) && GuideMgr::BNotInGuide())
    StartRoutine(ChangeStateSLEEP());  // the hero rests at the tree
  else
    m_MainPlayer->ForceChangeMotionState(MotionState::IDLE, {});
  // Set last, so whoever finds it true can count on the steps above having run.
  MainCityLoadFinish() = true;
}

Routine GameRunner::ChangeStateSLEEP() {
  // One frame later, so that SLEEP follows whatever this frame still does to the hero's motion.
  AWAIT(NextFrame());
  m_MainPlayer->ForceChangeMotionState(MotionState::SLEEP, {});
}

// Level id 0 means there is nothing to show. SacrificeSavior 1 puts the dead NPC at
// "BossRelicsPos"; other values put the living one at "SoulCoreEffPos". If the row or the place is
// missing, no NPC appears.
void GameRunner::CreateLevelCheckNpc() {
  const LevelCheckInfo check = Store()->GetLevelCheckState();
  if (check.levelid == 0) return;
  auto row = DataManager::Instance()->GetNpcDeadalive(check.levelid, check.leveldiff);
  if (!row) return;
  const bool isDead = check.SacrificeSavior == 1;
  if (auto place = CommonUtil::Find(isDead ? "BossRelicsPos" : "SoulCoreEffPos"))
    NpcCtrl::CreatNPC(isDead ? row->dead_npc() : row->alive_npc(), place);
}

void GameRunner::CreateLevelExtras() {
  auto store = Store();
  auto data = DataManager::Instance();
  auto scene = BattleSceneManager::Instance();
  // A chaos instance gets at most its monster invasion point and none of the extras below.
  if (store->IsChaosInstance) {
    auto row = data->GetLevelCfg(AppGlobal::nLevelID);
    if (!store->IsChaosNPCBoss && row) scene->Level_Create_MonsterInvadesPoint(*row);
    return;
  }
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) && store->COGMode == COG_MODE::multiplayer) {
    // Fewer than two places means no companions at all. Otherwise places and friends are paired
    // until one side runs out: 3 places and 2 friends give 2 companions.
    auto places = XoqComplexRefresh::instance->GetGroupPos(kCompanionSpawnGroup);
    if (places.size() >= 2)
      for (size_t k = 0; k < std::min(places.size(), store->creatCOGFriendList.size()); k++)
        scene->CreateM(
            {.mPos = places[k], .camp = Data::CampFRIENDLY, .otherRoleInfoRes = store->creatCOGFriendList[k]});
    // The team list is dropped whether or not companions were placed, so it doesn't reach the next
    // level.
    store->cC_COG_TEAMPlayerListRes = nullptr;
  } else if (GameAppStateManager::IsIn(GameAppState::BattlePVE) &&
             data->GetCurrentInstType() == Proto::CS::IT_General && !scene->instanceRank) {
    // Reached only in a general PVE level without a rank row. Most of the work is left to the
    // table: no entries, no invasion points.
    auto invaders = data->GetTombbellController(store->InstEnterId(), store->LevelDif());
    if (!invaders.empty()) scene->Level_Create_InvadesPoint(invaders);
  }
}

// ---- While it lives

void GameRunner::DelayInvoke(float time, Action<> action) { Invoke(action, time); }

void GameRunner::OnDestroy() {
  if (m_MainPlayer) {
    // The callback points to this runner, so it is taken away before the hero is removed.
    m_MainPlayer->mInitCB = nullptr;
    // Uses the world in which the hero was made; AppGlobal may already hold another.
    world->RemoveEntity(m_MainPlayer);
  }
  AppGlobal::mGameRunner = nullptr;
}
