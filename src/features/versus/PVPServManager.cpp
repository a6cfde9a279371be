/*
 * Connects to the battle server and logs in, then tells the caller of Begin how it went. Connect
 * waits for the network layer, listens for a lost connection and sends the login. A failed
 * connection, a loss during login and the login's outcome all end in ReportFinalResult, which
 * stops the listening.
 */
#include "features/versus/PVPServManager.h"

#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

static Ptr<NetProcessLayer> Layer() { return NetManager::GetNetProcessLayer(eNetLayerType_CrossSrvPVP); }

void PVPServManager::Begin(const std::string& ip, int32 port, Action<int32> callback) {
  // A new attempt first drops the listener and the routine of the last one, so that the old
  // routine can't report to the new callback.
  StopListening();
  StopRoutine(connecting_);
  callback_ = std::move(callback);
  connecting_ = StartRoutine(Connect(ip, port));
}

void PVPServManager::End() {
  callback_ = nullptr;
  Layer()->Close();
  Destroy(object);
}

Routine PVPServManager::Connect(std::string ip, int32 port) {
  Layer()->ConnectToServer(ip, port);
  // Ends on success and on failure alike; IsConnected tells them apart below.
  AWAIT(Until([] { return !Layer()->IsConnecting(); }));
  if (!Layer()->IsConnected()) {
    Tip("PushTipServerException");
    ReportFinalResult(-1);
    co_return;
  }
  Bus::AddListener(MsgConst::Msg_ConnectMiss, On<&PVPServManager::OnConnectMiss>(this));
  Proto::CS::LoginBattleServerReq request;
  request.set_role_id(Store()->RoleBaseInfo->id());
  const auto wait = CClientSendMessage::TellTimeout(MsgConst::Msg_ServerLoginBattleServ);
  CClientSendMessage::Ask(Layer(), Proto::CS::CT_Login, Proto::CS::CC_LoginLoginBattleServerReq, request,
                          wait.Outcome({this, [this](bool granted) { ReportFinalResult(granted ? 0 : -1); }}));
}

void PVPServManager::OnConnectMiss(const Message<MsgConst>& message) {
  // The message names the layer that was lost; other connections don't concern this login.
  if (message.data.Or(-1) == eNetLayerType_CrossSrvPVP) ReportFinalResult(-1);
}

void PVPServManager::StopListening() {
  Bus::RemoveListener(MsgConst::Msg_ConnectMiss, On<&PVPServManager::OnConnectMiss>(this));
}

void PVPServManager::ReportFinalResult(int32 rc) {
  StopListening();
  if (rc != 0) Layer()->Close();
  // The member is emptied before the call, so a callback may call Begin again without its new
  // callback being wiped afterwards.
  std::exchange(callback_, nullptr)(rc);
}
