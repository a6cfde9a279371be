/*
 * Answers what players ask about guilds: listing, founding, applying, leaving, leading one and
 * ranking them by activity. A handler takes the session and usually a request, fills a reply and
 * returns 0 or an error code; those that return nothing send their messages themselves. The guilds
 * live in house.guilds, which the sessions share, so handlers that change one also send the news
 * to its members. Where a handler holds a GuildKeeper, its destructor saves the guilds and
 * refreshes the list for players without one. GuildReplies ties the handlers to their message
 * numbers and adds those of the altars.
 */
#include "localserver/replies/Guild.h"

#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/TableEnums.h"
#include "data/data_guild_icon.pb.h"
#include "lang/Text.h"
#include "localserver/Tables.h"
#include "localserver/replies/Friends.h"
#include "localserver/replies/GuildAltars.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/GuildNews.h"
#include "localserver/rules/Names.h"
#include "localserver/rules/Seasons.h"
#include "net/records/GuildRoles.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::GuildIcon> kIcons("guild_icon");
// Compared with notice.size(), so it limits bytes, while a guild's name is measured by Units.
constexpr size_t kLongestNotice = 1000;

// These numbers go into the guild's news through AddNews. GuildAltars.cpp has a kJoined of its own
// with the value 10, where this one is 2, so the two must not be mixed up.
enum : int32 { kFounded = 1, kJoined, kLeft, kDismissed };  // news

// Null for a role without a guild; the handlers below use that as their test of membership.
Guild* Own(Session& session) { return session.house.guilds.Of(session.roleId); }

// ---- Lists

GuildInfoTemp Row(Session& session, Guild& guild) {
  const ResGuildInfo all = Describe(session.house, &guild);
  GuildInfoTemp row;
  static_cast<GuildInfo&>(row) = all.guildInfo;
  row.ZDL = all.guildInfo.ZDL;
  // Depends on who is asking, so a row made for one session can't be sent to another.
  row.IsApply = Has(guild.applicants, session.roleId);
  row.JoinLV = all.guildInfo.JoinLV;
  row.OperateType = all.guildInfo.OperateType;
  row.GuildActive = all.guildInfo.GuildActive;
  return row;
}

// Pages count from 1 and hold nine guilds: the tenth has place 9, and 9 / 9 + 1 puts it on page 2.
// The page is kept in the session so that ~GuildKeeper can send it again after a change. Page 0
// matches no guild.
int32 List(Session& session, const ReqGuildList& request, ResGuildList& reply) {
  constexpr int32 kPage = 9;
  session.guildPage = request.page;
  int32 place = 0;
  for (auto& guild : session.house.guilds.all)
    if (place++ / kPage + 1 == request.page) reply.GuildList.push_back(Row(session, guild));
  return 0;
}
}  // namespace

// Runs when the scope that holds the keeper ends, on early returns too, and so sees what was
// changed after its declaration. Declare it behind the checks where a refusal should cause neither
// a save nor a round of list messages.
GuildKeeper::~GuildKeeper() {
  house.guilds.Save();
  for (Session* session : house.sessions) {
    // A page of 0 means there is no list to refresh. Players who have a guild by now are passed
    // over, even if they looked at the list before.
    if (session->guildPage == 0 || Own(*session)) continue;
    ResGuildList page;
    List(*session, {session->guildPage}, page);
    session->Send(CT_Guild, CC_GuildListRes, page);
  }
}

