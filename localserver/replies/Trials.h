#pragma once
#include "localserver/Session.h"

namespace local {

void EndTrials(House& house);  // the season of the trial of the brave
void SettleTrial(Role& role);
void MailLootOfTrial(Role& role);  // of a friend's, which he has dropped out of

}  // namespace local
