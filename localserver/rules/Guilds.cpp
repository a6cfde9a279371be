/*
 * Keeps all guilds in memory, finds them by number or by member, pairs them as enemies and writes
 * them to one file. They live in a std::list, so a pointer to a guild stays good while others are
 * founded or end; a pointer to a member does not outlast a change of its vector. Found, End and
 * FindEnemy change memory alone, and their callers have to save; Seed does so itself.
 */
#include "localserver/rules/Guilds.h"

#include "com/com_role.pb.h"
#include "localserver/Roles.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Robots.h"
#include "localserver/rules/Seasons.h"
#include "net/Json.h"

namespace local {

namespace {
constexpr const char* kFile = "guilds";

struct Kept {
  std::vector<Guild> guilds;
  int32 last = 0;
  void Fields(FieldList& f) { f("guilds", guilds)("last", last); }
};
}  // namespace

void Guild::Fields(FieldList& f) {
  f("info", info)("members", members)("applicants", applicants)("news", news)("enemy", enemy)("altar", altar);
  f("held", held)("season", season);
}

bool Guild::IsLedByRobot() const {
  return std::ranges::any_of(
      members, [](auto& member) { return member.position == GuildPosition::President && IsRobot(member.role); });
}

// Guilds begin at no activity, but for those that robots lead.
void Guild::BeginSeason() {
  // Whole division: 320 for camp 1, 160 for camp 2. Members must be in place first, as they show
  // whether a robot leads, and the camp of such a guild must not be 0.
  info.GuildActive = IsLedByRobot() ? 320 / info.CampId : 0;
  season = SeasonId();
}

GuildMember* Guild::Find(uint64 role) {
  auto found = std::ranges::find(members, role, &GuildMember::role);
  return found == members.end() ? nullptr : &*found;
}

// ---- All of them

Guilds::Guilds(Disk& disk) : disk_(disk) {
  const auto text = disk.Read(kFile);
  std::string why;
  auto kept = text ? FromJson<Kept>(*text, &why) : nullptr;
  if (text && !kept) Give("damaged file " + disk.PathOf(kFile) + ": " + why);
  if (!kept) return;
  all.assign(kept->guilds.begin(), kept->guilds.end());
  last_ = kept->last;
  // The counter never stays below a number in use: with guilds 3 and 7 and a stored 5, the next
  // one founded is 8.
  for (auto& guild : all) last_ = std::max(last_, guild.info.GuildId);
  // Waits until all are loaded, because rivals are sought in the whole list. A guild that was
  // paired as somebody's rival is passed over when its turn comes.
  for (auto& guild : all)
    if (!Find(guild.enemy)) FindEnemy(guild);  // earlier versions left some without one
}

void Guilds::Save() const {
  disk_.Keep(kFile, [this] { return ToJson(Kept{{all.begin(), all.end()}, last_}); });
}

Guild* Guilds::Find(int32 id) {
  auto found = std::ranges::find_if(all, [&](auto& guild) { return guild.info.GuildId == id; });
  return found == all.end() ? nullptr : &*found;
}
Guild* Guilds::Of(uint64 role) {
  auto found = std::ranges::find_if(all, [&](auto& guild) { return guild.Find(role); });
  return found == all.end() ? nullptr : &*found;
}

Guild& Guilds::Found(const std::string& name, int32 camp) {
  Guild& guild = all.emplace_back();
  // Number and camp are set before FindEnemy, which picks rivals by camp and writes the number
  // into the one it finds.
  guild.info.GuildId = ++last_;
  guild.info.GuildName = name;
  guild.info.CampId = camp;
  guild.season = SeasonId();
  FindEnemy(guild);
  return guild;
}

std::vector<Guild*> Guilds::End(int32 id) {
  // The number is held by value, since the guild it was read from may be the one destroyed here.
  all.remove_if([=](auto& guild) { return guild.info.GuildId == id; });
  std::vector<Guild*> left;
  for (auto& guild : all)
    if (guild.enemy == id) left.push_back(&guild);
  return left;
}

// Two guilds of different camps fight each other for the altar. Whoever finds none that is free has the oldest as his
// enemy, which fights another.
void Guilds::FindEnemy(Guild& guild) {
  auto isOfOther = [&](const Guild& other) { return other.info.CampId != guild.info.CampId; };
  auto isFree = [&](const Guild& other) {
    const Guild* enemy = Find(other.enemy);
    return isOfOther(other) && !other.fightFor && !(enemy && enemy->enemy == other.info.GuildId);
  };
  // Cleared before the search, so that its present enemy counts as free, too, and may be chosen
  // again.
  guild.enemy = 0;
  if (guild.altar != guild.info.GuildId) guild.altar = 0;
  if (auto rival = std::ranges::find_if(all, isFree); rival != all.end()) {
    // A rival that holds the altar keeps it, and the guild's own hold ends now. Say guild 5 holds
    // it and meets rival 3: if the rival's altar is 3, both end with 3; if it is 7 or 0, both end
    // with 5.
    rival->enemy = guild.info.GuildId;
    if (rival->altar != rival->info.GuildId)
      rival->altar = guild.altar;  // its old enemy holds it no more
    else if (guild.altar && !guild.held.empty())
      guild.held.back().EndTime = DateHere();
    guild.enemy = rival->info.GuildId;
    guild.altar = rival->altar;
  } else if (auto oldest = std::ranges::find_if(all, isOfOther); oldest != all.end()) {
    guild.enemy = oldest->info.GuildId;
  }
}

void Guilds::Seed(Roles& roles) {
  if (!all.empty()) return;
  const char* names[] = {"Lanterns", "Ravens"};
  // Clients have them in their languages: UIGuildScreen_DefaultNotice_...
  const char* notices[] = {"Whoever carries a light is welcome.", "We fly at dusk."};
  const auto now = static_cast<int32>(UnixTime());
  for (int32 camp = 1; camp <= 2; camp++) {
    // With the counter at 0, the first guild gets number 1 and finds no enemy; the second gets 2,
    // finds the first free, and both are paired.
    Guild& guild = Found(names[camp - 1], camp);
    guild.info.Notice = notices[camp - 1];
    guild.info.HeadInfo = camp * 100 + camp;
    guild.info.JoinLV = 1;
    guild.info.OperateType = 1;
    for (int32 i = 0; i < kRobots; i++) {
      auto* robot = roles.Find(kFirstRobot + static_cast<uint64>(i));
      if (!robot || robot->info->camp() != camp) continue;
      const auto position = guild.members.empty()       ? GuildPosition::President
                            : guild.members.size() == 1 ? GuildPosition::VicePresident
                                                        : GuildPosition::Member;
      guild.members.push_back({robot->info->id(), position, now - (i + 1) * 3600, ""});
    }
    guild.BeginSeason();
  }
  Save();
}

}  // namespace local
