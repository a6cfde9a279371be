/*
 * Sends the requests of the arena, and the purchase of one more attempt, to the logic server. Each
 * function fills a record, or takes an empty one, and hands it to Ask, whose last argument decides
 * what happens when no answer comes. None of them asks again by itself after a lost line.
 */
#include "net/send/Arena.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_pve.pb.h"
#include "cs/cs_role.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

void CClientSendMessage::SendPVEGetArenaInfoReq() { Ask(CT_PVE, CC_PVE_GetArenaInfoReq, Quenra::NullReq()); }
void CClientSendMessage::SendPVEArenaMatchReq() { Ask(CT_PVE, CC_PVE_ArenaMatchReq, Quenra::NullReq()); }
void CClientSendMessage::SendPVEArenaStartReq(uint64 opponent) {
  PVEArenaStartReq request;
  request.set_object_id(opponent);
  Ask(CT_PVE, CC_PVE_ArenaStartReq, request);
}
// Waits up to 40 s behind a covered page, and shows no notice of its own if that runs out.
void CClientSendMessage::SendPVEArenaGetResultReq(bool isWon) {
  PVEArenaGetResultReq request;
  request.set_win_flag(isWon);
  Ask(CT_PVE, CC_PVE_ArenaGetResultReq, request, OnlyWait(40));
}
void CClientSendMessage::SendPVEArenaGetDailyRewardReq() {
  Ask(CT_PVE, CC_PVE_ArenaGetDailyRewardReq, Quenra::NullReq());
}
void CClientSendMessage::SendPVEArenaGetRewardReq(int32 rankLevel) {
  PVEArenaRankLevelRewardReq request;
  request.set_rank_level(rankLevel);
  Ask(CT_PVE, CC_PVE_ArenaRankLevelRewardReq, request, OnlyWait(40));
}

void CClientSendMessage::SendBuyTimes(RoleTimesType type) {
  RoleGainTimesReq request;
  request.set_type(type);
  request.set_add_times(1);
  // The type is captured because a missing reply can't tell which purchase it belonged to.
  Ask(CT_Role, CC_RoleGainTimesReq, request, ReplyWait{[type](int32) { Store()->HandleGainTimesFailed(type); }});
}
