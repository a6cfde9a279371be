#pragma once
#include "Forward.h"
#include "localserver/rules/Goods.h"

namespace local {
std::vector<Goods> DrawDrops(int32 group, int32 job);  // what a group of drops gives this time
void Write(Goods goods, Proto::Com::InstanceDropItem& drop);
}
