// A battle begins: how strong its monsters are, and where they come from.
#include "account/PlatformInteraction.h"
#include "app/AppGlobal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/SoulManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "data/rows/Levels.h"
#include "features/rooms/GameNetPortal.h"
#include "features/trial/TTOBManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

// Turns a place in the level's list of battles into a running fight. StartBattle finds the
// battle's id, sets the monsters' strength and the attack limits, fills foeDic with one record per
// foe group and then starts the groups that wait for nothing. Groups with a msg_check are left for
// CreateFoe, which a message of that name sets off. Both ways end in StartGroup, which hands the
// first order to CreateMonster. The rest resets the scene for another floor and keeps the count of
// treasure and the objects placed by the server's id.
static constexpr int32 kTeachBoss = 10000010;  // battle of the tutorial

// Counts kills, not births: with a maxmount of 5 and 2 killed it gives 3, even if all 5 have
// already been asked for.
int32 FoeData::leftMount() const { return foe->maxmount() - dieMount; }
// An exact comparison, so whoever raises createNumber has to stop at maxmount.
bool FoeData::isCreateAll() const { return createNumber == foe->maxmount(); }

// A roleid of -1 in the row means that TTOBManager names the monster. It is asked here, once, and
// the answer is kept in the record while the row keeps its -1.
Shared<FoeData> FoeData::Of(Ptr<Data::Foe> row) {
  auto group = MakeShared<FoeData>();
  group->foe = row;
  group->roleid = row->roleid() == -1 ? TTOBManager::Instance()->GetMonsterID() : row->roleid();
  return group;
}

// Only the first entry decides: "0" starts with the battle, while "3,4" waits because 3 is not
// zero.
bool FoeData::WaitsForOthers() const {
  const auto before = Split(foe->passedbatches(), ',');
  return Ex::ParseInt(before[0]) != 0;
}

// Places count from 1: with battles 101 and 102, place 2 gives 102 and place 3 logs an error and
// gives 0, which StartBattle takes as no battle. A chaos instance needs a valid place too, but
// then gets its own ChaosBattleId.
int32 BattleOfLevel(int32 place) {
  auto level = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
  const auto battles = level ? BattleIDArr(*level) : std::vector<int32>();
  if (place < 1 || place > static_cast<int32>(battles.size())) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL,
                  "Level " + std::to_string(AppGlobal::nLevelID) + " has no battle " + std::to_string(place));
    return 0;
  }
  auto store = Store();
  return store->IsChaosInstance ? store->ChaosBattleId : battles[static_cast<size_t>(place) - 1];
}

void BattleSceneManager::StartBattle(int32 bid) {
  if (!IsBattleFinish) Logger::Error(LoggerChannel::MAX_CHANNEL, "A battle starts before the last one is over");
  AppGlobal::SetGameTimeSpeed(battleTimeScale);
  IsBattleFinish = false;
  SetHaveBattleEntiy(true);
  isNestEmission = false;
  // Has to come before any group starts, as it sets the level and the hit point factor for the
  // whole battle.
  SetMonsterStrength();

  const int32 battleId = BattleOfLevel(bid);
  if (battleId == 0) return;
  CurBattleIndex = bid;
  SoulManager::Instance()->InitWithBattle(battleId, CurrentSceneLevel());
  // Set before StartFirstGroups, whose first monster is to come without the wait of a frame.
  isFirstMonsterCreate = true;

  auto battle = DataManager::Instance()->GetBattleInfo(battleId, CurrentSceneLevel());
  if (!battle) Give("no row for battle " + std::to_string(battleId));
  if (battleId == kTeachBoss) PlatformInteraction::Instance()->SendGameEvent("boss_battle_guide1");
  TakeRules(*battle);
  LoadFoes(battleId);
  StartFirstGroups();
  // The message carries the place in the level, not the id from the table. Other kinds of start
  // send nothing from here.
  if (battle->battle_start_type() == 1) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBattle, 0, bid);
  if (!AppGlobal::isInPvp) StartRoutine(CheckFriendEntryPos());
}

