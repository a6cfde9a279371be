/*
 * Looks up the tables behind the game's modes: team nests, cloister floors, the greed border,
 * camps, the world boss and a few more. Lookups by key return the first matching row or null, and
 * callers have to check for null; functions that return a number or a text bring their own
 * fallback instead. Some answers also depend on the player: the cloister filters floors by the
 * role's job, the greed border compares the role's level, and the team reward count asks for the
 * server's weekday. Those need the store or the server time to be filled before they are called.
 * The mystery room list is the one result that is kept in members here.
 */
#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_abyss.pb.h"
#include "data/data_abyss_monster_group.pb.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_camp_info.pb.h"
#include "data/data_camp_level.pb.h"
#include "data/data_chaos.pb.h"
#include "data/data_def_boss.pb.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_global.pb.h"
#include "data/data_greed_border_award.pb.h"
#include "data/data_greed_monster_score.pb.h"
#include "data/data_level_activity.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_multiplayer_nest_variable.pb.h"
#include "data/data_player_ship.pb.h"
#include "data/data_rank_global.pb.h"
#include "data/data_score.pb.h"
#include "data/data_ship_damage_streng.pb.h"
#include "data/data_ship_weapon.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "data/data_worldboss_activity.pb.h"
#include "data/data_worldboss_property.pb.h"
#include "data/rows/Levels.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "net/NetDataMgr.h"

// ---- Nests, where teams fight a boss

Ptr<Data::MultiplayerBoss> DataManager::GetMultiplayerBossByLevelId(int32 levelId) {
  // The template arguments of First name the columns, which are compared with the call's arguments
  // in the same order.
  auto row = _multiplayerBoss.First<&Data::MultiplayerBoss::level_id>(levelId);
  if (!row) Console::Error("No team boss has the level " + std::to_string(levelId));
  return row;
}
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayerNestByInstId(int32 nestId) {
  auto row = _multiplayerNest.First<&Data::MultiplayerNest::id>(nestId);
  if (!row) Console::Error("There is no team nest " + std::to_string(nestId));
  return row;
}
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayerNestByModeDiff(int32 mode, int32 difficulty, int32 hardMode) {
  using Row = Data::MultiplayerNest;
  // A nest is identified by all three values together; hard mode is part of the key and not a
  // filter applied afterwards.
  auto row = _multiplayerNest.First<&Row::mode, &Row::difficulty, &Row::hard_mode>(mode, difficulty, hardMode);
  if (!row)
    Console::Error("There is no team nest for mode, difficulty, hard mode " + std::to_string(mode) + ", " +
                   std::to_string(difficulty) + ", " + std::to_string(hardMode));
  return row;
}
int32 DataManager::GetMultiplayerNestIdByModeDiff(int32 mode, int32 difficulty, int32 hardMode) {
  const std::string wanted = "nest of mode " + std::to_string(mode) + ", difficulty " + std::to_string(difficulty) +
                             ", hard mode " + std::to_string(hardMode);
  // The inner lookup logs a miss as well, so one missing nest leaves two lines in the log. Callers
  // get 0 for it.
  if (auto row = GetMultiplayerNestByModeDiff(mode, difficulty, hardMode)) return row->id();
  Console::Error("There is no " + wanted);
  return 0;
}
Rows<Data::MultiplayerNest> DataManager::GetMultiplayNestByMode(int32 mode, int32 hardMode) {
  return _multiplayerNest.All<&Data::MultiplayerNest::mode, &Data::MultiplayerNest::hard_mode>(mode, hardMode);
}
// Null when the mode has no rows or none with a difficulty above 0.
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayNestByMaxDiff(int32 mode, int32 hardMode) {
  Ptr<Data::MultiplayerNest> hardest;
  for (auto row : GetMultiplayNestByMode(mode, hardMode))
    if (row->difficulty() > (hardest ? hardest->difficulty() : 0)) hardest = row;
  return hardest;
}
// Keeps the order of the table and does not remove repeated difficulties.
std::vector<int32> DataManager::GetMultiplayNestDiffList(int32 mode, int32 hardMode) {
  std::vector<int32> difficulties;
  for (auto row : GetMultiplayNestByMode(mode, hardMode)) difficulties.push_back(row->difficulty());
  return difficulties;
}
std::vector<int32> DataManager::GetAllTeamBattleType() {
  std::vector<int32> modes;
  // Many rows share a mode, one for each difficulty for example, so a mode is added only when it
  // is first met. The result has the order of first appearance.
  for (auto row : _multiplayerNest())
    if (!Has(modes, row->mode())) modes.push_back(row->mode());
  return modes;
}

