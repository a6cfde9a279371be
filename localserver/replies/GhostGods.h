#pragma once
#include "localserver/Session.h"

namespace local {

using GhostGodList = google::protobuf::RepeatedPtrField<Proto::Com::GhoestGodBaseInfo>;
void ListGhostGods(const Role& role, GhostGodList& infos);  // all that the hero has
void TellGhostGods(Session& session);
void BringGhostGod(Session& session, const Run& won);  // the last level of a chapter brings one

}  // namespace local
