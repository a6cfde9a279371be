/*
 * Asks for the records of ranked levels and reports how such a level went. Level, difficulty and
 * rank come from the caller, while the season and the space id are read from Store() when the
 * request is built. Replies to the two record queries are checked against the level chosen by
 * then, because the player may have moved on. Nothing is returned; results are left in the store
 * or told through a callback.
 */
#include "net/send/InstanceRank.h"

#include "app/AppGlobal.h"
#include "com/com_instance_rank.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "features/session/MultiplayManager.h"
#include "features/session/RelaySceneClient.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

// A level of another player's that ends for this one.
template <class Body>
Body Settlement(int32 level, int32 difficulty, int32 rank) {
  auto store = Store();
  Body request;
  request.set_instance_id(level);
  request.set_diff(difficulty);
  request.set_rank(rank);
  request.set_unicode(store->InstanceSpaceId);
  // Until the season's info has arrived the field stays unset, and the settlement goes out without
  // a season.
  if (store->instanceRankSeasonInfoRes) request.set_seasonid(store->instanceRankSeasonInfoRes->seasonid());
  return request;
}

}  // namespace

void CClientSendMessage::SendGetInstanceRankBestInfoReq(int32 level, int32 difficulty, int32 rank, Action<> known) {
  Proto::Com::GetInstanceRankBestInfoReq request;
  request.set_instance_id(level);
  request.set_diff(difficulty);
  request.set_rank(rank);
  auto check = [=](const CNetRecvMsg&) {  // the reply doesn't name its level
    auto store = Store();
    // The level and difficulty captured when asking are compared with those chosen now; the rank
    // takes no part. Asked for level 7 and now at 8, known isn't called.
    if (store->InstEnterId() == level && store->LevelDif() == difficulty) return known();
    // What is stored would pass for the new level's records. It is emptied before the message goes
    // out, so that whoever handles that finds nothing old.
    store->InstacneRankPassInfo.clear();
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetInfo, 0);
  };
  Ask(CT_InstanceRank, Proto::Com::CC_GetInstanceRankBestInfoReq, request, Reading().Hidden().Then(check));
}
void CClientSendMessage::SendGetInstanceRankInfoReq(int32 level, int32 difficulty) {
  Proto::Com::GetInstanceRankInfoReq request;
  request.set_instance_id(level);
  request.set_diff(difficulty);
  auto check = [=](const CNetRecvMsg&) {  // nor does this reply name its level
    auto store = Store();
    // A list for another level is dropped altogether, so readers of instanceRankList must expect
    // nullptr.
    if (store->InstEnterId() != level || store->LevelDif() != difficulty) store->instanceRankList = nullptr;
  };
  Ask(CT_InstanceRank, Proto::Com::CC_GetInstanceRankInfoReq, request, Reading().Hidden().Then(check));
}
void CClientSendMessage::SendPassLevelRefreshTimeReq(int32 level, int32 difficulty, int32 rank, int32 passTime) {
  Proto::Com::PassLevelRefreshTime request;
  request.set_instance_id(level);
  request.set_diff(difficulty);
  request.set_rank(rank);
  request.set_pass_time(passTime);
  Ask(CT_InstanceRank, Proto::Com::CC_PassLevelRefreshTimeReq, request, OkDialog().Hidden());
}
void CClientSendMessage::SendInstanceRankContaminateCost() {
  Ask(CT_InstanceRank, Proto::Com::CC_LevelContaminateCostReq, Proto::Com::LevelContaminate(), OkDialog().Hidden());
}
// Shares just its name with the overload above: another command and another message go out, and
// Ask's default wait holds.
void CClientSendMessage::SendInstanceRankContaminateCost(int32 targetNumber) {
  Proto::Com::PowereChangeItemReq request;
  request.set_targetnum(targetNumber);
  Ask(CT_InstanceRank, Proto::Com::CC_PowereChangeItemReq, request);
}
void CClientSendMessage::SendInstanceRankSeasonInfoReq(const std::string& channel) {
  Proto::Com::InstanceRankSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_InstanceRank, Proto::Com::CC_InstanceRankSeasonInfoReq, request, OnlyWait().Hidden());
}
void CClientSendMessage::SendInstanceRankSynthRankInfoReq(int32 season, int32 stage) {
  Proto::Com::InstanceRankSynthRankListReq request;
  request.set_seasonid(season);
  request.set_stage(stage);
  Ask(CT_InstanceRank, Proto::Com::CC_InstanceRankSynthRankListReq, request, RankTip());
}
// Goes out under CT_CombatRank, unlike the other requests here.
void CClientSendMessage::SendCombatRankListReq(const std::string& channel) {
  CombatRankListReq request;
  request.set_channel(channel);
  Ask(CT_CombatRank, cc_CombatRankReq, request, RankTip());
}
void CClientSendMessage::SendInstanceRankLeave(int32 level, int32 difficulty, int32 rank, bool isDead) {
  auto request = Settlement<Proto::Com::PassLevelHelp>(level, difficulty, rank);
  // The field means the reverse of the argument: a helper who died sends false.
  request.set_issave(!isDead);
  // The top level is known only from the relay's server, so a client in PvP with a live relay
  // connection fills it in. Otherwise the field stays unset, and Instance is tested before it is
  // followed.
  if (AppGlobal::isInPvp && !AppGlobal::isServer() && RelaySceneClient::Instance)
    request.set_istoplevel(RelaySceneClient::Instance->netServer->ServerTopLevel != 0);
  Ask(CT_InstanceRank, Proto::Com::CC_PassLevelHelpReq, request, OkDialog().Hidden());
}
void CClientSendMessage::SendInstanceRankLeaveContaminate(int32 level, int32 difficulty, int32 rank, bool isSuccess,
                                                          bool isIntruder) {
  auto request = Settlement<Proto::Com::PassLevelContaminate>(level, difficulty, rank);
  request.set_issuccess(isSuccess);
  request.set_isintruder(isIntruder);
  Ask(CT_InstanceRank, Proto::Com::CC_PassLevelContaminateReq, request, OkDialog().Hidden());
}