std::string DataManager::GetNestBossTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) {
  // Types count from 1 and there are four columns. Anything outside, such as 501, gives an empty
  // text without a log entry.
  if (!boss || nestType < 1 || nestType > 4) return "";
  // Pointers to the four texts avoid copying all of them to return one. They stay valid because
  // the row is held by "boss".
  const std::string* tags[] = {&boss->boss_tag_mode1(), &boss->boss_tag_mode2(), &boss->boss_tag_mode3(),
                               &boss->boss_tag_mode4()};
  return *tags[nestType - 1];
}
std::string DataManager::GetNestPlayerTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) {
  // The same range as for the boss tags, since the table below has four columns as well; type 4
  // reads the last entry, index 3.
  if (!boss || nestType < 1 || nestType > 4) return "";
  const std::string* tags[] = {&boss->player_entry_mode1(), &boss->player_entry_mode2(), &boss->player_entry_mode3(),
                               &boss->player_entry_mode4()};
  return *tags[nestType - 1];
}
// Type and column number do not match here: 4, 5 and 6 read column 2, while 3 reads column 3. The
// types from 501 to 504 share the columns of the lower ones. A new type needs its own case,
// otherwise it is logged and gives 0; a null boss gives 0 without a log entry.
int32 DataManager::GetNestFeatureModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) {
  if (!boss) return 0;
  switch (nestType) {
    case 1:
    case 2:
    case 501:
    case 502: return boss->feature_mode1();
    case 3: return boss->feature_mode3();
    case 4:
    case 5:
    case 6:
    case 503:
    case 504: return boss->feature_mode2();
    default: Console::Error("There is no team nest type " + std::to_string(nestType)); return 0;
  }
}

int32 DataManager::GetMultiplayNestMaxNumByDiff(int32 difficulty) {
  const Rows<Data::MultiplayerNestVariable>& rows = _multiplayerNestVariableList();
  // The limits stand in the first row, one column for each difficulty from 1 to 4. With an empty
  // table or another difficulty the answer is 10.
  if (rows.empty() || difficulty < 1 || difficulty > 4) return 10;
  auto row = rows[0];
  const int32 numbers[] = {row->difficulty1_num(), row->difficulty2_num(), row->difficulty3_num(),
                           row->difficulty4_num()};
  return numbers[difficulty - 1];
}
int32 DataManager::GetMultiplayNestRecommondFightForceByDiff(int32 difficulty) {
  const Rows<Data::MultiplayerNestVariable>& rows = _multiplayerNestVariableList();
  // Same layout and range as the player numbers; 3000 is the answer when no column fits. The check
  // also keeps the index below between 0 and 3.
  if (rows.empty() || difficulty < 1 || difficulty > 4) return 3000;
  auto row = rows[0];
  const int32 forces[] = {row->difficulty1_ce(), row->difficulty2_ce(), row->difficulty3_ce(), row->difficulty4_ce()};
  return forces[difficulty - 1];
}
int32 DataManager::GetMultiplayNestRewardMaxCount(TeamBattleInstType type) {
  if (_multiplayerNestVariableList().empty()) return 0;
  auto count = [&](GlobalType value) { return Ex::ParseInt(GetGlobalValue(value, "")); };
  // Plot has its own limit; every other type shares the activity limit.
  const int32 everyDay = count(type == TeamBattleInstType::Plot ? GlobalType::TeamBattlePlotGetRewardMaxCount
                                                                : GlobalType::TeamBattleActivityGetRewardMaxCount);
  constexpr int32 kSunday = 0, kSaturday = 6;
  // The weekday comes from the server's time and not from the device's clock. The time is in
  // seconds and is turned into milliseconds for the date.
  const int32 today = TimeUtil::GetDate(ProxyUser::Instance()->ServerTime() * 1000).DayOfWeek();
  // The extra count is added to the daily one at weekends: with 3 a day and 2 extra, Saturday
  // allows 5 and Monday 3.
  return today == kSunday || today == kSaturday ? everyDay + count(GlobalType::TeamBattleExGetRewardCount) : everyDay;
}
Ptr<Data::Score> DataManager::GetScoreData(int32 type, int32 monsterLevel) {
  return _scoreData.First<&Data::Score::type, &Data::Score::monster_level>(type, monsterLevel);
}

