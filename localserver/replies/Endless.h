#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

// Levels that only so many times a day bring something: floors of the two towers, and the levels of the day.

int32 EnterFloor(Role& role, const Proto::CS::InstanceEnterReq& request, Run& run);  // 0, or why not
std::vector<Goods> RewardOfFloor(const Role& role, const Run& run);
bool PassFloor(Role& role, const Run& run);  // says whether it is the first time
int32 FloorsToday(const Role& role, int32 tower);

bool IsDaily(const Data::Instance& level);
int32 EnterDaily(const Role& role, const Data::Instance& level);  // 0, or why not
bool PassDaily(Role& role, const Data::Instance& level);          // says whether it is the first time

void EndClimbs(House& house);  // the season of both towers

}  // namespace local
