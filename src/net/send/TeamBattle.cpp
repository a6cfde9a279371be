/*
 * Sends the team battle requests: lists, entry, AI members, seasons, ranks and the end of a fight.
 * Season, member count and room name are not passed in but read from the store, the portal and the
 * room manager when a request is built, so these must be up to date by then. Entry and finish do
 * more than send: a refused entry cuts the connection, and a finish without an answer is reported
 * again.
 */
#include "net/send/TeamBattle.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Levels.h"

using namespace Proto::CS;

namespace {

// 0 as long as no season info has been stored.
int32 Season() {
  auto season = Store()->teamBattleSeasonInfoRes;
  return season ? season->seasonid() : 0;
}
int32 Members() { return ToInt(GameNetPortal::Instance()->ConnectPlayerDic.size()); }
// Outside a room there is no RoomProperty, and the name is empty.
std::string Room() {
  auto room = MultiplayManager::Instance()->RoomProperty;
  return room ? room->RoomName : "";
}

}  // namespace

void CClientSendMessage::SendTeamBattleInstanceListReq(Action<> granted) {
  TeamBattleInstanceListReq request;
  request.set_seasonid(Season());
  Ask(CT_TeamBattle, CC_TeamBattleInstanceListReq, request, Retry().IfGranted(std::move(granted)));
}
void CClientSendMessage::SendTeamBattleInstanceEnterReq(int32 level, int32 nest) {
  TeamBattleInstanceEnterReq request;
  request.set_enter_instance_id(level);
  request.set_leave_nestdiff_id(nest);
  request.set_room_num(Members());
  request.set_room_id(Room());
  // Passed to Then, which also hands over refusals; IfGranted would not fit, as it is the refusal
  // that needs work here.
  auto leave = [](const CNetRecvMsg& msg) {  // the room's page has closed for the fight
    // A code of 0 leaves the connection open for the fight. Any other ends it.
    if (msg.nRetCode != 0) GameNetPortal::Instance()->StopConnection(false);
  };
  Ask(CT_TeamBattle, CC_TeamBattleInstanceEnterReq, request, Retry().Then(leave));
}
void CClientSendMessage::SendTeamBattleInstanceStartTimeReq() {
  Ask(CT_TeamBattle, CC_TeamBattleInstanceStartTimeReq, TeamBattleInstanceStartTimeReq(), Quietly());
}
void CClientSendMessage::SendTeamBattleMatchAIReq(Proto::CS::InvatesType type, int32 minLevel, int32 maxLevel,
                                                  int32 count, bool isTopLevel, int32 minPower, int32 maxPower) {
  TeamBattleMatchAIReq request;
  request.set_type(type);
  request.set_min_level(minLevel);
  request.set_max_level(maxLevel);
  request.set_count(count);
  request.set_is_top_level(isTopLevel);
  request.set_min_power(minPower);
  request.set_max_power(maxPower);
  Ask(CT_TeamBattle, CC_TeamBattleMatchAiReq, request, TipOnTimeout("uiRegisterSubDesc_4"));
}
void CClientSendMessage::SendTeamBattleSeasonInfoReq(const std::string& channel, Action<> granted) {
  TeamBattleSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_TeamBattle, CC_TeamBattleSeasonInfoReq, request, RankTip().IfGranted(std::move(granted)));
}
void CClientSendMessage::SendTeamBattleLastSeasonInfoReq(const std::string& channel) {
  TeamBattleLastSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_TeamBattle, CC_TeamBattleLastSeasonInfoReq, request);
}
// The season is the caller's choice here, so it need not be the one that Season() gives.
void CClientSendMessage::SendTeamBattleRankInfoReq(int32 season, int32 stage) {
  TeamBattleRankListReq request;
  request.set_seasonid(season);
  request.set_stage(stage);
  Ask(CT_TeamBattle, CC_TeamBattleRankListReq, request, RankTip());
}
// Takes only the outcome from the caller and reads the rest from the store and the main hero. A
// repeat runs this whole function again: the four arguments stay the same, but damage, members and
// season are read anew.
void CClientSendMessage::SendTeamBattleInstanceFinishReq(bool isSuccess, int32 level, int32 battleTime,
                                                         int32 battleSource) {
  auto store = Store();
  // The main player and its roleInfo must still exist, also when a repeat comes.
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  TeamBattleInstanceFinishReq request;
  request.set_is_success(isSuccess);
  request.set_leave_instance_id(level);
  // Without a selected nest the field stays unset.
  if (store->SelectMultiplayerNest) request.set_leave_nestdiff_id(store->SelectMultiplayerNest->id());
  request.set_damage(hero.TotalHurt);
  request.set_hurt(hero.TotalBeHurt);
  request.set_uniqid(store->InstanceSpaceId);
  request.mutable_verify()->set_real_damage_sum(hero.RealTotalHurt);
  request.set_member_num(Members());
  request.set_battle_time(battleTime);
  request.set_battle_source(battleSource);
  request.set_instance_type(static_cast<int32>(store->TeamBattleInstType));
  request.set_seasonid(Season());
  // AI members are named only after a win and only by the server side. If the relay scene isn't a
  // team battle, As gives null and nobody is added.
  if (isSuccess && AppGlobal::isServer())
    if (auto team = RelaySceneClient::Instance.As<NetworkTeamBattleClient>())
      for (auto& role : team->AIPlayerRoles()) request.add_ai_player_id(role);

  // Counts sendings, not fights: a first report and two repeats add 3.
  SendInstanceLeaveTimes++;
  // Holds copies of the four arguments and nothing of store or hero, since it may run long after
  // this call has returned.
  auto again = [=] { SendTeamBattleInstanceFinishReq(isSuccess, level, battleTime, battleSource); };
  // After 3 seconds without an answer the report is handed to ReportAgain; no waiting animation is
  // shown meanwhile.
  Ask(CT_TeamBattle, CC_TeamBattleInstanceFinishReq, request,
      {.timeOut = [=](int32) { ReportAgain(again); }, .seconds = 3, .showAnim = false});
}
