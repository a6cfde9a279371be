#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"
#include "net/Answers.h"

struct GuildSimpleInfo;
struct ResGuildOnlineMemberList;
struct ResGuildRoleInfo;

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

void SendGuildListReq(int32 page, Answered known = nullptr);  // from 1
void SendGuildSearchReq(const std::string& name);
void SendGuildCreateReq(const std::string& name, int32 icon, const std::string& notice, int32 joinLevel,
                        int32 applyOption);
void SendGuildInfoReq();
void SendGuildExitReq(uint64 role, int32 guild);
void SendGuildDynamicReq(int32 guild);
void SendGuildNoticeChangeReq(const std::string& notice);
void SendGuildApplyReq(const std::vector<GuildSimpleInfo>& guilds, int32 type);  // 1: a chosen one, 0: a whole page
void SendGuildApplyListReq();
void SendGuildApplyHandleReq(const std::vector<uint64>& roles, int32 type);  // 1 accepts, 0 refuses
void SendGuildMemberDismissReq(uint64 role);
void SendGuildApplyOptionChangeReq(int32 guild, int32 joinLevel, int32 applyOption);
// Guild, progress and medals of any player.
void SendGuildRoleInfoReq(uint64 role, Action<const Shared<ResGuildRoleInfo>&> known);
void SendGuildMemberListReq(int32 guild);

// The hall
void SendGetOnlineMemberListReq(int32 guild, Action<const Shared<ResGuildOnlineMemberList>&> known);
// An empty place: where the hero stands.
void SendMemberCurrentStateReq(GuildGameState state, const std::string& position, const std::string& content);
void GuildGetAllMemberStateReq(int32 guild);
void SendGuildPlayerInteractReq(uint64 role);
void SendGuildGraceClaimReq();  // the daily gift of the soul core

// Altars, and what is earned while away
void SendGuildHURewardListReq(int32 guild);
void SendGuildHURewardGetReq();
void SendGuildHURewardGetHelpReq(uint64 role);
void SendGuildHURewardPlunderReq(uint64 role);
void SendGuildHURewardFirstPlunderReq(uint64 role);
void SendGuildPlunderDefeatedReq(const std::vector<uint64>& roles);
void SendDailyBoxGetReq(Answered opened);
void SendGuildAltarInfoReq(int32 guild);
void SendGuildAltarOccupyReq(int32 guild, int32 power, int32 state);  // 1 begins, 2 joins

void SendGuildSeasonInfoReq(const std::string& channel);
void SendGuildRankInfoReq(int32 season);

}  // namespace CClientSendMessage
