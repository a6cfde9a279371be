/*
 * Answers lookups in the tables for sounds, effects, treasure, level buildings, guild news and
 * debug buttons. Sound rows have a load step of their own: they are trimmed and indexed by id in
 * _soundDatas on first use, and both GetSound overloads end at that index. UI and world map
 * lookups first find a row in their own table and then follow its sound id. Other single-row
 * getters ask their table directly, and those that return a plain value use -1 or an empty string
 * when no row fits.
 */
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_effectCfg.pb.h"
#include "data/data_gm_button.pb.h"
#include "data/data_guild_dynamic.pb.h"
#include "data/data_level_building.pb.h"
#include "data/data_mosterSoundCfg.pb.h"
#include "data/data_sceneSoundCfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "data/data_treasure.pb.h"
#include "data/data_treasure_up_down.pb.h"
#include "data/data_uiSoundCfg.pb.h"
#include "data/data_worldmapSoundCfg.pb.h"
#include "net/NetDataMgr.h"

// ---- Sounds

void DataManager::loadSoundData() {
  // The flag is set before the loop, so the rows are trimmed and indexed in one pass, however many
  // getters call this.
  if (std::exchange(isSoundDataLoad, true)) return;
  for (auto row : soundLoad()) {
    // Text behind the first closing brace is cut off in the row itself, so "{abc}xyz" becomes
    // "{abc}" (end is 4, new size 5). A name with no brace, or with one at position 0, stays as it
    // is.
    const size_t end = row->audio_event().find('}');
    if (end != std::string::npos && end > 0) row->mutable_audio_event()->resize(end + 1);
    if (!_soundDatas.Add(row->id(), row)) Console::Error("Two sounds share the id " + std::to_string(row->id()));
  }
}
const Map<int32, Ptr<Data::SoundCfg>>& DataManager::soundDatas() {
  loadSoundData();
  return _soundDatas;
}

Ptr<Data::SoundCfg> DataManager::GetSound(const std::string& name) {
  Ptr<Data::SoundCfg> found;
  // Compares row pointers, not ids: if two rows share id 7, the second is not the one stored under
  // 7 and is passed over. The lambda returns true while nothing has been accepted, so a later row
  // of the same name can still be taken.
  auto take = [&](Ptr<Data::SoundCfg> row) {
    if (GetSound(row->id()) == row) found = row;  // not one whose id was taken
    return !found;
  };
  soundLoad.Find<&Data::SoundCfg::name>(take, name);
  return found;
}
Ptr<Data::SoundCfg> DataManager::GetSound(int32 id) { return soundDatas().Or(id); }
// Two lookups in a row, from UI id to sound_id to sound, so null can mean that either of them
// failed.
Ptr<Data::SoundCfg> DataManager::GetUISound(int32 uiId) {
  auto row = _uiSoundDatas.First<&Data::UiSoundCfg::id>(uiId);
  return row ? GetSound(row->sound_id()) : nullptr;
}
Ptr<Data::SceneSoundCfg> DataManager::GetSceneSoundByInstanceId(int32 id) {
  return _sceneSoundDatas.First<&Data::SceneSoundCfg::id>(id);
}
Ptr<Data::SceneSoundCfg> DataManager::GetSceneSoundBySceneId(int32 id) {
  return _sceneSoundDatas.First<&Data::SceneSoundCfg::scene_id>(id);
}
Ptr<Data::WorldmapSoundCfg> DataManager::GetWorldmapSoundByWorldChapterId(int32 worldId, int32 chapterId) {
  return _worldmapSoundDatas.First<&Data::WorldmapSoundCfg::world_id, &Data::WorldmapSoundCfg::chapter_id>(worldId,
                                                                                                           chapterId);
}
// Gives the event text, not the row. A missing map row, a difficulty out of range and a missing
// sound all end in the same empty string.
std::string DataManager::GetWorldmapSoundByWorldChapterDiff(int32 worldId, int32 chapterId, int32 difficulty) {
  auto row = GetWorldmapSoundByWorldChapterId(worldId, chapterId);
  if (!row) return "";
  // Zero stands for the world the map shows now. It has to be replaced before the range check,
  // which then covers the stored value too; 2, for instance, picks sound2_id.
  if (difficulty == 0) difficulty = Store()->MapWorld();
  if (difficulty < 1 || difficulty > 3) return "";
  auto sound = GetSound(difficulty == 1 ? row->sound1_id() : difficulty == 2 ? row->sound2_id() : row->sound3_id());
  return sound ? sound->audio_event() : "";
}
Ptr<Data::MosterSoundCfg> DataManager::GetMosterSoundById(int32 id) {
  return _mosterSoundDatas.First<&Data::MosterSoundCfg::id>(id);
}

// ---- Effects

Ptr<Data::EffectCfg> DataManager::GetEffect(const std::string& name) {
  return _effectDatas.First<&Data::EffectCfg::name>(name);
}
Ptr<Data::EffectCfg> DataManager::GetEffect(int32 id) { return _effectDatas.First<&Data::EffectCfg::id>(id); }

// ---- Treasure

const Rows<Data::Treasure>& DataManager::GetWealthTreasureDatas() { return _treasureList(); }
Ptr<Data::Treasure> DataManager::GetWealthTreasureById(int32 id) {
  return _treasureList.First<&Data::Treasure::id>(id);
}
const Rows<Data::Coin>& DataManager::GetWealthCoinDatas() { return _coinList(); }
Ptr<Data::TreasureUpDown> DataManager::GetTreasureUpDown(TreasureUpDownType type) {
  return _treasureUpDown.First<&Data::TreasureUpDown::games>(type);
}
int32 DataManager::GetTreasureUpDownNum(TreasureUpDownType type) {
  auto row = GetTreasureUpDown(type);
  return row ? row->treasure_up_down() : -1;
}
int32 DataManager::GetTreasureChange(TreasureUpDownType type, int32 difference) {
  auto row = GetTreasureUpDown(type);
  // treasure_up_down is the divisor below, so a zero there is answered like a missing row, before
  // any division.
  if (!row || row->treasure_up_down() == 0) return -1;
  return ToInt(std::min(
      static_cast<float>(difference + row->treasure_base()) / static_cast<float>(row->treasure_up_down()), -1.0f));
}

// ---- Buildings, guild news, debug buttons

const Rows<Data::LevelBuilding>& DataManager::GetLevelBuildingList() { return _LevelBuilding(); }
// Walks the table, not the wanted types, so the result keeps table order and a type named twice
// doesn't double its buildings. An empty list of types gives an empty result.
Rows<Data::LevelBuilding> DataManager::GetLevelBuildingListByType(const std::vector<LevelBuildingType>& types) {
  Rows<Data::LevelBuilding> buildings;
  for (auto row : _LevelBuilding())
    if (Has(types, static_cast<LevelBuildingType>(row->type()))) buildings.push_back(row);
  return buildings;
}
Ptr<Data::LevelBuilding> DataManager::GetLevelBuildingById(int32 id) {
  return _LevelBuilding.First<&Data::LevelBuilding::id>(id);
}
Ptr<Data::GuildDynamic> DataManager::GetDynamicDataByType(int32 type) {
  return _guildDynamicList.First<&Data::GuildDynamic::dynamic_type>(type);
}
const Rows<Data::GmButton>& DataManager::GetGMButtons() { return _gmButton(); }
std::string DataManager::GetGMButtonSets(int32 id) {
  auto row = _gmButton.First<&Data::GmButton::id>(id);
  return row ? row->sets() : "";
}
