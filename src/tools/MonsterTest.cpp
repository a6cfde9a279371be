/*
 * Builds a test fight and holds it still until a button is pressed. Start launches Run, which
 * waits for the data and then makes the optional hero and the enemies and opens the screen for
 * placing their opponents. Enemies and placed formations gather in ParterEntitys, with AI and
 * animation off. StartFight wakes them and passes them to BattleLogicManager, whose fight reports
 * deaths back through a message. Formations and their screen reach this object through Instance.
 */
#include "tools/MonsterTest.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_role_resource.pb.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "player/input/InputManager.h"
#include "tools/DebugGui.h"
#include "tools/HeroMoveSimple.h"
#include "tools/MonsterEmbattleScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

void MonsterTest::Fields(FieldList& f) {
  f("sceneCfgName", sceneCfgName, Optional)("IsDebug", IsDebug, Optional)("currentLevelID", currentLevelID, Optional);
  f("InstanceId", InstanceId, Optional)("jobid", jobid, Optional)("level", level, Optional);
  f("MonsterID", MonsterID, Optional)("enemy", enemy, Optional)("parter", parter, Optional);
  f("enemyGroup", enemyGroup, Optional);
}

void MonsterTest::Start() {
  Instance = this;
  Bus::AddListener(MsgConst::Msg_MonsterDie, On<&MonsterTest::OnMonsterDieHandler>(this));
  // The counts follow the configured lists and replace the defaults of the header.
  menmey = static_cast<int32>(enemy.size());
  mparter = static_cast<int32>(parter.size());
  StartRoutine(Run());
}

Routine MonsterTest::Run() {
  AppGlobal::IsTestScene = true;
  AWAIT(Prepare(this));
  auto net = Store();
  net->RoleBaseInfo->set_level(level);
  // Level and job are stored before the tables are loaded, and the hero is made only after that.
  net->RoleBaseInfo->set_role_job(jobid);
  AWAIT(DataManager::Instance()->loadDataByMonsterSpecil());
  // Lets monsters and heroes pass through each other.
  Physics::IgnoreLayerCollision(Layers::Find("monster"), Layers::Find("NetHero"));
  AppGlobal::nLevelID = currentLevelID;
  net->SetInstEnterId(InstanceId);
  // Must be known before CreatePlayer, because OnPlayerLoaded decides by it how the hero moves.
  hasLevel_ = TakeLevelOfScene(sceneCfgName);
  if (MonsterID != 0) CreatePlayer();
  auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(enemyGroup);
  // The shorter list ends the loop: three enemies and two points make two enemies.
  for (size_t i = 0; i < enemy.size() && i < points.size(); i++)
    CreateEnermy(enemy[i], points[i]->Position(), 2000, false, false);
  // Opened only now, since its rows read monster names from the loaded data.
  GameUIRoots::Open<MonsterEmbattleScreen>();
  CreateManagers();
}

void MonsterTest::CreatePlayer() {
  struct Ghost {
    int32 id, skill, place;
  };
  static constexpr Ghost kGhosts[] = {
      {4005, 90002, 4}, {4002, 90001, 1}, {4007, 90003, 4}, {4008, 90004, 3}, {4010, 90005, 2}};
  // OnPlayerLoaded reads m_MainPlayer again, so it must not run before this assignment is done.
  auto hero = AppGlobal::m_MainPlayer = CreateHero(jobid, level, On<&MonsterTest::OnPlayerLoaded>(this));
  // A reference: the ghosts are added to the stored list itself, and InitGhostSkill gets that list
  // with whatever it held before.
  auto& ghosts = Store()->ALLGhostGodList;
  for (auto& ghost : kGhosts) {
    auto info = std::make_shared<Proto::Com::GhoestGodBaseInfo>();
    info->set_id(ghost.id);
    info->set_quailty(Proto::Com::GGQ_Orange);
    info->set_skill_id(ghost.skill);
    info->set_pos(static_cast<Proto::Com::GhostGodPos>(ghost.place));
    ghosts.push_back(info);
  }
  hero->roleInfo->InitGhostSkill(ghosts);
}