// ---- Endless cloister

Ptr<Data::EndlessCloister> DataManager::GetFloorInfo(int32 floor, EndlessType type) {
  const int32 job = JobIndex(Store()->RoleJobId());
  // Any type other than skill reads the talent floors.
  auto& floors = type == EndlessType::skill ? _endlessCloisterList : _endlessCloisterTalentList;
  // Several rows can carry the same floor number for different jobs, so the number alone is not
  // enough; the first row whose sign includes the role's job is taken.
  for (auto row : floors.All<&Data::EndlessCloister::id>(floor))
    if (IsIncludeJobIndex(job, row->job_sign())) return row;
  Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no floor ", floor);
  return nullptr;
}
int32 DataManager::GetFloorCount(EndlessType type) {
  const int32 job = JobIndex(Store()->RoleJobId());
  auto& rows = type == EndlessType::skill ? _endlessCloisterList() : _endlessCloisterTalentList();
  // Uses the same job test as GetFloorInfo, so floors of other jobs do not raise the count.
  return static_cast<int32>(
      std::count_if(rows.begin(), rows.end(), [&](auto row) { return IsIncludeJobIndex(job, row->job_sign()); }));
}
// Call it once for a loaded table: it appends to the list without emptying it first. Rows of all
// jobs are taken, without the job test used for the floor count.
void DataManager::CalcMesteryRoomCount() {
  for (auto row : _endlessCloisterList())
    if (row->has_mystery_room()) mysteryRoomList.push_back(row->id());
  mesteryRoomCount = static_cast<int32>(mysteryRoomList.size());
}
bool DataManager::IsFloorHasMesteryRoom(int32 floor) {
  // Only skill floors are asked. A floor that does not exist for the job is logged by GetFloorInfo
  // and counts as having no room.
  auto row = GetFloorInfo(floor, EndlessType::skill);
  return row && row->has_mystery_room();
}
bool DataManager::IsCurrentFloorHasMesteryRoom() {
  auto store = Store();
  // The flag decides which floor is the current one: the selected one when it is set, otherwise
  // the floor number kept in the store for the skill cloister.
  return IsFloorHasMesteryRoom(store->EcPassedFloorAvailable ? EndlessCloisterFloor::curSelectedFloorNo
                                                             : store->GetHEndlessCloisterFloor(EndlessType::skill));
}

// ---- Greed border

Ptr<Data::GreedMonsterScore> DataManager::GetGreedMonsterScoreByMonsterId(int32 monsterId) {
  return _greedMonsterScore.First<&Data::GreedMonsterScore::monster_id>(monsterId);
}
int32 DataManager::GetGreedScoreByMonsterId(int32 monsterId) {
  auto row = GetGreedMonsterScoreByMonsterId(monsterId);
  // A monster without a row still scores 1.
  return row ? row->score() : 1;
}
Ptr<Data::GreedBorderAward> DataManager::GetGreedBorderAwardByLevelId(int32 levelId) {
  return _greedBorderAward.First<&Data::GreedBorderAward::instance_id>(levelId);
}
int32 DataManager::GetGreedBorderInst() {
  // Serves both as the id of the activity rows and as the instance returned when no row fits the
  // role's level.
  constexpr int32 kGreedBorder = 4000;
  // The role's base info is read without a check, so it has to be loaded before.
  const int32 level = Store()->RoleBaseInfo->level();
  int32 instance = kGreedBorder;
  for (auto row : _levelActivityList.All<&Data::LevelActivity::id>(kGreedBorder))
    if (row->enter_level() <= level) instance = row->instance_id();
  return instance;
}

// ---- Camps

Ptr<Data::CampInfo> DataManager::GetCampInfoByCamp(int32 camp) {
  return _campInfoList.First<&Data::CampInfo::camp_id>(camp);
}
const Rows<Data::CampInfo>& DataManager::GetBaseCampInfoList() { return _campInfoList(); }
std::string DataManager::GetCampNameByCamp(int32 camp) {
  auto row = GetCampInfoByCamp(camp);
  // An unknown camp still gets a name, through a key of its own in the language table.
  return GetLanguageText(row ? row->camp_name() : "CampNameNone");
}
Ptr<Data::CampAddtion> DataManager::GetCampAddtionBycampid(int32 camp) {
  return _campAddtionList.First<&Data::CampAddtion::camp_id>(camp);
}
Ptr<Data::CampLevel> DataManager::GetCampLevelByCamp(int32 camp, int32 level) {
  return _campLevelList.First<&Data::CampLevel::campid, &Data::CampLevel::grouplevel>(camp, level);
}
const Rows<Data::CampLevel>& DataManager::GetCampLevelList() { return _campLevelList(); }

