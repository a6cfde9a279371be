/*
 * Sends the requests of the god challenge: rooms played with others, the offline mode, and its
 * rankings and team seasons. Most calls fill a message and pass it to Ask, whose last argument
 * sets how the answer is awaited. Three command types are in use, and the one for JSON takes the
 * small structs below, which list their own field names. The offline search differs from the rest:
 * its battle starts from a later message, so searching and cancelling must agree on the code of
 * that message.
 */
#include "net/send/GodChallenge.h"

#include "app/GameAppStateManager.h"
#include "app/GameCommon.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "net/Answers.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/RoleBattleInfo.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

// Serves as the body of requests without parameters. The type fills the upper 16 bits and the code
// the lower: type 5 with code 12 gives 327692. A code of 65536 or more would spill into the type.
Quenra::CSMsgHead Header(int32 type, int32 code) {
  Quenra::CSMsgHead header;
  header.set_cmd(static_cast<uint32>(type << 16 | code));
  return header;
}
// Filled by position in SendCOGOffRankListReq, so the order of the members matters. The quoted
// names are the keys that are sent, and they need not match the C++ names.
struct AskedRankList {
  int32 RankType = 0, RankIndex = 0, LvId = 0;
  std::string Uin;
  uint64 RoleId = 0;
  std::string RoleName;
  void Fields(FieldList& f) {
    f("RankType", RankType)("RankIndex", RankIndex)("LvId", LvId)("Uin", Uin)("RoleId", RoleId)("RoleName", RoleName);
  }
};
struct AskedSeason {
  int32 RankType = 0;
  std::string Ver;
  void Fields(FieldList& f) { f("RankType", RankType)("Ver", Ver); }
};
struct AskedRewards {
  int32 RankType = 0, RankIndex = 0;
  void Fields(FieldList& f) { f("RankType", RankType)("RankIndex", RankIndex); }
};
// Adds the sent field names to the public record, so callers need not know of them. The names
// differ: passTime goes out as "Record" and level as "LvId".
struct UpdateRecord : CClientSendMessage::GodChallengeRecord {
  void Fields(FieldList& f) {
    f("Roleid", role)("Uin", account)("LvId", level)("Record", passTime)("RankIdx", rankIndex)("Channel", channel);
  }
};

}  // namespace