namespace {

// Both texts are lowered, so "wol" finds "Wolves". The result isn't divided into pages, and
// session.guildPage stays as it was: a later refresh sends the page last listed, not this search.
int32 Search(Session& session, const ReqGuildSerach& request, ResGuildList& reply) {
  if (request.guild_name.empty()) return EC_GUILDNameIsNull;
  for (auto& guild : session.house.guilds.all)
    if (Lower(guild.info.GuildName).find(Lower(request.guild_name)) != std::string::npos)
      reply.GuildList.push_back(Row(session, guild));
  return 0;
}
int32 ShowOwn(Session& session, ResGuildInfo& reply) {
  reply = Describe(session.house, Own(session));
  return 0;
}
int32 ShowNews(Session& session, const ReqOfGuild& request, ResGuildDynamic& reply) {
  // The id comes from the request, so the news of other guilds can be read as well as one's own.
  Guild* guild = session.house.guilds.Find(request.guild_id);
  if (guild) reply.GuildDynamic = guild->news;
  return guild ? 0 : EC_GUILDGuildNotExist;
}

// ---- Coming

// Who has a guild applies to no other.
void Withdraw(House& house, const Guild& guild, uint64 role) {
  // The erase stands first in the condition, so the role also disappears from the applicants of
  // the guild it enters. That guild gets no failure message, since for it the application has
  // succeeded.
  TrapGuildApplyFail gone;
  gone.roleIds = std::to_string(role);
  for (auto& other : house.guilds.all)
    if (std::erase(other.applicants, role) > 0 && &other != &guild)
      TellMembers(house, other, CC_GuildApplyFailTrap, gone);
}

// Checks neither room nor level, and doesn't save: callers do the checks they need first and hold
// a GuildKeeper while they call.
void Join(House& house, Guild& guild, uint64 role) {
  Withdraw(house, guild, role);
  guild.members.push_back({role, GuildPosition::Member, static_cast<int32>(UnixTime()), ""});
  AddNews(house, guild, kJoined, role);
  // Described after the push_back, so that guildMemberInfo.back() is the newcomer. This relies on
  // Describe keeping the order of guild.members.
  const ResGuildInfo info = Describe(house, &guild);
  TrapGuildMemberAdd news;
  news.memberInfo = info.guildMemberInfo.back();
  TellMembers(house, guild, CC_GuildMemberAddTrap, news, role);
  if (auto* session = house.Playing(role)) {
    session->Send(CT_Guild, CC_GuildApplySuccessTrap, info);
    TellGrace(*session);  // today's gift is for him, too
  }
}

int32 Create(Session& session, const ReqGuildCreate& request, ResGuildCreate& reply) {
  House& house = session.house;
  Role& role = *session.Role();
  // May be null for an unknown icon; that is tested further down, together with the camp.
  auto* icon = kIcons.Find(request.head_info);
  if (Own(session)) return EC_GUILDAlreadyHas;
  if (request.guild_name.empty()) return EC_GUILDNameIsNull;
  if (Units(request.guild_name) > kLongestName || !IsName(request.guild_name)) return EC_GUILDNameOutOfRange;
  if (request.notice.size() > kLongestNotice) return EC_GUILDNoticeOutOfRange;
  // Compares exactly, so "Wolf" and "wolf" count as different names here, though Search finds
  // both.
  if (std::ranges::any_of(house.guilds.all, [&](auto& guild) { return guild.info.GuildName == request.guild_name; }))
    return EC_GUILDNameAlreadyHas;
  if (!icon || icon->camp_id() != role.info->camp() || request.join_level < 1) return EC_GUILDInvalidParameter;
  // Stands last among the checks because it takes the price: a refusal above costs nothing, and
  // without payment nothing is founded.
  if (!Pay(session, ReadGoods(GlobalValue(GlobalType::GUILD_CREATE_CONSUME)))) return EC_GUILDRoleGoldIsNotEnough;

  GuildKeeper keeper{house};
  Guild& guild = house.guilds.Found(request.guild_name, role.info->camp());
  guild.info.HeadInfo = request.head_info;
  guild.info.Notice = request.notice;
  guild.info.JoinLV = request.join_level;
  guild.info.OperateType = request.operation_type;
  // The founder doesn't go through Join, which would make him a plain Member and announce him to a
  // guild that has nobody else.
  guild.members.push_back({session.roleId, GuildPosition::President, static_cast<int32>(UnixTime()), ""});
  Withdraw(house, guild, session.roleId);
  AddNews(house, guild, kFounded, session.roleId);
  TellNewEnemy(house, guild);
  // Captures the role's id and not the session, which may be gone when this runs; Playing is then
  // asked afresh.
  house.Later(0, [&house, id = session.roleId] {  // behind the reply: it is for members
    if (auto* player = house.Playing(id)) TellGrace(*player);
  });
  reply = Describe(house, &guild);
  return 0;
}

// Asks several guilds. One that takes everybody takes the role at once, and tells it so behind the reply.
void Apply(Session& session, const ReqGuildApply& request) {
  House& house = session.house;
  GuildKeeper keeper{house};
  Role& role = *session.Role();
  ResGuildApply reply;
  Guild* takes = nullptr;
  // The same limit is read in HandleApplicants, since both ways lead to Join, which doesn't test
  // it.
  const auto room = static_cast<size_t>(Ex::ParseInt(GlobalValue(GlobalType::GuildMemberMaxCount), 1));
  // The result if no guild in the request can be found. Inside the loop a role that has a guild
  // gets null for each wanted one, so the first of these two codes stands.
  reply.result = Own(session) ? EC_GUILDRoleAlreadyInAGuild : EC_GUILDHaveNoGuildForApplying;
  for (auto& wanted : request.guild_list) {
    Guild* guild = Own(session) ? nullptr : house.guilds.Find(wanted.guild_id);
    if (!guild) continue;
    if (guild->members.size() >= room) {
      reply.result = EC_GUILDMembersReachesTheUpperLimit;
    } else if (role.info->level() < guild->info.JoinLV) {
      reply.result = EC_GUILDRoleLevelIsNotEnough;
    } else {
      // Builds a list such as "5,7" of the guilds that accept the application. One success is
      // enough for a result of 0; if there is none, the reason of the last refusal is reported.
      reply.guildIds += (reply.guildIds.empty() ? "" : ",") + std::to_string(wanted.guild_id);
      // The first guild that takes everybody wins, by its option or because a robot leads it. The
      // loop still goes on, so the reply names the later guilds too.
      if (!takes && (guild->info.OperateType == 1 || guild->IsLedByRobot())) takes = guild;
    }
  }
  if (!reply.guildIds.empty()) reply.result = 0;
  session.Send(CT_Guild, CC_GuildApplyRes, reply);
  // Comes after the reply, so the client hears the outcome of its request before the news of
  // joining. No applications are filed in this case, as Join would withdraw them at once.
  if (takes) return Join(house, *takes, session.roleId);

  TrapGuildApply news;
  news.roleInfo = InfoOf(house, session.roleId);
  for (auto& id : Split(reply.guildIds, ',')) {
    Guild* guild = house.guilds.Find(Ex::ParseInt(id));
    // Who has applied already isn't added twice, and the members aren't told again, although the
    // reply counts that guild as a success.
    if (!guild || Has(guild->applicants, session.roleId)) continue;
    guild->applicants.push_back(session.roleId);
    TellMembers(house, *guild, CC_GuildApplyTrap, news);
  }
}

int32 ShowApplicants(Session& session, ResGuildApplyList& reply) {
  Guild* guild = Own(session);
  if (!guild) return EC_GUILDRoleNotInAGuild;
  for (uint64 id : guild->applicants) {
    Role* role = session.house.roles.Find(id);
    // Applicants are stored as bare ids, so one whose role no longer exists is left out of the
    // list.
    if (!role) continue;
    auto& row = reply.memberList.emplace_back();
    row.UID = id;
    row.Name = role->info->name();
    row.CP = role->info->combat_power();
    row.LV = role->info->level();
    row.TopLv = role->info->top_level();
    row.job = role->info->role_job();
    row.skillType = role->info->skill_type();
    row.IsOnLine = session.house.Playing(id);
  }
  return 0;
}

// Takes applicants in, or refuses them. Those who have joined another guild since are passed over.
int32 HandleApplicants(Session& session, const ReqGuildApplyHandle& request, ResGuildApplyHandle& reply) {
  GuildKeeper keeper{session.house};
  Guild* guild = Own(session);
  if (!guild || !guild->IsLedBy(session.roleId)) return EC_GUILDNotEnoughAuthority;
  const auto room = static_cast<size_t>(Ex::ParseInt(GlobalValue(GlobalType::GuildMemberMaxCount), 1));
  // Returned just when nobody was handled. With one place left and two applicants accepted, the
  // first joins, the second meets the full guild and ends the loop, and the reply is a success
  // with one id.
  int32 refusal = EC_GUILDApplierNotExist;
  reply.type = request.type;
  for (auto& text : Split(request.uids, ',')) {
    const uint64 role = Ex::ParseUlong(text);
    // Withdraw has removed those who joined elsewhere, so they fail this test. So does an id that
    // stands twice in the request, since its first turn erases it.
    if (!std::ranges::count(guild->applicants, role)) continue;
    if (request.type == 1 && guild->members.size() >= room) {
      refusal = EC_GUILDMembersReachesTheUpperLimit;
      break;
    }
    std::erase(guild->applicants, role);
    if (request.type == 1) Join(session.house, *guild, role);
    reply.roleIds += (reply.roleIds.empty() ? "" : ",") + text;
  }
  if (reply.roleIds.empty()) return refusal;
  // Refusals are told in one message with the whole list of ids; for acceptances Join has told the
  // members already.
  if (request.type == 0) {
    TrapGuildApplyFail gone;
    gone.roleIds = reply.roleIds;
    TellMembers(session.house, *guild, CC_GuildApplyFailTrap, gone, session.roleId);
  }
  return 0;
}

// ---- Going

int32 Leave(Session& session) {
  if (!Own(session)) return EC_GUILDRoleNotInAGuild;
  LeaveGuild(session.house, session.roleId);
  return 0;
}

int32 Dismiss(Session& session, const ReqGuildMemberDismiss& request) {
  Guild* guild = Own(session);
  if (!guild || !guild->IsLedBy(session.roleId)) return EC_GUILDNotEnoughAuthority;
  if (request.be_uid == session.roleId) return EC_GUILDCanNotKickYourself;
  if (!guild->Find(request.be_uid)) return EC_GUILDNotGuildMember;
  // News and message come before the removal, while the dismissed role still counts as a member
  // and so hears of it as well.
  AddNews(session.house, *guild, kDismissed, session.roleId, request.be_uid);
  TrapGuildMember trap;
  trap.roleId = request.be_uid;
  TellMembers(session.house, *guild, CC_GuildMemberDismissTrap, trap);
  RemoveFromGuild(session.house, request.be_uid);
  return 0;
}

// ---- What the president says

int32 ChangeNotice(Session& session, const ReqGuildNoticeChange& request, GuildNotice& reply) {
  Guild* guild = Own(session);
  if (!guild || !guild->IsLedBy(session.roleId)) return EC_GUILDNotEnoughAuthority;
  if (request.notice.size() > kLongestNotice) return EC_GUILDNoticeOutOfRange;
  GuildKeeper keeper{session.house};
  reply.notice = guild->info.Notice = request.notice;
  TellMembers(session.house, *guild, CC_GuildNoticeChangeTrap, reply);
  return 0;
}
int32 ChangeOption(Session& session, const ReqGuildApplyOptionChange& request, ResGuildApplyOptionChange& reply) {
  Guild* guild = Own(session);
  if (!guild || !guild->IsLedBy(session.roleId)) return EC_GUILDUnableChangeOption;
  GuildKeeper keeper{session.house};
  // Limits the level to 1 to 60, so 0 becomes 1 and 75 becomes 60. The reply carries the stored
  // value, which may differ from the one asked for.
  reply.joinLv = guild->info.JoinLV = std::clamp(request.join_lv, 1, 60);
  // Stores 1 or 0: with 1, Apply takes a role in at once, and other values of the request become
  // 0.
  reply.operationType = guild->info.OperateType = request.operation_type == 1;
  TellMembers(session.house, *guild, CC_GuildApplyOptionChangeRes, reply, session.roleId);
  return 0;
}

// ---- The hall

// Members who are in the game, with what they do. Each robot always does the same.
int32 ShowWhoIsThere(Session& session, const ReqOfGuild&, ResGuildOnlineMemberList& reply) {
  Guild* guild = Own(session);
  if (!guild) return 0;
  for (auto& member : guild->members) {
    Session* other = session.house.Playing(member.role);
    Role* role = session.house.roles.Find(member.role);
    // Leaves out the asker, roles that can't be found, and people who aren't playing. Robots have
    // no session to be found by, so they are let through by their id.
    if (member.role == session.roleId || !role || (!other && !IsRobot(member.role))) continue;
    auto entry = MakeShared<GuildMemeberInfoAndFashion>();
    auto& row = entry->RoleBaseInfo;
    row.UID = member.role;
    row.UserName = role->info->name();
    row.Level = role->info->level();
    row.TopLv = role->info->top_level();
    row.Camp = role->info->camp();
    row.CampLv = 1;
    row.Power = role->info->combat_power();
    row.RoleJob = role->info->role_job();
    // A robot's state follows from its id and lies between 1 and 13: role 27 gives 27 % 13 + 1 =
    // 2.
    row.CurState = other ? role->guildDay.seen.CurState : static_cast<int32>(member.role % 13 + 1);
    row.Position = role->guildDay.seen.Position;
    row.Content = role->guildDay.seen.Content;
    reply.GuildOnlineMembers.push_back(entry);
  }
  return 0;
}

void ChangeState(Session& session, const ReqSendCurrentState& request) {
  auto& state = session.Role()->guildDay.seen;
  // Kept even without a guild, so that ShowWhoIsThere can show it to members who ask later or
  // after the role has joined one.
  state = {session.roleId, request.cur_state, request.position, request.content};
  if (Guild* guild = Own(session))
    TellMembers(session.house, *guild, CC_GuildMemberCurrentStateRes, state, session.roleId);
}

// ---- Profiles

struct WhoseProfile {
  uint64 UID = 0;
  void Fields(FieldList& f) { f("UID", UID); }
};

// Flattens the chapters into one list of levels and returns it as JSON text. Three stars become
// "3", while a level without stars gets an empty text, not "0".
std::string Progress(const InstanceGetByTypeRes& chapters) {
  InstanceTemp progress;
  for (auto& chapter : chapters.info())
    for (auto& level : chapter.instance_list())
      progress.instanceInfo.push_back({level.instance_id(), level.pass_star() ? std::to_string(level.pass_star()) : "",
                                       static_cast<int32>(level.enter_count())});
  return ToJson(progress);
}

int32 ShowProfile(Session& session, const WhoseProfile& request, ResGuildRoleInfo& profile) {
  Role* role = session.house.roles.Find(request.UID);
  if (!role) return EC_USERNotFoundRole;
  for (int32 medal : {kGoldMedal, kSilverMedal, kCopperMedal})
    profile.CupInfo[medal] = static_cast<int32>(CountOf(*role, medal));
  // The three entries of chapters are the difficulties from low to high, and each must be set, as
  // they are dereferenced without a test.
  profile.LowDiff = Progress(*role->chapters[0]);
  profile.MidDiff = Progress(*role->chapters[1]);
  profile.HighDiff = Progress(*role->chapters[2]);
  auto& guild = profile.RoleGuildInfo;
  guild.UserName = role->info->name();
  guild.LV = role->info->level();
  // Without a guild these fields keep their defaults. With one, Find needs no test, because Of has
  // just found this guild by the same role.
  if (Guild* his = session.house.guilds.Of(request.UID)) {
    guild.GuildId = his->info.GuildId;
    guild.GuildName = his->info.GuildName;
    guild.Position = static_cast<int32>(his->Find(request.UID)->position);
  }
  return 0;
}

// ---- Who is the most active

int32 Season(Session&, GuildSeasonInfoRes& reply) {
  TellSeason(reply);
  return 0;
}

int32 Rank(Session& session, GuildRankListRes& reply) {
  std::vector<ResGuildInfo> guilds;
  for (auto& guild : session.house.guilds.all) guilds.push_back(Describe(session.house, &guild));
  // Sorts downwards by activity, then by ZDL: (50, 900) comes before (50, 700), and that before
  // (40, 9999). Guilds equal in both keep their order in house.guilds.all.
  std::ranges::stable_sort(guilds, std::greater(),
                           [](auto& guild) { return std::pair(guild.guildInfo.GuildActive, guild.guildInfo.ZDL); });
  Guild* own = Own(session);
  for (auto& guild : guilds) {
    auto& row = *reply.add_ranklist();
    row.set_guild_info(ToJson(guild));
    // The row is already added, so the size of the list is its rank, beginning with 1.
    row.set_rank(reply.ranklist_size());
    if (own && own->info.GuildId == guild.guildInfo.GuildId) reply.set_user_rank(row.rank());
  }
  return 0;
}

}  // namespace

