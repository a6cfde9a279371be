/*
 * Opens, reuses and ends the connections to the gateway and the logic server, and handles a login
 * elsewhere. Each server object is made on the first connect and kept, so the validity checks here
 * also hold before any connect. Callers pass an action that runs only when the connection reports
 * 0; meanwhile a waiting cover tagged for that server lies over the page. Reconnecting and being
 * logged out both end the old link and clear the account login flag before anything new begins.
 */
#include "account/AccountSystem.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameCommon.h"
#include "audio/SoundManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/Language.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/rooms/GameNetPortal.h"
#include "net/GatewayServer.h"
#include "net/Json.h"
#include "net/LogicServer.h"
#include "net/send/Login.h"
#include "net/web/VerifyVersion.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using Bus = MessageDispatcher<MsgConst>;

class AccountLogin;

namespace {

constexpr const char* kLogicWait = "NetPlay.ConnectServer_Logic";

// Either the SDK account logs in at once, or the player gets the login page if no local account is
// stored. With a local account and no SDK login, neither branch runs.
void LogInAccount() {
  if (ProxyUser::UseSDKLogin())
    CClientSendMessage::SendLoginAccountReq("", "", "", SocketLoginType::third, ProxyUser::Instance()->ThirdAccountid);
  else if (!ProxyUser::Instance()->HaveLocalAccount())
    GameUIRoots::Open<AccountLogin>();
}

// The page is covered until then.
Action<int32> OnceConnected(Action<> then) {
  // The cover goes up while the callback is being built, so before Start is called with it.
  UINetWaitting::WaitForever(GatewayServer::kWait, true);
  return [then](int32 rc) {
    // Removed for every result code, or a failed connect would leave the page covered for good.
    UINetWaitting::RemoveByTag(GatewayServer::kWait);
    if (rc == 0) then();
  };
}

}  // namespace

void GameAppStateManager::ConnectGateway(const std::string& ip, int32 port, Action<int32> callback) {
  // Made once; a later connect starts the same object again with the new address and callback.
  if (!gatewayServer_) gatewayServer_ = MakeShared<GatewayServer>(this);
  gatewayServer_->Start(ip, port, std::move(callback));
}
void GameAppStateManager::ConnectLogicServer(const std::string& ip, int32 port, Action<int32> callback) {
  if (!logicServer_) logicServer_ = MakeShared<LogicServer>(this);
  logicServer_->Start(ip, port, std::move(callback));
}
bool GameAppStateManager::IsGateValid() const { return gatewayServer_ && gatewayServer_->IsServerValid(); }
bool GameAppStateManager::IsGateAway() const { return gatewayServer_ && gatewayServer_->isAway; }
bool GameAppStateManager::IsLoginValid() const { return logicServer_ && logicServer_->IsServerValid(); }

void GameAppStateManager::ConnectHttpLink(Action<> connectSuccess) {
  // With a live gateway there is nothing to connect, so only the login is left to do.
  if (IsGateValid()) return LogInAccount();
  // A caller who goes on by himself logs in, too: the remembered account may be one that is refused.
  const bool logsIn = !connectSuccess;
  if (!gatewayServer_) gatewayServer_ = MakeShared<GatewayServer>(this);
  gatewayServer_->Start(AppGlobal::netSvrIP, AppGlobal::netPort, OnceConnected(connectSuccess), logsIn);
}
void GatewayServer::Reach(Action<> call) {
  auto states = GameAppStateManager::Instance();
  // Runs the call at once on a live gateway; otherwise the call waits for the connection and is
  // dropped if that fails.
  if (states->IsGateValid()) return call();
  AppGlobal::SetHaveAccountLogin(false);
  states->ConnectGateway(AppGlobal::netSvrIP, AppGlobal::netPort, OnceConnected(call));
}

void GameAppStateManager::ConnectLogicServerLink() {
  if (IsLoginValid()) return;
  UINetWaitting::WaitForever(kLogicWait, true);
  ConnectLogicServer(AppGlobal::curServerIP, AppGlobal::curServerPort, [](int32 rc) {
    // Comes before the result is looked at, so that neither the message nor the tip appears under
    // the cover.
    UINetWaitting::RemoveByTag(kLogicWait);
    if (rc == 0) return Bus::SendMessage(MsgConst::Msg_EnterServer, 0);
    Tip("PushTipServerValidateFailed");
  });
}

void GameAppStateManager::ShowReReconnectGatewayTips() {
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YES,
                                        On<&GameAppStateManager::ReconnectGateway>(this), nullptr,
                                        {GetUIText("uiNetErrorRetry")});
}
void GameAppStateManager::ReconnectGateway() {
  // Ended first, because ConnectHttpLink starts a new connection only where IsGateValid is false.
  // The null callback makes that start log in as well.
  if (gatewayServer_) gatewayServer_->End();
  AppGlobal::SetHaveAccountLogin(false);
  ConnectHttpLink(nullptr);
}

void GameAppStateManager::VerifyTimeFreshInfo(Action<> successCallback) {
  auto tell = [](const std::string&) { Tip("uiGodChallengeNetTimeError"); };
  auto take = [successCallback, tell](const std::string& answer) {
    auto time = FromJson<VerifyVersion::TimeFreshRequestMsg>(answer);
    // An answer that can't be parsed is treated like a failed request: the tip appears, no time is
    // changed and the callback doesn't run.
    if (!time) return tell(answer);
    AccountSystem::Instance()->RaiseLastCogRefreshTime(time->refreshDay);
    // Both times are stored before the callback, which may therefore rely on them.
    AppGlobal::SetServerTimePoint(time->serverTime);
    successCallback();
  };
  VerifyVersion::NetPlayTimeFreshRequest(AppGlobal::ClientVersion, GameCommon::ENV(), take, tell);
}

// ---- The account logs in on another device

void GameAppStateManager::EnableCheckLoginElseWhere(bool enable) {
  // The flag is the reverse of the listener: true from the moment the message is no longer
  // listened for.
  IsLoginElseWhere = !enable;
  auto listener = On<&GameAppStateManager::OnMsgLoginElseWhere>(this);
  if (enable)
    Bus::AddListener(MsgConst::Msg_AccLoginElseWhere, listener);
  else
    Bus::RemoveListener(MsgConst::Msg_AccLoginElseWhere, listener);
}

void GameAppStateManager::OnMsgLoginElseWhere() {
  // Taken off first, so that a repeated message can't run this teardown again.
  EnableCheckLoginElseWhere(false);
  StopAllRoutines();  // whoever was about to enter a level stays to read it
  if (logicServer_) logicServer_->End();
  if (gatewayServer_) gatewayServer_->End();
  AppGlobal::SetHaveAccountLogin(false);
  SoundManager::StopAllBGM();
  GameNetPortal::Instance()->StopConnection(false);  // or a host could still take him into a fight
  AppGlobal::CleanData();
  UINetWaitting::RemoveAll();
  AchievementMangaer::CloseAchievementFun();
  auto platform = PlatformInteraction::Instance();
  if (platform->IsSDKLogout()) platform->DoSDKLogout();
  GameUIRoots::ClearQueuePopDiag();
  GameUIRoots::ResetPopDiaglog();  // the alert would wait behind an open one
  // Shown last, after the other dialogs are cleared. The state changes to ReLogin only once the
  // player answers.
  GameUIRoots::ShowDialogExWithLanguage(
      "uiPopDialogTips", "UIPopTips_LoginElseWhere", PopDlgStyle::PS_YES,
      [this] { ChangeGameState(GameAppState::ReLogin); }, nullptr);
}
