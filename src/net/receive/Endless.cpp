/*
 * Hands the replies of the endless cloister and of the combat ranking to the store. Rankings,
 * seasons and records go straight to its methods, while two traps just leave a value in it: the
 * latest sweep count and a mark that the mystery info is out of date.
 */
#include "core/MsgConst.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Keeps the trap itself in place of the one before. No event is sent from here, so whoever shows
// the count has to read it from the store.
void HandleEndlessSweepCountTrap(Shared<EndlessSweepCountTrap> trap) { Store()->ECSweepCountTrap = trap; }
// The message isn't read: its arrival is the news. The mark stays until someone else takes it
// down.
void HandleMysteryInfoChangeTrap(const CNetRecvMsg&) { Store()->NeedUpdateMysteryInfo = true; }

}  // namespace

std::span<const Handler> EndlessHandlers() {
  static constexpr Handler handlers[] = {
      {CT_EndlessCloister, CC_EnterMysteryRoomRes, Into<&NetDataMgr::HandECMysteryRoomEnterRes>},
      {CT_EndlessCloister, CC_LeaveMysteryRoomRes, Told<Nothing>, Anyway},
      {CT_EndlessCloister, CC_EndlessSweepCountTrap, Into<HandleEndlessSweepCountTrap>},
      {CT_EndlessCloister, CC_MysteryInfoChangeTrap, By<HandleMysteryInfoChangeTrap>, Anyway},
      {CT_EndlessCloister, CC_EndlessSeasonInfoRes, Into<&NetDataMgr::HandleEndlessSeasonInfoRes>},
      {CT_EndlessCloister, CC_EndlessRankListRes, Into<&NetDataMgr::HandleEndlessRankListRes>},
      {CT_EndlessCloister, CC_EndlessUpDateRes, Into<&NetDataMgr::HandleEndlessUpDateRes>},
      {CT_EndlessCloister, CC_EndlessLevelFastRes, Into<&NetDataMgr::HandleEndlessLevelFastRes>},
      {CT_EndlessCloister, CC_EndlessTalentSeasonInfoRes, Into<&NetDataMgr::HandleEndlessTalentSeasonInfoRes>},
      {CT_EndlessCloister, CC_EndlessTalentRankListRes, Into<&NetDataMgr::HandleEndlessTalentRankListRes>},
      {CT_EndlessCloister, CC_EndlessTalentUpDateRes, Into<&NetDataMgr::HandleEndlessTalentUpDateRes>},
      {CT_EndlessCloister, CC_EndlessTalentLevelFastRes, Into<&NetDataMgr::HandleEndlessTalentLevelFastRes>},
      {CT_CombatRank, CC_CombatRankRes, Into<&NetDataMgr::HandleCombatRankListRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
