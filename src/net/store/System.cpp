#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "cs/cs_login.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"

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
