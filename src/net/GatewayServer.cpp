/*
 * Opens the link to the gateway, starts its heartbeat and logs the account in, then tells the
 * callback how it went. Start ends the former attempt and runs Connect as a routine, which waits
 * for the link and goes on to Login. Results pass through Report, where any failure ends the
 * session. innerState shows how far the attempt has come and lets a late login reply be told from
 * one that still counts.
 */
#include "net/GatewayServer.h"

#include "account/ProxyUser.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "net/records/Login.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {
Ptr<NetProcessLayer> Layer() { return CClientSendMessage::GatewayProcessLayer(); }
}  // namespace

void GatewayServer::Start(const std::string& ip, int32 port, Action<int32> whenDone, bool logsIn) {
  End();
  callback = std::move(whenDone);
  connectCoroutine = owner->StartRoutine(Connect(ip, port, logsIn));
}

// Drops the callback without calling it: who ends an attempt hears nothing more of it. Start and
// the destructor come here in any state, also when nothing runs.
void GatewayServer::End() {
  Bus::RemoveListener(MsgConst::Msg_ConnectMiss, On<&GatewayServer::OnConnectMiss>(this));
  if (owner) owner->StopRoutine(connectCoroutine);
  callback = nullptr;
  innerState = Null;
  Layer()->Close();
}

Routine GatewayServer::Connect(std::string ip, int32 port, bool logsIn) {
  innerState = Connecting;
  Layer()->ConnectToServer(ip, port);
  AWAIT(Until([] { return !Layer()->IsConnecting(); }));
  if (!Layer()->IsConnected()) {
    Tip("PushTipServerException");
    Report(-1);
    co_return;
  }
  innerState = Connected;
  // Listens only once the link stands; a failure to connect has been reported just above.
  Bus::AddListener(MsgConst::Msg_ConnectMiss, On<&GatewayServer::OnConnectMiss>(this));
  CClientSendMessage::SendGatewayServerTimeReq();
  Layer()->EnableHeartBeat(Proto::CS::CT_Account, Proto::CS::CC_TickReq);
  if (logsIn) {
    Login();
  } else {
    innerState = LoggedIn;
    Report(0);
  }
}

void GatewayServer::Login() {
  auto user = ProxyUser::Instance();
  bool useSDK = ProxyUser::UseSDKLogin();
  // With the SDK its login must have succeeded, without it a local account must be stored.
  // Otherwise the link alone counts as success.
  if (useSDK ? !user->SDKLoginSucess : !user->HaveLocalAccount()) {
    innerState = LoggedIn;  // the player still has to say who it is
    return Report(0);
  }
  innerState = LoggingIn;
  auto loggedIn = [this](const Shared<RecAccountRoleList>& reply) {
    if (innerState != LoggingIn) return;  // of an attempt that has ended
    // No reply at all counts as a refusal, too. Report then closes the link with -2, but isAway
    // stays false, since somebody did answer.
    const bool isAccepted = reply && reply->result == 0;
    if (isAccepted) innerState = LoggedIn;
    Report(isAccepted ? 0 : -2);
  };
  if (useSDK)
    CClientSendMessage::SendLoginAccountReq("", "", "", SocketLoginType::third, user->ThirdAccountid,
                                            {owner, loggedIn});
  else
    CClientSendMessage::SendLoginAccountReq(user->AccountPassword(), "", user->AccountID(), SocketLoginType::account,
                                            "", {owner, loggedIn});
}

void GatewayServer::OnConnectMiss(const Message<MsgConst>& message) {
  // The message is shared by the network layers; the loss of another one is no concern of this
  // session.
  if (message.data.As<eNetLayerType>() != eNetLayerType_Gateway) return;
  Report(-1);
  CClientSendMessage::EndLostWaits(Layer());
}

void GatewayServer::Report(int32 rc) {
  // Taken out before End, which would clear it. It is called last, so a callback that calls Start
  // again has its new attempt left alone.
  auto tell = std::exchange(callback, nullptr);
  isAway = rc == -1;
  if (rc != 0) End();
  tell(rc);
}
