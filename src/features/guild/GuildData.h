#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

enum class GuildPosition : int32;
struct GuildApplyInfo;
struct GuildDynamicInfo;
struct GuildHangUpMemberInfo;
struct GuildInfoTemp;
struct GuildMemeberInfoTemp;
struct ResGuildInfo;

// A member of a guild, or who would like to be one.
struct NewGuildMemberInfo {
  uint64 roleId = 0;
  std::string roleName;
  int32 roleLevel = 0, TopLevel = 0, roleJob = 1003, roleSkillType = 0;
  int64 offlineTime = 0;  // s
  int32 fightForce = 0;
  GuildPosition position{};
  int32 camp = 0;
  bool isOnline = false;
  int32 headshotId = 0, headframeId = 0, titleId = 0;
  int64 GetOfflineSecond() const;  // at the server's last word
};

// News of the guild.
struct NewGuildDynamicInfo {
  int32 dynamicType = 0;
  std::string dynamicDate;           // "2026-12-24 20:15"
  Map<int32, std::string> paramDic;  // names that its sentence may use
};

class GuildData;

// A guild in a list.
struct GuildSimpleInfo {
  int32 guildId = 0;
  std::string guildName, guildPresident;
  int32 guildMemberCount = 0, guildFightForce = 0, guildIcon = 0;
  bool isApply = false;  // the player has applied
  std::string guildNotice;
  int32 join_level = 0, operation_type = 0, guildActive = 0;

  GuildSimpleInfo() = default;
  explicit GuildSimpleInfo(const GuildInfoTemp& guild);
  explicit GuildSimpleInfo(const GuildData& guild);
};

// A guild, usually the role's.
class GuildData {
 public:
  int32 guildId = 0;  // 0: in none
  std::string guildName, guildPresidentName;
  uint64 guildPresidentId = 0;
  int32 guildIcon = 0, guildMemberCount = 0, guildFightForce = 0;
  std::string guildNotice;
  int32 guildCamp = 0, guildActice = -1;
  int32 joinLevel = 0;
  int32 operationType = 0;                                      // 1: whoever applies is taken
  std::vector<Shared<NewGuildMemberInfo>> GuildMemberInfoList;  // as the server has them, later ones at the end
  GuildPosition position{};                                     // the player's own

  int32 enemyGuildId = 0;
  std::string enemyGuildName;
  int32 enemyGuildCamp = 0;
  int32 altarGuildId = 0;  // who holds the neutral altar; 0: nobody

  Map<uint64, Shared<GuildHangUpMemberInfo>> PlunderMemberDic;  // members of the enemies, to be beaten
  bool isFirstPlunder = false;

  bool BeInGuild() const { return guildId != 0; }
  bool IsPresident() const;
  int32 GuildMemberMaxCount();

  void HandleGuildInfo(const ResGuildInfo& reply);  // all of it anew
  void AddToGuildMemberInfoList(const GuildMemeberInfoTemp& member);
  Shared<NewGuildMemberInfo> GetFromGuildMemberInfoList(uint64 roleId, bool ifRemove = false);
  static std::vector<Shared<NewGuildDynamicInfo>> HandleGuildDynamicInfoList(const std::vector<GuildDynamicInfo>& news);
  static std::vector<Shared<NewGuildMemberInfo>> HandleGuildApplyList(const std::vector<GuildApplyInfo>& applicants);
  void HandleGuildPlunderMemberDic();  // tells the server who still stands, and forgets them

  static std::string GetPositonName(GuildPosition position);
  // Paths; empty for what has no model.
  static std::string GetGuildAltarModelByCampId(int32 camp);
  static std::string GetGuildAltarModelByNpcId(int32 altar);
  int32 CampOfAltar() const;  // of whoever holds the neutral one; 0: nobody, -1: neither of the two guilds

 private:
  int32 guildMemberMaxCount_ = 0;
};
