#pragma once
#include "cs/cs_def.pb.h"
#include "localserver/Session.h"
#include "localserver/rules/Days.h"

// What members of a guild are told.

namespace local {

inline constexpr size_t kLongestName = 30;  // of roles and guilds: lists of them have to fit into a frame

ResGuildInfo Describe(House& house, Guild* guild);  // null: none
GuildDynamicInfo News(House& house, Guild& guild, int32 type, uint64 role, uint64 other = 0);
void AddNews(House& house, Guild& guild, int32 type, uint64 role, uint64 other = 0);

// To all members who play, but one.
template <class Record>
void TellMembers(House& house, Guild& guild, int32 code, const Record& record, uint64 except = 0) {
  for (auto& member : guild.members)
    if (auto* session = member.role == except ? nullptr : house.Playing(member.role))
      session->Send(Proto::CS::CT_Guild, code, record);
}
void TellGuildOfComing(House& house, uint64 role);  // or going: whether the role is played now

void FindNewEnemy(House& house, Guild& guild);        // and tells both
void TellNewEnemy(House& house, const Guild& guild);  // that it fights this guild now

void RemoveFromGuild(House& house, uint64 role);  // and from all lists of applicants
void CountForGuild(Session& session);             // a member has won: it is the more active

// Stands in each function that changes a guild: at its end the guilds are saved, and shown to players who look for one.
struct GuildKeeper {
  House& house;
  ~GuildKeeper();
};

}  // namespace local
