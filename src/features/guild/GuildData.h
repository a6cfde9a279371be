#pragma once
#include "lang/Lang.h"

// The role's guild.
class GuildData {
 public:
  int32 guildId = 0;  // 0: in none
  bool BeInGuild() const { return guildId != 0; }
};
