/*
 * Tells bosses and elites apart and gives the endurance costs of actions.
 */
#pragma once
#include <string>

#include "Forward.h"
#include "lang/Map.h"

bool IsBoss(const Data::MonsterProperty& row);
bool IsElite(const Data::MonsterProperty& row);

const Map<std::string, int32>& StateSpCostMap(const Data::MonsterEndurance& row);  // endurance that an action takes
