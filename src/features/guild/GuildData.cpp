/*
 * Turns the server's guild records into the data that the client keeps, and answers which model an
 * altar wears. HandleGuildInfo overwrites the guild's own fields first and then rebuilds the
 * member list through AddToGuildMemberInfoList, which relies on guildCamp and sets the player's
 * position on the way. Applicants and news become separate lists for the caller and leave the
 * guild untouched. The altar functions go from an altar to a camp and from there to a path.
 */
#include "features/guild/GuildData.h"

#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_role_resource.pb.h"
#include "features/friends/PlayerInfoItem.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Guild.h"

namespace {

// Stands in for a member record whose job is 0; the same number is the default of
// NewGuildMemberInfo::roleJob.
constexpr int32 kUsualJob = 1003;

// An empty date and "0" both mean that there is none, so the fixed offlineDate is converted
// instead and TimeOf gets something to read.
int64 SecondsOf(const std::string& date) {
  return TimeOf(date.empty() || date == "0" ? PlayerInfoItem::offlineDate : date);
}

}  // namespace

// The clock is in milliseconds and offlineTime in seconds, hence the division: a clock of 90000
// and an offlineTime of 30 give 60. isOnline isn't looked at, so the result means little for a
// member who is online.
int64 NewGuildMemberInfo::GetOfflineSecond() const { return TimeUtil::GetDateTime() / 1000 - offlineTime; }

// Only an IsApply of exactly 1 counts as applied.
GuildSimpleInfo::GuildSimpleInfo(const GuildInfoTemp& guild)
    : guildId(guild.GuildId),
      guildName(guild.GuildName),
      guildPresident(guild.UserName),
      guildMemberCount(guild.MemberNum),
      guildFightForce(guild.ZDL),
      guildIcon(guild.HeadInfo),
      isApply(guild.IsApply == 1),
      guildNotice(guild.Notice),
      join_level(guild.JoinLV),
      operation_type(guild.OperateType),
      guildActive(guild.GuildActive) {}

// isApply keeps its default of false, as GuildData has no such field.
GuildSimpleInfo::GuildSimpleInfo(const GuildData& guild)
    : guildId(guild.guildId),
      guildName(guild.guildName),
      guildPresident(guild.guildPresidentName),
      guildMemberCount(guild.guildMemberCount),
      guildFightForce(guild.guildFightForce),
      guildIcon(guild.guildIcon),
      guildNotice(guild.guildNotice),
      join_level(guild.joinLevel),
      operation_type(guild.operationType),
      guildActive(guild.guildActice) {}

// ---- Members

bool GuildData::IsPresident() const { return position == GuildPosition::President; }

// Reads the table at the first call and remembers the result. 0 doubles as "not read yet", so a
// limit of 0 is looked up again at each call.
int32 GuildData::GuildMemberMaxCount() {
  if (guildMemberMaxCount_ == 0)
    guildMemberMaxCount_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::GuildMemberMaxCount, "0"));
  return guildMemberMaxCount_;
}

// Appends without looking for an entry of the same role, so a caller who adds somebody known has
// to remove the old entry first.
void GuildData::AddToGuildMemberInfoList(const GuildMemeberInfoTemp& member) {
  auto info = MakeShared<NewGuildMemberInfo>();
  info->roleId = member.UID;
  info->roleName = member.UserName;
  info->roleLevel = member.Level;
  info->TopLevel = member.TopLv;
  info->roleJob = member.JOB ? member.JOB : kUsualJob;
  info->roleSkillType = member.skillType;
  info->offlineTime = SecondsOf(member.DropTime);
  info->position = static_cast<GuildPosition>(member.Position);
  info->fightForce = member.Power;
  // A member without a camp gets the guild's, which is why guildCamp must be up to date before
  // members are added.
  info->camp = member.CampId ? member.CampId : guildCamp;
  info->isOnline = member.IsOnLine;
  // For the player the local values win over the record, as to level, power and camp. The position
  // goes the other way: it is taken from the record into the guild, where IsPresident reads it.
  if (auto store = Store(); info->roleId == store->roleId) {
    position = info->position;
    info->roleLevel = store->RoleBaseInfo->level();
    info->fightForce = store->FightForce();
    info->camp = store->MyCamp();
  }
  GuildMemberInfoList.push_back(info);
}

// Gives nullptr for a role that isn't in the list. guildMemberCount stays as it is even when the
// entry is removed.
Shared<NewGuildMemberInfo> GuildData::GetFromGuildMemberInfoList(uint64 roleId, bool ifRemove) {
  auto found = std::ranges::find_if(GuildMemberInfoList, [&](auto& member) { return member->roleId == roleId; });
  if (found == GuildMemberInfoList.end()) return nullptr;
  // Taken before the erase, which invalidates the iterator; the shared pointer keeps the entry
  // alive for the caller.
  auto member = *found;
  if (ifRemove) GuildMemberInfoList.erase(found);
  return member;
}

