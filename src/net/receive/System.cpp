/*
 * Handles data tables sent by the server, system notices and the answers of customer service.
 * Tables take two steps: one reply brings the checksums, which are kept in NetDataMgr, and a later
 * one brings rows, which are written to disk with their checksum and then swapped into the loaded
 * tables. The service replies only hand their content to the store, and share one way of dealing
 * with a refusal.
 */
#include "content/GlobalCfg.h"
#include "core/LuaFileUtil.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "engine/scene/Device.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/CustomerService.h"
#include "net/records/Login.h"
#include "net/records/SystemMessages.h"
#include "net/send/Guild.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleSyncCsvRes(Shared<CsvMd5Res> reply) {
  // When couldLogin is false the checksums already held stay as they are.
  if (reply->couldLogin) NetDataMgr::SetCsv_Md5Dic(reply->csvMd5);
}

// Each counts at once. One that the server hasn't named before can't be kept.
void HandleUpdateCsv(Shared<ResCsvData> tables) {
  // With "/p" as the path and "X" as the platform this gives "/p/XData/". The slash at the end
  // matters, as the file name is passed on separately.
  const std::string folder = Device::persistentPath + "/" + PathTool::Platform + "Data/";
  for (auto& table : tables->csvdata())
    Guard("a table from the server", [&] {
      auto& rows = table.value().row();
      // The file name is in lower case, so the key "Hero" gives "hero.byte", but the checksum is
      // looked up by the key just as the server wrote it.
      LuaFileUtil::UpdateCsv(folder, Lower(table.key()) + ".byte", {rows.begin(), rows.end()},
                             NetDataMgr::Csv_Md5Dic.Or(table.key()));
      // Runs after the file is updated, because Replace gets only the name and not the rows.
      // Configuration tables are passed over, so for them the new rows reach the file but aren't
      // swapped in here.
      for (auto* known : Table::All())
        if (!known->IsConfiguration() && known->resRelativePath == Lower(table.key())) known->Replace(table.key());
    });
  // Once after the whole loop rather than per table, and whichever tables came, so that texts
  // already loaded follow the new files.
  DataManager::Instance()->ReloadLanguageserverList();
  DataManager::Instance()->ReloadLanguageData();
}

void HandleFAQuestionRes(Shared<FAQuestionCSRes> reply) { Store()->HandleFAQuestionRes(reply->questionInfo); }
void HandleGetFeedbackChatRes(Shared<GetFeedbackChatRes> reply) { Store()->HandleGetFeedbackChatRes(reply->FeedBack); }

// The protocol has it that a refusal also fetches the guilds anew.
void RefuseService(const CNetRecvMsg& msg) {
  // The request goes out on each refusal that comes here, whatever its code, and the player sees
  // the error as well.
  CClientSendMessage::SendGuildListReq(1);
  CommonNetErrorTips(msg);
}

}  // namespace

std::span<const Handler> SystemHandlers() {
  static constexpr Handler handlers[] = {
      {CT_System, CC_CancelQueueRes, Into<HandleSyncCsvRes>, Anyway},  // there the number of the tables' check
      {CT_GetCsv, cmd_GetCsvRes, Into<HandleUpdateCsv>, Anyway},
      {CT_System, CC_SwitchLanguageRes, Told<Nothing>, Silent},
      {CT_System, CC_NotifyMsgTrap, Into<&NetDataMgr::HandleSystemNotifyMsg>, Anyway},
      {CT_System, CC_ServerUpdateKicksOffline, Into<&NetDataMgr::HandleSystemKicksOffline>, Anyway},
      {CT_CustomerServer, CC_FAQuestionRes, Into<HandleFAQuestionRes>, RefuseService},
      {CT_Chat, CC_ChatGetFeedbackRes, Into<HandleGetFeedbackChatRes>, RefuseService},
      {CT_Chat, CC_ChatSendFeedbackRes, Into<&NetDataMgr::SendFeedbackSuccess>, RefuseService},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
