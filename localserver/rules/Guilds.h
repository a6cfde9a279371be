#pragma once
#include <ctime>
#include <list>

#include "localserver/Disk.h"
#include "net/records/GuildAltars.h"

namespace local {

class Roles;

struct GuildMember {
  uint64 role = 0;
  GuildPosition position = GuildPosition::Member;
  int32 since = 0;   // s: his rewards for being away count from then
  std::string left;  // his last logout
  void Fields(FieldList& f) { f("role", role)("position", position)("since", since)("left", left); }
};

struct Guild {
  GuildInfo1 info;  // president, number and power of its members are found out when somebody asks
  std::vector<GuildMember> members;
  std::vector<uint64> applicants;
  std::vector<GuildDynamicInfo> news;  // newest first
  int32 enemy = 0;
  int32 altar = 0;                    // who holds the neutral one
  std::vector<AltarOccupyDate> held;  // when this guild did
  int32 season = 0;                   // in which it has been as active as it is
  void Fields(FieldList& f);

  // The present fight for the altar; it is over when the server ends.
  int32 fightFor = 0;        // the guild that began it
  double fightSince = 0;     // the last one came: then stood the bar, and began to move, like this
  float lead = 0, pace = 0;  // of 100, for the guild that began; the latter a second
  std::vector<GuildDynamicInfo> fight;

  GuildMember* Find(uint64 role);
  bool IsLedBy(uint64 role) { return Find(role) && Find(role)->position == GuildPosition::President; }
  bool IsLedByRobot() const;
  void BeginSeason();
};

class Guilds {
 public:
  explicit Guilds(Disk& disk);
  std::list<Guild> all;
  Guild* Find(int32 id);  // null when there is none
  Guild* Of(uint64 role);
  Guild& Found(const std::string& name, int32 camp);
  std::vector<Guild*> End(int32 id);  // returns those who need other enemies
  void FindEnemy(Guild& guild);
  void Seed(Roles& roles);  // two of robots, if there are none
  void Save() const;

 private:
  Disk& disk_;
  int32 last_ = 0;  // number ever given: what is kept for a guild that is no more is nobody else's
};

}  // namespace local