void GuildData::HandleGuildInfo(const ResGuildInfo& reply) {
  auto& guild = reply.guildInfo;
  guildId = guild.GuildId;
  guildName = guild.GuildName;
  guildPresidentName = guild.UserName;
  guildPresidentId = guild.UID;
  guildIcon = guild.HeadInfo;
  guildMemberCount = guild.MemberNum;
  guildNotice = guild.Notice;
  guildCamp = guild.CampId;
  guildFightForce = guild.ZDL;
  joinLevel = guild.JoinLV;
  operationType = guild.OperateType;
  guildActice = guild.GuildActive;
  // In no guild there is no member entry of the player to set the position, so it is reset here.
  // Otherwise the loop below sets it.
  if (!BeInGuild()) position = GuildPosition::None;

  // Adding only appends, so without this each reply would double the list.
  GuildMemberInfoList.clear();
  for (auto& member : reply.guildMemberInfo) AddToGuildMemberInfoList(member);
  if (auto& enemy = reply.enemyGuildInfo) {
    enemyGuildId = enemy->GuildId;
    enemyGuildName = enemy->GuildName;
    enemyGuildCamp = enemy->CampId;
  }
  altarGuildId = reply.altarGuildId;
}

// Position and camp stay at their defaults, as an applicant isn't a member yet.
std::vector<Shared<NewGuildMemberInfo>> GuildData::HandleGuildApplyList(const std::vector<GuildApplyInfo>& applicants) {
  std::vector<Shared<NewGuildMemberInfo>> list;
  for (auto& applicant : applicants) {
    auto info = MakeShared<NewGuildMemberInfo>();
    info->roleId = applicant.UID;
    info->roleName = applicant.Name;
    info->roleLevel = applicant.LV;
    info->TopLevel = applicant.TopLv;
    info->roleJob = applicant.job;
    info->roleSkillType = applicant.skillType;
    info->fightForce = applicant.CP;
    info->isOnline = applicant.IsOnLine;
    info->offlineTime = SecondsOf(applicant.offlineTime);
    list.push_back(info);
  }
  return list;
}

std::string GuildData::GetPositonName(GuildPosition position) {
  switch (position) {
    case GuildPosition::President: return GetUIText("UIGuildScreen_PositionPresident");
    case GuildPosition::VicePresident: return GetUIText("UIGuildScreen_PositionSecondPresident");
    case GuildPosition::Member: return GetUIText("UIGuildScreen_PositionMember");
    default: return "";
  }
}

// ---- News

std::vector<Shared<NewGuildDynamicInfo>> GuildData::HandleGuildDynamicInfoList(
    const std::vector<GuildDynamicInfo>& news) {
  std::vector<Shared<NewGuildDynamicInfo>> list;
  for (auto& event : news) {
    auto info = MakeShared<NewGuildDynamicInfo>();
    info->dynamicType = event.Type;
    // A date that can't be parsed leaves dynamicDate empty; the news is listed all the same.
    if (auto date = DateTime::Parse(event.CrTime)) info->dynamicDate = date->Format("yyyy-MM-dd HH:mm");
    const std::string names[] = {event.GuildName,  event.BeGuildName, event.UserName,
                                 event.BeUserName, event.UserName,    event.BeUserName};
    // The keys run from 1 to 6, one above the index. Each user can be reached by two of them:
    // UserName by 3 and 5, BeUserName by 4 and 6.
    for (int32 i = 0; i < 6; i++) info->paramDic[i + 1] = names[i];
    list.push_back(info);
  }
  return list;
}

// ---- Altars

void GuildData::HandleGuildPlunderMemberDic() {
  // The ids are copied out first, since the map is emptied before the request goes out. A second
  // call then finds nobody and sends nothing.
  std::vector<uint64> standing;
  for (auto& [role, member] : PlunderMemberDic) standing.push_back(role);
  PlunderMemberDic.clear();
  if (!standing.empty()) CClientSendMessage::SendGuildPlunderDefeatedReq(standing);
}

std::string GuildData::GetGuildAltarModelByCampId(int32 camp) {
  // Keyed by camp, where 0 is the altar that nobody holds. Another camp, such as the -1 of
  // CampOfAltar, has no entry and ends in an empty path.
  static const Map<int32, int32> models = {{0, 21030}, {1, 21000}, {2, 21010}, {3, 21020}};
  auto row = models.contains(camp) ? DataManager::Instance()->GetRoleResource(models.at(camp), 0) : nullptr;
  return row ? row->prefab() : "";
}

int32 GuildData::CampOfAltar() const {
  // Has to come first: a player in no guild has a guildId of 0, which would otherwise match an
  // altar that nobody holds.
  if (altarGuildId == 0) return 0;
  // With the own guild 5 of camp 2 and the enemy guild 8 of camp 3, a holder of 5 gives 2, one of
  // 8 gives 3 and one of 9 gives -1.
  return altarGuildId == guildId ? guildCamp : altarGuildId == enemyGuildId ? enemyGuildCamp : -1;
}

std::string GuildData::GetGuildAltarModelByNpcId(int32 altar) {
  auto guild = Store()->GuildNetInfo();
  // 2100 is the altar of the own guild, 2101 that of the enemies and 2102 the neutral one, whose
  // model follows its holder.
  switch (altar) {
    case 2100: return GetGuildAltarModelByCampId(guild->guildCamp);
    case 2101: return GetGuildAltarModelByCampId(guild->enemyGuildCamp);
    case 2102: return GetGuildAltarModelByCampId(guild->CampOfAltar());
    default: return "";
  }
}