void BattleSceneManager::SetMonsterStrength() {
  auto store = Store();
  auto fight = BattleLogicManager::Instance();
  // Back to 1 first, or the factor of an earlier trial would carry over into this battle.
  fight->MonsterHpMultiplying = 1;
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_Active:
      ttob = DataManager::Instance()->GetTTOBWarriorDataById(store->TheTrialOfBraveOrderID(), store->TTOBDiff,
                                                             TTOBManager::World());
      if (!ttob) break;
      fight->InstMonsterLevel = ttob->level();
      // hp_float is a percentage: 250 makes a factor of 2.5. It applies only with curImageInfo set
      // or with at least two players connected in a room.
      if (store->curImageInfo || (AppGlobal::isInPvp && GameNetPortal::Instance()->ConnectPlayerDic.size() >= 2))
        fight->MonsterHpMultiplying = static_cast<float>(ttob->hp_float()) / 100;
      break;
    case IT_MultiplayerNest: fight->InstMonsterLevel = store->SelectMultiplayerNest->monster_level(); break;
    default:
      if (auto instance = DataManager::Instance()->GetInstById(store->InstEnterId(), -1))
        fight->InstMonsterLevel = instance->monster_level();
  }
}

void BattleSceneManager::TakeRules(const Data::Battle& row) {
  mfRadiusBtwPlayerAndMonster = static_cast<float>(row.close_distance());
  mnRadiusBtwPlayerAndMonsterCount = static_cast<float>(row.close_count());
  // A kind other than 1 or 2 leaves CurBattleStartType as the battle before had it.
  switch (row.battle_start_type()) {
    case 0: Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "Battle ", row.id(), " has no kind of start"); break;
    case 1: CurBattleStartType = BattleStartType::BattleStartType_Direct; break;
    case 2: CurBattleStartType = BattleStartType::BattleStartType_Delay; break;
  }
  m_nCurAtKCountMax = row.atk_count();
  m_nCurRangeAtKCountMax = row.range_atk_count();
  m_nCurSpellAtKCountMax = row.spell_atk_count();
  m_nDefaultRoadPoint = row.def_roadpoint();
  isHeroCameraEnable_ = row.herocamera_enable();
}

void BattleSceneManager::LoadFoes(int32 battleId) {
  auto tables = DataManager::Instance();
  auto store = Store();
  const auto kind = tables->GetCurrentInstType();
  // In this case foeDic is neither cleared nor read from the table, so the groups already in it
  // are the ones that fight.
  bool isFound = kind == IT_Active && store->NextLevelBossCount != 0;  // the bosses have been drawn before
  if (!isFound) {
    foeDic.clear();  // those of the battle before would come again
    for (auto row : tables->GetBattleFoeInfoList(battleId, CurrentSceneLevel())) {
      // Written into the table's own row before the record is made, so the record's row already
      // has the feature of the chosen nest boss and mode.
      if (kind == IT_MultiplayerNest)
        row->set_feature(
            tables->GetNestFeatureModeByType(store->SelectMultiplayerBoss, store->SelectMultiplayerNest->mode()));
      foeDic[row->id()] = FoeData::Of(row);
      isFound = true;
    }
  }
  BattleStartEnemyListAdd(battleId);
  if (!isFound)
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "No foes for battle " + std::to_string(battleId) + " at level " +
                                                       std::to_string(CurrentSceneLevel()));
}

// The records are shared, so a kill counted through enemyList shows in foeDic as well.
void BattleSceneManager::BattleStartEnemyListAdd(int32 battleInfoID) { enemyList.Add(battleInfoID, foeDic); }

// In a chaos instance no group starts here unless it is one with an NPC boss.
void BattleSceneManager::StartFirstGroups() {
  auto store = Store();
  int32 last = -1;
  if (!store->IsChaosInstance || store->IsChaosNPCBoss)
    for (size_t i = 0; i < foeDic.size(); i++)
      if (auto group = foeDic.At(i).value; group->foe->msg_check().empty() && StartGroup(*group))
        last = group->foe->roleid();
  auto monster = DataManager::Instance()->GetMonsterProperty(last);
  // If no group started, last is still -1 and names no monster; the type and boss of before then
  // stay.
  if (!monster) return;
  m_nCurMonsterType = monster->monster_type();
  // Written only for a boss, so check m_nCurMonsterType before relying on this id.
  if (m_nCurMonsterType == static_cast<int32>(MonsterType::BOSS)) m_nCurBoosId = last;
}

