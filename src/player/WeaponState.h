#pragma once
#include "lang/NamedEnum.h"

// What the job that switches weapons fights with. Also the value of UnitRoleInfo::WeaponId.
NAMED_ENUM(WeaponState, NORMAL, TwoGuns, TwoBlade);