void MonsterTest::OnPlayerLoaded() {
  auto hero = AppGlobal::m_MainPlayer;
  Guard("the hero's joystick", [&] { InputManager::Instance()->SetMainRole(hero); });
  Guard("the hero's mind", [&] { AddSearchingMind(hero); });
  if (!hasLevel_) hero->m_EntityGo->Add<HeroMoveSimple>()->enabledAction = false;
  PlaceHero(false);
  SeperateSceneCfgManger::Instance()->InitHeroCameras();
  GameUIRoots::Open<FightUICommonPanel>();
  hero->roleInfo->SetAnger(300);
  BattleLogicManager::Instance()->AddEntity(hero);
  hero->roleInfo->camp = UnitCamp::FRIENDLY;
  auto monster = DataManager::Instance()->GetRoleResource(MonsterID, 0);
  // The hero is already set up and in the battle here, so a MonsterID without a row costs only his
  // transformation.
  if (!monster) return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no monster", MonsterID);
  hero->roleInfo->SpecialActionXml = monster->action_xml();
  // An action_xml of "Wolf" is read from "/data/xml/ActionDatas/Wolf.xml". This comes before
  // Transform, so that the actions are asked for before the new shape is.
  XoqActionEventManager::LoadData(monster->action_xml(), "/data/xml/ActionDatas/" + monster->action_xml() + ".xml");
  StartRoutine(Transform("Resources/" + monster->prefab()));
}

// Takes the path by value, because the caller's string is a temporary that is gone before the
// second has passed.
Routine MonsterTest::Transform(std::string model) {
  AWAIT(Seconds(1));
  AppGlobal::m_MainPlayer->CreatBsModelTest(model, Action<>(this, [] {
                                              AppGlobal::m_MainPlayer->roleInfo->SetAnger(200);
                                              Bus::SendMessage(MsgConst::Msg_StartBS, 0.5f, AppGlobal::m_MainPlayer);
                                            }));
}

// They keep the HP of their tables.
void MonsterTest::CreateEnermy(int32 rid, Vector3 pos, int32 /*hp*/, bool isNetMonster, bool isPreload) {
  auto monster = curMonster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->monsterInfo->camp = UnitCamp::ENERMY;
  monster->IsNetMonster = isNetMonster;
  monster->isUseAI = false;
  if (isPreload) monster->Preload();
  // Must be set before CreateActualModel, as in EntityMonsterTeam::CreateEnermy. The position is
  // captured by value, since the model may come after this call has returned.
  monster->mInitCB = Action<Handle<SceneObject>, Handle<Object>>(this, [monster, pos](auto, auto) {
    if (auto anim = monster->CurAnimCtrl()) anim->SetEnabled(false);
    monster->m_EntityGo->name = "CreateEnermy";
    monster->m_EntityGo->SetPosition(pos);
  });
  // Runs beside the loading of the model; nothing here waits for the sounds.
  StartRoutine(SoundManager::LoadBanks(DataManager::Instance()->GetMonsterSoundBankInfo(rid)));
  monster->CreateActualModel(rid);
  AddParter(monster);  // it fights from "start" on
}

// Takes out the first entry of this monster. One that isn't listed changes nothing.
void MonsterTest::RemoveParter(Handle<EntityMonsterNormal> entity) {
  auto found = std::find(ParterEntitys.begin(), ParterEntitys.end(), entity);
  if (found != ParterEntitys.end()) ParterEntitys.erase(found);
}

void MonsterTest::Update() {
  // StartFight has no other caller, so while IsDebug is off, as it is by default, the monsters
  // just stand there.
  if (IsDebug && DebugGui::Button(Rect{0, 0, 150, 150}, "start")) StartFight();
}

void MonsterTest::StartFight() {
  GameUIRoots::Close<MonsterEmbattleScreen>();
  for (auto& monster : ParterEntitys) {
    if (!monster || !monster->m_EntityGo) continue;  // taken back off the floor
    // The monster is initialised, shown and animated before it joins the battle, so that the
    // battle gets one that is ready. SetEnabled undoes what mInitCB has switched off.
    monster->Init();
    monster->Show();
    if (auto anim = monster->CurAnimCtrl()) anim->SetEnabled(true);
    BattleLogicManager::Instance()->AddEntity(monster);
  }
}

void MonsterTest::OnMonsterDieHandler(const Message<MsgConst>& message) {
  // Senders of another type give null and are not counted. The camp is the one set at creation:
  // ENERMY in CreateEnermy here, FRIENDLY in the formations.
  auto monster = message.sender.As<EntityMonsterNormal>();
  if (!monster) return;
  if (monster->monsterInfo->camp == UnitCamp::ENERMY) menmey--;
  if (monster->monsterInfo->camp == UnitCamp::FRIENDLY) mparter--;
}
