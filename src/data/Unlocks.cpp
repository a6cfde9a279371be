/*
 * Decides whether a game function is open to the player, from the rows of _functoinOpen, the
 * role's level and the instances and quests done. IsFunctionOpen with tips does the work and also
 * says what is lacking; the equipment places and one of the job checks end there too.
 * RefreshFunctionOpen keeps a snapshot in unlockFuntions that ages as the player gets on, while
 * the map by role level depends on the table alone and is built once. The VIP levels and version
 * rows are plain lookups beside this.
 */
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/EquipPlaces.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_quest.pb.h"
#include "data/data_role_vip.pb.h"
#include "data/data_version_switch.pb.h"
#include "data/rows/Levels.h"
#include "net/NetDataMgr.h"

Ptr<Data::FunctionOpen> DataManager::GetFunctionOpen(int32 id) {
  return _functoinOpen.First<&Data::FunctionOpen::function_id>(id);
}
Ptr<Data::FunctionOpen> DataManager::GetFunctionOpen(FunctionType function) {
  return GetFunctionOpen(static_cast<int32>(function));
}

// ---- Whether a function is open

namespace {

// These are values of the table's type column, with kQuestsDone being 2. Other types, such as 0,
// ask for the role level only.
enum Condition { kInstancesPassed = 1, kQuestsDone };

// What still has to be done. An instance or quest without a row has no name to show, but counts.
struct Missing {
  bool any = false;
  std::vector<std::string> names;
};

Missing MissingInstances(const std::string& needed) {
  Missing missing;
  for (auto [id, difficulty] : InstancesToPass(needed)) {
    if (Store()->IsInstancePass(id, difficulty)) continue;
    missing.any = true;
    auto data = DataManager::Instance();
    if (auto row = data->GetInstByIdByDiff(id, difficulty)) missing.names.push_back(data->GetInstNameWithDiff(row));
  }
  return missing;
}

Missing MissingQuests(const std::string& needed) {
  Missing missing;
  for (auto& part : Split(needed, ',')) {
    const auto id = ParseNumber<int32>(part);
    // Parts that aren't numbers ask for nothing.
    if (!id) continue;
    const auto status = DataManager::Instance()->GetQuestStatus(*id, Store()->RoleJobId());
    // A quest whose status is Unknown doesn't count as missing, so it can't keep a function
    // closed.
    if (status == QuestStatus::Unknown || status == QuestStatus::HaveCompleted) continue;
    missing.any = true;
    if (auto row = DataManager::GetTaskById(*id)) missing.names.push_back(DataManager::GetLanguageText(row->name()));
  }
  return missing;
}

std::string TipsOf(std::vector<std::string> names, const std::string& key) {
  if (names.empty()) return "";
  // Only the first name goes into the text of the key, and the closing bracket and "[-]" come
  // after the last: A and B give the key's text with A, the separator, B, then "】[-]". The
  // separator is looked up as a key so that a language can have its own.
  names[0] = DataManager::GetLanguageText(key, {names[0]});
  return Join(names, DataManager::GetLanguageText("、")) + "】[-]";
}

}  // namespace

// Without a row the function is closed, with front_show 0 it is open whatever else the row asks,
// and a negative role level closes it for good. The closed cases among these leave the tips empty,
// so empty tips don't mean open. At level 12 with level 20 and one named instance needed, the tips
// hold both, joined by "，".
bool DataManager::IsFunctionOpen(FunctionType function, std::string& tips) {
  tips.clear();
  auto row = GetFunctionOpen(function);
  if (!row) return false;
  if (row->front_show() == 0) return true;
  if (row->role_level() < 0) return false;

  const bool isLevelReached = Store()->RoleBaseInfo->level() >= row->role_level();
  if (!isLevelReached) tips = GetLanguageText("UIDailyLevel_PreRoleLevel", {std::to_string(row->role_level())});

  Missing missing;
  if (row->type() == kInstancesPassed) missing = MissingInstances(row->type_param());
  if (row->type() == kQuestsDone) missing = MissingQuests(row->type_param());
  if (!isLevelReached && !missing.names.empty()) tips += "，";
  tips += TipsOf(missing.names, row->type() == kInstancesPassed ? "function_openTips" : "function_openTipsMission");
  // Asks `any`, not the names, so that something missing without a name still keeps the function
  // closed.
  return isLevelReached && !missing.any;
}
bool DataManager::IsFunctionOpen(FunctionType function) {
  std::string tips;
  return IsFunctionOpen(function, tips);
}
bool DataManager::IsFunctionOpen(int32 function) { return IsFunctionOpen(static_cast<FunctionType>(function)); }

int32 DataManager::GetFunctionShow(FunctionType function) {
  auto row = GetFunctionOpen(function);
  return row ? row->front_show() : 0;
}
// A negative front_show hides the function until it is open. Without a row front_show counts as 0,
// so the function is shown although it isn't open.
bool DataManager::IsFunctionShow(FunctionType function) {
  return GetFunctionShow(function) >= 0 || IsFunctionOpen(function);
}

