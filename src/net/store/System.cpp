#include "account/ProxyUser.h"
#include "content/GlobalCfg.h"
#include "core/LuaFileUtil.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Device.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Login.h"

void NetDataMgr::HandleSyncServertimeRes(Shared<ServerTimeRes> serverTime) {
  auto seconds = ParseNumber<int64>(serverTime->ServerTime);
  if (!seconds) Give("no server time: " + serverTime->ServerTime);
  LastServerTime = serverTime;
  TimeUtil::Initialize(*seconds * 1000);
  TimeUtil::SetTimeOffset(int64{serverTime->TimeZone} * 3600 * 1000);
  ProxyUser::Instance()->GetServerTime(*seconds);
}

void NetDataMgr::HandBadwordsTestRes(Shared<Proto::CS::BadwordsTestRes> res) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BadwordsTest, 0, res);
}

void NetDataMgr::SetCsv_Md5Dic(Map<std::string, std::string> digests) {
  Csv_Md5Dic = std::move(digests);
  if (Csv_Md5Dic.empty()) return Console::Info("The server names no tables");
  Proto::CS::ReqCsvData request;
  for (auto& [name, digest] : Csv_Md5Dic) {
    const auto stored = LuaFileUtil::Get32MD5FromFile(Device::persistentPath + "/" + PathTool::Platform + "Data/" +
                                                      Lower(name) + ".byte");
    if (stored == digest) continue;
    request.add_csvnames(name);
    Console::Info("Table to fetch from the server: " + name);
  }
  if (request.csvnames_size() > 0) CClientSendMessage::ReqCsvData(request);
}

// ---- Not built yet

void NetDataMgr::HandleSystemNoticeTrap(Shared<Proto::CS::GmCmdSystemNoticeTrap> trap) { NOT_SHOWN; }
void NetDataMgr::HandleSystemNotifyMsg(Shared<NotifyMsg> notice) { NOT_BUILT; }
void NetDataMgr::HandleSystemKicksOffline(Shared<KicksOfflineMsg> kick) { NOT_BUILT; }
