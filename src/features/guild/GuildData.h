#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct GuildHangUpMemberInfo;
struct NewGuildMemberInfo {
  uint64 roleId = 0;
  std::string name;
  int32 level = 0;
  int64 fightForce = 0;
};

// What a plunder has brought.
struct ItemsItem {
  int32 Id = 0, Count = 0;
};

// The role's guild.
class GuildData {
 public:
  int32 guildId = 0;  // 0: in none
  int32 guildCamp = 0;
  static std::string GetGuildAltarModelByCampId(int32 camp);  // path; empty for other camps
  bool BeInGuild() const { return guildId != 0; }
  std::vector<Shared<NewGuildMemberInfo>> GuildMemberInfoList;

  Map<uint64, Shared<GuildHangUpMemberInfo>> PlunderMemberDic;  // members of another guild, to be beaten
  bool isFirstPlunder = false;

  // Tells the server who still stands.
  void HandleGuildPlunderMemberDic() {
    if (!PlunderMemberDic.empty()) NOT_BUILT;
  }
};
