#pragma once
#include "lang/Types.h"

// How it stands with a reward.
enum class RewardState : int32 { None = 0, UnableClaim, AbleClaim, Claimed, Lock };
