/*
 * Sets up a complete test fight in the current scene, from the choice of the instance to the
 * message that starts the battle. Run first settles which instance is played and keeps it in
 * testData, then copies it into the global and net state, and only then creates the hero. The
 * level, the monsters and the cameras follow when his model has loaded, and the start message goes
 * out a little later. Most later steps reach the hero through AppGlobal::m_MainPlayer, so they
 * need Run to have come that far. The remaining methods serve the test windows while the fight
 * goes on: new monsters, a revival, another model.
 */
#include "tools/sandbox/TestBattleNew.h"

#include "app/AppGlobal.h"
#include "app/AppInitializer.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/MsgConst.h"
#include "core/events/TestSceneMsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "player/BSController.h"
#include "player/input/InputManager.h"
#include "tools/sandbox/TestMonsterList.h"
#include "tools/sandbox/TestScencePanel.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

// Only named as the panel that Revive closes, for which a declaration is enough.
class InstanceResultScreen;

void TestBattleData::Fields(FieldList& f) {
  f("sceneCfgName", sceneCfgName, Optional)("IsDebug", IsDebug, Optional)("InstanceId", InstanceId, Optional);
  f("diff", diff, Optional)("rank", rank, Optional)("jobid", jobid, Optional)("weapon", weapon, Optional);
  f("Rolelevel", Rolelevel, Optional)("needCheck", needCheck, Optional);
}

void TestBattleNew::Fields(FieldList& f) { f("testData", testData, Optional)("showEffUI", showEffUI, Optional); }

void TestBattleNew::Open(const std::string& scene, int32 level) {
  if (AppInitializer::_instance) AppInitializer::_instance->mbLoadGameUIRoot = true;  // no login follows
  // The level number is captured by value, because the callback can run after Open has returned.
  AssetBundleManager::Instance()->StartLoadBundleLevel("", scene, [level](Shared<ResLoadParams>, Handle<Object>) {
    GameUIRoots::Close<FightUICommonPanel>();  // of the fight before; a new one starts the level
    // The old world is cleared before the new battle object is created, so that the clearing can't
    // touch the new one.
    if (auto world = AppGlobal::ActiveGameWrold) world->ClearCurrentWorld();
    auto battle = SceneObject::Create("TestBattle")->Add<TestBattleNew>();
    battle->testData.IsDebug = true;
    // This and IsDebug are set only after Add, so nothing may rely on them while the component is
    // being added. Run reads them after waiting for Prepare.
    battle->wantedLevel = level;
  });
}

Routine TestBattleNew::Run() {
  AWAIT(Prepare(this));
  if (testData.IsDebug) AppGlobal::IsTestScene = true;
  // MatchScene may replace the instance in testData, which EnterInstance then copies to the places
  // the game reads, so both must come before the hero, and in this order.
  MatchScene();
  EnterInstance();
  // The list is optional. Its position and scale are set after the change of parent, as they are
  // relative to the new one.
  if (auto list = Scenes::FindRoot("TestMonsterList")) {
    list->SetParent(tempUIRoot);
    list->localPosition = Vector3::zero;
    list->localScale = Vector3::one;
    // Started on the list itself, so the routine belongs to that component and not to this one.
    if (auto monsters = list->Get<TestMonsterList>()) monsters->StartRoutine(monsters->Init());
  }
  CreatePlayerMain();
  CreateManagers(true);
  if (showEffUI) Invoke(On<&TestBattleNew::CreateActionEffUI>(this), 3);
}

