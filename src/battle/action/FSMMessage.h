#pragma once
#include "lang/NamedEnum.h"

// Whom a message between state machines reaches, and what it does there. Action files name these.
NAMED_ENUM(FSMMessageType, ALL, NEAREAST);
NAMED_ENUM(FSMMessageTarget, ENERMY, FRIENDLY, ALL, SELF);
NAMED_ENUM(FSMExcuteType, MESSAGE, EXCUTE_AI_STATE_EVENT);
