#pragma once
#include "lang/Types.h"

// Why a hero's combat status changes.
namespace StatusSwitch {
inline constexpr int32 BATTLE_EXIT = 0;
inline constexpr int32 BATTLE_ENTER = 1;    // a variant
inline constexpr int32 BATTLE_ENTER_1 = 2;  // the rage transformation
inline constexpr int32 FINAL_SKILL = 3;
}  // namespace StatusSwitch
