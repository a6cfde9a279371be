/*
 * Passes the replies about areas, their gifts and chests, and the world tree on to the store. The
 * two tree rows name their own function for a refusal; the other three are marked Silent.
 */
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void LogRefusal(const CNetRecvMsg& msg) {
  Console::Error("The world tree's progress is refused: " + std::to_string(msg.nRetCode));
}

// HandleUnlockTreeProgressRes gets null here and a reply from its row below, so it has to take
// both.
void TellNotUnlocked(const CNetRecvMsg& msg) {
  LogRefusal(msg);
  Store()->HandleUnlockTreeProgressRes(nullptr);
}

}  // namespace

std::span<const Handler> CityHandlers() {
  static constexpr Handler handlers[] = {
      {CT_AreaUnlock, C_AreaRes, Into<&NetDataMgr::HandleAreaInfoRes>, Silent},
      {CT_AreaUnlock, C_GetActiveAreaGiftRes, Into<&NetDataMgr::HandleGetAreaGift>, Silent},
      {CT_AreaUnlock, C_GetAreaChestRes, Into<&NetDataMgr::HandleGetAreaChest>, Silent},
      {CT_AreaUnlock, C_WorldTreeProgressInfoRes, Into<&NetDataMgr::HandleTreeProgressInfoRes>, LogRefusal},
      {CT_AreaUnlock, C_UnlockWorldTreeProgressRes, Into<&NetDataMgr::HandleUnlockTreeProgressRes>, TellNotUnlocked},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
