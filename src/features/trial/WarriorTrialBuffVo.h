#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// A buff that the role has in a trial.
struct WarriorTrialBuffVo {
  Ptr<Data::WarriorTrialBuff> data;
  int32 lv = 0;
};
