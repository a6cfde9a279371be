/*
 * Takes the server's answers during a level and passes their results to the store. Leaving has the
 * most logic: it adds the drops gathered on the client to the server's list, then calls either the
 * success or the failure method of NetDataMgr. The smaller handlers copy one field each, and
 * finished foes may also raise an event. Entries with Told<Nothing> do nothing with the body.
 */
#include "net/receive/Themes.h"

#include "battle/flow/SceneDropingManager.h"
#include "com/com_instance.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/guild/GuildData.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// A level that the server had closed before counts as passed. Whoever has asked again hears the answer twice.
void HandlerSpaceInstanceLeaveRes(const CNetRecvMsg& msg) {
  // Stands before the early return, so that a repeated answer resets the count too.
  CClientSendMessage::SendInstanceLeaveTimes = 0;
  auto screen = GameUIRoots::Get<InstanceResultScreen>();
  // The exchange sets the flag and yields its old value: the first answer finds false and goes on,
  // the second finds true and stops before drops are added again.
  if (screen && std::exchange(screen->isAnswered, true)) return;
  auto store = Store();
  auto drops = SceneDropingManager::Instance();
  const bool isFinished = msg.nRetCode == EC_INSTANCE_ALREADY_FINISH;
  auto reply = msg.GetMsgData<InstanceLeaveRes>();
  if (reply) {
    // The mutable calls create the list if the reply lacks one. With two server drops and one in
    // exDropItem the list ends with three; if the level was already finished and allDropItemList
    // holds four, it ends with seven.
    auto& list = *reply->mutable_drop_list()->mutable_drop_list();
    for (auto& item : drops->exDropItem) *list.Add() = *item;
    if (isFinished)
      for (auto& item : drops->allDropItemList) *list.Add() = *item;
  }
  if (msg.nRetCode != 0 && !isFinished) {
    if (reply) store->PlayTotalFailedTimes = reply->failed_time();
    if (reply && screen && AppGlobal::isInPvp &&
        MultiplayManager::Instance()->SelectMode == MultiplayerType::InstanceRank)
      screen->mLeaveRes = reply;
    // Needs no body, so a refusal still reaches the store when the reply can't be read.
    store->HandlerSpaceInstanceLeaveFaild();
  } else if (reply) {
    store->HandlerSpaceInstanceLeaveRes(reply);
  }
  store->GuildNetInfo()->HandleGuildPlunderMemberDic();
}

void HandleBattleFoeFinishRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgData<BattleFoeFinishRes>();
  if (!reply) return;
  Store()->IsCollectLimit = reply->is_drop_limit();
  // The limit flag above follows every readable reply, but the event needs at least one reward.
  if (reply->drop_reward_size() > 0) Tell<MsgConst::Msg_FoeFinishDrop>(reply);
}

void HandleHeighChaosPilotRes(const CNetRecvMsg& msg) {
  if (auto reply = msg.GetMsgData<HeighChaosPilotRes>()) Store()->NPCPilotIndex = reply->pilot_index();
}

}  // namespace

std::span<const Handler> LevelHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Instance, CC_InstanceEnterRes, Into<&NetDataMgr::HandlerSpaceInstanceEnterRes>},
      {CT_Instance, CC_InstanceLeaveRes, By<HandlerSpaceInstanceLeaveRes>, Anyway},
      {CT_Instance, CC_InstanceLuanRuRes, Into<&NetDataMgr::HandleInstanceLuanRuRes>},
      {CT_Instance, CC_OpenCollectionRes, Told<Nothing>, Anyway},
      {CT_Instance, CC_RandomDiceRes, Told<Nothing>, Anyway},
      {CT_Instance, CC_TombFinishRes, Told<Nothing>, Anyway},
      {CT_Instance, CC_BattleFoeFinishRes, By<HandleBattleFoeFinishRes>},
      {CT_Instance, CC_SacrificialRes, Told<Nothing>, Anyway},
      {CT_Instance, CC_DefBossFinishRes, Told<Nothing>, Anyway},
      {CT_Instance, CC_HeighChaosPilotRes, By<HandleHeighChaosPilotRes>},
      {CT_Instance, CC_HeighChaosTriggerPilotRes, Told<Nothing>, Silent},
      {CT_Instance, CC_BattleDropRes, Told<Nothing>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
