#pragma once
#include <google/protobuf/message_lite.h>

#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/send/Common.h"

// A connection for as long as nobody runs it: what is asked is waited for, and the test answers.
inline void ConnectToNobody() { CClientSendMessage::GameLogicProcessLayer()->ConnectToServer("127.0.0.1", 1); }

inline void Answer(int32 type, int32 code, const std::string& body = "", int32 result = 0) {
  CNetRecvMsg msg;
  msg.m_nCmdType = type;
  msg.m_nCmdCode = code;
  msg.m_nMsgID = frame::CommandWord(type, code);
  msg.nRetCode = result;
  msg.Msg_Bytes = msg.Msg_Body1 = body;
  CHandleRecveMsg::Handle(msg);
}
inline void Answer(int32 type, int32 code, const google::protobuf::MessageLite& message) {
  Answer(type, code, message.SerializeAsString());
}
