#include <algorithm>

#include "battle/entries/EntryMgr.h"
#include "data/data_soulcore.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/RedPointManager.h"

void NetDataMgr::SetSoulCoresCost(bool updateLevel) {
  SoulCoresCost = 0;
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = SoulCoreBagitems().Or(id); core && core->sData)
      SoulCoresCost += std::max(core->sData->cost() - EntryMgr()->soulNeedLess, 0);
  if (updateLevel) NOT_BUILT;
  auto marks = RedPointManager::Instance();
  marks->CheckEquipSoulCoreCanAdvanced();
  marks->CheckEquipSoulCoreCanUpgrade();
  marks->CheckEquipSoulCoreCanLvUp();
}
