/*
 * Lays out the claims, help and robberies among guild members and the state of the fight over the
 * neutral altar, and derives some values from them. ResGuildHURewardList carries the members as
 * sent and, after the first call of GuildMemberHUList(), sorted rows made from them.
 * AltarStateInfo holds both guilds' progress, which its methods turn into one bar and the time
 * left. The full altar reply and the pushed state share it, so both are read in the same way.
 */
#pragma once
#include "net/records/Guild.h"

// Bodies of the guild module that are about altars: what members earn while away, and the fight for the neutral altar.

// ---- Rewards for being away

struct HangUpRewardInfo {
  int32 CreateTime = 0;  // s; the last claim
  std::vector<ItemsItem> Items;
  void Fields(FieldList& f) { f("CreateTime", CreateTime)("Items", Items); }
};
struct GuildMemberInfo {
  uint64 UID = 0;
  std::string UserName;
  int32 Position = 0, Level = 0, TopLv = 0, JOB = 0, skillType = 0;
  int64 Power = 0;
  int32 ZDL = 0, DropTime = 0;
  // Can be null as made; GuildMemberHUList() fills it in. Before that call, test it.
  Shared<HangUpRewardInfo> GoddessRes;
  int32 GuildId = 0;
  std::string GuildName;
  void Fields(FieldList& f) {
    f("UID", UID)("UserName", UserName)("Position", Position)("Level", Level)("TopLv", TopLv)("Power", Power);
    f("ZDL", ZDL)("DropTime", DropTime)("GoddessRes", GoddessRes)("GuildId", GuildId)("GuildName", GuildName);
    f("JOB", JOB)("skillType", skillType);
  }
};
// The same for a row.
struct GuildHangUpMemberInfo {
  uint64 UID = 0;
  std::string UserName;
  int32 Position = 0, Level = 0, TopLevel = 0, JOB = 0, skillType = 0;
  int64 Power = 0;
  int32 ZDL = 0;
  Shared<HangUpRewardInfo> GoddessRes = MakeShared<HangUpRewardInfo>();
  void Fields(FieldList& f) {
    f("UID", UID)("UserName", UserName)("Position", Position)("Level", Level)("TopLevel", TopLevel)("Power", Power);
    f("ZDL", ZDL)("GoddessRes", GoddessRes)("JOB", JOB)("skillType", skillType);
  }
};
// For how long a guild has held the neutral altar.
struct AltarOccupyDate {
  std::string CrTime, EndTime;  // empty: it still does
  void Fields(FieldList& f) { f("CrTime", CrTime)("EndTime", EndTime); }
};

