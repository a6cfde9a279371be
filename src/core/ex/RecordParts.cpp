/*
 * Tells whether a player's mp covers a cost, an exact match being enough, and writes a protocol
 * point as three coordinates in angle brackets.
 */
#include "core/ex/RecordParts.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "cs/cs_pvp.pb.h"

bool ExEntityPlayerMain::IsMpEnough(Handle<EntityPlayerMain> player, float cost) {
  return cost <= static_cast<float>(player->GetUnitInfo()->mp);
}

std::string ExPoint::ToStr(const Proto::CS::Point& point) {
  return "<" + std::to_string(point.x()) + ", " + std::to_string(point.y()) + ", " + std::to_string(point.z()) + ">";
}
