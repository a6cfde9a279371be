#pragma once
#include "lang/NamedEnum.h"

// Pages of the event screen.
NAMED_ENUM(ActivityEventSID, None, Community, OfficialAccounts, SurveyQuestion, SevenDay, TurntableLottery, JLJLottery,
           ChargeReward, NewPlayerLogin, LoginTimeLimit, AccountBind);
