#pragma once
#include "lang/Lang.h"

struct GuildHangUpMemberInfo;

// The role's guild.
class GuildData {
 public:
  int32 guildId = 0;  // 0: in none
  bool BeInGuild() const { return guildId != 0; }

  Map<uint64, Shared<GuildHangUpMemberInfo>> PlunderMemberDic;  // members of another guild, to be beaten
  bool isFirstPlunder = false;

  // Tells the server who still stands.
  void HandleGuildPlunderMemberDic() {
    if (!PlunderMemberDic.empty()) NOT_BUILT;
  }
};
