/*
 * Handles what guild members earn over time and the fight of two guilds for the altar. Rewards are
 * worked out on demand from the time in member.since, and the hours in which the guild held the
 * altar can count for more. Claiming or helping restarts that time, plundering doesn't. In a
 * fight, both guilds keep their own copy of the bar as a position, a speed and a moment; Occupy
 * renews these when somebody joins and sets a timer, and FinishFight settles the winner. Daily
 * limits are kept in the role's guildDay and read through GuildToday.
 */
#include "localserver/replies/GuildAltars.h"

#include <cmath>

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_guild.pb.h"
#include "data/TableEnums.h"
#include "data/data_guild_item_produced.pb.h"
#include "features/guild/GuildRewards.h"
#include "lang/Text.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/GuildNews.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::GuildItemProduced> kProduced("guild_item_produced");

constexpr int32 kHour = 3600, kShortest = 2 * kHour;  // s until something can be taken
constexpr int32 kPlunders = 3;                        // a day

// Gives the fallback when the table's value is empty, so the parsers below have some text to work
// on.
std::string Global(GlobalType type, const char* otherwise) {
  const std::string value = GlobalValue(type);
  return value.empty() ? otherwise : value;
}

// Whole seconds, as member.since stores them. The altar code calls local::Now() by its full name
// and keeps that time as a double.
int32 Now() { return static_cast<int32>(UnixTime()); }

GuildDay& GuildToday(Session& session) {
  auto& today = session.Role()->guildDay;
  const int32 day = local::Today();
  // Stores the new day and compares the old one in a single step, so the first call of a day
  // resets the counters and later calls leave them alone. hasPlundered isn't reset: the first
  // plunder is granted once, not daily. Read the daily fields through this function, or
  // yesterday's values may still be there.
  if (std::exchange(today.day, day) != day) {
    today.plunders = 0;
    today.hasGrace = today.hasBox = false;
  }
  return today;
}

// ---- Rewards for being away

// A time without an end stops at its first midnight; who still holds the altar does so beyond it.
std::vector<AltarOccupyDate> HeldSoFar(const Guild& guild) {
  // Works on a copy: in guild.held the end must stay empty, as that marks the altar as still held
  // until FinishFight fills it in. A day from now lies beyond the time that Earned counts, so the
  // open stretch reaches up to the present.
  auto held = guild.held;
  if (!held.empty() && held.back().EndTime.empty()) held.back().EndTime = DateHere(Now() + kDay);
  return held;
}

std::vector<Goods> Earned(Session& session, const Guild& guild, const GuildMember& member) {
  Role* role = session.house.roles.Find(member.role);
  if (!role || kProduced.Rows().empty()) return {};
  // Takes the first row whose threshold reaches the role's level: with thresholds 10, 20 and 30,
  // level 15 gets the row of 20. A level of 35 finds none and falls back to the last row, which
  // exists because an empty table has returned above.
  auto row =
      std::ranges::find_if(kProduced.Rows(), [&](auto& row) { return row.level_threshold() >= role->info->level(); });
  if (row == kProduced.Rows().end()) --row;
  // Time beyond kMostSeconds earns nothing more.
  const int32 seconds = std::min(Now() - member.since, GuildRewards::kMostSeconds);
  // Goes through DateHere so that the start is in the same local time as the texts in guild.held,
  // with which it is compared.
  const auto from = *DateTime::Parse(DateHere(member.since));
  const auto held = static_cast<int32>(GuildRewards::Held(from, from.AddSeconds(seconds), HeldSoFar(guild)));
  // At least 1, as it is a divisor below.
  const int32 period = std::max(row->timel(), 1);
  const float altar = Ex::ParseFloat(Global(GlobalType::GuildAltarBuff, "100")) / 100,
              whole = Ex::ParseFloat(Global(GlobalType::GuildSaHelpAddtion, "100")) / 100;
  // Counts whole periods. With a period of 60 s, 600 s away and 150 s of them at the altar,
  // atAltar is 2 and others is 10 - 2 = 8. An item of 10 with an altar factor of 1.5 and a whole
  // factor of 1 then gives 1.5 * 20 + 80 = 110.
  const int32 atAltar = held / period, others = seconds / period - atAltar;
  // Drawn once and then multiplied by the periods, not drawn anew for each period.
  auto goods = DrawDrops(Ex::ParseInt(row->drop()), role->info->role_job());
  for (auto& item : goods)  // rounded as the member has seen it
    item.count =
        ToInt(whole * (altar * static_cast<float>(item.count * atAltar) + static_cast<float>(item.count * others)));
  // Less than one period gives a count of 0, and such items are dropped from the result.
  std::erase_if(goods, [](auto& item) { return item.count <= 0; });
  return goods;
}

