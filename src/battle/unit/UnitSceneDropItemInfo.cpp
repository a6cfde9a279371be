/*
 * Finds the table row behind something on the ground and answers its name, quality and colour from
 * that row. init has to run before the getters, and isEquip before init, since it picks the table.
 * The getters look at the equipment row first, then the item row, then fall back to a default.
 */
#include "battle/unit/UnitSceneDropItemInfo.h"

#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Items.h"
#include "engine/scene/Maths.h"
#include "net/NetDataMgr.h"

void UnitSceneDropItemInfo::init(int32 uid) {
  UnitBaseInfo::init(uid);
  unitType = UnitType::SceneItem;
  camp = UnitCamp::ENERMY;
  SafeTime = 1;
  // A missing row is only logged: the member stays null and no role resource is set up.
  auto take = [&](auto row, const char* missing) {
    if (row)
      InitRoleResource(row->role_res_id());
    else
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, missing, uid);
  };
  auto data = DataManager::Instance();
  auto net = Store();
  if (isEquip)
    take(itemEquip_ = data->GetEquipInfo(uid, net->RoleJobId(), net->DifficultyMode()),
         "There is no equipment with the id ");
  else
    take(item_ = data->GetItemInfo(uid), "There is no item with the id ");
}

std::string UnitSceneDropItemInfo::ItemName() const {
  if (itemEquip_) return GetUIText(itemEquip_->name());
  return item_ ? FullName(*item_) : "No Name";
}

ItemOREquipQuality UnitSceneDropItemInfo::ItemQuality() const {
  if (itemEquip_) return static_cast<ItemOREquipQuality>(itemEquip_->quality());
  return item_ ? static_cast<ItemOREquipQuality>(item_->quality()) : ItemOREquipQuality::ItemOREquipQuality_White;
}

Color UnitSceneDropItemInfo::ItemColor() const {
  // Tests the rows itself, because ItemQuality answers White for a missing row too.
  return itemEquip_ || item_ ? DataManager::Instance()->GetColorByItemQuality(ItemQuality()) : Color::white;
}