// Collects the functions that are still closed and wait for instances. It has to run again after
// progress, or opened ones stay in the map.
void DataManager::RefreshFunctionOpen() {
  unlockFuntions.clear();
  for (auto row : _functoinOpen())
    if (row->type() == kInstancesPassed && !IsFunctionOpen(row->function_id()))
      unlockFuntions[row->function_id()] = row;
}
const Map<int32, Ptr<Data::FunctionOpen>>& DataManager::RoleLevelUnlockFuntions() {
  if (!roleLevelUnlockFuntions_) {
    Map<int32, Ptr<Data::FunctionOpen>> functions;
    for (auto row : _functoinOpen())
      if (row->type() == 0 && row->role_level() >= 0) functions[row->function_id()] = row;
    roleLevelUnlockFuntions_ = std::move(functions);
  }
  return *roleLevelUnlockFuntions_;
}
Rows<Data::FunctionOpen> DataManager::GetUnlockFunctionsByRoleLevel(const std::vector<int32>& roleLevels) {
  Rows<Data::FunctionOpen> functions;
  // Levels must match exactly, so whoever rises from 9 to 12 has to pass 10, 11 and 12.
  for (auto& [id, row] : RoleLevelUnlockFuntions())
    if (Has(roleLevels, row->role_level())) functions.push_back(row);
  return functions;
}

// ---- The function that something belongs to

namespace {

FunctionType JobFunction(int32 roleId, int32 jobId) {
  const auto role = static_cast<RoleTypeIdEnum>(roleId);
  if (role == RoleTypeIdEnum::ID_1006 && jobId == 1) return FunctionType::YLN_Job1Open;
  if (role == RoleTypeIdEnum::ID_1006 && jobId == 2) return FunctionType::YLN_Job2Open;
  return role == RoleTypeIdEnum::Id_1003 && jobId == 2 ? FunctionType::Job2Open : FunctionType::Job1Open;
}

}  // namespace

// Tells whether the job exists in the game at all, without looking at the player: a job needing
// level 50 is open here even for a role of level 10, while the overload with tips says no. A level
// of 100 or more marks a job as not available.
bool DataManager::IsOpenJob(int32 roleId, int32 jobId) {
  constexpr int32 kNever = 100;
  if (jobId == 0) return true;
  auto row = GetFunctionOpen(JobFunction(roleId, jobId));
  return row && row->role_level() < kNever;
}
bool DataManager::IsOpenJob(int32 roleId, int32 jobId, std::string& tips) {
  tips.clear();
  return jobId == 0 || IsFunctionOpen(JobFunction(roleId, jobId), tips);
}
bool DataManager::EquipPosWear_posUnlock(RoleEquipType type) { return IsFunctionOpen(OpensPlace(type)); }
int32 DataManager::ConvertRaidTypeToFuncType(AdventureRaidType raidType) {
  switch (raidType) {
    case AdventureRaidType::TTOB: return 15;
    case AdventureRaidType::LOL: return 6;
    case AdventureRaidType::TOSA: return 7;
    case AdventureRaidType::EC: return 16;
    case AdventureRaidType::PVP: return 5;
    case AdventureRaidType::SZTZ: return 17;
    case AdventureRaidType::HDBJ: return 18;
    default: return 0;
  }
}

// ---- VIP levels from which conveniences are there

namespace {
int32 LevelOf(Ptr<Data::RoleVip> row) { return row ? row->vip_level() : 0; }
}  // namespace

// Takes the first row that has the convenience, so the rows have to be in ascending order of VIP
// level. If no row has it the result is 0, the same as for VIP level 0. The getters below work
// alike.
int32 DataManager::GetInstanceMultiSweepOpenLv() {
  return LevelOf(_vipList.First<&Data::RoleVip::instance_multi_sweep>(true));
}
int32 DataManager::GetAutoStrengEquipOpenLv() {
  return LevelOf(_vipList.First<&Data::RoleVip::auto_streng_equip>(true));
}
int32 DataManager::GetOneStarSweepOpenLv() {
  return LevelOf(_vipList.First<&Data::RoleVip::instance_sweep_cond_one_star>(true));
}
int32 DataManager::GetHeroInstanceResetOpenLv() {
  return LevelOf(_vipList.First<&Data::RoleVip::hero_instance_can_reset>(true));
}
int32 DataManager::GetHeroInstanceSweepOpenLv() {
  return LevelOf(_vipList.First<&Data::RoleVip::hero_instance_can_sweep>(true));
}
int32 DataManager::GetResetWashOpenLv() { return LevelOf(_vipList.First<&Data::RoleVip::wash_reset_can>(true)); }
int32 DataManager::GetMultiRefineOpenLv() { return LevelOf(_vipList.First<&Data::RoleVip::multi_refine>(true)); }

// ---- Versions

const Rows<Data::VersionSwitch>& DataManager::GetAllVersionSwitch() { return _versionSwitchList(); }
Ptr<Data::VersionSwitch> DataManager::GetVersionSwitchById(int32 id) {
  const Rows<Data::VersionSwitch>& rows = _versionSwitchList();
  // An unknown id gets the first row; only an empty table gives null.
  if (auto row = _versionSwitchList.First<&Data::VersionSwitch::id>(id)) return row;
  return rows.empty() ? nullptr : rows[0];
}
