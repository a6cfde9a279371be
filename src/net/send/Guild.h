#pragma once
#include <string>

#include "lang/Lang.h"

// What the others of the guild see a member do.
enum class GuildGameState : int32 {
  None,
  CampStroll,
  Campstaring,
  CampReviewTask,
  DrawTicketSoul,
  SoulScreen,
  SkillLinkScreen,
  SharpenEquip,
  TradeMarket,
  StorageScreen,
  WorldMap,
  Mainlevel,
  Rank,
  MultiGame,
  Offline
};

namespace CClientSendMessage {
// An empty place: where the hero stands.
inline void SendMemberCurrentStateReq(GuildGameState state, const std::string& position, const std::string& content) {
  NOT_SHOWN;
}
inline void SendGuildHURewardPlunderReq(uint64 member, bool isFirst) { NOT_BUILT; }
void SendGuildRoleInfoReq(uint64 role);  // guild, progress and medals of any player
inline void SendGuildInfoReq() { NOT_SHOWN; }
}  // namespace CClientSendMessage
