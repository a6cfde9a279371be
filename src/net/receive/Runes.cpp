/*
 * Connects the rune commands with the NetDataMgr methods that update the role's runes; there is no
 * logic here beyond the table.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_rune.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;

std::span<const Handler> RuneHandlers() {
  // Replacing, equipping and unequipping share one method, and so do single and complete
  // compounding, so a change to HandleRuneReplaceRes or HandleCompoundRes affects several commands
  // at once.
  static constexpr Handler handlers[] = {
      {CT_Rune, CR_RuneGetRes, Into<&NetDataMgr::HandleRoleBagRuneGet>},
      {CT_Rune, CR_RuneChangeTrap, Into<&NetDataMgr::HandleRoleChangeRuneGet>},
      {CT_Rune, CR_ReplaceRes, Into<&NetDataMgr::HandleRuneReplaceRes>},
      {CT_Rune, CR_EquipRes, Into<&NetDataMgr::HandleRuneReplaceRes>},
      {CT_Rune, CR_UnEquipRes, Into<&NetDataMgr::HandleRuneReplaceRes>},
      {CT_Rune, CR_PosUnlockRes, Into<&NetDataMgr::HandlePosUnlockRes>},
      {CT_Rune, CR_PosRandomRes, Into<&NetDataMgr::HandlePosRandomRes>},
      {CT_Rune, CR_OneCompoundRes, Into<&NetDataMgr::HandleCompoundRes>},
      {CT_Rune, CR_AllCompoundRes, Into<&NetDataMgr::HandleCompoundRes>},
      {CT_Rune, CR_EquippedUpgradeRes, Into<&NetDataMgr::HandleEquippedUpgradeRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
