/*
 * Lays out what is sent about guilds: finding, founding and leaving one, its members, notice,
 * applications, news and hall. Small records such as GuildInfo and GuildMemeberInfoTemp are built
 * into larger ones by derivation or as members, and a Fields with a base passes on to that base
 * first. Key spellings differ from body to body, even for like things, so they can't be carried
 * over from one to another. Several ids are at times one text with commas, at times a list of
 * records.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "lang/Lang.h"
#include "net/records/Friends.h"
#include "net/records/WebRecBase.h"

// Bodies of the guild module. Its dates are texts such as "2026-12-24 20:15:00".

enum class GuildPosition : int32 { None, President, VicePresident, Member = 4 };

struct ItemsItem {
  int32 Id = 0;
  float Count = 0;
  // Gives a whole number for code that counts; Count keeps what was sent. A float is exact for
  // whole numbers up to 16,777,216.
  int32 RealCount() const { return ToInt(Count); }
  void Fields(FieldList& f) { f("Id", Id)("Count", Count); }
};

// ---- Guilds

struct GuildInfo {
  int32 GuildId = 0;
  std::string GuildName, UserName;  // the latter is the president's
  int32 MemberNum = 0, HeadInfo = 0;
  std::string Notice;
  void Fields(FieldList& f) {
    f("GuildId", GuildId)("GuildName", GuildName)("UserName", UserName)("MemberNum", MemberNum);
    f("HeadInfo", HeadInfo)("Notice", Notice);
  }
};
// A guild in the list of all guilds.
struct GuildInfoTemp : GuildInfo {
  // IsApply is in the list alone. The other four are declared again in GuildInfo1, so a change to
  // one of them has to be made in both types.
  int32 ZDL = 0, IsApply = 0, JoinLV = 0, OperateType = 0, GuildActive = 0;
  void Fields(FieldList& f) {
    GuildInfo::Fields(f);
    f("ZDL", ZDL)("IsApply", IsApply)("JoinLV", JoinLV)("OperateType", OperateType)("GuildActive", GuildActive);
  }
};
// The guild that the player is in, or looks at closely.
struct GuildInfo1 : GuildInfo {
  // UID and CampId come only with this form; an entry of the list has neither, so it can't stand
  // in for one.
  uint64 UID = 0;  // the president's
  int32 CampId = 0, ZDL = 0, JoinLV = 0, OperateType = 0, GuildActive = 0;
  void Fields(FieldList& f) {
    GuildInfo::Fields(f);
    f("UID", UID)("CampId", CampId)("ZDL", ZDL)("JoinLV", JoinLV)("OperateType", OperateType);
    f("GuildActive", GuildActive);
  }
};
struct EnemyGuildInfo {
  int32 GuildId = 0;
  std::string GuildName;
  int32 CampId = 0;
  void Fields(FieldList& f) { f("GuildId", GuildId)("GuildName", GuildName)("CampId", CampId); }
};

struct ReqGuildList {
  int32 page = 1;
  void Fields(FieldList& f) { f("page", page); }
};
struct ReqGuildSerach {
  std::string guild_name;
  void Fields(FieldList& f) { f("guild_name", guild_name); }
};
// The answer to ReqGuildList, and to ReqGuildSerach.
struct ResGuildList : WebRecBase {
  std::vector<GuildInfoTemp> GuildList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("GuildList", GuildList);
  }
};

// ---- Members

struct GuildMemeberInfoTemp {
  uint64 UID = 0;
  std::string UserName;
  // A number here, while Position in GuildMemeberListItem is a text for a place.
  int32 Position = 0;
  std::string DropTime;
  int32 Level = 0, TopLv = 0, Power = 0, JOB = 0, skillType = 0;
  int32 CampId = 0;  // 0: the one his guild has chosen
  bool IsOnLine = false;
  void Fields(FieldList& f) {
    f("UID", UID)("UserName", UserName)("Position", Position)("DropTime", DropTime)("Level", Level)("TopLv", TopLv);
    f("Power", Power)("JOB", JOB)("skillType", skillType)("CampId", CampId)("IsOnLine", IsOnLine);
  }
};

struct ReqGuildCreate {
  std::string guild_name;
  int32 head_info = 0;
  std::string notice;
  int32 join_level = 0, operation_type = 0;
  void Fields(FieldList& f) {
    f("guild_name", guild_name)("head_info", head_info)("notice", notice)("join_level", join_level);
    f("operation_type", operation_type);
  }
};
// This body is also the base of ResGuildInfo, so a field added here becomes part of the login
// message too.
struct ResGuildCreate : WebRecBase {
  GuildInfo1 guildInfo;
  std::vector<GuildMemeberInfoTemp> guildMemberInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("guildInfo", guildInfo)("guildMemberInfo", guildMemberInfo);
  }
};
// All of the player's guild: sent at the login, when he founds one, and when one takes him in. Left as it is made, it
// says that he is in none.
struct ResGuildInfo : ResGuildCreate {
  // There are three cases: made anew, it holds a record with GuildId 0, which is no enemy; filled,
  // it names the enemy; absent, the enemy known so far has to be kept. Test whether it is there
  // before reading it, and don't take absent for none.
  std::optional<EnemyGuildInfo> enemyGuildInfo = EnemyGuildInfo();  // absent: it hasn't changed
  int32 altarGuildId = 0;
  void Fields(FieldList& f) {
    // ResGuildCreate::Fields brings in WebRecBase's fields itself; calling that one here as well
    // would name them twice.
    ResGuildCreate::Fields(f);
    f("enemyGuildInfo", enemyGuildInfo)("altarGuildId", altarGuildId);
  }
};

struct ReqGuildExit {
  uint64 account = 0;  // the role's id
  int32 guild_id = 0;
  void Fields(FieldList& f) { f("account", account)("guild_id", guild_id); }
};
struct ReqGuildMemberDismiss {
  uint64 be_uid = 0;
  void Fields(FieldList& f) { f("be_uid", be_uid); }
};
// Tells the guild that this member has left it, was dismissed, or has logged in or out.
struct TrapGuildMember : WebRecBase {
  // The body has no field of its own that says which of these things happened, so the receiver has
  // to know it from elsewhere.
  uint64 roleId = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("roleId", roleId);
  }
};
struct TrapGuildMemberAdd : WebRecBase {
  GuildMemeberInfoTemp memberInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("memberInfo", memberInfo);
  }
};

// ---- Notice and conditions of joining

struct GuildNotice : WebRecBase {  // request, reply and push
  // As a request it also names WebRecBase's fields; ReqGuildNoticeChange names the notice alone.
  std::string notice;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("notice", notice);
  }
};
struct ReqGuildNoticeChange {
  std::string notice;
  void Fields(FieldList& f) { f("notice", notice); }
};
struct ReqGuildApplyOptionChange {
  // The level is join_lv here, join_level in ReqGuildCreate and joinLv in the reply: each Fields
  // has to keep its own spelling.
  int32 guild_id = 0, join_lv = 0, operation_type = 0;
  void Fields(FieldList& f) { f("guild_id", guild_id)("join_lv", join_lv)("operation_type", operation_type); }
};
struct ResGuildApplyOptionChange {
  int32 joinLv = 0, operationType = 0;
  void Fields(FieldList& f) { f("joinLv", joinLv)("operationType", operationType); }
};

// ---- Applications

struct GuildApplyInfoTemp {
  int32 guild_id = 0, join_level = 0, operation_type = 0;
  void Fields(FieldList& f) { f("guild_id", guild_id)("join_level", join_level)("operation_type", operation_type); }
};
struct ReqGuildApply {
  int32 apply_type = 0;  // 1: a chosen guild, 0: all of a page
  int32 user_lv = 0;
  // To apply to guilds 3 and 5 of a page, apply_type is 0 and this has two entries; for one chosen
  // guild apply_type is 1 and it has one.
  std::vector<GuildApplyInfoTemp> guild_list;
  void Fields(FieldList& f) { f("apply_type", apply_type)("user_lv", user_lv)("guild_list", guild_list); }
};
struct ResGuildApply : WebRecBase {
  std::string guildIds;  // "3,5"
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("guildIds", guildIds);
  }
};

struct GuildApplyInfo {
  uint64 UID = 0;
  std::string Name;
  // job starts at 1003, where the other numbers start at 0, so an entry that was never given a job
  // doesn't read as 0. Its key is in small letters, unlike JOB in the member records.
  int32 CP = 0, LV = 0, TopLv = 0, job = 1003, skillType = 0;
  bool IsOnLine = false;
  std::string offlineTime;
  int32 HeadshotId = 0, HeadframeId = 0, TitleId = 0;
  void Fields(FieldList& f) {
    f("UID", UID)("Name", Name)("CP", CP)("LV", LV)("TopLv", TopLv)("job", job)("skillType", skillType);
    f("IsOnLine", IsOnLine)("offlineTime", offlineTime)("HeadshotId", HeadshotId)("HeadframeId", HeadframeId);
    f("TitleId", TitleId);
  }
};
struct ResGuildApplyList : WebRecBase {
  std::vector<GuildApplyInfo> memberList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("memberList", memberList);
  }
};
struct ReqGuildApplyHandle {
  // 0 is also the default: a body whose type was never set refuses, so set it before sending.
  int32 type = 0;    // 1: accepted, 0: refused
  std::string uids;  // "10001,10002"
  void Fields(FieldList& f) { f("type", type)("uids", uids); }
};
struct ResGuildApplyHandle {
  int32 type = 0;
  std::string roleIds;
  void Fields(FieldList& f) { f("type", type)("roleIds", roleIds); }
};
struct TrapGuildApply : WebRecBase {
  // The applicant comes as a FriendInfoTemp, not as the GuildApplyInfo of the list: UserId, UserLv
  // and JOB have to be carried over to UID, LV and job, and there is no skillType.
  FriendInfoTemp roleInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("roleInfo", roleInfo);
  }
};
struct TrapGuildApplyFail : WebRecBase {
  std::string roleIds;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("roleIds", roleIds);
  }
};

// ---- News

struct GuildDynamicInfo {
  int32 Type = 0;
  std::string CrTime;
  int32 GuildId = 0;
  std::string GuildName;
  int32 BeGuildId = 0;  // the guild it was done to; BeUID is the member
  std::string BeGuildName;
  uint64 UID = 0;
  std::string UserName;
  uint64 BeUID = 0;
  std::string BeUserName;
  int32 UserPower = 0, Position = 0;
  int32 LV = 0, TopLv = 0, JOB = 0, skillType = 0;
  ItemsItem Resource;
  void Fields(FieldList& f) {
    f("Type", Type)("CrTime", CrTime)("GuildId", GuildId)("GuildName", GuildName)("BeGuildId", BeGuildId);
    f("BeGuildName", BeGuildName)("UID", UID)("UserName", UserName)("BeUID", BeUID)("BeUserName", BeUserName);
    f("UserPower", UserPower)("Position", Position)("LV", LV)("TopLv", TopLv)("JOB", JOB)("skillType", skillType);
    f("Resource", Resource);
  }
};
// Several requests say no more than which guild they are about.
struct ReqOfGuild {
  int32 guild_id = 0;
  void Fields(FieldList& f) { f("guild_id", guild_id); }
};
struct ResGuildDynamic : WebRecBase {
  std::vector<GuildDynamicInfo> GuildDynamic;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("GuildDynamic", GuildDynamic);
  }
};

// ---- The hall

struct GuildMemeberListItem {
  uint64 UID = 0;
  std::string UserName;
  int32 Level = 0, TopLv = 0, Camp = 0, CampLv = 0, Power = 0, RoleJob = 0, TitleId = 0;
  int32 CurState = 0;             // a GuildGameState
  std::string Position, Content;  // where he stands, as "x,y,z", and what he is doing there
  void Fields(FieldList& f) {
    f("UID", UID)("UserName", UserName)("Level", Level)("TopLv", TopLv)("Camp", Camp)("CampLv", CampLv);
    f("Power", Power)("RoleJob", RoleJob)("TitleId", TitleId)("CurState", CurState)("Position", Position);
    f("Content", Content);
  }
};
struct GuildMemeberInfoAndFashion {
  GuildMemeberListItem RoleBaseInfo;
  void Fields(FieldList& f) { f("RoleBaseInfo", RoleBaseInfo); }
};
struct ResGuildOnlineMemberList : WebRecBase {
  std::vector<Shared<GuildMemeberInfoAndFashion>> GuildOnlineMembers;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("GuildOnlineMembers", GuildOnlineMembers);
  }
};
struct GuildMemeberCurState {
  // The four members have the names and types of those in GuildMemeberListItem, so a state can be
  // put into the row with the same UID without touching its name, level or power.
  uint64 UID = 0;
  int32 CurState = 0;
  std::string Position, Content;
  void Fields(FieldList& f) { f("UID", UID)("CurState", CurState)("Position", Position)("Content", Content); }
};
struct ResGuildGetAllMemberState {
  std::vector<GuildMemeberCurState> GuildAllMemberState;
  void Fields(FieldList& f) { f("GuildAllMemberState", GuildAllMemberState); }
};
struct ReqSendCurrentState {
  int32 cur_state = 0;
  std::string position, content;
  void Fields(FieldList& f) { f("cur_state", cur_state)("position", position)("content", content); }
};
struct ReqPlayerInteract {
  uint64 role_id = 0;
  // Starts at 1, while the reply's type starts at 0, so an unfilled reply doesn't read as a
  // healing.
  int32 type = 1;
  void Fields(FieldList& f) { f("role_id", role_id)("type", type); }
};
struct ResPlayerInteract {
  int32 type = 0;  // 1: the other player heals this one
  void Fields(FieldList& f) { f("type", type); }
};

// A member who can be called into a fight to help.
struct InviteGuildMember {
  uint64 UID = 0;
  std::string UserName;
  int32 Level = 0;
  // 64 bits, wider than Power in GuildMemeberInfoTemp: don't put it through an int32, where values
  // above 2,147,483,647 don't fit.
  int64 Power = 0;
  // DropTime is a number here but a text in GuildMemeberInfoTemp, so the two can't be compared
  // directly.
  int32 DropTime = 0, InviteCount = 0;
  void Fields(FieldList& f) {
    f("UID", UID)("UserName", UserName)("Level", Level)("Power", Power)("DropTime", DropTime);
    f("InviteCount", InviteCount);
  }
};
struct RecGuildMemberList {
  std::vector<InviteGuildMember> GuildMemberInfo;
  void Fields(FieldList& f) { f("GuildMemberInfo", GuildMemberInfo); }
};
