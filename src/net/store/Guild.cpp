/*
 * Takes in the server's replies about guild seasons, rankings, gifts and the profiles of other
 * roles, stores them and refreshes what shows them. A reply about a running season leads on to the
 * request for its ranking, whose rows are parsed one by one and then announced. Gift data is kept
 * so that a later claim can mark it as taken. Profiles are gathered by role id until all those
 * wanted are there.
 */
#include "net/records/Guild.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_skill_chain.pb.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/SkillLinks.h"
#include "net/send/Guild.h"
#include "ui/SmallWords.h"

#include "cs/cs_activity.pb.h"
#include "cs/cs_guild.pb.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/PartyDailyRewardPushPop.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "ui/GameUIRoots.h"

void NetDataMgr::HandleGuildSeasonInfoRes(Shared<Proto::CS::GuildSeasonInfoRes> reply) {
  guildSeasonInfoRes = reply;
  const int64 now = ProxyUser::Instance()->ServerTime();
  // The end is exclusive. Outside the season no ranking is requested, though the season's data is
  // stored either way.
  if (now >= reply->start_time() && now < reply->end_time())
    CClientSendMessage::SendGuildRankInfoReq(reply->seasonid());
  else
    Tip("uiTip_SeasonNoOpen");
}
void NetDataMgr::HandleGuildRankInfoRes(Shared<Proto::CS::GuildRankListRes> reply) {
  guildRankListRes = reply;
  // Emptied first, so no rows of an earlier ranking remain. Unreadable rows are skipped, so a
  // guild's place in the list can differ from its rank, which is stored beside it.
  resGuildInfos.clear();
  for (auto& row : reply->ranklist()) {
    auto guild = FromJson<ResGuildInfo>(row.guild_info());
    if (!guild) {
      Console::Error("A ranked guild can't be read: " + row.guild_info());
      continue;
    }
    resGuildInfos.push_back({guild, row.rank()});
    auto own = GuildNetInfo();  // its line shows the same numbers as the list
    if (own->BeInGuild() && own->guildId == guild->guildInfo.GuildId) own->HandleGuildInfo(*guild);
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GuildRank, 0);
}
void NetDataMgr::HandleGuildMemberListRes(Shared<RecGuildMemberList>) {}  // nobody shows it
void NetDataMgr::removeInviteCountMoreLimit(std::vector<InviteGuildMember>& members) {
  // Two invitations are still allowed; from the third on the member is removed.
  std::erase_if(members, [](auto& member) { return member.InviteCount > 2; });
}
void NetDataMgr::HandleGuildGraceInfoRes(Shared<Proto::CS::GuildGraceInfoRes> reply) {
  guildGraceInfo = reply;
  // The times are set before the refresh below, which happens only if the pop-up now showing in
  // the city is this one.
  PartyDailyRewardPushPop::SetStartEndTimeWithString(reply->time_start(), reply->time_end());
  auto city = GameUIRoots::Get<MainCityScreen>();
  auto shown = city && city->CurrentPushPop ? city->CurrentPushPop.As<PartyDailyRewardPushPop>() : nullptr;
  if (shown) shown->RefleshDisplay();
  if (auto hall = LabourUnionManager::Find()) hall->HandleShowSoulcore(reply);
}
void NetDataMgr::HandleGuildGraceClaimRes(Shared<Proto::CS::GuildGraceClaimRes> reply) {
  // Marks the stored copy without asking the server again; there may be none yet.
  if (guildGraceInfo) guildGraceInfo->set_claimed(true);
  Map<int32, int32> items;
  // Entries with the same item are added up: 5 and 3 of one item are shown as 8.
  for (auto& item : reply->items()) items[item.id()] += item.count();
  GetRewardShow(items);
}

void NetDataMgr::HandleGetOtherRoleInfoRes(Shared<Proto::CS::OtherRoleInfoRes> reply) {
  OtherRoleInfoResDic[reply->roleinfo().id()] = reply;
}
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::GetOtherRoleInfo(uint64 uid) { return OtherRoleInfoResDic.Or(uid); }
bool NetDataMgr::GetPlayerInfoFinish() {
  // True for an empty list, as nothing is awaited.
  return std::ranges::all_of(homeAllPlayer, [&](uint64 uid) { return OtherRoleInfoResDic.contains(uid); });
}

// Somebody who doesn't exist, with the first skill of each chain.
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::CreateRoleInfoRes(int32 roleId, int32 jobId, int32 level,
                                                                  const std::string& name) {
  auto profile = MakeShared<Proto::CS::OtherRoleInfoRes>();
  auto& role = *profile->mutable_roleinfo();
  // Despite the names, roleId fills the role's job and jobId its skill type. The role's id stays
  // unset.
  role.set_role_job(roleId);
  role.set_skill_type(jobId);
  role.set_level(level);
  role.set_name(name);
  SkillLinkInfo_ links;
  links.job = jobId;
  for (int32 chain : {1, 2}) {
    auto first = DataManager::Instance()->GetSkillChain(1, chain);
    // Four places per chain: the first holds the default skill, or 0 if the table has no such
    // chain, and the rest are empty.
    links.data[chain] = {{1, first ? first->default_skill() : 0}, {2, 0}, {3, 0}, {4, 0}};
  }
  profile->set_skill_link(ToJson(links));
  return profile;
}
