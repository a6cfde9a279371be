/*
 * Keeps the link to the game server: connects, exchanges versions and comes back after a loss.
 * Start runs Connect as a routine, which tries until the greeting is accepted and reports each
 * result; OnConnectMiss runs it again when a standing link is lost, and the role is then logged in
 * anew. While connectCoroutine is set no loss starts a second routine. Greet's callback passes the
 * answer to the waiting loop through isAccepted and isGreeting.
 */
#include "net/LogicServer.h"

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Time.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {
constexpr double kRetryEvery = 1;  // s
Ptr<NetProcessLayer> Layer() { return CClientSendMessage::GameLogicProcessLayer(); }

uint64 RoleToReturn() {  // 0: nobody plays
  auto user = ProxyUser::Instance();
  const bool hasAccount = ProxyUser::UseSDKLogin() ? user->SDKLoginSucess : user->HaveLocalAccount();
  return hasAccount ? Store()->roleId : 0;
}
}  // namespace

void LogicServer::Start(const std::string& host, int32 hostPort, Action<int32> whenDone) {
  // While the first try of an earlier Start is still connecting, that one and its callback stand
  // and this call does nothing.
  if (callback && Layer()->IsConnecting()) return;
  End();
  ip = host;
  port = hostPort;
  callback = std::move(whenDone);
  Bus::AddListener(MsgConst::Msg_ConnectMiss, On<&LogicServer::OnConnectMiss>(this));
  connectCoroutine = owner->StartRoutine(Connect(false));
}

void LogicServer::End() {
  Bus::RemoveListener(MsgConst::Msg_ConnectMiss, On<&LogicServer::OnConnectMiss>(this));
  if (owner) owner->StopRoutine(connectCoroutine);
  callback = nullptr;
  isGreeting = false;
  Layer()->Close();
}

Routine LogicServer::Connect(bool isAgain) {
  for (;; isAgain = true) {
    // The pause is measured from the start of the last try, not its end: one that took 3 s is
    // followed at once, one that failed after 0.2 s waits another 0.8 s. The time is unscaled, so
    // a paused game reconnects too.
    if (isAgain) AWAIT(Until([this] { return Time::unscaledTime >= restUntil; }));
    restUntil = Time::unscaledTime + kRetryEvery;
    Layer()->ConnectToServer(ip, port);
    // Only when coming back does LoginRoleAgain follow, so a first try isn't held.
    if (isAgain && RoleToReturn()) Layer()->HoldUntilLogin();
    AWAIT(Until([] { return !Layer()->IsConnecting(); }));
    bool wasConnected = Layer()->IsConnected();
    if (wasConnected) {
      Greet();
      // Ends with an answer or with the loss of the link, whichever comes first; without the
      // second test a lost link would leave the routine waiting here.
      AWAIT(Until([this] { return !isGreeting || !Layer()->IsConnected(); }));
      if (isAccepted && Layer()->IsConnected()) break;
    }
    // -1: no link, or lost right after being accepted. -3: lost before the answer came. -2:
    // refused. It has to be worked out before isGreeting is reset.
    int32 rc = !wasConnected || isAccepted ? -1 : isGreeting ? -3 : -2;
    isGreeting = false;
    Report(rc);
  }
  // Cleared before the login and the report, so that a loss from here on starts a new routine.
  connectCoroutine = nullptr;
  if (isAgain) LoginRoleAgain();
  Report(0);
}

void LogicServer::Greet() {
  Layer()->EnableHeartBeat(Proto::CS::CT_System, Proto::CS::CC_TickReq);
  isGreeting = true;
  isAccepted = false;
  auto user = ProxyUser::Instance();
  auto server = AccountSystem::Instance()->ChoseServer();
  CClientSendMessage::SendSyncVersionReq(user->AccountID(), user->Token, std::to_string(server->id),
                                         {owner, [this](bool accepted) {
                                            isAccepted = accepted;
                                            isGreeting = false;
                                          }});
}

void LogicServer::LoginRoleAgain() {
  // Asked again, since the player may have logged out while the link was down.
  const uint64 role = RoleToReturn();
  if (!role) {
    Layer()->OnRoleLoggedIn();  // he has logged out meanwhile: the next login needn't wait for this one
    return CClientSendMessage::EndLostWaits(Layer());
  }
  auto isBack = [](const CNetRecvMsg& msg) {
    // The waits left over from the lost link end only after the role is back and the server time
    // has been asked for and received.
    if (msg.nRetCode == 0) CClientSendMessage::SendSyncServerTimeReq([] { CClientSendMessage::EndLostWaits(Layer()); });
  };
  CClientSendMessage::SendRoleLoginReq(std::to_string(role), isBack, true);
  CClientSendMessage::SendSwitchLanguage();  // the gateway, which knew it, may have gone as well
}

// A reply that did not come says so as well: nothing is wrong then while the connection stands.
void LogicServer::OnConnectMiss(const Message<MsgConst>& message) {
  // A running routine sees the loss by itself and tries again.
  if (message.data.As<eNetLayerType>() != eNetLayerType_GameLogic || Layer()->IsConnected() || connectCoroutine) return;
  connectCoroutine = owner->StartRoutine(Connect(true));
}

// The callback is taken out before the call, so it hears one result, and one that calls Start can
// set a new callback.
void LogicServer::Report(int32 rc) { std::exchange(callback, nullptr)(rc); }

namespace {
// Both tips below set this one hold on the battle, so the second can take it over from the first.
struct LostLink {
  Held<PauseBattleAlone> battle;
};
}  // namespace

void LogicServer::showReconnectTips(bool show) {
  constexpr const char* kWait = "重连";
  Global<LostLink>().battle = show;
  if (show) {
    Tip("PushTipServerException");
    UINetWaitting::WaitForever(kWait, true);
  } else {
    UINetWaitting::RemoveByTag(kWait);
  }
}

void LogicServer::showReloginTips() {
  // The battle stays held until the player answers; the button lets it go before the game changes
  // to the login state.
  Global<LostLink>().battle = true;
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiRegisterSubDesc_4", PopDlgStyle::PS_YES, [] {
    Global<LostLink>().battle = false;
    SoundManager::StopAllBGM();
    AchievementMangaer::CloseAchievementFun();
    GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
  });
}
