#pragma once
#include "lang/NamedEnum.h"

// What scenes for testers tell.
NAMED_ENUM(TestSceneMsgConst, Msg_ChangeState = 0);
