#pragma once
#include <string>
#include <vector>

#include "net/Json.h"
#include "net/records/WebRecBase.h"

// How far a role has come at one difficulty.
struct InstanceInfoTemp {
  int32 instanceId = 0;
  std::string passStar;  // empty until it is passed
  int32 enterCount = 0;

  void Fields(FieldList& f) { f("instanceId", instanceId)("passStar", passStar)("enterCount", enterCount); }
};
struct InstanceTemp {
  std::vector<InstanceInfoTemp> instanceInfo;

  void Fields(FieldList& f) { f("instanceInfo", instanceInfo); }
};

struct RoleGuildInfo {
  std::string GuildName;
  int32 GuildId = 0;
  std::string UserName;
  int32 Position = 0;
  int32 LV = 0;

  void Fields(FieldList& f) {
    f("GuildName", GuildName)("GuildId", GuildId)("UserName", UserName)("Position", Position)("LV", LV);
  }
};

// The profile of another member of the guild.
struct ResGuildRoleInfo : WebRecBase {
  std::string LowDiff, MidDiff, HighDiff;  // an InstanceTemp each
  std::string OtherInfo;
  ::RoleGuildInfo RoleGuildInfo;
  Map<int32, int32> CupInfo;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("LowDiff", LowDiff)("MidDiff", MidDiff)("HighDiff", HighDiff)("OtherInfo", OtherInfo);
    f("RoleGuildInfo", RoleGuildInfo)("CupInfo", CupInfo);
  }
  // Absent when unreadable. Each call reads the text anew: keep the result.
  Shared<InstanceTemp> Dif1() const { return FromJson<InstanceTemp>(LowDiff); }
  Shared<InstanceTemp> Dif2() const { return FromJson<InstanceTemp>(MidDiff); }
  Shared<InstanceTemp> Dif3() const { return FromJson<InstanceTemp>(HighDiff); }
};
