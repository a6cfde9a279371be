#pragma once
#include <vector>

#include "lang/Pointers.h"

struct RoleBagItemVo;

std::vector<Shared<RoleBagItemVo>> GetItemEndTime();  // what was lent to the role for a time that is over
