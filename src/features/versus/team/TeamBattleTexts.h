#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/time/DateTime.h"

struct ItemShowVo;
enum class TeamBattleInstType : int32;

// What several screens of team battles say of an instance.
namespace TeamBattleTexts {

TeamBattleInstType KindOf(int32 instanceType);
std::string InstanceName(int32 instanceType);
std::string BossPicture(int32 bossLevelId);  // its path; empty without a row
std::string BossName(int32 bossLevelId);
std::vector<ItemShowVo> DropPreview(int32 instanceType, size_t most);  // of the highest difficulty
std::optional<std::string> TimeLeft(DateTime until);                   // none once it is over

}  // namespace TeamBattleTexts