// Brings the first monsters of a group, unless it waits for other groups.
bool BattleSceneManager::StartGroup(FoeData& group) {
  // No more can stand at once than come in all: 6 at once of 4 becomes 4, and the row keeps the
  // corrected number.
  if (group.foe->sametimemount() > group.foe->maxmount()) {
    Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "foe sameTimeMount more then foe maxMount");
    group.foe->set_sametimemount(group.foe->maxmount());
  }
  // Leaves isInit false, which marks the group as not yet started.
  if (group.WaitsForOthers()) return false;
  group.isInit = true;
  // A guest in a trial room marks the group as started and reports success, but makes no monsters
  // of it himself.
  const bool isGuest = AppGlobal::isInPvp && !AppGlobal::isServer();
  if (!isGuest || DataManager::Instance()->GetCurrentInstType() != IT_Active)
    StartRoutine(CreateMonster(MonsterOrder::First(group)));
  return true;
}

// An empty name must match nothing: it would equal the empty msg_check of the groups that
// StartFirstGroups has already started. A group that matches can still be held back by its
// passedbatches.
void BattleSceneManager::CreateFoe(const std::string& name) {
  isFirstMonsterCreate = true;
  for (size_t i = 0; i < foeDic.size(); i++)
    if (auto group = foeDic.At(i).value; !name.empty() && group->foe->msg_check() == name) StartGroup(*group);
}

// ---- The level

void BattleSceneManager::InitSceneLevel(const Data::SceneCfg& sfg) {
  currentSceneLevel_ = sfg.level();
  CurBattleIndex = 0;
  AtReset([] { isMonsterPreloading_ = false; });
}

void BattleSceneManager::ResetSceneData(const std::string& levelXMLPath) {
  dieMonster_.clear();
  foeDic.clear();
  enemyList.clear();
  isFirstMonsterCreate = false;
  IsHeroCameraEnable = true;
  auto manager = CommonUtil::Find("LevelManager");
  // By now the kills and groups are gone, even if there is no manager to load the next floor.
  if (!manager) return;
  std::string path = levelXMLPath;
  // Only the level's own file sets the scene level and battle index anew; with a path given, both
  // stay as they are.
  if (path.empty()) {
    auto row = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
    InitSceneLevel(*row);
    path = row->scene_info();
  }
  manager->Get<XoqComplexLevelManager>()->LoadXML(path);
  XoqComplexLevelConfig::Instance()->UpdateBaseCamera();
  SeperateSceneCfgManger::Instance()->InitHeroCameras();
}

void BattleSceneManager::SetHaveBattleEntiy(bool have) {
  // Listeners hear only of changes, so a second battle in a row sends no message.
  if (std::exchange(haveBattleEntiy_, have) != have)
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BattleStateChange, 0);
}

void BattleSceneManager::SetTreasureNum(int32 count) {
  const int32 before = std::exchange(treasureNum_, std::clamp(count, 0, treasureNumMax));
  int32 direction = 0;  // of the arrow beside it
  // A count that had to be clamped shows no arrow and adds nothing to treasureNumTop: from 9,
  // asking for 12 stores 10 with direction 0, while asking for 10 gives direction 1 and adds 1.
  // Losses never lower treasureNumTop.
  if (count == treasureNum_) direction = (count > before) - (count < before);
  if (direction > 0) treasureNumTop += count - before;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->SetTreasure(true, treasureNum_, direction);
}

void BattleSceneManager::AddBattleSceneObj(uint64 sid, Handle<SceneObject> go) {
  // One object per id: the former one is destroyed before the new one takes its place.
  RemoveBattleSceneObj(sid);
  battleSceneObjects_[sid] = go;
}

void BattleSceneManager::RemoveBattleSceneObj(uint64 sid) {
  auto* object = battleSceneObjects_.Find(sid);
  if (!object) return;
  // The object may be gone already; its entry is erased either way.
  if (*object) Destroy(*object);
  battleSceneObjects_.erase(sid);
}
