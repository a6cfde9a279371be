#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "features/quests/PassportInfoManager.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

using namespace Proto::CS;

namespace CHandleRecveMsg {

// Whoever has asked hears of a refusal too.
static void TellRefusal(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Passport_Info, -1, Fail);
}

std::span<const Handler> PassportHandlers() {
  static constexpr Handler handlers[] = {
      {CT_PassportActivity, CC_PassportInfoGetRes,
       Into<&PassportInfoManager::HandlePassportInfoGetRes, UIMsg::Passport_Info>, TellRefusal},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
