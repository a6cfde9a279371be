#include "features/rooms/lobby/RoomLimits.h"

#include "data/DataManager.h"

static std::string LimitText(int32 min, int32 max, const std::string& level) {
  if (!min && !max) return DataManager::GetLanguageText("uiUnlimit");
  if (!min) return DataManager::GetLanguageText(level + "Floor", {std::to_string(max)});
  if (!max) return DataManager::GetLanguageText(level + "Ceil", {std::to_string(min)});
  return DataManager::GetLanguageText(level + "Interval", {std::to_string(min), std::to_string(max)});
}

std::string LevelLimitText(int32 min, int32 max) { return LimitText(min, max, "uiLevel"); }
std::string FightForceLimitText(int32 min, int32 max) { return LimitText(min, max, "UISoulFight"); }
