#include "features/handbook/HandbookDataMgr.h"

#include "app/AppGlobal.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"

static std::vector<std::string> Material() {  // item, count
  return Split(DataManager::Instance()->GetGlobalValue(GlobalType::HandbookMaterialCost, ""), ',');
}
int32 HandbookDataMgr::HandbookBagCount() const {
  return AppGlobal::NetData()->GetRoleBagItemNumByDataId(Ex::ParseInt(Material().front()));
}
int32 HandbookDataMgr::HandbookCostCount() const { return Ex::ParseInt(Material().back()); }
