#pragma once
#include "ui/ScreenBase.h"

// Levels of the day.
class DailyLevelScreen : public ScreenBase {};
