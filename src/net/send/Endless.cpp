#include "net/send/Endless.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

void CClientSendMessage::SendEndlessSeasonInfoReq(const std::string& channel) {
  EndlessSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_EndlessCloister, CC_EndlessSeasonInfoReq, request, RankTip());
}
void CClientSendMessage::SendEndlessRankListReq(int32 season) {
  EndlessRankListReq request;
  request.set_seasonid(season);
  Ask(CT_EndlessCloister, CC_EndlessRankListReq, request, RankTip());
}
void CClientSendMessage::SendEndlessUpDateReq(int32 season, int32 floor, int32 passTime) {
  EndlessUpDateReq request;
  request.set_seasonid(season);
  request.set_steplevel(floor);
  request.set_pass_time(passTime);
  Ask(CT_EndlessCloister, CC_EndlessUpDateReq, request, Retry([=] { SendEndlessUpDateReq(season, floor, passTime); }));
}
void CClientSendMessage::SendEndlessLevelFastReq(int32 season, int32 instance) {
  EndlessLevelFastReq request;
  request.set_seasonid(season);
  request.set_instanceid(instance);
  Ask(CT_EndlessCloister, CC_EndlessLevelFastReq, request, Retry([=] { SendEndlessLevelFastReq(season, instance); }));
}
void CClientSendMessage::SendEndlessTalentSeasonInfoReq(const std::string& channel) {
  EndlessSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_EndlessCloister, CC_EndlessTalentSeasonInfoReq, request, RankTip());
}
void CClientSendMessage::SendEndlessTalentRankListReq(int32 season) {
  EndlessRankListReq request;
  request.set_seasonid(season);
  Ask(CT_EndlessCloister, CC_EndlessTalentRankListReq, request, RankTip());
}
void CClientSendMessage::SendEndlessTalentUpDateReq(int32 season, int32 floor, int32 passTime) {
  EndlessUpDateReq request;
  request.set_seasonid(season);
  request.set_steplevel(floor);
  request.set_pass_time(passTime);
  Ask(CT_EndlessCloister, CC_EndlessTalentUpDateReq, request,
      Retry([=] { SendEndlessTalentUpDateReq(season, floor, passTime); }));
}
void CClientSendMessage::SendEndlessTalentLevelFastReq(int32 season, int32 instance) {
  EndlessLevelFastReq request;
  request.set_seasonid(season);
  request.set_instanceid(instance);
  Ask(CT_EndlessCloister, CC_EndlessTalentLevelFastReq, request,
      Retry([=] { SendEndlessTalentLevelFastReq(season, instance); }));
}

void CClientSendMessage::SendECGetMysteryRoomInfoReq() {
  Ask(CT_EndlessCloister, CC_GetMysteryInfoReq, Quenra::NullReq());
}
void CClientSendMessage::SendECEnterMysteryRoomReq(int32 floor) {
  EnterMysteryRoomReq request;
  request.set_level(floor);
  Ask(CT_EndlessCloister, CC_EnterMysteryRoomReq, request);
  Store()->MysteryRoomFloor = floor;
}
void CClientSendMessage::SendECLeaveMysteryRoomReq(bool isWon, Action<int64> left) {
  LeaveMysteryRoomReq request;
  request.set_win(isWon);
  auto read = [left](const CNetRecvMsg& msg) {
    auto reply = msg.GetMsgData<LeaveMysteryRoomRes>();
    left(reply ? reply->pass_time() : 0);
  };
  Ask(CT_EndlessCloister, CC_LeaveMysteryRoomReq, request, OnlyWait().Then(read).OrElse([left] { left(0); }));
}
