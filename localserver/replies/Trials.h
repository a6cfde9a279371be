#pragma once
#include "localserver/Session.h"

namespace local {

void EndTrials(House& house);  // the season of the trial of the brave
void SettleTrial(Role& role);

}  // namespace local