std::vector<ItemsItem> Items(const std::vector<Goods>& goods) {
  std::vector<ItemsItem> items;
  for (auto& item : goods) items.push_back({item.id, static_cast<float>(item.count)});
  return items;
}

int32 List(Session& session, const ReqOfGuild& request, ResGuildHURewardList& reply) {
  Guild* guild = session.house.guilds.Find(request.guild_id);
  // Taken before the guild is tested, so the daily counters are right in the reply even if the
  // guild isn't found.
  const GuildDay& today = GuildToday(session);
  reply.PlunderLeftTimes = kPlunders - today.plunders;
  reply.PlunderLimitTimes = kPlunders;
  reply.DailyBoxStatus = today.hasBox;
  reply.DailyBoxNxtFreshTime = DateHere(BeginOfDay(Today() + 1));
  reply.isFirstPlunder = !today.hasPlundered;
  if (!guild) return 0;
  const ResGuildInfo all = Describe(session.house, guild);
  reply.GuildInfo = all.guildInfo;
  // Both rivals store the id of the holder in altar, so having a value there doesn't yet mean that
  // this guild holds it.
  reply.IsOccupationAltar = guild->altar == guild->info.GuildId;
  reply.GuildOccupyAltarTime = HeldSoFar(*guild);
  for (auto& member : all.guildMemberInfo) {
    auto& row = reply.GuildMemberInfo.emplace_back();
    row.UID = member.UID;
    row.UserName = member.UserName;
    row.Position = member.Position;
    row.Level = member.Level;
    row.TopLv = member.TopLv;
    row.JOB = member.JOB;
    row.skillType = member.skillType;
    row.ZDL = member.Power;
    row.GuildId = guild->info.GuildId;
    row.GuildName = guild->info.GuildName;
    row.GoddessRes = MakeShared<HangUpRewardInfo>();
    // The start of the member's unclaimed time, the same value from which Earned counts.
    row.GoddessRes->CreateTime = guild->Find(member.UID)->since;
  }
  return 0;
}

int32 Claim(Session& session, ResGuildHURewardGet& reply) {
  Guild* guild = session.house.guilds.Of(session.roleId);
  if (!guild) return EC_GUILDMemberHUNotInGuild;
  GuildMember& member = *guild->Find(session.roleId);
  if (Runs(member.since, kShortest)) return EC_GUILDMemberHUInCoolDown;
  GuildKeeper keeper{session.house};
  // Must come before since is set, or the time away would be zero. The seconds left over from the
  // last period aren't carried on.
  const auto goods = Earned(session, *guild, member);
  member.since = Now();
  reply.Reward = Items(Grant(session, goods));
  return 0;
}

// Claims the rewards of another member, who finds them in the bag.
int32 Help(Session& session, const ReqGuildHURewardGetHelp& request, ResGuildHURewardGetHelp& reply) {
  Guild* guild = session.house.guilds.Of(session.roleId);
  GuildMember* member = guild ? guild->Find(request.be_user_id) : nullptr;
  // Also refuses helping oneself; Claim is there for that.
  if (!member || request.be_user_id == session.roleId) return EC_GUILDMemberHUNotInGuild;
  if (Runs(member->since, kShortest)) return EC_GUILDMemberHUInCoolDown;
  GuildKeeper keeper{session.house};
  const auto goods = Earned(session, *guild, *member);
  member->since = Now();
  reply.be_user_id = request.be_user_id;
  // A role in the game gets the goods through its session and is told who helped. Otherwise they
  // are put straight into the stored role. The helper gets nothing from this in either case.
  if (Session* helped = session.house.Playing(request.be_user_id)) {
    Grant(*helped, goods);
    TrapGuildMemberHelp trap;
    trap.MemberInfo = {session.roleId, guild->info.GuildId, session.Role()->info->name(),
                       static_cast<int32>(guild->Find(session.roleId)->position)};
    helped->Send(CT_Guild, CC_GuildMemberHelpTrap, trap);
  } else {
    Endow(*session.house.roles.Find(request.be_user_id), goods);
  }
  session.house.roles.Save(request.be_user_id);
  return 0;
}