// Which instance is played here? Without an answer it is the one in testData.
void TestBattleNew::MatchScene() {
  auto data = DataManager::Instance();
  // A level asked for through Open goes first, and is looked up with difficulty 1. A number that
  // fits no instance falls through to the scene.
  if (auto wanted = data->GetInstByIdByDiff(wantedLevel, 1)) {
    scfg = data->GetLevelCfg(Ex::ParseInt(wanted->level_cfg_id()));
    TakeInstance(*wanted);
    return;
  }
  // A level object in the scene ends the search, whether or not an instance is found for it. If
  // none is, testData keeps its values.
  if (auto level = Scenes::FindRoot(testData.sceneCfgName)) {
    scfg = data->GetLevelCfgByInfoPath(level->Get<XoqComplexLevelManager>()->xmlPath);
    if (!scfg) return;
    if (auto instance = data->GetInstBySceneCfgId(std::to_string(scfg->id()))) TakeInstance(*instance);
    return;
  }
  // Stays null if no row below fits, and LoadLevelInfo then takes its fixed path.
  scfg = nullptr;
  for (auto& row : data->GetLevelCfgBySceneName(Scenes::Active().name)) {
    auto instance = data->GetInstBySceneCfgId(std::to_string(row->id()));
    // Rows without an instance, or with one of another chapter type, are passed over; the first
    // that fits is taken.
    if (!instance || instance->chapter_type() != 1) continue;
    scfg = row;
    TakeInstance(*instance);
    return;
  }
}

// Id and difficulty are stored as a pair because EnterInstance looks the instance up again by
// both.
void TestBattleNew::TakeInstance(const Data::Instance& instance) {
  testData.InstanceId = instance.id();
  testData.diff = instance.diffcult();
}

void TestBattleNew::EnterInstance() {
  AppGlobal::nWeaponID = testData.weapon;
  auto net = Store();
  net->RoleBaseInfo->set_level(testData.Rolelevel);
  net->RoleBaseInfo->set_role_job(testData.jobid);
  // The pair in testData must name an existing instance, since its row is read at once.
  auto instance = DataManager::Instance()->GetInstByIdByDiff(testData.InstanceId, testData.diff);
  // LoadMonoster later picks the level's row by this number.
  AppGlobal::nLevelID = Ex::ParseInt(instance->level_cfg_id());
  net->SetInstEnterId(testData.InstanceId, testData.diff);
  net->LevelRank = testData.rank;
  // This chapter type alone also needs the team battle's data, which is filled in here from the
  // same instance.
  if (instance->chapter_type() == Proto::CS::IT_MultiplayerNest)
    net->ChangeTeamBattleInstanceInfo(Proto::CS::MoreInstance3Type, 20, testData.InstanceId);
}

void TestBattleNew::CreatePlayerMain() {
  auto hero = CreateHero(testData.jobid, testData.Rolelevel, On<&TestBattleNew::OnPlayerLoaded>(this));
  // Both switches are static and thus can be set before the fight panel exists; OnPlayerLoaded
  // opens it later.
  FightUICommonPanel::EnableTestSkillLink = true;
  FightUICommonPanel::EnableHPLock = true;
  GameUIRoots::Open<TestScencePanel>();
  hero->roleInfo->SetAnger(300);
  // The callback given to CreateHero works through this global, so it must come after this line.
  AppGlobal::m_MainPlayer = hero;
  hero->SetIsFighting(true);
  BattleLogicManager::Instance()->AddEntity(hero);
}

// What fails is told; the rest of the scene comes all the same.
void TestBattleNew::OnPlayerLoaded() {
  Guard("the hero's joystick", [] { InputManager::Instance()->SetMainRole(AppGlobal::m_MainPlayer); });
  Guard("the level", [this] { LoadLevelInfo(); });
  Guard("the battle", [this] { LoadMonoster(); });
  Guard("the hero's place", [] { PlaceHero(true); });
  Guard("the hero's cameras", [] { SeperateSceneCfgManger::Instance()->InitHeroCameras(); });
  // Sets the lock again through post, so that it holds even if opening the panel has changed it.
  GameUIRoots::Open<FightUICommonPanel>({.post = [] { FightUICommonPanel::EnableHPLock = true; }});
  // The stop has to go out before the resume; the other way round it would follow the resume of
  // the camera named below.
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::StopStart);
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ResumeStart,
                               {"New XoqFixedFollowCamera", "0", "0.5", "1"});
}

void TestBattleNew::LoadLevelInfo() {
  // A level that already stands in the scene wins. Otherwise one is built from the row that
  // MatchScene chose, or from the fixed path if it chose none.
  if (TakeLevelOfScene(testData.sceneCfgName)) return;
  XoqComplexLevelConfig::Instance()->CreateLevelConfig(scfg ? scfg->scene_info()
                                                            : "/data/xml/SceneDatas/TestBattleInfo/info.xml");
}

