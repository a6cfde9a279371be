// The arena against likenesses, the treasure area, and entries that can be bought.
#include "com/com_battle.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_pve.pb.h"
#include "cs/cs_role.pb.h"
#include "features/challenges/gods/ChallengeGodMainScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

// Callers set or clear the stored reply before this, so whoever hears the event finds the store
// already up to date. The outcome, "ok" or "failed", goes along as text because both answers share
// one event.
static void TellNextFrame(MsgConst event, const char* outcome) {
  constexpr float kNextUpdate = -1;
  MessageDispatcher<MsgConst>::SendMessage(event, kNextUpdate, outcome);
}

void NetDataMgr::HandlePVEGetArenaInfoOK(Shared<PVEGetArenaInfoRes> reply) {
  PVEArenaInfo = reply;
  TellNextFrame(MsgConst::Msg_PVEGetArenaInfo, "ok");
}
// A null PVEArenaInfo stands for an unknown arena; HandleGainTimesOK tests for that before it adds
// bought entries.
void NetDataMgr::HandlePVEGetArenaInfoError(int32) {
  PVEArenaInfo = nullptr;
  TellNextFrame(MsgConst::Msg_PVEGetArenaInfo, "failed");
}
void NetDataMgr::HandlePVEArenaMatchOK(Shared<Proto::CS::PVEArenaMatchRes> reply) {
  PVEArenaMatchRes = reply;
  TellNextFrame(MsgConst::Msg_PVEArenaMatchRes, "ok");
}
void NetDataMgr::HandlePVEArenaMatchError(int32) {
  PVEArenaMatchRes = nullptr;
  TellNextFrame(MsgConst::Msg_PVEArenaMatchRes, "failed");
}
// Forgets the match silently, while the error handler also sends "failed".
void NetDataMgr::CleanPVEArenaMatchResult() { PVEArenaMatchRes = nullptr; }
void NetDataMgr::HandlePVEArenaStartOK(Shared<Proto::CS::PVEArenaStartRes> reply) {
  PVEArenaStartRes = reply;
  TellNextFrame(MsgConst::Msg_PVEArenaStartRes, "ok");
}
void NetDataMgr::HandlePVEArenaStartError(int32) {
  PVEArenaStartRes = nullptr;
  TellNextFrame(MsgConst::Msg_PVEArenaStartRes, "failed");
}
void NetDataMgr::HandlePVEArenaGetResultRes(Shared<PVEArenaGetResultRes>) {}

void NetDataMgr::HandleTOSAGetInfoRes(Shared<TOSAGetInfoRes> reply) { InstanceTOSAInfo = reply; }
// A knock-out changes just these four fields of the info kept by HandleTOSAGetInfoRes. Without
// such info there is nothing to change, and the reply is dropped.
void NetDataMgr::HandleTOSAKnockOutRes(Shared<TOSAKnockOutRes> reply) {
  if (!InstanceTOSAInfo) return;
  InstanceTOSAInfo->set_pos_first(reply->pos_first());
  InstanceTOSAInfo->set_pos_second(reply->pos_second());
  InstanceTOSAInfo->set_pos_third(reply->pos_third());
  InstanceTOSAInfo->set_instance_id(reply->instance_id());
}

// The reply tells how many entries were added, not the new total, so they are summed here: 2
// bought before and add_times of 3 make 5. Calling this twice for one reply would count it twice.
void NetDataMgr::HandleGainTimesOK(Shared<RoleGainTimesRes> reply) {
  if (reply->type() == RoleCogTimes) {
    if (COGInfo) COGInfo->set_use_buy_enter_times(COGInfo->use_buy_enter_times() + reply->add_times());
    // An open page hears of the purchase even when COGInfo hasn't come yet.
    if (auto room = GameUIRoots::Get<ChallengeGodMainScreen>()) room->NotifyBuyTimeResult(true, reply->add_times());
  } else if (reply->type() == RoleArenaTimes && PVEArenaInfo) {
    auto& arena = *PVEArenaInfo->mutable_info();
    arena.set_gain_times(arena.gain_times() + reply->add_times());
  }
}
// A failed purchase changes no count; the page gets false and 0 so that it can end its waiting.
void NetDataMgr::HandleGainTimesFailed(int32 buyType) {
  if (buyType != RoleCogTimes) return;
  if (auto room = GameUIRoots::Get<ChallengeGodMainScreen>()) room->NotifyBuyTimeResult(false, 0);
}