void CClientSendMessage::SendCOGGetInfo() {
  Ask(CT_COG, CC_COG_GetInfoReq, Header(CT_COG, CC_COG_GetInfoReq), ReadingQuietly());
}
void CClientSendMessage::SendCOGCreateRoom(int32 instance) {
  COGCreateRoomReq request;
  request.set_instance_id(instance);
  *request.mutable_leader() = GetRoleBattleInfo();
  Ask(CT_COG, CC_COG_CreateRoomReq, request);
}
void CClientSendMessage::SendCOGInvite(uint64 role) {
  COGInviteReq request;
  request.set_object_id(role);
  Ask(CT_COG, CC_COG_InviteReq, request);
}
void CClientSendMessage::SendCOGJoin(uint64 room, int32 instance) {
  COGJoinReq request;
  request.set_room_id(room);
  request.set_instance_id(instance);
  Ask(CT_COG, CC_COG_JoinReq, request);
}
void CClientSendMessage::SendCOGQuickMatch(int32 instance) {
  COGStartQuickMatchReq request;
  request.set_instance_id(instance);
  *request.mutable_member() = GetRoleBattleInfo();
  Ask(CT_COG, CC_COG_StartQuickMatchReq, request, Quietly());
}
void CClientSendMessage::SendCOGCancelQuickMatch(int32 instance) {
  COGCancelQuickMatchReq request;
  request.set_instance_id(instance);
  Ask(CT_COG, CC_COG_CancelQuickMatchReq, request, Quietly());
}
void CClientSendMessage::SendCOGEnterBattle() {
  Ask(CT_COG, CC_COG_EnterBattleReq, Header(CT_COG, CC_COG_EnterBattleReq));
}
void CClientSendMessage::SendCOGKick(uint64 role) {
  COGKickReq request;
  request.set_object_id(role);
  Ask(CT_COG, CC_COG_KickReq, request);
}
void CClientSendMessage::SendCOGLeave() { Ask(CT_COG, CC_COG_LeaveReq, Header(CT_COG, CC_COG_LeaveReq), Quietly()); }
// Uses a code for a notification, not a request, with the same header body as the requests without
// parameters.
void CClientSendMessage::SendCOGFightingReady() {
  Ask(CT_COG, CC_COG_FightingReadyNtf, Header(CT_COG, CC_COG_FightingReadyNtf), Quietly());
}
void CClientSendMessage::SendCOGGetEverInvitedReq() {
  Ask(CT_COG, CC_COG_GetEverInvitedListReq, Header(CT_COG, CC_COG_GetEverInvitedListReq), Quietly());
}
void CClientSendMessage::SendCOGInvitePlayerImageReq(uint64 role) {
  COGInvitePlayerImageReq request;
  // The instance comes from the store, not from the caller, so it must be current there before a
  // likeness is hired.
  request.set_instance_id(Store()->COGCurrentInstanceId);
  request.set_object_id(role);
  Ask(CT_COG, CC_COG_InvitePlayerImageReq, request);
}
void CClientSendMessage::SendCOGOfflineQuickMatch(int32 instance) {
  COGOfflineStartQuickMatchReq request;
  request.set_instance_id(instance);
  *request.mutable_member() = GetRoleBattleInfo();
  // A search begun from within an offline battle is awaited differently from one begun elsewhere;
  // see the choice in the Ask below.
  const bool isAgain = GameAppStateManager::IsIn(GameAppState::BattleCOGOffline);  // no way back
  // Starts the battle only when the message has a body and a return code of 0; anything else is
  // dropped here.
  const auto begin = [](const CNetRecvMsg& msg) {  // not once he has given up the search
    if (auto battle = msg.GetMsgData<COGOfflineEnterBattleTrap>(); battle && msg.nRetCode == 0)
      Store()->HandleCOGOfflineEnterBattleTrap(battle);
  };
  // What is awaited is the message that enters the battle, so the wait is filed under its code and
  // not under that of the request.
  const ReplyWait again = Retry().Under(CC_COG_OfflineEnterBattleTrap).Then(begin);
  // A changed copy: the long time set below must not reach the wait used for fighting again.
  ReplyWait search = again.Hidden();
  search.seconds = 3600;  // until others are found, or he gives it up
  Ask(CT_COG_Offline, CC_COG_OfflineStartQuickMatchReq, request, isAgain ? again : search);
}
void CClientSendMessage::SendCOGOfflineCancelQuickMatch(int32 instance) {
  // Both the waiting display and the pending answer go before the cancel request leaves, so that a
  // battle found meanwhile is not begun by the handler of the search. The code must be the one
  // given to Under in SendCOGOfflineQuickMatch, or the wait would stay.
  UINetWaitting::RemoveWaitResponse(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap);
  Answers::Forget(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap);
  COGOfflineCancelQuickMatchReq request;
  request.set_instance_id(instance);
  Ask(CT_COG_Offline, CC_COG_OfflineCancelQuickMatchReq, request, Quietly());
}
void CClientSendMessage::SendCOGOfflineFinishBattleReq(int32 instance, int32 passTime, bool isBossDead,
                                                       int32 bossDamage) {
  COGOllineFinishBattleReq request;
  request.set_instance_id(instance);
  request.set_pass_time(passTime);
  request.set_boss_die(isBossDead);
  request.set_boss_damage(bossDamage);
  Ask(CT_COG_Offline, CC_COG_OfflineFinishBattleReq, request, Retry());
}
void CClientSendMessage::SendCOGOfflineLeave(Action<> left) {
  // The handler ignores the message it gets, so left runs without a look at the return code.
  Ask(CT_COG_Offline, CC_COG_OfflineLeaveReq, Header(CT_COG_Offline, CC_COG_OfflineLeaveReq),
      Retry().Then([=](auto&) { left(); }));
}
void CClientSendMessage::SendCOGOffRewardTimesReq() {
  // EndlessSeasonInfoReq is sent default-built as a body without values; the command code tells
  // what is wanted.
  Ask(CT_COG_Offline, CC_COG_OfflineReceiveRewardTimesReq, EndlessSeasonInfoReq(), Retry());
}
void CClientSendMessage::SendCOGOffRankListReq(int32 rankType, int32 rankIndex, int32 level, const std::string& account,
                                               uint64 role, const std::string& roleName) {
  Ask(CT_COG_OfflineJson, CC_COG_OfflineRankListReq, AskedRankList{rankType, rankIndex, level, account, role, roleName},
      RankTip());
}
void CClientSendMessage::SendCOGOffRankRewardReq(int32 rankType, int32 rankIndex) {
  Ask(CT_COG_OfflineJson, CC_COG_OfflineRankRewardReq, AskedRewards{rankType, rankIndex}, Quietly());
}
void CClientSendMessage::SendCOGTeamSEASONReq(const std::string& channel) {
  CC_COG_TEAM_SEASONInfoReq request;
  request.set_channel(channel);
  Ask(CT_COG_Offline, CC_COG_TEAM_SEASONReq, request, Retry());
}
void CClientSendMessage::SendCOGTEAMPlayerListReq(const std::string& channel) {
  CC_COG_TEAMPlayerListReq request;
  request.set_channel(channel);
  Ask(CT_COG_Offline, CC_COG_TEAM_PlayerListReq, request);
}
// The list is sent whole in one request, and an empty one is sent too.
void CClientSendMessage::SendCOGTEAMHELPREWARDReq(const std::vector<uint64>& roles) {
  CC_COG_TEAM_HELPREWARDReq request;
  request.mutable_roleids()->Assign(roles.begin(), roles.end());
  Ask(CT_COG_Offline, CC_COG_TEAM_HELPREWARD_Req, request, Quietly());
}
void CClientSendMessage::SendCOGRebornReq() {
  // The only request here that names the network layer to use, taken from GetNetProcessLayer at
  // the moment of sending.
  Ask(GetNetProcessLayer(), CT_COG, CC_COG_RebornReq, Header(CT_COG, CC_COG_RebornReq), Quietly());
}

