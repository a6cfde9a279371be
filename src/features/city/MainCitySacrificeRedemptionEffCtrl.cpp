#include "features/city/MainCitySacrificeRedemptionEffCtrl.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"

int32 MainCitySacrificeRedemptionEffCtrl::TotalTimes() {
  return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType{40032}, "10"));
}

void MainCitySacrificeRedemptionEffCtrl::GetPresent() {
  AppGlobal::NetData()->RoleBaseInfo->set_get_savior_sacrifice_present(true);
  CClientSendMessage::SendGetSaviorSacrificeGiftReq();
}
