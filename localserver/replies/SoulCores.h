#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

Shared<SoulCoreInfo> AddSoulCore(Role& role, const Data::Soulcore& row);  // a new one, as its row begins
void TrainSoulCores(Session& session, int32 experience);                  // those that are placed on skills
void SettleSoulCores(Role& role);

}  // namespace local