// A member of the enemies' guild is robbed: the robber gets as much as he has earned, and he loses nothing.
template <bool isFirst>
int32 Plunder(Session& session, const ReqGuildHURewardPlunder& request, ResGuildHURewardPlunder& reply) {
  // The two uses differ in their limit: the first plunder is granted once and isn't counted, the
  // others count against kPlunders. There is no GuildKeeper, since the guilds themselves stay
  // unchanged.
  Guild* own = session.house.guilds.Of(session.roleId);
  if (!own) return EC_GUILDRoleNotInAGuild;  // he was put out while he fought
  Guild* enemy = session.house.guilds.Find(own->enemy);
  GuildMember* member = enemy ? enemy->Find(request.be_user_id) : nullptr;
  if (!member) return EC_GUILDMemberPlunderNotInGuild;
  GuildDay& today = GuildToday(session);
  if (isFirst ? today.hasPlundered : today.plunders >= kPlunders) return EC_PlunderNumberOfTimesReachesTheUpperLimit;
  // Adds 1 for an ordinary plunder and 0 for the first. Either kind sets hasPlundered, so after an
  // ordinary one the first is no longer to be had.
  today.plunders += !isFirst;
  today.hasPlundered = true;
  reply.BeUserId = request.be_user_id;
  // Earned just reads the robbed member's time, and since isn't set here. The member can still
  // claim the full amount later.
  reply.Reward = Items(Grant(session, Earned(session, *enemy, *member)));
  if (Session* robbed = session.house.Playing(request.be_user_id)) {
    TrapGuildMemberBePlunder trap;
    trap.MemberInfo = {own->info.GuildId, session.Role()->info->name(),
                       static_cast<int32>(own->Find(session.roleId)->position), own->info.GuildName,
                       session.Role()->info->level()};
    robbed->Send(CT_Guild, CC_GuildMemberBePlunderTrap, trap);
  }
  return 0;
}
void Ignore(Session&, const ReqGuildPlunderDefeated&) {}  // it costs nobody anything

int32 OpenBox(Session& session, ResGuildDailyBox& reply) {
  GuildDay& today = GuildToday(session);
  // Tested before the exchange, so a role without a guild doesn't use up its box for the day.
  if (!session.house.guilds.Of(session.roleId)) return EC_GUILDRoleNotInAGuild;
  if (std::exchange(today.hasBox, true)) return EC_DailyTreasureChestHasNoTimes;
  const auto goods =
      DrawDrops(Ex::ParseInt(Global(GlobalType::GuildGraceRewards, "0")), session.Role()->info->role_job());
  // Adds up, because the same item may have been drawn more than once.
  for (auto& item : Grant(session, goods)) reply.DailyBoxReward[item.id] += item.count;
  reply.DailyBoxStatus = true;
  reply.DailyBoxNxtFreshTime = DateHere(BeginOfDay(Today() + 1));
  return 0;
}

// ---- The soul core's gift

struct Window {
  // Kept as text because ShowGrace puts them behind the date; ClaimGrace turns them into minutes
  // with MinuteOf.
  std::string begins, ends;  // "19:30"
};
Window GraceWindow() {
  // "19:30-20:30" gives "19:30" and "20:30". A value without a dash has one part, which then is
  // both beginning and end, and nobody can claim.
  const auto parts = Split(Global(GlobalType::GuildGraceOpenTime, "0:01-23:59"), '-');
  return {parts[0], parts.back()};
}
// Minutes since midnight: "19:30" gives 19 * 60 + 30 = 1170.
int32 MinuteOf(const std::string& text) {
  const auto parts = Split(text, ':');
  return Ex::ParseInt(parts[0]) * 60 + Ex::ParseInt(parts.back());
}

