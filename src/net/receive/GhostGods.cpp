/*
 * Keeps the store's ghost gods and their chips up to date from four traps: one for all, one for
 * changes, one for deletions and one for chips. Replies to the player's own requests change no
 * data, so a successful level-up shows only when its trap has come.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

using namespace Proto::CS;

std::span<const CHandleRecveMsg::Handler> CHandleRecveMsg::GhostGodHandlers() {
  static constexpr Handler handlers[] = {
      {CT_GhostGod, CC_GhostGodAllTrap, Into<&NetDataMgr::HandleGhostGodAllTrap>},
      {CT_GhostGod, CC_GhostGodChangeTrap, Into<&NetDataMgr::HandleGhostGodChangedTrap>},
      {CT_GhostGod, CC_GhostGodDelTrap, Into<&NetDataMgr::HandleGhostGodDelTrap>},
      {CT_GhostGod, CC_GhostGodChipTrap, Into<&NetDataMgr::HandleGhostChipRes>},
      // What they change comes by those above.
      {CT_GhostGod, CC_GhostGodChangePosRes, Told<Nothing>},
      {CT_GhostGod, CC_GhostGodStarUpRes, Told<Nothing>},
      {CT_GhostGod, CC_GhostGodChipToGhotsRes, Told<Nothing>},
      {CT_GhostGod, CC_GhostGodLevelUpRes, Told<Nothing>},
      {CT_GhostGod, CC_GhostGodBuffLevelUpRes, Told<Nothing>},
  };
  return handlers;
}
