#include "net/receive/Common.h"

#include <charconv>

#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "features/guide/GuideTypes.h"
#include "net/Answers.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;

// 0 has no text: then the reply was whole to the server, but can't be read here.
static std::string ErrorText(int32 code) {
  if (code == EC_ItemBagFull) return GetUIText("uiNoRoomForGoods");  // gear or soul cores: the server doesn't say which
  return GetUIText(TextKey(code ? static_cast<ErrorCode>(code) : EC_Unknown));
}

void CommonNetErrorTips(const CNetRecvMsg& msg) {
  if (msg.nRetCode == EC_RoleGoldNoEnough) Store()->TriggerGuideEvent(GuideStartType::GuideStartType_GoldNotEnough, "");
  GameUIRoots::ShowDefDialog(ErrorText(msg.nRetCode), nullptr);
}

void CommonNetErrorTipsEx(const CNetRecvMsg& msg) {
  UISuspendTextMgr::PushCommonTipText(ErrorText(msg.nRetCode), false);
}

// The server could not make sense of a request. The text begins with its command word, byte by byte in hexadecimal
// digits: "0C001100" is command 12 of module 17.
static void HandleErrorTrap(const CNetRecvMsg& msg) {
  const std::string& text = msg.Msg_Body1;
  if (text.size() < 8) return;
  uint32 word = 0;
  for (size_t i = 0; i < 4; i++) {
    uint8 byte = 0;
    const char* end = text.data() + 2 * i + 2;
    if (std::from_chars(end - 2, end, byte, 16).ptr != end) return;
    word |= static_cast<uint32>(byte) << (8 * i);
  }
  const auto type = static_cast<int32>(word >> 16), reply = static_cast<int32>(word & 0xFFFF) + 1;
  CNetRecvMsg refused = msg;
  refused.nRetCode = EC_Unknown;
  refused.Msg_Bytes = {};
  Answers::Take(type, reply)(refused);
}

std::span<const Handler> CommonHandlers() {
  static constexpr Handler handlers[] = {
      {CT_System, CC_LoginHello, By<HandleErrorTrap>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
