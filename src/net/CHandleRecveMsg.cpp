#include "net/CHandleRecveMsg.h"

#include <unordered_map>

#include "core/Logger.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/receive/Common.h"
#include "net/receive/Login.h"
#include "net/receive/Mail.h"
#include "ui/UINetWaitting.h"

using namespace CHandleRecveMsg;

namespace {

const std::unordered_map<int32, const Handler*>& Handlers() {
  static const auto handlers = [] {
    std::unordered_map<int32, const Handler*> all;
    for (auto theme : {CommonHandlers(), LoginHandlers(), MailHandlers()})
      for (auto& handler : theme) all[frame::CommandWord(handler.type, handler.code)] = &handler;
    return all;
  }();
  return handlers;
}

}  // namespace

void CHandleRecveMsg::Handle(const CNetRecvMsg& msg) {
  auto found = Handlers().find(msg.m_nMsgID);
  if (found == Handlers().end()) return;
  Logger::Log(LoggerChannel::NET_CHANNEL, "Received message", msg.m_nMsgID,
              "handled by", found->second->receiver.name);
  if (UINetWaitting::HasResponse(msg.m_nCmdType, msg.m_nCmdCode)) RemoveTimeOutCheck(msg);
  if (msg.nRetCode != 0 && found->second->refused) return found->second->refused(msg);
  found->second->receiver.handle(msg);
}
