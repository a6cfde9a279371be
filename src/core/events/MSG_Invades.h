#pragma once

#include "lang/Lang.h"

// Events of invasion points. Msg_HideOneInvades is sent to one point: its name is the listener's filter.
NAMED_ENUM(MSG_Invades, Msg_OpenInvades = 0, Msg_HideAllInvades, Msg_HideOneInvades);