// Tells the hours of the gift, in which the client shows an invitation. A role that has neither a guild nor passed the
// first chapter isn't invited: for it, they end when they begin.
int32 ShowGrace(Session& session, GuildGraceInfoRes& reply) {
  const bool isInvited = session.house.guilds.Of(session.roleId) || HasPassed(*session.Role(), kBriarKingLevel, 1);
  // Keeps the first 11 characters, the date with the gap before the time, so that an hour of the
  // window can be put behind it.
  const std::string day = DateHere().substr(0, 11);
  reply.set_claimed(GuildToday(session).hasGrace);
  reply.set_time_start(day + GraceWindow().begins);
  reply.set_time_end(day + (isInvited ? GraceWindow().ends : GraceWindow().begins));
  return 0;
}
int32 ClaimGrace(Session& session, GuildGraceClaimRes& reply) {
  // The minute of the local day, to be compared with MinuteOf: 70200 s after midnight give 1170,
  // which is 19:30.
  const int32 minute = (Now() + kZone) / 60 % (24 * 60);
  if (!session.house.guilds.Of(session.roleId)) return EC_GUILDRoleNotInAGuild;
  // Both ends are excluded. With the default window, the minutes 2 to 1438 are open.
  if (minute <= MinuteOf(GraceWindow().begins) || minute >= MinuteOf(GraceWindow().ends))
    return EC_BlessNotInTheOpenTimeRange;
  // Marks the gift as taken after the checks have passed, so asking too early doesn't lose it.
  if (std::exchange(GuildToday(session).hasGrace, true)) return EC_BlessAwardReceived;
  const auto goods =
      DrawDrops(Ex::ParseInt(Global(GlobalType::GuildGraceRewards, "0")), session.Role()->info->role_job());
  for (auto& item : Grant(session, goods)) {
    auto& row = *reply.add_items();
    row.set_id(item.id);
    row.set_count(item.count);
  }
  return 0;
}

// ---- The neutral altar: the bar moves towards the guild whose members there are stronger together

enum : int32 { kBegun = 8, kBegunByEnemy, kJoined };  // news

// Picks those who joined for the guild "of", in the order in which they came. The event that opens
// a fight has another type and is left out, or its author would count twice.
std::vector<GuildDynamicInfo> Fighters(const Guild& guild, int32 of) {
  auto fighters = guild.fight;
  std::erase_if(fighters, [=](auto& event) { return event.Type != kJoined || event.GuildId != of; });
  return fighters;
}

// The bar isn't moved by a clock but worked out when needed: a lead of 10 with a pace of -2 stands
// at -50 after 30 s. Above 0 it leans to the guild in fightFor. The times are subtracted before
// the cast, since a float can't hold the seconds of a Unix time exactly.
float LeadOf(const Guild& guild) {
  const auto seconds = static_cast<float>(local::Now() - guild.fightSince);
  return std::clamp(guild.lead + guild.pace * seconds, -100.0f, 100.0f);
}

// How fast the bar moves, and to which side. It never stands still, or a fight between equals would have no end.
void SetPace(Guild& guild) {
  constexpr float kFastest = 2, kSlowest = 0.5f;
  float begun = 0, all = 0;
  for (auto& event : guild.fight) {
    if (event.Type != kJoined) continue;
    // At least 1, so that the sum can't be 0 once somebody has joined. SetPace must therefore be
    // called after the event has been added.
    const auto power = static_cast<float>(std::max(event.UserPower, 1));
    all += power;
    if (event.GuildId == guild.fightFor) begun += power;
  }
  // Runs from -1 to 1. Powers of 300 against 100 give 2 * 300 / 400 - 1 = 0.5 and a pace of 1 per
  // second. Equal powers give 0, which becomes the slowest pace in favour of the guild that began.
  const float share = 2 * begun / all - 1;
  guild.pace = std::copysign(std::max(kFastest * std::abs(share), kSlowest), share);
}

