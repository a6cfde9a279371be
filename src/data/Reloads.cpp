/*
 * Swaps tables for others of the same shape while the program runs: by difficulty, for a test
 * scene or by job. Each swap goes through Reload, which points a table at a new path and loads it.
 * Data derived from a table has to be renewed after it, as is done for skill damage and for the
 * quests in mTaskDic.
 */
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_difficulty_mode.pb.h"
#include "data/data_quest.pb.h"
#include "engine/scene/Routine.h"

namespace {

void Reload(Table& table, const std::string& path) {
  table.Replace(path);
  Guard("a table that is replaced", [&] { table.LoadDatas(); });  // it has said why; the others go on
}

}  // namespace

// ---- By difficulty: the harder modes share tables of their own

void DataManager::SetDataDifficultyMode(int32 mode) {
  // Loading nine tables is costly, so an unchanged mode returns at once.
  if (mode == dataDifficultyMode) return;
  dataDifficultyMode = mode;
  loadDataByDifficultyMode(mode);
}
void DataManager::loadDataByDifficultyMode(int32 mode) {
  // Modes other than 0 share one suffix, so mode 2 reads the same "_hard" tables as mode 1.
  const std::string suffix = mode == 0 ? "" : "_hard";
  Reload(_monsterPropertyDatas, "/data/excel/monster_property" + suffix);
  Reload(_monsterValueDatas, "/data/excel/monster_value" + suffix);
  Reload(_roleResourceDatas, "/data/excel/role_resource" + suffix);
  Reload(_attributeScoreList, "/data/excel/attribute_score" + suffix);
  Reload(_storyLevelList, "/data/excel/instance" + suffix);
  Reload(_endlessCloisterList, "/data/excel/endless_cloister" + suffix);
  Reload(_npcStoreList, "/data/excel/npc_store" + suffix);
  Reload(_warriorTrialList, "/data/excel/warrior_trial" + suffix);
  loadSkillHurtData("/data/excel/skill_hurt" + suffix);
}
void DataManager::loadSkillHurtData(const std::string& path) {
  Reload(skillHurtLoad, path);
  // Both containers hold what was made from the old table, so they are emptied before the overload
  // without a path runs.
  _skillHurtDatasRun.clear();
  _skillHurtDatas.clear();
  loadSkillHurtData();
}
Ptr<Data::DifficultyMode> DataManager::GetDifficultyModebyId(int32 id) {
  return _difficultyModeList.First<&Data::DifficultyMode::id>(id);
}

// ---- Monsters of a test scene, one table a frame

Routine DataManager::loadDataByMonsterSpecil() {
  // The ordinary data has to be there first, or its loading could replace the special tables
  // again.
  AWAIT(InitData());
  Reload(_monsterPropertyDatas, "/data/excel/monster_property_special");
  AWAIT(NextFrame());
  Reload(_roleResourceDatas, "/data/excel/role_resource_special");
  AWAIT(NextFrame());
  loadSkillHurtData("/data/excel/skill_hurt_special");
}

// ---- By job

namespace {

// After the name of a job's table; absent without a job.
std::optional<std::string> SuffixOf(RoleTypeIdEnum job) {
  if (job == RoleTypeIdEnum::Null) {
    Console::Error("No tables can be loaded without a job");
    return std::nullopt;
  }
  const bool hasOwn = job > RoleTypeIdEnum::Id_1001 && job <= RoleTypeIdEnum::Id_1004;
  return hasOwn ? "_" + std::to_string(static_cast<int32>(job)) : "";
}

}  // namespace

void DataManager::OnChangeJob(RoleTypeIdEnum /*job*/) {
  checkLoadGuideData(RoleTypeIdEnum::Id_1003);
  checkLoadTaskData(RoleTypeIdEnum::Id_1003);
}
void DataManager::checkLoadGuideData(RoleTypeIdEnum job) {
  if (auto suffix = SuffixOf(job)) Reload(_guides, "/data/excel/guide" + *suffix);
}
void DataManager::checkLoadTaskData(RoleTypeIdEnum job) {
  const auto suffix = SuffixOf(job);
  if (!suffix) return;
  Reload(_taskList, "/data/excel/quest" + *suffix);
  // Quests with a known id are replaced and the others stay, so mTaskDic can hold quests that are
  // no longer in _taskList.
  for (auto row : _taskList()) mTaskDic[row->id()] = row;
}