// ---- World boss and its ships

Ptr<Data::WorldbossActivity> DataManager::GetWorldBossActivityByID(int32 id) {
  return _worldbossActivityList.First<&Data::WorldbossActivity::id>(id);
}
Ptr<Data::WorldbossProperty> DataManager::GetWorldBossPropertyByLevel(int32 monsterLevel) {
  return _worldbossPropertyList.First<&Data::WorldbossProperty::monster_level>(monsterLevel);
}
Ptr<Data::ShipDamageStreng> DataManager::GetWorldBossShipDamageStrengByLevel(int32 level) {
  // The level is the id of the row in this table.
  return _worldbossShipDamageStrengList.First<&Data::ShipDamageStreng::id>(level);
}
int32 DataManager::GetWorldBossShipDamageStrengMaxLV() {
  int32 highest = 0;
  // Goes through all rows, so the table need not be sorted. An empty table gives 0.
  for (auto row : _worldbossShipDamageStrengList()) highest = std::max(highest, row->id());
  return highest;
}
Ptr<Data::PlayerShip> DataManager::GetPlayerShip(int32 id, int32 level) {
  // The id alone does not choose a row; the level belongs to the key, as it does for the ship's
  // weapons.
  return _playerShipList.First<&Data::PlayerShip::id, &Data::PlayerShip::level>(id, level);
}
Ptr<Data::ShipWeapon> DataManager::GetShipWeapon(int32 id, int32 level) {
  return _shipWeaponList.First<&Data::ShipWeapon::id, &Data::ShipWeapon::level>(id, level);
}

// ---- Other modes

Ptr<Data::Abyss> DataManager::GetAbyssBydifficlut(int32 difficulty) {
  for (auto row : _AbyssDatas()) {
    auto [easiest, hardest] = DifficlutMinMax(*row);
    // Both ends belong to the range: with rows for 1 to 3 and 4 to 6, difficulty 4 finds the
    // second. Where ranges overlap, the earlier row wins.
    if (easiest <= difficulty && difficulty <= hardest) return row;
  }
  return nullptr;
}
Ptr<Data::AbyssMonsterGroup> DataManager::GetAbyssMonsterGroupByid(int32 id) {
  return _AbyssMonsterGroupDatas.First<&Data::AbyssMonsterGroup::id>(id);
}
Ptr<Data::DefBoss> DataManager::GetDefBossInfoByLevelId(int32 levelId) {
  return _defBossList.First<&Data::DefBoss::level_id>(levelId);
}
Ptr<Data::Chaos> DataManager::GetChaosByID(int32 id) { return _chaosList.First<&Data::Chaos::id>(id); }
Rows<Data::TombbellController> DataManager::GetTombbellController(int32 instanceId, int32 difficulty) {
  using Row = Data::TombbellController;
  // Returns all rows of the instance and difficulty; the overload below narrows them to one by the
  // prefab's name.
  return _tombbellController.All<&Row::instance_id, &Row::diffcult>(instanceId, difficulty);
}
Ptr<Data::TombbellController> DataManager::GetTombbellController(int32 instanceId, int32 difficulty,
                                                                 const std::string& prefabName) {
  using Row = Data::TombbellController;
  return _tombbellController.First<&Row::instance_id, &Row::diffcult, &Row::prefab_name>(instanceId, difficulty,
                                                                                         prefabName);
}
std::string DataManager::GetInstanceGlobalValue(InstanceRankGlobalType type, const std::string& otherwise) {
  auto row = _dicInstanceRankGlobalData.First<&Data::RankGlobal::id>(static_cast<int32>(type));
  // The fallback is used only when the row is missing; a value that is present is returned
  // unchanged.
  return row ? row->value() : otherwise;
}
int32 DataManager::GetLOLTime() {
  // The row is addressed by its number rather than by a GlobalType; without it the result is 0.
  auto row = _dicGlobalData.First<&Data::Global::id>(50);
  return row ? Ex::ParseInt(row->value()) : 0;
}
