/*
 * Routes the replies of team battles to the store. Only the end of a battle needs a function of
 * its own, since it has to work on refusals too and must not be handled twice; it relies on a
 * counter shared with the sending side.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Levels.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Whatever the server says, the fight is over. Whoever has asked again hears the answer twice.
void HandleTeamBattleInstanceFinishRes(const CNetRecvMsg& msg) {
  // Reads the counter and clears it in one step. At 2, the first answer sets it to 0 and goes on,
  // and the second finds 0 and is dropped. An answer nobody here waits for is dropped the same
  // way.
  if (std::exchange(CClientSendMessage::SendInstanceLeaveTimes, 0) == 0) return;
  // No return after the tip: a refusal that still brings a body must reach the store as well.
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  if (auto reply = msg.GetMsgData<TeamBattleInstanceFinishRes>()) Store()->HandleTeamBattleInstanceFinishRes(reply);
}

}  // namespace

std::span<const Handler> TeamBattleHandlers() {
  static constexpr Handler handlers[] = {
      {CT_TeamBattle, CC_TeamBattleInstanceListRes, Into<&NetDataMgr::HandleTeamBattleInstanceListRes>},
      {CT_TeamBattle, CC_TeamBattleInstanceFinishRes, By<HandleTeamBattleInstanceFinishRes>, Anyway},
      {CT_TeamBattle, CC_TeamBattleInstanceEnterRes, Into<&NetDataMgr::HandleTeamBattleInstanceEnterRes>},
      {CT_TeamBattle, CC_TeamBattleInstanceStartTimeRes, Into<&NetDataMgr::HandleTeamBattleInstanceStartTimeRes>},
      {CT_TeamBattle, CC_TeamBattleSeasonInfoRes, Into<&NetDataMgr::HandleTeamBattleSeasonInfoRes>},
      {CT_TeamBattle, CC_TeamBattleRankListRes, Into<&NetDataMgr::HandleTeamBattleRankInfoRes>},
      {CT_TeamBattle, CC_TeamBattleMatchAiRes, Into<&NetDataMgr::HandleTeamBatteMatchAIRes>},
      {CT_TeamBattle, CC_TeamBattleLastSeasonInfoRes, Into<&NetDataMgr::HandleTeamBattleLastSeasonInfoRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