struct ResGuildHURewardList : WebRecBase {
  using Members = std::vector<Shared<GuildHangUpMemberInfo>>;
  bool IsOccupationAltar = false;
  // The leading :: is needed: within this struct GuildInfo and GuildMemberInfo name the members,
  // not the types.
  std::optional<::GuildInfo> GuildInfo;
  int32 PlunderLeftTimes = 0, PlunderLimitTimes = 0;
  bool DailyBoxStatus = false;  // opened
  std::string DailyBoxNxtFreshTime;
  std::vector<::GuildMemberInfo> GuildMemberInfo;
  std::vector<AltarOccupyDate> GuildOccupyAltarTime;
  bool isFirstPlunder = false;
  // Absent until the rows are made. Once there, or if present from the start, it is returned by
  // GuildMemberHUList() as it is, even when empty. After a change to GuildMemberInfo it has to be
  // reset, or the old rows stay. Fields names it too, so it is part of the body.
  std::optional<Members> guildMemberHUList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("IsOccupationAltar", IsOccupationAltar)("GuildInfo", GuildInfo)("PlunderLeftTimes", PlunderLeftTimes);
    f("PlunderLimitTimes", PlunderLimitTimes)("DailyBoxStatus", DailyBoxStatus);
    f("DailyBoxNxtFreshTime", DailyBoxNxtFreshTime)("GuildMemberInfo", GuildMemberInfo);
    f("GuildOccupyAltarTime", GuildOccupyAltarTime)("isFirstPlunder", isFirstPlunder);
    f("guildMemberHUList", guildMemberHUList);
  }
  // Sorts GuildMemberInfo itself too, so indexes and references into that list taken before the
  // first call may then mean another member. The result refers to the list kept in this object and
  // lasts no longer than it.
  Members& GuildMemberHUList();  // who has waited longest comes first, then who is strongest
};
struct ResGuildHURewardGet : WebRecBase {
  std::vector<ItemsItem> Reward;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("Reward", Reward);
  }
};
struct ReqGuildHURewardGetHelp {
  uint64 be_user_id = 0;
  void Fields(FieldList& f) { f("be_user_id", be_user_id); }
};
struct ResGuildHURewardGetHelp : WebRecBase {
  uint64 be_user_id = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("be_user_id", be_user_id);
  }
};
struct ReqGuildHURewardPlunder {
  uint64 be_user_id = 0;
  int32 camp_id = 0;
  void Fields(FieldList& f) { f("be_user_id", be_user_id)("camp_id", camp_id); }
};
struct ResGuildHURewardPlunder : WebRecBase {
  uint64 BeUserId = 0;
  std::vector<ItemsItem> Reward;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("BeUserId", BeUserId)("Reward", Reward);
  }
};
struct ReqGuildPlunderDefeated {
  std::vector<uint64> role_ids;
  void Fields(FieldList& f) { f("role_ids", role_ids); }
};
struct ReqGuildDailyBox {
  void Fields(FieldList&) {}
};
struct ResGuildDailyBox : WebRecBase {
  // This and the next field have the names and types of those in ResGuildHURewardList, so a list
  // at hand can be brought up to date from them.
  bool DailyBoxStatus = false;
  std::string DailyBoxNxtFreshTime;
  Map<int32, int32> DailyBoxReward;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("DailyBoxStatus", DailyBoxStatus)("DailyBoxNxtFreshTime", DailyBoxNxtFreshTime);
    f("DailyBoxReward", DailyBoxReward);
  }
};

// Who has claimed for a member, and who has robbed him.
struct MemberHelp {
  uint64 UID = 0;
  int32 GuildId = 0;
  std::string UserName;
  int32 Position = 0;
  void Fields(FieldList& f) { f("UID", UID)("GuildId", GuildId)("UserName", UserName)("Position", Position); }
};
struct MemberTemp {
  int32 GuildId = 0;
  std::string UserName;
  int32 Position = 0;
  std::string GuildName;
  int32 LV = 0;
  void Fields(FieldList& f) {
    f("GuildId", GuildId)("UserName", UserName)("Position", Position)("GuildName", GuildName)("LV", LV);
  }
};
// Each Who gives a separate type, so the two messages below can be told apart although both use
// the key MemberInfo.
template <class Who>
struct TrapOfMember : WebRecBase {
  Who MemberInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("MemberInfo", MemberInfo);
  }
};
using TrapGuildMemberHelp = TrapOfMember<MemberHelp>;
using TrapGuildMemberBePlunder = TrapOfMember<MemberTemp>;

// ---- The neutral altar

