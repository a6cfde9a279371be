/*
 * Finds the scenes of levels and gathers what their fights need: monsters, effects and sound
 * banks. LevelFoes is the root of the level-wide lists: it yields the foes, GetLevelMonsters turns
 * them into role resources, and from those come effects and banks. Rows that a link doesn't find
 * are left out, so a list may be shorter than the foes suggest. Whether Store says that a chaos
 * instance is on changes where the foes come from.
 */
#include "data/rows/Levels.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_foe.pb.h"
#include "data/data_loadingscene_tips.pb.h"
#include "data/data_maincity_match.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "data/rows/Roles.h"
#include "engine/scene/Random.h"
#include "net/NetDataMgr.h"

// ---- Scenes

Ptr<Data::SceneCfg> DataManager::GetLevelCfg(int32 id) { return _levelCfgDatas.First<&Data::SceneCfg::id>(id); }
// The same id can stand in several rows that differ in level; the look-up by id alone takes the
// first of them in the file.
Ptr<Data::SceneCfg> DataManager::GetLevelCfg(int32 id, int32 level) {
  return _levelCfgDatas.First<&Data::SceneCfg::id, &Data::SceneCfg::level>(id, level);
}
Ptr<Data::SceneCfg> DataManager::GetLevelCfgByInfoPath(const std::string& path) {
  // Either path may be the longer one: it is enough that one contains the other. The first such
  // row wins, so file order matters.
  for (auto row : _levelCfgDatas())
    if (row->scene_info().find(path) != std::string::npos || path.find(row->scene_info()) != std::string::npos)
      return row;
  return nullptr;
}
Rows<Data::SceneCfg> DataManager::GetLevelCfgBySceneName(const std::string& name) {
  Rows<Data::SceneCfg> scenes;
  // Part of a resource name is enough, so one name can bring several scenes.
  for (auto row : _levelCfgDatas())
    if (row->scene_res().find(name) != std::string::npos) scenes.push_back(row);
  if (scenes.empty()) Console::Error("No scene has the name " + name);
  return scenes;
}
int32 DataManager::GetMaincitySceneCfgIdByInstance(int32 instanceId) {
  auto row = _maincityMatchDatas.First<&Data::MaincityMatch::instance_id>(instanceId);
  // An instance without a row of its own gets the scene 1000.
  return row ? row->cfg_id() : 1000;
}

Ptr<Data::LoadingsceneTips> DataManager::GetLoadingSceneDataByID(int32 levelId) {
  auto tips = _loadingsceneCfgDatas.All<&Data::LoadingsceneTips::id>(levelId);
  // Several rows may share a level's id, and each call draws one of them. This relies on Range
  // leaving out its upper end: with 3 tips the index is 0, 1 or 2.
  return tips.empty() ? nullptr : tips[static_cast<size_t>(Random::Range(0, static_cast<int32>(tips.size())))];
}

// ---- What a level's fights need

Rows<Data::Foe> DataManager::LevelFoes(int32 id, int32 level) {
  // In a chaos instance the scene's id plays no part: all foes come from the one battle in Store.
  if (Store()->IsChaosInstance) return GetBattleFoeInfoList(Store()->ChaosBattleId, level);
  Rows<Data::Foe> foes;
  auto scene = GetLevelCfg(id);
  if (!scene) return foes;
  // The scene is found by id alone; the level only chooses among the foes of each battle. A foe in
  // two battles is listed twice.
  for (int32 battle : BattleIDArr(*scene))
    for (auto foe : GetBattleFoeInfoList(battle, level)) foes.push_back(foe);
  return foes;
}

// The numbers are those of role resources, not of monsters, and repeat when foes share a resource.
std::vector<int32> DataManager::GetLevelMonsters(int32 id, int32 level) {
  std::vector<int32> resources;
  for (auto foe : LevelFoes(id, level))
    if (auto monster = GetMonsterProperty(foe->roleid())) resources.push_back(monster->role_res_id());
  return resources;
}

std::vector<int32> DataManager::GetLevelMonstersAll(int32 id, int32 level) {
  if (Store()->IsChaosInstance) return GetLevelMonsters(id, level);
  std::vector<int32> monsters;
  // A foe with a sametimemount of 3 adds its roleid three times. Negative amounts are raised to 0
  // first, as the conversion to size_t would make them huge.
  for (auto foe : LevelFoes(id, level))
    monsters.insert(monsters.end(), static_cast<size_t>(std::max(foe->sametimemount(), 0)), foe->roleid());
  return monsters;
}

Map<int32, int32> DataManager::GetLevelAllMonsters(int32 id, int32 level) {
  Map<int32, int32> counts;
  // Rows of the same monster add up: a maxmount of 5 in one and 3 in another give 8.
  for (auto foe : LevelFoes(id, level)) counts[foe->roleid()] += foe->maxmount();
  return counts;
}

namespace {

// Keeps the order in which values first came. It searches the whole list each time, which suits
// short lists.
void AddOnce(std::vector<int32>& set, int32 value) {
  if (!Has(set, value)) set.push_back(value);
}

}  // namespace

std::vector<int32> DataManager::GetLevelEffects(int32 id, int32 level) {
  std::vector<int32> effects;
  // Foes with the same resource come by again here; AddOnce keeps their effects single.
  for (int32 resource : GetLevelMonsters(id, level))
    if (auto row = GetRoleResource(resource, -1))
      for (int32 effect : EffectIdArr(*row)) AddOnce(effects, effect);
  return effects;
}

std::vector<int32> DataManager::GetLevelOtherEffects(int32 id) {
  std::vector<int32> effects;
  auto scene = GetLevelCfg(id);
  if (!scene) return effects;
  // "12,,15,12" gives 12 and 15: empty parts are passed over before parsing, and repeats are
  // dropped.
  for (auto& part : Split(scene->other_effect_ids(), ','))
    if (!part.empty()) AddOnce(effects, Ex::ParseInt(part));
  return effects;
}

std::vector<std::string> DataManager::GetLevelSoundBankInfo(int32 id, int32 level) {
  std::vector<std::string> banks;
  for (int32 resource : GetLevelMonsters(id, level)) {
    auto row = GetRoleResource(resource, -1);
    if (!row) continue;
    for (int32 soundId : SoundIdArr(*row)) {
      // A 0 is skipped without a look-up, and a sound that isn't found is skipped silently. Banks
      // may repeat in the result.
      auto sound = soundId ? GetSound(soundId) : nullptr;
      if (sound) banks.push_back(sound->audio_bank());
    }
  }
  return banks;
}

std::vector<std::string> DataManager::GetMonsterSoundBankInfo(int32 monsterId) {
  std::vector<std::string> banks;
  auto monster = GetMonsterProperty(monsterId);
  auto row = monster ? GetRoleResource(monster->role_res_id(), -1) : nullptr;
  if (!row) return banks;
  // Unlike the list for a whole level, this one logs a sound that isn't found, and still collects
  // the others.
  for (int32 soundId : SoundIdArr(*row)) {
    if (auto sound = GetSound(soundId))
      banks.push_back(sound->audio_bank());
    else
      Logger::Error(LoggerChannel::APP_INIT_CHANNEL,
                    "A monster names a sound that doesn't exist: " + std::to_string(soundId));
  }
  return banks;
}