AltarStateInfo StateFor(const Guild& guild) {
  AltarStateInfo state;
  // Turns the bar to this guild's point of view. If the enemy began and leads by 30, side is -1
  // and lead -30, so 30 goes to the enemy's progress and the own one keeps its default.
  const float side = guild.fightFor == guild.info.GuildId ? 1 : -1, lead = side * LeadOf(guild);
  (lead > 0 ? state.SelfGuildProgress : state.EnemyGuildProgress) = std::abs(lead);
  state.SelfGuildSpeed = side * guild.pace;
  state.EnemyGuildSpeed = -state.SelfGuildSpeed;
  return state;
}

// The guild, and its enemies as long as it is theirs.
std::vector<Guild*> Rivals(House& house, Guild& guild) {
  // The guild itself stands first. The enemy is added if it names this guild in return, as it may
  // have been given another one.
  std::vector<Guild*> both = {&guild};
  Guild* enemy = house.guilds.Find(guild.enemy);
  if (enemy && enemy->enemy == guild.info.GuildId) both.push_back(enemy);
  return both;
}

void FinishFight(House& house, int32 id, double since) {
  Guild* guild = house.guilds.Find(id);
  // Joining renews fightSince, so a timer set before it no longer matches and does nothing. Both
  // rivals have a timer; the one that comes second finds fightFor at 0.
  if (!guild || guild->fightSince != since || guild->fightFor == 0) return;
  GuildKeeper keeper{house};
  TrapGuildAltarOccupyFinish trap;
  const auto both = Rivals(house, *guild);
  // The bar has run to the end towards which it was moving, so the sign of pace names the winner:
  // above 0 the guild that began, otherwise the other. A guild left without its rival wins in
  // either case.
  for (Guild* one : both)
    if (both.size() == 1 || (one->info.GuildId == guild->fightFor) == (guild->pace > 0))
      trap.GuildInfo = Describe(house, one).guildInfo;
  for (Guild* one : both) {
    // Must come before altar is overwritten, as it asks who held it until now. A holder who wins
    // again closes one stretch here and opens the next below.
    if (one->altar == one->info.GuildId && !one->held.empty()) one->held.back().EndTime = DateHere();
    one->altar = trap.GuildInfo.GuildId;
    if (one->altar == one->info.GuildId) one->held.push_back({DateHere(), ""});
    // Drops the oldest stretch, so that a guild's history stays at 20.
    if (one->held.size() > 20) one->held.erase(one->held.begin());
    one->fightFor = 0;
    TellMembers(house, *one, CC_GuildAltarOccupyFinishTrap, trap);
  }
  if (both.size() == 1) FindNewEnemy(house, *guild);  // meanwhile one may have been founded
}

int32 ShowAltar(Session& session, ResGuildAltarInfo& reply) {
  Guild* guild = session.house.guilds.Of(session.roleId);
  if (!guild) return EC_GUILDRoleNotInAGuild;
  if (Guild* enemy = session.house.guilds.Find(guild->enemy)) reply.EnemyHeadInfo = enemy->info.HeadInfo;
  // 1 while a fight is on, 2 when either guild holds the altar, 0 when nobody does.
  reply.OccState = guild->fightFor ? 1 : guild->altar ? 2 : 0;
  reply.OccDynamic = guild->fight;
  if (guild->fightFor) {
    reply.IsHelp = std::ranges::any_of(guild->fight, [&](auto& event) { return event.UID == session.roleId; });
    reply.ScrambleInfo = StateFor(*guild);
  }
  // Names the first to join and the strongest on each side. This works after a fight too, since
  // its events stay until the next one begins.
  for (int32 side : {guild->info.GuildId, guild->enemy}) {
    const auto fighters = Fighters(*guild, side);
    if (fighters.empty()) continue;
    auto& first = fighters.front();
    auto& best = *std::ranges::max_element(fighters, {}, &GuildDynamicInfo::UserPower);
    reply.SettlementInfo[side] = {first.UserName, first.UserPower, best.UserName, best.UserPower};
  }
  return 0;
}