// Turns two callbacks into one handler of answers: return code 0 passes the body to onSuccess as
// raw text, any other code calls onFailure without a reason.
static Answered EitherWay(Action<std::string> onSuccess, Action<> onFailure) {
  return [=](const CNetRecvMsg& msg) { msg.nRetCode == 0 ? onSuccess(msg.Msg_Body1) : onFailure(); };
}

void CClientSendMessage::SendCOGOffRankSeasonReq(int32 rankType, Action<std::string> onSuccess, Action<> onFailure) {
  // onFailure is needed twice, for an answer with a bad code and for the wait's own failure. It is
  // therefore copied into EitherWay; moving it there would leave nothing sound for OrElse.
  Ask(CT_COG_OfflineJson, CC_COG_OfflineRankSeasonReq, AskedSeason{rankType, GameCommon::Version()},
      RankTip().Then(EitherWay(std::move(onSuccess), onFailure)).OrElse(onFailure));
}

void CClientSendMessage::SendCOGOffUpdateRecordReq(const GodChallengeRecord& record, Action<std::string> onSuccess,
                                                   Action<> onFailure) {
  // No OrElse here: onFailure is tied to an answer with a nonzero code. It has a single use, so it
  // can be moved.
  Ask(CT_COG_OfflineJson, CC_COG_OfflineUpdateRecordReq, UpdateRecord{record},
      Quietly().Then(EitherWay(std::move(onSuccess), std::move(onFailure))));
}
