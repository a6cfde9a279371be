#pragma once
#include <string>
#include <string_view>

#include "net/Decode.h"
#include "net/Json.h"

struct Frame;

// A received frame as its handler sees it, for the length of the call. What the handler keeps is the decoded message.
class CNetRecvMsg {
 public:
  CNetRecvMsg() = default;
  explicit CNetRecvMsg(const Frame& frame) { Set(frame); }
  void Set(const Frame& frame);  // takes the place of the last one

  int32 m_nMsgID = 0;  // command word
  int32 m_nCmdType = 0;
  int32 m_nCmdCode = 0;
  int32 nRetCode = 0;          // 0 is success
  std::string_view Msg_Bytes;  // the message, without its return code
  std::string Msg_Body1;       // the text of a JSON module

  // A new message each time; absent when the body holds something else: the log has the reason then.
  template <class T>
  Shared<T> GetMsgData() const {
    return Decode<T>(Msg_Bytes);
  }
  template <class T>
  Shared<T> GetMsgDataJson() const {
    auto record = FromJson<T>(Msg_Body1);
    if (!record) LogDamaged();
    return record;
  }

 private:
  std::string ForLog() const;  // the text
  void LogDamaged() const;
};
