#include "net/CNetRecvMsg.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "lang/Console.h"
#include "net/Frame.h"
#include "net/records/WebRecBase.h"

using namespace Proto::CS;

void CNetRecvMsg::Set(const Frame& frame) {
  m_nMsgID = frame::CommandWord(frame.type, frame.code);
  m_nCmdType = frame.type;
  m_nCmdCode = frame.code;
  Msg_Body1.clear();
  Msg_Bytes = {};
  if (!frame::IsJson(frame.type)) {
    Msg_Bytes = frame.body;
    nRetCode = frame::TakeReturnCode(Msg_Bytes);
    return;
  }
  nRetCode = EC_Unknown;
  Guard("packed body", [&] { Msg_Body1 = frame::Text(frame.body); });
  if (m_nCmdType == CT_Guild)  // who is in no guild comes with a hole in the text
    Msg_Body1 = Replace(Msg_Body1, R"("RoleGuildInfo":})", R"("RoleGuildInfo":{}})");
  if (m_nMsgID == frame::CommandWord(CT_System, CC_LoginHello)) return;  // plain text
  if (auto reply = FromJson<WebRecBase>(Msg_Body1))
    nRetCode = reply->result;
  else
    Console::Error("A message can't be read: type " + std::to_string(m_nCmdType) + ", code " +
                   std::to_string(m_nCmdCode) + ": " + ForLog());
}

// What the account module says holds passwords and keys of the login.
std::string CNetRecvMsg::ForLog() const {
  return m_nCmdType == CT_Account ? std::to_string(Msg_Body1.size()) + " bytes" : Msg_Body1;
}

void CNetRecvMsg::LogDamaged() const { Console::Error(ForLog()); }
