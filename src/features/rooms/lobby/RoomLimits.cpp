#include "features/rooms/lobby/RoomLimits.h"

#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/guild/GuildData.h"
#include "features/rooms/CustomRoomProperty.h"
#include "net/NetDataMgr.h"

bool IsOpenToMe(const CustomRoomProperty& room) {
  if (room.TeamBattleType != Proto::CS::GuildInstanceType) return true;
  const int32 guild = Store()->GuildNetInfo()->guildId;
  return guild != 0 && guild == room.GuildId;
}

static std::string LimitText(int32 min, int32 max, const std::string& level) {
  if (!min && !max) return GetUIText("uiUnlimit");
  if (!min) return GetUIText(level + "Floor", {std::to_string(max)});
  if (!max) return GetUIText(level + "Ceil", {std::to_string(min)});
  return GetUIText(level + "Interval", {std::to_string(min), std::to_string(max)});
}

std::string LevelLimitText(int32 min, int32 max) { return LimitText(min, max, "uiLevel"); }
std::string FightForceLimitText(int32 min, int32 max) { return LimitText(min, max, "UISoulFight"); }
