#pragma once
#include "lang/Types.h"

// Ranks of monsters, as their table has them.
enum class MonsterType : int32 { NONE, WEAK, STRONG, BOSS };
