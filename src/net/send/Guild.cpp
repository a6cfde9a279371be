/*
 * Sends the requests of guilds: membership, the hall, altars with their rewards, and rankings.
 * Most bodies are plain structs written as JSON, or an empty text where there is nothing to say;
 * the rankings and the daily grace use protobuf messages. Some requests add what the caller does
 * not give, such as the role's level, the hero's place or the enemy camp, read from shared state
 * when the request is made. Answers reach callers only where a callback is taken, and ForPlayers
 * hands on parsed data only.
 */
#include "net/send/Guild.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_guild.pb.h"
#include "features/guild/GuildData.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/records/GuildRoles.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

struct ReqGuildRoleInfo {
  uint64 UID = 0;
  void Fields(FieldList& f) { f("UID", UID); }
};

template <class Players>
Answered ForPlayers(Action<const Shared<Players>&> known) {
  // Calls known only if the return code is 0 and the JSON could be read. On failure it stays
  // silent, so a caller must not count on being called.
  return [known](const CNetRecvMsg& msg) {
    if (auto players = msg.nRetCode == 0 ? msg.GetMsgDataJson<Players>() : nullptr) known(players);
  };
}

// Both plunder requests need the enemy camp, which is read from the stored guild, so that must be
// loaded before.
ReqGuildHURewardPlunder Plunder(uint64 role) { return {role, Store()->GuildNetInfo()->enemyGuildCamp}; }

}  // namespace

// ---- Guilds and members

void CClientSendMessage::SendGuildListReq(int32 page, Answered known) {
  Ask(CT_Guild, cc_GuildListReq, ReqGuildList{page}, Reading().Then(std::move(known)));
}
void CClientSendMessage::SendGuildSearchReq(const std::string& name) {
  Ask(CT_Guild, CC_GuildSearchReq, ReqGuildSerach{name}, Reading());
}
void CClientSendMessage::SendGuildCreateReq(const std::string& name, int32 icon, const std::string& notice,
                                            int32 joinLevel, int32 applyOption) {
  Ask(CT_Guild, CC_GuildCreateReq, ReqGuildCreate{name, icon, notice, joinLevel, applyOption});
}
void CClientSendMessage::SendGuildInfoReq() { Ask(CT_Guild, CC_GuildInfoReq, "", Quietly()); }
void CClientSendMessage::SendGuildExitReq(uint64 role, int32 guild) {
  Ask(CT_Guild, CC_GuildExitReq, ReqGuildExit{role, guild});
}
void CClientSendMessage::SendGuildDynamicReq(int32 guild) {
  Ask(CT_Guild, CC_GuildDynamicReq, ReqOfGuild{guild}, Quietly());
}
void CClientSendMessage::SendGuildNoticeChangeReq(const std::string& notice) {
  Ask(CT_Guild, CC_GuildNoticeChangeReq, ReqGuildNoticeChange{notice});
}
void CClientSendMessage::SendGuildApplyReq(const std::vector<GuildSimpleInfo>& guilds, int32 type) {
  // The role's own level goes along with the list, as it stands in the store now.
  ReqGuildApply request{type, Store()->RoleBaseInfo->level(), {}};
  // Filled by position: guild id, level for joining, kind of operation. Only these three leave the
  // client, not the whole GuildSimpleInfo.
  for (auto& guild : guilds) request.guild_list.push_back({guild.guildId, guild.join_level, guild.operation_type});
  Ask(CT_Guild, CC_GuildApplyReq, request);
}
void CClientSendMessage::SendGuildApplyListReq() { Ask(CT_Guild, CC_GuildApplyListReq, "", Quietly()); }
void CClientSendMessage::SendGuildApplyHandleReq(const std::vector<uint64>& roles, int32 type) {
  ReqGuildApplyHandle request{type, ""};
  // The ids travel as one text with commas between them. For roles 7 and 9 the first pass finds
  // the text empty and gives "7", the second gives "7,9".
  for (uint64 role : roles) request.uids += (request.uids.empty() ? "" : ",") + std::to_string(role);
  // Without roles there is nobody to accept or refuse, so nothing is sent.
  if (!roles.empty()) Ask(CT_Guild, CC_GuildApplyHandleReq, request);
}
void CClientSendMessage::SendGuildMemberDismissReq(uint64 role) {
  Ask(CT_Guild, CC_GuildMemberDismissReq, ReqGuildMemberDismiss{role});
}
void CClientSendMessage::SendGuildApplyOptionChangeReq(int32 guild, int32 joinLevel, int32 applyOption) {
  Ask(CT_Guild, CC_GuildApplyOptionChangeReq, ReqGuildApplyOptionChange{guild, joinLevel, applyOption}, Quietly());
}
void CClientSendMessage::SendGuildRoleInfoReq(uint64 role, Action<const Shared<ResGuildRoleInfo>&> known) {
  Ask(CT_Guild, CC_GuildRoleInfoReq, ReqGuildRoleInfo{role}, ReadingQuietly().Then(ForPlayers(known)));
}
void CClientSendMessage::SendGuildMemberListReq(int32 guild) {
  Ask(CT_Guild, CC_GuildMemberListReq, ReqOfGuild{guild}, Retry().Hidden());
}

// ---- The hall

