/*
 * Derives two things from server data: a sorted list of members' rows, made once and kept, and the
 * time until the altar's bar reaches an end.
 */
#include "net/records/GuildAltars.h"

ResGuildHURewardList::Members& ResGuildHURewardList::GuildMemberHUList() {
  if (guildMemberHUList) return *guildMemberHUList;
  // The sort below reads CreateTime through this record, so each member needs one; a new one has 0
  // and comes first.
  for (auto& member : GuildMemberInfo)
    if (!member.GoddessRes) member.GoddessRes = MakeShared<HangUpRewardInfo>();
  // Time 100 with power 500, 100 with 900 and 50 with 10 give the keys (100, -500), (100, -900)
  // and (50, -10): the third comes first, then the second. Equal keys keep the order they were
  // sent in.
  std::ranges::stable_sort(GuildMemberInfo, {}, [](const ::GuildMemberInfo& member) {
    return std::pair(member.GoddessRes->CreateTime, -int64{member.ZDL});
  });
  guildMemberHUList.emplace();
  for (auto& member : GuildMemberInfo) {
    auto row = MakeShared<GuildHangUpMemberInfo>();
    row->UID = member.UID;
    row->UserName = member.UserName;
    row->Position = member.Position;
    row->Level = member.Level;
    row->TopLevel = member.TopLv;
    row->JOB = member.JOB;
    row->skillType = member.skillType;
    row->ZDL = member.ZDL;
    row->GoddessRes = member.GoddessRes;
    guildMemberHUList->push_back(row);
  }
  return *guildMemberHUList;
}

int32 AltarStateInfo::GetRemainSecond() const {
  const float place = GetProgressValue(), speed = GetSpeedValue();
  // Own progress 60 and enemy progress 20 put the bar at 70. At an own speed of 2 the way left is
  // 30 at 1 a second, so 30 s; at -2 it is 70 s.
  return ToInt((SelfGuildSpeed > 0 ? 100 - place : place) / speed);
}
