#include "data/DropRecords.h"

#include "data/DataManager.h"

DataMgr::DropItem::DropItem(int32 id, int32 count)
    : DropItem(id, count, static_cast<bool>(DataManager::Instance()->GetEquipInfo(id))) {}