void CClientSendMessage::SendGetOnlineMemberListReq(int32 guild,
                                                    Action<const Shared<ResGuildOnlineMemberList>&> known) {
  ReplyWait wait = Reading().Then(ForPlayers(known));
  // Running out of time is only logged, and known is not called from here. The guild is captured
  // by value because this runs after the function has returned.
  wait.timeOut = [guild](int32) { Console::Error("No word of who is online in guild " + std::to_string(guild)); };
  Ask(CT_Guild, CC_GuildOnlineMemberReq, ReqOfGuild{guild}, wait);
}
void CClientSendMessage::SendMemberCurrentStateReq(GuildGameState state, const std::string& position,
                                                   const std::string& content) {
  ReqSendCurrentState request{static_cast<int32>(state), position, content};
  // A position given by the caller wins. With none given and no hero present, the request leaves
  // with an empty position.
  if (auto hero = AppGlobal::m_MainPlayer; hero && position.empty()) {
    const Vector3 place = hero->GetPos();
    // Three numbers in one text, x, y and z with commas between them.
    request.position = ToText(place.x) + "," + ToText(place.y) + "," + ToText(place.z);
  }
  Console::Info("The guild sees the role in state " + std::to_string(request.cur_state) + ", " + content);
  Ask(CT_Guild, CC_GuildMemberCurrentStateReq, request, Quietly());
}
void CClientSendMessage::GuildGetAllMemberStateReq(int32 guild) {
  Console::Info("Asking what all of guild " + std::to_string(guild) + " do");
  Ask(CT_Guild, CC_GuildGetAllMemberStateReq, ReqOfGuild{guild}, Quietly());
}
void CClientSendMessage::SendGuildPlayerInteractReq(uint64 role) {
  Ask(CT_Guild, CC_GuildPlayerInteractReq, ReqPlayerInteract{role});
}
// The one request here that goes under the activity type and not under a guild type, although its
// code names the guild.
void CClientSendMessage::SendGuildGraceClaimReq() { Ask(CT_Activity, CC_GuildGraceClaimReq, GuildGraceClaimReq()); }

// ---- Altars

void CClientSendMessage::SendGuildHURewardListReq(int32 guild) {
  Ask(CT_Guild, CC_GuildHURewardListReq, ReqOfGuild{guild}, Reading());
}
void CClientSendMessage::SendGuildHURewardGetReq() { Ask(CT_Guild, CC_GuildHURewardGetReq, ""); }
void CClientSendMessage::SendGuildHURewardGetHelpReq(uint64 role) {
  // Another was faster. Who claims for all may hear that of many: the list is asked for once.
  constexpr const char* kAgain = "guild rewards again";
  // Called with whether the reward was granted. Of five refusals in quick succession, the first
  // sets the timer and the other four find it running and return, so one list is asked for.
  auto answered = [](bool isGranted) {
    if (isGranted || TimerBehaviour::Instance()->IsExecuting(kAgain)) return;
    // The short delay lets further refusals arrive first. The guild id is read when the timer
    // fires, not when the reward was claimed.
    TimerBehaviour::After(
        0.3f, [] { SendGuildHURewardListReq(Store()->GuildNetInfo()->guildId); }, true, kAgain);
  };
  Ask(CT_Guild, CC_GuildHURewardGetHelpReq, ReqGuildHURewardGetHelp{role}, OkDialog().Outcome(answered));
}
// Differs from the first plunder below only in its command code; the body is the same.
void CClientSendMessage::SendGuildHURewardPlunderReq(uint64 role) {
  Ask(CT_Guild, CC_GuildHURewardGetPlunderReq, Plunder(role), OkDialog().Hidden());
}
void CClientSendMessage::SendGuildHURewardFirstPlunderReq(uint64 role) {
  Ask(CT_Guild, CC_GuildHURewardFirstPlunderReq, Plunder(role), OkDialog().Hidden());
}
// All defeated roles go in a single request, and an empty list is sent as well.
void CClientSendMessage::SendGuildPlunderDefeatedReq(const std::vector<uint64>& roles) {
  Ask(CT_Guild, CC_GuildPlunderDefeatedReq, ReqGuildPlunderDefeated{roles}, Quietly());
}
void CClientSendMessage::SendDailyBoxGetReq(Answered opened) {
  Ask(CT_Guild, CC_GuildDailyBoxReq, ReqGuildDailyBox(), OkDialog().Then(std::move(opened)));
}
void CClientSendMessage::SendGuildAltarInfoReq(int32 guild) {
  Ask(CT_Guild, CC_GuildAltarInfoReq, ReqOfGuild{guild}, Reading());
}
void CClientSendMessage::SendGuildAltarOccupyReq(int32 guild, int32 power, int32 state) {
  Ask(CT_Guild, CC_GuildAltarOccupyReq, ReqGuildAltarOccupy{guild, power, state}, Quietly());  // all hear of it
}

// ---- Rankings

void CClientSendMessage::SendGuildSeasonInfoReq(const std::string& channel) {
  GuildSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_GuildRank, CC_GuildSeasonInfoReq, request, RankTip());
}
void CClientSendMessage::SendGuildRankInfoReq(int32 season) {
  // The message is named for a list but the code for information; the two belong together.
  GuildRankListReq request;
  request.set_seasonid(season);
  Ask(CT_GuildRank, CC_GuildRankInfoReq, request, RankTip());
}