void TestBattleNew::LoadMonoster() {
  // Arranged before the level is set up, so the start still comes if InitSceneLevel fails under
  // the guard in OnPlayerLoaded. The delay gives the setup a head start.
  Invoke(On<&TestBattleNew::triggerEvent>(this), 0.5f);
  BattleSceneManager::Instance()->InitSceneLevel(*DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID));
}

void TestBattleNew::triggerEvent() {
  // The level hears that loading is finished before the battle is told to start.
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Loading_Finish);
  Bus::SendMessage(MsgConst::Msg_StartBattle, 0);
}

void TestBattleNew::Update() {
  // The windows depend on their own switch and show without IsDebug too.
  if (hasWindows) DrawWindows();
  if (testData.IsDebug) MoveNetMonster();
}

void TestBattleNew::CreateEnermy(int32 rid, int32 hp, bool isNetMonster, bool isPreload, int32 monsterID) {
  // The key is monsterID, not the kind of monster in rid. A second monster under the same key
  // takes the entry over, while the first isn't removed here.
  selectMonsterList[monsterID] = CreateMonster({rid, hp, isNetMonster, isPreload, UnitGrabType::UnGrabable});
  AppGlobal::m_MainPlayer->mGlobalStrValue["struck"] = "1";  // nobody waits for the hero's first blow here
}

void TestBattleNew::AddMonsterSet() {
  // Takes the lowest free number from 2 on: with 2, 3 and 5 in use the new window gets 4, so gaps
  // are filled again.
  int32 id = 2;
  while (monsterWindowsInfo.contains(id)) id++;
  monsterWindowsInfo[id] = MonsterWindowInfo(id);
}

// The result screen takes the fight's panel along when it closes, so that one comes back last.
void TestBattleNew::Revive() {
  // The hero is reset before the stage returns to Running, so that the running fight doesn't meet
  // him in his dead state.
  AppGlobal::m_MainPlayer->ResetEntity();
  BattleSceneManager::Instance()->GoTo(LevelStage::Running);
  // The result that his death has called for mustn't open any more.
  if (auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>())
    level->CancelInvoke(On<&SceneEventHandler::ShowResultPanel>());
  GameUIRoots::Close<InstanceResultScreen>();
  // A panel that still exists is only shown again; a new one is opened just when there is none.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>())
    panel->mPanelRoot->SetActive(true);
  else
    GameUIRoots::Open<FightUICommonPanel>();
  BlankWhitePanel::FadeOut();
  UINetWaitting::RemoveAll();
  MonsterHpBarManager::Instance()->isQTE = false;
}

// The path is taken by value, because the routine still needs it after its wait, when the caller's
// string may be gone.
Routine TestBattleNew::changeBsModel(std::string path) {
  // A mode that is still on is ended first and given a second before the model is exchanged.
  if (AppGlobal::m_MainPlayer->BSController && AppGlobal::m_MainPlayer->BSController->IsInBS()) {
    Bus::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
    AWAIT(Seconds(1));
  }
  AppGlobal::m_MainPlayer->CreatBsModelTest(path, Action<>(this, [] {
                                              // Anger is filled before the start message goes out,
                                              // so whoever handles that message finds the new
                                              // value.
                                              AppGlobal::m_MainPlayer->roleInfo->SetAnger(200);
                                              Bus::SendMessage(MsgConst::Msg_StartBS, 0.5f, AppGlobal::m_MainPlayer);
                                            }));
}

void TestBattleNew::RespawnPlayer() { Destroy(AppGlobal::m_MainPlayer->m_EntityGo); }

Routine TestBattleNew::LoadFile(std::string url, Action<const std::string&> loaded) {
  // Hands back the other routine directly, so awaiting this one waits for the file itself.
  return AppInitializer::LoadFile(std::move(url), std::move(loaded));
}

void TestBattleNew::SetCurStateName(const std::string& name) {
  // Only a change is announced, so this can be called every frame. The name is stored before the
  // message goes out, so a listener that sets the same name again stops here.
  if (curStateName_ == name) return;
  curStateName_ = name;
  MessageDispatcher<TestSceneMsgConst>::SendMessage(TestSceneMsgConst::Msg_ChangeState, 0, name);
}
