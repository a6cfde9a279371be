#pragma once

#include "lang/Lang.h"

// Events of the particle effect pool. Msg_BeforeSwitchScene carries the name of the scene about to be loaded.
NAMED_ENUM(PSPoolMsg, Msg_None = 0, Msg_BeforeSwitchScene);