void Occupy(Session& session, const ReqGuildAltarOccupy& request) {
  constexpr int32 kBegin = 1;
  House& house = session.house;
  Guild* guild = house.guilds.Of(session.roleId);
  if (!guild || guild->enemy == 0) return;
  const bool begins = request.state == kBegin;
  // A fight can't begin while one is on or when the guild already holds the altar, and nobody can
  // join without one. Such requests end without a message.
  if (begins ? guild->fightFor != 0 || guild->altar == guild->info.GuildId : guild->fightFor == 0) return;
  // A role counts once in a fight. When one begins this isn't asked, because the list still holds
  // the fight before.
  if (!begins && std::ranges::any_of(guild->fight, [&](auto& event) { return event.UID == session.roleId; })) return;
  const double now = local::Now();
  const GuildDynamicInfo news = News(house, *guild, kJoined, session.roleId);
  // Both guilds get the same event and the same moment, so their copies of the bar stay in step.
  for (Guild* one : Rivals(house, *guild)) {
    if (begins) {
      GuildDynamicInfo first = news;
      // The opening event is a changed copy of the joining event, which follows it in the list.
      // Each guild gets the type that fits its side.
      first.Type = one == guild ? kBegun : kBegunByEnemy;
      first.BeGuildName = news.GuildName;
      first.BeUserName = news.UserName;
      one->fight = {first};
      one->fightFor = guild->info.GuildId;
      TrapGuildAltarOccupyStart start;
      start.GuildInfo = {guild->info.GuildId, news.UserName, news.Position, guild->info.GuildName,
                         session.Role()->info->level()};
      TellMembers(house, *one, CC_GuildAltarOccupyStartTrap, start);
    }
    // Must be read before fightSince and pace change: it fixes how far the bar has come at the old
    // pace. In another order the bar would jump.
    one->lead = begins ? 0 : LeadOf(*one);
    one->fightSince = now;
    one->fight.push_back(news);
    SetPace(*one);
    TrapGuildAltarState trap;
    trap.ScrambleInfo = StateFor(*one);
    trap.Dynamic = news;
    TellMembers(house, *one, CC_GuildAltarStateTrap, trap);
    // The distance to the end towards which the bar now moves. With a lead of 40, a pace of 1
    // needs 60 s, and a pace of -1 needs 140 s.
    const float way = one->pace > 0 ? 100 - one->lead : 100 + one->lead;  // each ends it for both: one may be no more
    // Captures the id and the moment, not the pointer, since the guild may be gone by then. The
    // division is sound because SetPace keeps the pace at 0.5 or more in either direction.
    house.Later(way / std::abs(one->pace), [&house, id = one->info.GuildId, now] { FinishFight(house, id, now); });
  }
}

}  // namespace

// Sends the answer of ShowGrace unasked. Guild.cpp uses it when a role joins or founds a guild, as
// that changes whether the role is invited.
void TellGrace(Session& session) {
  GuildGraceInfoRes hours;
  ShowGrace(session, hours);
  session.Send(CT_Activity, CC_GuildGraceInfoRes, hours);
}

// GuildReplies registers this list together with its own. Occupy has no reply, so the player who
// asks sees the result in the messages that go to the members.
std::vector<Reply> AltarReplies() {
  return {
      {CT_Guild, CC_GuildHURewardListReq, List},
      {CT_Guild, CC_GuildHURewardGetReq, Claim},
      {CT_Guild, CC_GuildHURewardGetHelpReq, Help},
      {CT_Guild, CC_GuildHURewardGetPlunderReq, Plunder<false>},
      {CT_Guild, CC_GuildHURewardFirstPlunderReq, Plunder<true>},
      {CT_Guild, CC_GuildPlunderDefeatedReq, Ignore},
      {CT_Guild, CC_GuildDailyBoxReq, OpenBox},
      {CT_Guild, CC_GuildAltarInfoReq, ShowAltar},
      {CT_Guild, CC_GuildAltarOccupyReq, Occupy},
      {CT_Activity, CC_GuildGraceInfoReq, ShowGrace},
      {CT_Activity, CC_GuildGraceClaimReq, ClaimGrace},
  };
}

}  // namespace local
