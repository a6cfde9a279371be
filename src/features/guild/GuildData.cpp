#include "features/guild/GuildData.h"

#include "data/DataManager.h"
#include "data/data_role_resource.pb.h"

std::string GuildData::GetGuildAltarModelByCampId(int32 camp) {
  static const Map<int32, int32> models = {{0, 21030}, {1, 21000}, {2, 21010}, {3, 21020}};
  auto row = models.contains(camp) ? DataManager::Instance()->GetRoleResource(models.at(camp), 0) : nullptr;
  return row ? row->prefab() : "";
}
