/*
 * Puts together what members of a guild see of it: its record with a row for each member, its
 * news, its enemy, and who comes or goes. Describe and News only read the house and return fresh
 * messages, which the other functions store in the guild or send through TellMembers. When the
 * last member goes, the guild ends, and those that had it as their enemy look for another. AddNews
 * and FindNewEnemy do not save what they change; that is left to their callers.
 */
#include "localserver/rules/GuildNews.h"

#include "com/com_role.pb.h"
#include "cs/cs_guild.pb.h"
#include "localserver/rules/Days.h"
#include "net/send/Guild.h"

using namespace Proto::CS;

namespace local {

// All is worked out on a copy, so the stored info stays as it was. A member whose role is not
// found gets no row and counts neither for ZDL nor for MemberNum: with powers of 300 and 200 and
// one such member, they are 500 and 2.
ResGuildInfo Describe(House& house, Guild* guild) {
  ResGuildInfo reply;
  if (!guild) return reply;
  reply.guildInfo = guild->info;
  auto& info = reply.guildInfo;
  info.ZDL = 0;
  for (auto& member : guild->members) {
    Role* role = house.roles.Find(member.role);
    if (!role) continue;
    auto& row = reply.guildMemberInfo.emplace_back();
    row.UID = member.role;
    row.UserName = role->info->name();
    row.Position = static_cast<int32>(member.position);
    row.DropTime = member.left.empty() ? role->social.lastSeen : member.left;  // he may have joined while away
    if (IsRobot(member.role)) row.DropTime = DateHere();                       // as among one's friends
    row.Level = role->info->level();
    row.TopLv = role->info->top_level();
    row.Power = role->info->combat_power();
    row.JOB = role->info->role_job();
    row.skillType = role->info->skill_type();
    row.CampId = role->info->camp();
    row.IsOnLine = house.Playing(member.role);  // a robot answers no invitation
    info.ZDL += row.Power;
    if (member.position != GuildPosition::President) continue;
    info.UID = row.UID;
    info.UserName = row.UserName;
  }
  info.MemberNum = static_cast<int32>(reply.guildMemberInfo.size());
  if (auto* enemy = house.guilds.Find(guild->enemy))
    reply.enemyGuildInfo = EnemyGuildInfo{enemy->info.GuildId, enemy->info.GuildName, enemy->info.CampId};
  reply.altarGuildId = guild->altar;
  return reply;
}

// Fields of a role that is not found keep their defaults. The position comes from the present
// members, so news of somebody's leaving shows his rank only if it is made before he is removed.
GuildDynamicInfo News(House& house, Guild& guild, int32 type, uint64 role, uint64 other) {
  GuildDynamicInfo news;
  news.Type = type;
  news.CrTime = DateHere();
  news.GuildId = guild.info.GuildId;
  news.GuildName = guild.info.GuildName;
  news.UID = role;
  if (auto* who = house.roles.Find(role)) {
    news.UserName = who->info->name();
    news.UserPower = who->info->combat_power();
    news.LV = who->info->level();
    news.TopLv = who->info->top_level();
    news.JOB = who->info->role_job();
    news.skillType = who->info->skill_type();
  }
  if (auto* member = guild.Find(role)) news.Position = static_cast<int32>(member->position);
  news.BeUID = other;
  if (auto* whom = house.roles.Find(other)) news.BeUserName = whom->info->name();
  return news;
}

void AddNews(House& house, Guild& guild, int32 type, uint64 role, uint64 other) {
  constexpr size_t kMost = 50;
  guild.news.insert(guild.news.begin(), News(house, guild, type, role, other));
  // The oldest stands last, so this cuts it off as soon as there are 51.
  if (guild.news.size() > kMost) guild.news.resize(kMost);
}

void FindNewEnemy(House& house, Guild& guild) {
  house.guilds.FindEnemy(guild);
  TellMembers(house, guild, CC_GuildInfoRes, Describe(house, &guild));
  TellNewEnemy(house, guild);
}
void TellNewEnemy(House& house, const Guild& guild) {
  // A guild that found no free rival points at one that fights another. For that enemy nothing has
  // changed, so its members are told nothing.
  if (Guild* enemy = house.guilds.Find(guild.enemy); enemy && enemy->enemy == guild.info.GuildId)
    TellMembers(house, *enemy, CC_GuildInfoRes, Describe(house, enemy));
}

// If the president goes, the next in rank leads. A guild without members is no more.
void RemoveFromGuild(House& house, uint64 role) {
  // Stands before the early return, as the applications erased below have to be saved even if the
  // role was in no guild.
  GuildKeeper keeper{house};
  for (auto& other : house.guilds.all) std::erase(other.applicants, role);
  Guild* guild = house.guilds.Of(role);
  if (!guild) return;
  // Asked before the member is erased, since IsLedBy looks him up in the list.
  const bool led = guild->IsLedBy(role);
  std::erase_if(guild->members, [&](auto& member) { return member.role == role; });
  if (guild->members.empty()) {
    // End destroys the guild, so the pointer to it must not be used from here on.
    for (Guild* other : house.guilds.End(guild->info.GuildId))
      if (!other->fightFor) FindNewEnemy(house, *other);  // a fight for the altar ends first
  } else if (led) {
    // The lowest position value is the highest rank; among equals the first in the list gets it.
    std::ranges::min_element(guild->members, {}, &GuildMember::position)->position = GuildPosition::President;
    TellMembers(house, *guild, CC_GuildInfoRes, Describe(house, guild));
  }
}

void CountForGuild(Session& session) {
  Guild* guild = session.house.guilds.Of(session.roleId);
  if (!guild) return;
  guild->info.GuildActive += 5;
  session.house.guilds.Save();
}

void TellGuildOfComing(House& house, uint64 role) {
  Guild* guild = house.guilds.Of(role);
  if (!guild) return;
  // Playing alone decides between coming and going, so the house has to know of the change before
  // this is called.
  const bool plays = house.Playing(role);
  if (!plays) {
    guild->Find(role)->left = DateHere();
    house.guilds.Save();
  }
  TrapGuildMember trap;
  trap.roleId = role;
  TellMembers(house, *guild, plays ? CC_GuildMemberOnlineTrap : CC_GuildMemberOfflineTrap, trap, role);
  GuildMemeberCurState state;  // for those in the hall
  state.UID = role;
  state.CurState = static_cast<int32>(plays ? GuildGameState::CampStroll : GuildGameState::Offline);
  TellMembers(house, *guild, CC_GuildMemberCurrentStateRes, state, role);
}

}  // namespace local
