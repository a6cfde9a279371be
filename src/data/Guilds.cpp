#include "data/DataManager.h"

const Rows<Data::GuildJoss>& DataManager::GetGuildJoss() { NOT_BUILT; }
const Rows<Data::GuildLibrary>& DataManager::GetGuildLibrary() { NOT_BUILT; }
Ptr<Data::GuildLibrary> DataManager::GetGuildLibraryOfLevel(int32 level) { NOT_BUILT; }
bool DataManager::GetGuildLibraryCostByLevel(int32 skillLevel, int32& contribution, int32& gold) { NOT_BUILT; }
Ptr<Data::Guild> DataManager::GetGuildDataByLevel(int32 level) { NOT_BUILT; }
int32 DataManager::GetGuildMaxLevel() { NOT_BUILT; }
int32 DataManager::GetGuildLibraryOpenLevel() { NOT_BUILT; }
int32 DataManager::GetGuildDanceOpenLevel() { NOT_BUILT; }
Rows<Data::GuildIcon> DataManager::GetGuildIconListByCampId(int32 campId) { NOT_BUILT; }
Ptr<Data::GuildIcon> DataManager::GetGuildIconById(int32 iconId) { NOT_BUILT; }
Ptr<Data::GuildItemProduced> DataManager::GetGuildItemProducedByLevel(int32 level) { NOT_BUILT; }
