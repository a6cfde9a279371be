/*
 * Serves two towers with the same four questions: the public functions differ just in the message
 * code they give to the static helpers, which fill the record and choose the wait. A change in a
 * helper therefore reaches both towers. The mystery rooms follow, with requests of their own.
 */
#include "net/send/Endless.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;
using namespace CClientSendMessage;

// Both towers ask the same, each by numbers of its own.
static void AskForSeason(int32 code, const std::string& channel) {
  // A time-out gives a short tip, and a request lost with the line is sent again; the ranking
  // below does the same.
  EndlessSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_EndlessCloister, code, request, RankTip());
}
static void AskForRanking(int32 code, int32 season) {
  EndlessRankListReq request;
  request.set_seasonid(season);
  Ask(CT_EndlessCloister, code, request, RankTip());
}
// Can reach the server twice, by the retry button or after a lost line. That is why it carries the
// floor and time themselves and not an increase: floor 30 sent twice is still floor 30.
static void TellBestFloor(int32 code, int32 season, int32 floor, int32 passTime) {
  EndlessUpDateReq request;
  request.set_seasonid(season);
  request.set_steplevel(floor);
  request.set_pass_time(passTime);
  Ask(CT_EndlessCloister, code, request, Retry());
}
// Changes nothing on the server's side by its fields, which name a season and a level, so it may
// be repeated as well.
static void AskForFastest(int32 code, int32 season, int32 instance) {
  EndlessLevelFastReq request;
  request.set_seasonid(season);
  request.set_instanceid(instance);
  Ask(CT_EndlessCloister, code, request, Retry());
}

void CClientSendMessage::SendEndlessSeasonInfoReq(const std::string& channel) {
  AskForSeason(CC_EndlessSeasonInfoReq, channel);
}
void CClientSendMessage::SendEndlessRankListReq(int32 season) { AskForRanking(CC_EndlessRankListReq, season); }
void CClientSendMessage::SendEndlessUpDateReq(int32 season, int32 floor, int32 passTime) {
  TellBestFloor(CC_EndlessUpDateReq, season, floor, passTime);
}
void CClientSendMessage::SendEndlessLevelFastReq(int32 season, int32 instance) {
  AskForFastest(CC_EndlessLevelFastReq, season, instance);
}
void CClientSendMessage::SendEndlessTalentSeasonInfoReq(const std::string& channel) {
  AskForSeason(CC_EndlessTalentSeasonInfoReq, channel);
}
void CClientSendMessage::SendEndlessTalentRankListReq(int32 season) {
  AskForRanking(CC_EndlessTalentRankListReq, season);
}
void CClientSendMessage::SendEndlessTalentUpDateReq(int32 season, int32 floor, int32 passTime) {
  TellBestFloor(CC_EndlessTalentUpDateReq, season, floor, passTime);
}
void CClientSendMessage::SendEndlessTalentLevelFastReq(int32 season, int32 instance) {
  AskForFastest(CC_EndlessTalentLevelFastReq, season, instance);
}

void CClientSendMessage::SendECGetMysteryRoomInfoReq() {
  Ask(CT_EndlessCloister, CC_GetMysteryInfoReq, Quenra::NullReq(), Quietly());
}
void CClientSendMessage::SendECEnterMysteryRoomReq(int32 floor) {
  EnterMysteryRoomReq request;
  request.set_level(floor);
  Ask(CT_EndlessCloister, CC_EnterMysteryRoomReq, request);
  // Set as soon as the request is sent, without waiting for consent. Code that reads the floor
  // can't take it as proof that the room was entered.
  Store()->MysteryRoomFloor = floor;
}
// Hands left the time from the reply, or 0 when the reply can't be read or none comes. A 0
// therefore also stands for an unknown time. No notice is shown, so the caller has to carry on
// from left.
void CClientSendMessage::SendECLeaveMysteryRoomReq(bool isWon, Action<int64> left) {
  LeaveMysteryRoomReq request;
  request.set_win(isWon);
  auto read = [left](const CNetRecvMsg& msg) {
    auto reply = msg.GetMsgData<LeaveMysteryRoomRes>();
    left(reply ? reply->pass_time() : 0);
  };
  Ask(CT_EndlessCloister, CC_LeaveMysteryRoomReq, request, OnlyWait().Then(read).OrElse([left] { left(0); }));
}
