#pragma once
#include <vector>

#include "features/items/ItemShowVo.h"

// What a level brings each time: gold, coins and one of what it is known for; a soul brings more.
std::vector<ItemShowVo> UsualDrops(const Data::Instance& level);
