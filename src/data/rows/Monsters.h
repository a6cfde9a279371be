#pragma once
#include <string>

#include "Forward.h"
#include "lang/Map.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(MonsterType, NONE, WEAK, STRONG, BOSS);  // 4 marks one that plays a player

bool IsBoss(const Data::MonsterProperty& row);
bool IsElite(const Data::MonsterProperty& row);

const Map<std::string, int32>& StateSpCostMap(const Data::MonsterEndurance& row);  // endurance that an action takes
