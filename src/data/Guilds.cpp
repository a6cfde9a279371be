/*
 * Reads the guild tables for levels, library costs, icons and produced items. Lookups by key give
 * null when no row fits. The two searches by threshold walk their table in its own order and stop
 * at the first row that is high enough, so they count on rows sorted upwards. The opening levels
 * fall back on the highest guild level when no row unlocks the feature.
 */
#include "data/DataManager.h"
#include "data/data_guild.pb.h"
#include "data/data_guild_icon.pb.h"
#include "data/data_guild_item_produced.pb.h"
#include "data/data_guild_library.pb.h"

const Rows<Data::GuildJoss>& DataManager::GetGuildJoss() { return _guildJossList(); }
const Rows<Data::GuildLibrary>& DataManager::GetGuildLibrary() { return _guildLibraryList(); }
Ptr<Data::GuildLibrary> DataManager::GetGuildLibraryOfLevel(int32 level) {
  return _guildLibraryList.First<&Data::GuildLibrary::guild_level>(level);
}
bool DataManager::GetGuildLibraryCostByLevel(int32 skillLevel, int32& contribution, int32& gold) {
  // With rows for skill levels 10 and 20, a request for 12 takes the cost of 20. Past the last row
  // the result is false and both outputs keep what the caller had in them.
  for (auto row : _guildLibraryList())
    if (row->library_skill_level() >= skillLevel) {
      contribution = row->contribution_use();
      gold = row->gold_use();
      return true;
    }
  return false;
}

Ptr<Data::Guild> DataManager::GetGuildDataByLevel(int32 level) {
  return _guild.First<&Data::Guild::guild_level>(level);
}
int32 DataManager::GetGuildMaxLevel() {
  int32 highest = 0;
  for (auto row : _guild()) highest = std::max(highest, row->guild_level());
  return highest;
}
int32 DataManager::GetGuildLibraryOpenLevel() {
  auto row = _guild.First<&Data::Guild::guild_library>(true);
  return row ? row->guild_level() : GetGuildMaxLevel();
}
int32 DataManager::GetGuildDanceOpenLevel() {
  auto row = _guild.First<&Data::Guild::guild_drunkery>(true);
  return row ? row->guild_level() : GetGuildMaxLevel();
}

Rows<Data::GuildIcon> DataManager::GetGuildIconListByCampId(int32 campId) {
  return _guildIconList.All<&Data::GuildIcon::camp_id>(campId);
}
Ptr<Data::GuildIcon> DataManager::GetGuildIconById(int32 iconId) {
  return _guildIconList.First<&Data::GuildIcon::id>(iconId);
}
Ptr<Data::GuildItemProduced> DataManager::GetGuildItemProducedByLevel(int32 level) {
  const Rows<Data::GuildItemProduced>& rows = _guildItemProducedList();
  for (auto row : rows)
    if (row->level_threshold() >= level) return row;
  // A level above the last threshold still gets the last row, so null means an empty table.
  return rows.empty() ? nullptr : rows.back();
}
