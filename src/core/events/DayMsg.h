#pragma once

#include "lang/Lang.h"

// The server's day has changed, and what several pages show of it is known anew.
NAMED_ENUM(DayMsg, None = 0, NewDay);
