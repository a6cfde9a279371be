#include "core/common/Typed.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_room.pb.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void TellRefusal(Shared<RoomSingleInviteRefuseRes> answer) {
  OnceMore::Instance()->HearNo(answer->invited_name());
  Tip("PushTipInviteBeRefuse", {CommonUtil::Typed(answer->invited_name())});
}
void TellSilence(Shared<RoomSingleInviteTimeoutRes> answer) {
  OnceMore::Instance()->HearNo(answer->invited_name());
  Tip("PushTipInviteNoAnswer", {CommonUtil::Typed(answer->invited_name())});
}

}  // namespace

std::span<const Handler> RoomHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Room, CC_RoomSingleInviteRes, Into<&GameNetPortal::RoomSingleInviteMsg>},
      {CT_Room, CC_RoomSingleInviteRefuseRes, Into<TellRefusal>},
      {CT_Room, CC_RoomSingleInviteTimeoutRes, Into<TellSilence>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
