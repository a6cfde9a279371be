#pragma once

#include "lang/Lang.h"

// The server's day has changed, or its line is back after a break: what several pages show is known anew.
NAMED_ENUM(DayMsg, None = 0, NewDay);
