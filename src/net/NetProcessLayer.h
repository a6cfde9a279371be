#pragma once
#include <memory>
#include <string>

#include "lang/Handle.h"
#include "net/Json.h"
#include "net/NetPort.h"

enum class MsgConst : int32;

enum eNetLayerType : int32 {
  eNetLayerType_Auth,
  eNetLayerType_Gateway,
  eNetLayerType_GameLogic,
  eNetLayerType_CrossSrvPVP,
  eNetLayerType_MAX
};

// The connection to one kind of server, over all reconnects. Tells the game with Msg_ConnectOK, Msg_ConnectFail and
// Msg_ConnectMiss, whose data is its type.
class NetProcessLayer {
 public:
  explicit NetProcessLayer(eNetLayerType type) : type_(type) {}

  void ConnectToServer(const std::string& ip, int32 port);  // in place of the present connection
  void Close();                                             // tells nobody
  bool IsConnecting() const { return port_ && !isConnected_; }
  bool IsConnected() const { return port_ && isConnected_; }
  Handle<Object> Link() const { return link_.get(); }  // the present connection: owns what is to end with it

  // A message, a record with a list of fields, or a plain text. Whether it has gone out, or will.
  template <class T>
  bool SendNetMessage(int32 cmdType, int32 cmdCode, const T& data, bool _netSimulator = false) {
    if (_netSimulator) return false;
    if constexpr (std::is_base_of_v<google::protobuf::Message, T>)
      return SendMessage(cmdType, cmdCode, data);
    else if constexpr (std::is_convertible_v<const T&, std::string_view>)
      return SendJson(cmdType, cmdCode, ToJson(std::string(data)));
    else
      return SendJson(cmdType, cmdCode, ToJson(data));
  }

  // The frame of a message that travels inside another one.
  static std::string GenNetMessageBuf(int32 cmdType, int32 cmdCode, const google::protobuf::Message& data);

  // The server takes nothing of a role that isn't logged in: until it is, what is sent waits, but for what the login
  // itself needs. It goes with the connection.
  void HoldUntilLogin() { waitsForRole_ = true; }
  void OnRoleLoggedIn();

  // While it is on, silence of the server ends the connection.
  void EnableHeartBeat(int32 cmdType, int32 cmdCode);

  void Update(float realSeconds);  // once a frame: handlers of what has come, heartbeat, end of the connection

 private:
  static constexpr float kConnectTime = 8, kHeartBeatEvery = 5, kSilenceLimit = 15;  // s

  bool SendMessage(int32 cmdType, int32 cmdCode, const google::protobuf::Message& message);
  bool SendJson(int32 cmdType, int32 cmdCode, const std::string& text);
  bool Send(int32 cmdType, int32 cmdCode);
  void Dispatch(std::string_view frames);
  void KeepAlive(float realSeconds);
  void End(const std::string& why);
  void Tell(MsgConst event);

  eNetLayerType type_;
  std::shared_ptr<NetPort> port_;
  bool isConnected_ = false;
  float connectTime_ = 0;
  std::string address_;

  int32 heartBeatType_ = 0;  // 0: off
  int32 heartBeatCode_ = 0;
  float sinceBeat_ = 0;  // or since something came
  float sinceReceived_ = 0;

  bool waitsForRole_ = false;
  std::string waiting_;

  std::string toSend_;  // room that is used again
  std::string received_;
  std::unique_ptr<Object> link_;
};
