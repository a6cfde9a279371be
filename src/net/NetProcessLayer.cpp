/*
 * Drives a server connection from the frame loop: Update fetches frames from the port, passes them
 * to the handlers, watches for silence and announces the outcome. Outgoing messages are written
 * into toSend_, and Send then forwards, holds or drops them. HoldUntilLogin has to come after
 * ConnectToServer, whose Close clears the flag; the heartbeat's type and code survive a reconnect.
 */
#include "net/NetProcessLayer.h"

#include <google/protobuf/message.h>

#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"

void NetProcessLayer::ConnectToServer(const std::string& ip, int32 port) {
  Close();
  address_ = ip + ":" + std::to_string(port);
  port_ = std::make_unique<NetPort>(ip, port);
  link_ = std::make_unique<Object>();
}

void NetProcessLayer::Close() {
  port_ = nullptr;
  link_ = nullptr;
  isConnected_ = waitsForRole_ = false;
  waiting_.clear();
  connectTime_ = sinceBeat_ = sinceReceived_ = 0;
}

bool NetProcessLayer::SendMessage(int32 cmdType, int32 cmdCode, const google::protobuf::Message& message) {
  if (frame::IsJson(cmdType)) return SendJson(cmdType, cmdCode, ToJson(message));
  frame::WriteRequest(toSend_, cmdType, cmdCode, message);
  return Send(cmdType, cmdCode);
}

bool NetProcessLayer::SendJson(int32 cmdType, int32 cmdCode, const std::string& text) {
  if (!frame::IsJson(cmdType)) {
    Console::Error("Message type " + std::to_string(cmdType) + " takes no text");
    return false;
  }
  frame::WriteText(toSend_, cmdType, cmdCode, text);
  return Send(cmdType, cmdCode);
}

bool NetProcessLayer::Send(int32 cmdType, int32 cmdCode) {
  using namespace Proto::CS;
  const bool canSend = IsConnected(), isRoleLogin = cmdType == CT_Account && cmdCode == CC_RoleLoginReq;
  const bool isGreeting = cmdType == CT_System && canSend;  // others ask for the time while it still connects
  // While a role is awaited, even messages sent before the connection stands are kept and reported
  // as true. Without that wait they are dropped and the result is false.
  const bool isHeld = port_ && waitsForRole_ && !isRoleLogin && !isGreeting;
  if (isHeld)
    waiting_ += toSend_;
  else if (canSend)
    port_->Send(toSend_);
  toSend_.clear();
  return isHeld || canSend;
}

void NetProcessLayer::OnRoleLoggedIn() {
  waitsForRole_ = false;
  if (port_) port_->Send(waiting_);
  waiting_.clear();
}

std::string NetProcessLayer::GenNetMessageBuf(int32 cmdType, int32 cmdCode, const google::protobuf::Message& data) {
  std::string bytes;
  frame::WriteRequest(bytes, cmdType, cmdCode, data);
  return bytes;
}

// The type must be one that frame::IsJson accepts, because the beat goes out through SendJson,
// which refuses others.
void NetProcessLayer::EnableHeartBeat(int32 cmdType, int32 cmdCode) {
  heartBeatType_ = cmdType;
  heartBeatCode_ = cmdCode;
  sinceBeat_ = sinceReceived_ = 0;
}

void NetProcessLayer::Update(float realSeconds) {
  realSeconds = std::min(realSeconds, 1.0f);  // a frame that takes longer says nothing of the other side
  auto port = port_;                          // a handler may close it or open the next
  if (!port) return;
  std::string frames = std::move(received_);
  auto state = port->Receive(frames);
  if (state == NetPort::State::Connecting) {
    // With time capped at 1 s a frame, at least nine updates are needed to exceed the 8 s.
    if ((connectTime_ += realSeconds) > kConnectTime) End("no answer");
    return;
  }
  if (!isConnected_) {
    if (state == NetPort::State::Closed) return End(port->Reason());
    isConnected_ = true;
    Tell(MsgConst::Msg_ConnectOK);
  }

  // Frames are handled before a Closed state is acted on, so the server's last messages arrive
  // ahead of Msg_ConnectMiss.
  Dispatch(frames);
  bool hasReceived = !frames.empty();
  received_ = std::move(frames);
  // A handler has closed or replaced the connection, and End would now hit the new one. The local
  // reference keeps the old port alive, so a new one can't share its address.
  if (port != port_) return;
  if (state == NetPort::State::Closed)
    End(port->Reason());
  else if (hasReceived)
    sinceBeat_ = sinceReceived_ = 0;
  else if (heartBeatType_)
    KeepAlive(realSeconds);
}

void NetProcessLayer::Dispatch(std::string_view frames) {
  Frame frame;
  CNetRecvMsg msg;
  while (frame::Take(frames, frame) == frame::Cut::Whole) {
    Guard("received frame", [&] {
      msg.Set(frame);
      CHandleRecveMsg::Handle(msg);
    });
  }
}

void NetProcessLayer::KeepAlive(float realSeconds) {
  sinceReceived_ += realSeconds;
  sinceBeat_ += realSeconds;
  // A silent server gets beats after about 5, 10 and 15 s and loses the connection just after the
  // last.
  if (sinceReceived_ > kSilenceLimit) return End("silence");
  if (sinceBeat_ >= kHeartBeatEvery) {  // also while messages go out that nobody answers
    SendJson(heartBeatType_, heartBeatCode_, "null");
    sinceBeat_ = 0;
  }
}

void NetProcessLayer::End(const std::string& why) {
  // Read before Close clears it. Telling comes last, so a handler can reconnect at once without
  // Close undoing that.
  bool wasConnected = isConnected_;
  Console::Error("The connection to " + address_ + " is lost: " + why);
  Close();
  Tell(wasConnected ? MsgConst::Msg_ConnectMiss : MsgConst::Msg_ConnectFail);
}

void NetProcessLayer::Tell(MsgConst event) { MessageDispatcher<MsgConst>::SendMessage(event, 0, type_); }