// How far a fight for it has gone.
struct AltarStateInfo {
  // The methods below work from the Self and Enemy members, not from Progress, Speed or TimeDown.
  float Progress = 0, Speed = 0;
  int32 TimeDown = 0;
  std::string UserName;
  int64 SelfGuildPower = 0;
  std::string SelfGuildName;
  // With both progresses from 0 to 100 the bar stays within 0 to 100 too: own 60 and enemy 20 give
  // 40 * 0.5 + 50 = 70, and equal progress gives 50.
  float SelfGuildProgress = 0, SelfGuildSpeed = 0;  // the speed is below 0 while the enemies advance
  int32 SelfGuildId = 0;
  int64 EnemyGuildPower = 0;
  std::string EnemyGuildName;
  float EnemyGuildProgress = 0, EnemyGuildSpeed = 0;
  int32 EnemyGuildId = 0;
  void Fields(FieldList& f) {
    f("Progress", Progress)("Speed", Speed)("TimeDown", TimeDown)("UserName", UserName);
    f("SelfGuildPower", SelfGuildPower)("SelfGuildName", SelfGuildName)("SelfGuildProgress", SelfGuildProgress);
    f("SelfGuildSpeed", SelfGuildSpeed)("SelfGuildId", SelfGuildId)("EnemyGuildPower", EnemyGuildPower);
    f("EnemyGuildName", EnemyGuildName)("EnemyGuildProgress", EnemyGuildProgress);
    f("EnemyGuildSpeed", EnemyGuildSpeed)("EnemyGuildId", EnemyGuildId);
  }

  // A bar from 0, the enemies' victory, to 100, the own one.
  float GetProgressValue() const { return (SelfGuildProgress - EnemyGuildProgress) * 0.5f + 50; }
  // Halved as the progress is, to be in the bar's scale: an own speed of -3 gives 1.5. The sign is
  // lost, so the direction has to be read from SelfGuildSpeed.
  float GetSpeedValue() const { return std::abs(SelfGuildSpeed * 0.5f); }  // a second
  // The end meant is 100 if SelfGuildSpeed is above 0, otherwise 0.
  int32 GetRemainSecond() const;                                           // until it reaches its end
};
// Who began it for a guild, and its strongest.
struct OccupiedInfo {
  std::string UserName;
  // Goes with UserName; UserPower2 goes with UserMaxPower, which is a text and not a number in
  // spite of its name.
  int32 UserPower1 = 0;
  std::string UserMaxPower;
  int32 UserPower2 = 0;
  void Fields(FieldList& f) {
    f("UserName", UserName)("UserPower1", UserPower1)("UserMaxPower", UserMaxPower)("UserPower2", UserPower2);
  }
};

struct ReqGuildAltarOccupy {
  int32 guild_id = 0, power = 0;
  // 0, the default, is neither, so it has to be set before sending.
  int32 state = 0;  // 1 begins, 2 joins
  void Fields(FieldList& f) { f("guild_id", guild_id)("power", power)("state", state); }
};
struct ResGuildAltarInfo : WebRecBase {
  bool IsHelp = false;  // takes part already
  int32 OccState = 0;   // as AltarState
  AltarStateInfo ScrambleInfo;
  std::vector<GuildDynamicInfo> OccDynamic;
  Map<int32, OccupiedInfo> SettlementInfo;  // by guild
  int32 EnemyHeadInfo = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("IsHelp", IsHelp)("OccState", OccState)("ScrambleInfo", ScrambleInfo)("OccDynamic", OccDynamic);
    f("SettlementInfo", SettlementInfo)("EnemyHeadInfo", EnemyHeadInfo);
  }
};
struct TrapGuildAltarState : WebRecBase {
  AltarStateInfo ScrambleInfo;
  // One piece of news, where ResGuildAltarInfo has a list of them in OccDynamic; ScrambleInfo is
  // the whole state in both.
  GuildDynamicInfo Dynamic;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("ScrambleInfo", ScrambleInfo)("Dynamic", Dynamic);
  }
};
struct TrapGuildAltarOccupyStart : WebRecBase {
  // A member's record in spite of the name, whereas TrapGuildAltarOccupyFinish has a guild's
  // record under the same key.
  MemberTemp GuildInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("GuildInfo", GuildInfo);
  }
};
struct TrapGuildAltarOccupyFinish : WebRecBase {
  ::GuildInfo GuildInfo;
  Map<int32, OccupiedInfo> SettlementInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("GuildInfo", GuildInfo)("SettlementInfo", SettlementInfo);
  }
};