void LeaveGuild(House& house, uint64 role) {
  // The guild is told before RemoveFromGuild, after which it could no longer be found by this
  // role. A role without a guild causes no news.
  if (Guild* guild = house.guilds.Of(role)) {
    AddNews(house, *guild, kLeft, role);
    TrapGuildMember trap;
    trap.roleId = role;
    TellMembers(house, *guild, CC_GuildMemberExitTrap, trap, role);
  }
  RemoveFromGuild(house, role);
}

// Begins a new season for guilds whose season has ended and saves once after the loop. There is no
// GuildKeeper here, so open guild lists aren't sent again.
void EndGuilds(House& house) {
  for (auto& guild : house.guilds.all)
    if (HasEnded(guild.season)) guild.BeginSeason();
  house.guilds.Save();
}

// The altar handlers form a second group with the same door and stage, because they come as a
// finished list from GuildAltars.cpp.
std::vector<Replies> GuildReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Guild, cc_GuildListReq, List},
               {CT_Guild, CC_GuildSearchReq, Search},
               {CT_Guild, CC_GuildCreateReq, Create},
               {CT_Guild, CC_GuildInfoReq, ShowOwn},
               {CT_Guild, CC_GuildExitReq, Leave},
               {CT_Guild, CC_GuildDynamicReq, ShowNews},
               {CT_Guild, CC_GuildNoticeChangeReq, ChangeNotice},
               {CT_Guild, CC_GuildApplyReq, Apply},
               {CT_Guild, CC_GuildApplyListReq, ShowApplicants},
               {CT_Guild, CC_GuildApplyHandleReq, HandleApplicants},
               {CT_Guild, CC_GuildMemberDismissReq, Dismiss},
               {CT_Guild, CC_GuildApplyOptionChangeReq, ChangeOption},
               {CT_Guild, CC_GuildRoleInfoReq, ShowProfile},
               {CT_Guild, CC_GuildOnlineMemberReq, ShowWhoIsThere},
               {CT_Guild, CC_GuildMemberCurrentStateReq, ChangeState},
               {CT_GuildRank, CC_GuildSeasonInfoReq, Season},
               {CT_GuildRank, CC_GuildRankInfoReq, Rank},
           }},
          {Door::Logic, Stage::Role, AltarReplies()}};
}

}  // namespace local
