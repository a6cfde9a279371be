/*
 * Handles the answers to an invitation into a room. The reply to the invitation itself goes to
 * GameNetPortal, while a refusal and a timeout share one path that withdraws the invitation and
 * differ just in the words shown.
 */
#include "core/common/Typed.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_room.pb.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Name and mode together have to rebuild the same invitation that was sent, or TakeBack would not
// find it.
void HearNo(const std::string& name, int32 mode, const char* words) {
  OnceMore::Instance()->HearNo(name);
  NoticeMessageScreen::TakeBack(GameNetPortal::Invitation(name, mode));
  Tip(words, {CommonUtil::Typed(name)});
  // The trial screen may be closed by the time the answer comes; if it is open, the same player
  // can be asked again there.
  if (auto trial = GameUIRoots::Get<TheTrialOfBraveScreen>()) trial->LetAskAgain(name);
}
void TellRefusal(Shared<RoomSingleInviteRefuseRes> answer) {
  HearNo(answer->invited_name(), answer->mode(), "PushTipInviteBeRefuse");
}
void TellSilence(Shared<RoomSingleInviteTimeoutRes> answer) {
  HearNo(answer->invited_name(), answer->mode(), "PushTipInviteNoAnswer");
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
