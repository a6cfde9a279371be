#pragma once
#include "ui/ScreenBase.h"

// Rewards that chapters have gathered.
class HookRewardsScreen : public ScreenBase {};
