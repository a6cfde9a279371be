/*
 * Runs the start panel, from its first layout to the entry into a server. Init binds buttons and
 * listeners, then checks the permission and lets AutoLoginGame try the last account. A press on
 * start passes through OnClickBtnStart, StartGame and the same check to enterGame, which takes the
 * next step still lacking: SDK login, connection, account or server. Answers return as bus
 * messages that fill the server list, start a queue or open the logic connection. Last server,
 * chosen server and roles live in AppGlobal, AccountSystem and ProxyUser, so the steps meet there
 * rather than through arguments.
 */
#include "account/LoginPanel.h"

#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/login/LoginPanelControl.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "net/GatewayServer.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/records/ServerControl.h"
#include "net/send/Login.h"
#include "story/CameraPathData.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

class AccountLogin;
class PopDialogProBarScreen;
using Bus = MessageDispatcher<MsgConst>;

namespace {

// Must be lower case: SetLoginBtnStyle compares it with a lowered style.
constexpr const char* kEdition = "vellomar";  // the edition with buttons for several ways to log in
constexpr const char* kMovie = "Movie/opening.mp4";

// Whoever has this authority passes RefuseClosed whatever the server's status. Before the roles
// are known the answer is no.
bool IsPrivileged() {
  auto roles = ProxyUser::Instance()->mRoles;
  return roles && roles->authority == 1;
}

// Without the gateway nobody would answer.
bool IsGatewayThere() {
  auto states = GameAppStateManager::Instance();
  if (!states->IsGateValid()) states->ShowReReconnectGatewayTips();
  return states->IsGateValid();
}

}  // namespace

// ---- Set-up

void LoginPanel::Init() {
  // Comes first, as everything below reaches the layout through it.
  mControls = Get<LoginPanelControl>();
  auto platform = PlatformInteraction::Instance();
  // Whatever the layout shows, the player begins at the start panel.
  for (auto& part : {mControls->goRoleSelectPanel, mControls->goAgeNoticePanel, mControls->goMoviePlayer})
    Show(part, false);
  Show(mControls->goRoleCreatePanel, false);
  Show(mControls->ServerSelect, false);
  Show(mControls->queuingPanel, false);
  Show(mControls->clAnnouncementPanel, false);

  Show(mControls->btnSelectServer, AppGlobal::HaveAccountLogin());
  BindStart();
  SetLoginBtnStyle();
  BindOthers();
  SetAgeNotice();
  SetChannelNotice();
  // Update refreshes the progress while this button is active, so hiding it also ends that work.
  // The first value is set here and needn't wait for Update.
  const bool isDownloading = !platform->IsSmallPackageDownloadFinished();
  Show(mControls->btnSmallPackageDownload, isDownloading);
  if (isDownloading) SetSmallPackageDownloadData();
  mControls->lbVersion->SetText("V " + platform->FullUIVersionName());
  SetTxt(mControls->lbServerName, AppGlobal::LastLoginServerName);
  Show(mControls->lbServerName, !AppGlobal::LastLoginServerName.empty());
  Show(mControls->lbServerCondition, false);  // nothing is known of it yet
  // Before checkServerControl, whose next step may already send requests: their answers arrive as
  // these messages.
  Listen();
  Show(mControls->btnSwitchAcc, !ProxyUser::UseSDKLogin());
  // AutoLoginGame may run within this call, after an answer from the server, or not at all if
  // login is forbidden.
  checkServerControl(On<&LoginPanel::AutoLoginGame>(this));
  UpdateLastLoginServerInfo();
  mControls->queuingPanel->Init(loginScreen);
  RefreshSelectRole();
  if (auto stage = CameraPathData::instance) Show(stage->bgCamera, false);
  GameSystemSetting::SetQualitySettingDefault();
}

void LoginPanel::Listen() {
  const std::pair<MsgConst, Action<const Told&>> listeners[] = {
      {MsgConst::Msg_ServerList, On<&LoginPanel::OnMsg_ServerList>(this)},
      {MsgConst::Msg_GetRoleData, On<&LoginPanel::OnMsg_RoleLogin>(this)},
      {MsgConst::Msg_ServerRoleListEcho, On<&LoginPanel::OnMsg_RefreshSelectRole>(this)},
      {MsgConst::Msg_SelectServer, On<&LoginPanel::OnMsg_SelectServer>(this)},
      {MsgConst::Msg_EnterServer, On<&LoginPanel::OnMsg_EnterServer>(this)},
      {MsgConst::Msg_SyncLoginRoleInfoToSrv, On<&LoginPanel::OnMsg_NotEntered>(this)},
      {MsgConst::Msg_ServerRoleLogin, On<&LoginPanel::OnMsg_NotEntered>(this)},
  };
  for (auto& [event, listener] : listeners) Bus::AddListener(event, listener);
}

void LoginPanel::BindStart() {
  BindClick(mControls->btnStart, On<&LoginPanel::OnClickBtnStart>(this));
  BindClick(mControls->btnTapTapStart, On<&LoginPanel::OnClickBtnStart>(this));
  // The ways differ in what they set before the common start. An empty isSDK leaves the SDK choice
  // as it is.
  const struct {
    Handle<Button> button;
    LoginWay way;
    std::optional<bool> isSDK;  // who knows the account
  } ways[] = {
      {mControls->btnWeChatStart, LoginWay::WeChat, {}},        {mControls->btnQQStart, LoginWay::QQ, {}},
      {mControls->btnFacebookStart, LoginWay::Facebook, true},  {mControls->btnGoogleStart, LoginWay::Google, true},
      {mControls->btnVellomarStart, LoginWay::Vellomar, false},
  };
  // The entry is captured by value, because the table is gone when the button is pressed.
  for (auto& way : ways)
    BindClick(way.button, {this, [this, way] {
                             // Way and SDK choice have to be set before the start, which reads
                             // them to decide whom to ask for the account.
                             currentLoginWay = way.way;
                             if (way.isSDK) PlatformInteraction::Instance()->UseSDK(*way.isSDK);
                             OnClickBtnStart();
                           }});
}

// At most one group of buttons fits the style: "TapTap" is lowered to "taptap" and shows
// btnTapTapStart alone. An unknown or empty style falls back to btnStart.
void LoginPanel::SetLoginBtnStyle() {
  const std::string style = Lower(PlatformInteraction::Instance()->StartGameBtnStyle());
  const bool isTapTap = style == "taptap", isYYB = style == "yyb", isEdition = style == kEdition;
  Show(mControls->btnStart, !isTapTap && !isYYB && !isEdition);
  Show(mControls->btnTapTapStart, isTapTap);
  Show(mControls->goYYB, isYYB);
  Show(mControls->goEditionBtns, isEdition);
}

void LoginPanel::BindOthers() {
  // Plays the click and then runs the handler, for buttons whose sound doesn't depend on the
  // outcome. The server button below is bound by itself, since its sound is chosen by the result.
  auto click = [this](auto widget, auto handler) {
    BindClick(widget, {this, [handler] {
                         Click();
                         handler();
                       }});
  };
  BindClick(mControls->quitGame, [](auto) { World::RequestQuit(); });
  click(mControls->btnSwitchAcc, [] { GameUIRoots::Open<AccountLogin>(); });
  click(mControls->btnSetting, [] { GameUIRoots::Open<SystemSettingV2Screen>(); });
  click(mControls->btnSmallPackageDownload, [] { GameUIRoots::Open<PopDialogProBarScreen>(); });
  click(mControls->btnUserCenter, [] {
    auto platform = PlatformInteraction::Instance();
    if (platform->IsSDKUserCenter()) platform->OpenSDKUserCenter();
  });
  click(mControls->btnLogoutAccount, [this] { onClickLogout(); });
  click(mControls->btnAnnouncement, [this] { onClickAnnouncement(); });
  BindClick(mControls->btnSelectServer,
            {this, [this] {
               const bool isAsked = OpenServerSelectPanel();
               SoundManager::PlayUISound(isAsked ? UISoundID::BtnNormalClick : UISoundID::NoClick);
             }});
  BindClick(mControls->RoleHideMask, On<&LoginPanel::HideRoles>(this));
  BindClick(mControls->goRoleCreatePanel->btnCreteRole, On<&LoginPanel::onClickCreateRole>(this));
  BindClick(mControls->goRoleCreatePanel->btnCanelCreateRole, {this, [this] {
                                                                 SoundManager::PlayUISound(UISoundID::BtnBack);
                                                                 CloseCreatePanel(nullptr);
                                                               }});
  // These three wait for updateLoginPanelState, which shows them once an account is logged in;
  // RefleshAnnouncement can show the first as well.
  Show(mControls->btnAnnouncement, false);
  Show(mControls->btnUserCenter, false);
  Show(mControls->btnLogoutAccount, false);

  // The natural end and the stop button share one handler, so music and effects return either way.
  if (auto movie = mControls->pvMoviePlayer) movie->onEnd = On<&LoginPanel::stopPVMoviePlayer>(this);
  Show(mControls->pvMoviePlayerForPC, false);
  Show(mControls->btnStopPV, true);
  BindClick(mControls->btnStopPV, On<&LoginPanel::stopPVMoviePlayer>(this));
  // The start button gets its handler after a delay; a press before that does nothing.
  Invoke([this] { BindClick(mControls->btnStartPV, On<&LoginPanel::startPVMoviePlayer>(this)); }, 2);
}

void LoginPanel::SetAgeNotice() {
  auto platform = PlatformInteraction::Instance();
  Show(mControls->btnAgeNotice, platform->ShowRightAgeBtn());
  // Bound before the early return, so the panel can be closed even where the button that opens it
  // is missing.
  BindClick(mControls->btnAgeNoticeClose, {this, [this] {
                                             Click();
                                             Show(mControls->goAgeNoticePanel, false);
                                           }});
  if (!platform->ShowRightAgeBtn() || !mControls->btnAgeNotice) return;
  // Two notices exist: a limit of 18 has its own, and any other value, say 12, gets tb16AgeNotice
  // and the plain picture.
  const bool isAdult = platform->GetAgeLimit() == 18;
  if (auto sprite = mControls->btnAgeNotice->Get<Sprite>()) sprite->spriteName = isAdult ? "Pic_child_18" : "Pic_child";
  Show(mControls->tb18AgeNotice, isAdult);
  Show(mControls->tb16AgeNotice, !isAdult);
  BindClick(mControls->btnAgeNotice, {this, [this, isAdult] {
                                        Click();
                                        Show(mControls->goAgeNoticePanel, true);
                                        if (auto text = isAdult ? mControls->tb18AgeNotice : mControls->tb16AgeNotice)
                                          text->Reposition();
                                      }});
}

void LoginPanel::SetChannelNotice() {
  // One channel has to show two extra lines and a still picture instead of the animation;
  // elsewhere the layout stays untouched.
  if (PlatformInteraction::Instance()->GameChannelName() != "kyv1mmy") return;
  for (auto& [line, key] : {std::pair(mControls->ulFirstLineDesc, "uiLoginHealthNotice"),
                            {mControls->ulSecondLineDesc, "uiLoginPublicationRecord"}}) {
    SetTxt(line, GetUIText(key));
    Show(line, true);
  }
  Show(mControls->goSkeletonAnim, false);
  if (mControls->uiBGIMG) CommonUtil::LoadSprite("Prefab/UI/$Login/Img_Bg.png", mControls->uiBGIMG);
}

// ---- May anybody log in?

void LoginPanel::checkServerControl(Action<> next) {
  // A stored "allowed" goes on at once. A stored "switched off" may be out of date, so the server
  // is asked again; a blacklisted player gets the tip and next doesn't run.
  switch (ProxyUser::Instance()->CheckSaveCanLoginGame()) {
    case LoginPermission::BlackListed: return Tip("uiLoginError_3");
    case LoginPermission::SwitchedOff: return ReqServerControl(std::move(next));
    case LoginPermission::Allowed: return next();
  }
}

void LoginPanel::ReqServerControl(Action<> next) {
  constexpr const char* kWait = "ReqServerControlAgain";
  // Both callbacks remove this tag. A way out that forgot it would leave the player behind the
  // waiting sign.
  UINetWaitting::WaitForever(kWait, true);
  // next is copied into the callback, as the answer comes after this method has returned.
  auto answered = [next](const Shared<RecServerControl>& control) {
    UINetWaitting::RemoveByTag(kWait);
    control->SwitchControl.CouldLogin ? next() : Tip("uiCOGErrorTip_6");
  };
  auto failed = [](int32) {
    UINetWaitting::RemoveByTag(kWait);
    Tip("uiLoginSubDesc_8");
  };
  ProxyUser::Instance()->ReqServerControl(answered, failed);
}

// ---- The account

void LoginPanel::AutoLoginGame() {
  auto platform = PlatformInteraction::Instance();
  auto states = GameAppStateManager::Instance();
  // On a return to the login the stored way isn't looked at; onRelogin resumes with the account at
  // hand.
  const bool isAgain = GameAppStateManager::IsIn(GameAppState::ReLogin);
  if (!isAgain) {
    auto prefs = QevPlayerPrefs::Instance();
    const std::string way = prefs->GetString(ProxyUser::LastLoginWayPrefsKey(), "");
    Console::Info("Last login way: " + way);
    // Nobody has logged in here before: connect, and leave the choice to the player.
    if (Trim(way).empty()) return states->ConnectHttpLink(nullptr);
    if (way == NameOf(LoginWay::Vellomar)) {
      platform->UseSDK(false);
      const std::string newest = prefs->GetString(ProxyUser::NewestAccountPasswordPrefsKey(), "");
      // The entry is split at its first ';': "a;b" is sent as b and then a, and "a;b;c" as "b;c"
      // and "a". Without a ';' there is no pair to send, so it merely connects.
      const size_t end = newest.find(';');
      if (Trim(newest).empty() || end == std::string::npos) return states->ConnectHttpLink(nullptr);
      // The login is sent from the callback, once the link is there; the text is copied because
      // this method has ended by then.
      return states->ConnectHttpLink([newest, end] {
        CClientSendMessage::SendLoginAccountReq(newest.substr(end + 1), newest.substr(0, end), "",
                                                SocketLoginType::accountname, "");
      });
    }
    // Has to precede the next line, which reads the choice made here. Other stored ways leave it
    // as it was.
    if (way == NameOf(LoginWay::Google) || way == NameOf(LoginWay::Facebook)) platform->UseSDK(true);
  }
  const bool hasSDK = ProxyUser::UseSDKLogin(), isAutomatic = ProxyUser::UseSDKAutoLogin();
  // The SDK takes over after a short delay, and the return keeps the steps below from opening a
  // connection beside it.
  if (isAutomatic && !ProxyUser::Instance()->SDKLoginSucess)
    return TimerBehaviour::After(1, [] { PlatformInteraction::Instance()->DoSDKAutoLogin(); });
  if (!isAutomatic && !hasSDK) Show(mControls->btnSwitchAcc, platform->GameChannelName() != kEdition);
  // An SDK without automatic login does nothing here on a first start: it waits for the player's
  // press, which leads to enterGame.
  if (isAgain)
    onRelogin();
  else if (!isAutomatic && !hasSDK)
    states->ConnectHttpLink(nullptr);
}

void LoginPanel::onRelogin() {
  auto states = GameAppStateManager::Instance();
  // His account is in use on another device. Reconnecting unasked would contend with that login,
  // so the next step is left to him.
  if (states->IsLoginElseWhere) return;
  if (states->IsGateValid())
    CClientSendMessage::SendGetRoleListReq();
  else
    states->ReconnectGateway();
}

// The account of the last time, and then the list of servers.
static bool IsLoggingIn() {
  using namespace Proto::CS;
  // One pending part is enough: the gateway, the account's answer or the server list. StartGame
  // needs all of them behind it.
  return UINetWaitting::GetTagExist(GatewayServer::kWait) ||
         UINetWaitting::HasResponse(CT_Account, CC_LoginAccountRes) ||
         UINetWaitting::HasResponse(CT_Account, CC_ServerListRes);
}

Routine LoginPanel::StartOnceLoggedIn() {
  // Looks again until no part is pending, however the waiting ended; whether it went well is
  // judged afterwards.
  AWAIT(Until([] { return !IsLoggingIn(); }));
  start_ = nullptr;
  if (!GameAppStateManager::Instance()->IsGateAway()) StartGame();  // he has been told so: his account may be all right
}

void LoginPanel::OnClickBtnStart() {
  // A new press replaces one that is still waiting, so StartGame doesn't run twice for two quick
  // presses.
  StopRoutine(start_);
  auto states = GameAppStateManager::Instance();
  // Reach calls this method again when the gateway answers; the condition is false by then and the
  // press goes on below.
  if (AppGlobal::HaveAccountLogin() && !states->IsGateValid() && !states->IsLoginValid())  // he has been away for long
    return GatewayServer::Reach(On<&LoginPanel::OnClickBtnStart>(this));
  const bool isKnown = !ProxyUser::UseSDKLogin() && ProxyUser::Instance()->HaveLocalAccount();
  // All parts are needed: an account kept here and not run by an SDK, no login yet, no gateway,
  // and nothing under way that a second connection would disturb.
  if (isKnown && !AppGlobal::HaveAccountLogin() && !states->IsGateValid() && !IsLoggingIn())
    states->ConnectHttpLink(nullptr);  // the server wasn't there when the game began
  // Tested anew, because the connection just opened may have begun a login that this press should
  // wait for.
  if (IsLoggingIn())
    start_ = StartRoutine(StartOnceLoggedIn());
  else
    StartGame();
}

// A server that is closed may have opened by the next press.
static void AskForServers() {
  // Without the gateway the request is dropped silently; a later press tries again.
  if (GameAppStateManager::Instance()->IsGateValid())
    CClientSendMessage::SendSeveralListReq(ProxyUser::Instance()->AccountID());
}

void LoginPanel::StartGame() {
  auto user = ProxyUser::Instance();
  auto account = AccountSystem::Instance();
  // An empty list counts as an error once the login is complete. If the SDK login is still due,
  // the press goes on to enterGame, which starts it.
  if (AppGlobal::HaveAccountLogin() && account->ServerList.empty() &&
      (!ProxyUser::UseSDKLogin() || user->SDKLoginSucess))
    return Tip("UILoginPanel_NoServerTip");
  // The last server is set again so that its present status counts. A refusal ends this press and
  // fetches a fresh list; with no last server the choice is left to the later steps.
  auto last = account->GetServerById(AppGlobal::LastLoginServerId);
  if (last && !SetCurrentServer(last)) return AskForServers();
  checkServerControl(On<&LoginPanel::enterGame>(this));
}

void LoginPanel::enterGame() {
  auto states = GameAppStateManager::Instance();
  auto user = ProxyUser::Instance();
  auto server = AccountSystem::Instance()->ChoseServer();
  // The branches stand in the order of need, and the first thing missing is dealt with. Their
  // answers come later, and another press may be needed to go on from there. EnterServer alone can
  // report that nothing was started, which changes the sound.
  bool isGoingOn = true;
  if (ProxyUser::UseSDKLogin() && !user->SDKLoginSucess)
    PlatformInteraction::Instance()->DoSDKLogin(NameOf(currentLoginWay));
  else if (ProxyUser::UseSDKLogin() && !AppGlobal::HaveAccountLogin())
    states->ReconnectGateway();
  else if (!AppGlobal::HaveAccountLogin())
    GameUIRoots::Open<AccountLogin>();
  else if (states->IsLoginValid() && server && server->id == user->EnterServerId)
    selectArchive();
  else
    isGoingOn = EnterServer();
  SoundManager::PlayUISound(isGoingOn ? UISoundID::BtnStartGame : UISoundID::NoClick);
}

// ---- The server

// Closed servers can't be chosen; who has chosen one before it closed may still ask to enter. True: it was refused.
bool LoginPanel::RefuseClosed(const ServerInfo& server, bool isEntering) {
  if (IsPrivileged()) return false;
  const char* why = nullptr;
  if (server.status == "0") why = "login_server_tips1";
  if (server.status == "3" && !ProxyUser::Instance()->IsServerHaveCharacter(server.id)) why = "login_server_tips2";
  if ((server.status == "4" || server.status == "5") && !isEntering) why = "login_server_tips4";
  // The server's own text goes before the general one. The tip is shown here, so callers needn't
  // add another.
  if (why) Tip(server.tips.empty() ? why : server.tips);
  return why != nullptr;
}

// Makes a server the current one everywhere: the saved last server, AccountSystem's choice, the
// label, the roles and the relay. Null or a refused server returns false and leaves all of these
// as they were.
bool LoginPanel::SetCurrentServer(Shared<ServerInfo> server) {
  if (!server || RefuseClosed(*server, false)) return false;
  AppGlobal::LastLoginServerId = server->id;
  AccountSystem::Instance()->SetChoseServer(server);
  AppGlobal::LastLoginServerName = server->ServerName();
  AppGlobal::LastLoginServerState = Ex::ParseInt(server->status);
  // After id, name and state have been set, so that the three are saved together.
  AppGlobal::SaveLastLoginServerInfo();
  SetServerState(*server);
  RefreshSelectRole();
  ProxyUser::Instance()->SetRelayServer(*server);
  return true;
}

// True means that the request was sent, not that he is in; the answer comes to OnMsg_SelectServer.
// The closed state is tested before the gateway, so a closed server is named as the reason first.
bool LoginPanel::EnterServer() {
  auto server = AccountSystem::Instance()->ChoseServer();
  if (!server) {
    Tip("login_server_tips0");
    return false;
  }
  if (RefuseClosed(*server, true)) {
    AskForServers();
    return false;
  }
  if (!IsGatewayThere()) return false;
  CClientSendMessage::SendEnterServerReq(server->id);
  return true;
}

void LoginPanel::SetServerState(const ServerInfo& server) {
  SetTxt(mControls->lbServerName, server.ServerName());
  Show(mControls->lbServerName, true);
  Show(mControls->lbServerCondition, true);
  if (mControls->lbServerCondition) mControls->lbServerCondition->spriteName = LoginScreen::GetServerStateStr(server);
}

// Tries the last server unless its status is "5", then the server of the highest role, then a
// recommended one. Without a list there is nothing to choose from.
void LoginPanel::UpdateLastLoginServerInfo() {
  auto account = AccountSystem::Instance();
  if (account->ServerList.empty()) return;
  auto last = account->GetServerById(AppGlobal::LastLoginServerId);
  if (!AppGlobal::LastLoginServerName.empty() && last && last->status != "5") {
    SetCurrentServer(last);
    // SetCurrentServer returns early for a refused server and leaves the label alone, so name and
    // state are shown here in any case.
    return SetServerState(*last);
  }
  auto roles = ProxyUser::Instance()->mRoles;
  if (roles && !roles->CharacterInfoLst.empty()) {
    // Roles on unlisted servers can't replace the first one: levels 10, 30 and 20, with the 30 on
    // an unlisted server, give the 20. Equal levels keep the earlier role. The first role itself
    // is tested below, when its server is looked up.
    const AccountCharacterInfo* best = &roles->CharacterInfoLst[0];
    for (auto& role : roles->CharacterInfoLst)
      if (role.CharacterLevel > best->CharacterLevel && account->GetServerById(role.ServerID)) best = &role;
    if (auto server = account->GetServerById(best->ServerID)) {
      SetCurrentServer(server);
      return;
    }
  }
  setRecommdServer();
}

// The highest id counts as the newest: of 3, 8 and 5 it takes 8. With no recommended server it
// logs an error and changes nothing.
void LoginPanel::setRecommdServer() {
  auto& servers = mControls->ServerSelect->Recommended();
  auto newest = std::ranges::max_element(servers, {}, [](auto& server) { return server->id; });
  if (newest == servers.end()) return Console::Error("No server is recommended");
  SetCurrentServer(*newest);
}

// The result tells whether the list was asked for, and so picks the sound. The panel opens later,
// in OnMsg_ServerList, when the answer is there.
bool LoginPanel::OpenServerSelectPanel() {
  if (!AppGlobal::HaveAccountLogin()) {
    Tip("PushTipBeforeLogin");
    return false;
  }
  GatewayServer::Reach({this, [this] {
                          // Set right before the request, so a list that comes while the gateway
                          // is still being reached doesn't open the panel.
                          showServerPanel_ = true;
                          CClientSendMessage::SendSeveralListReq(ProxyUser::Instance()->AccountID());
                        }});
  return true;
}

void LoginPanel::OnMsg_ServerList(const Told& message) {
  // Taken back before the answer is judged: after a failure, a later list that nobody asked for
  // won't open the panel.
  const bool isWanted = std::exchange(showServerPanel_, false);
  if (message.data.Or(std::string()) != "ok") return GameAppStateManager::Instance()->ShowReReconnectGatewayTips();
  const bool isQueuing = mControls->queuingPanel->object->ActiveSelf();
  // A player in a queue is offered the recommended servers as a way out.
  mControls->ServerSelect->Init(loginScreen, isQueuing ? ServerListType::CommendServer : ServerListType::None);
  Show(mControls->btnSelectServer, true);
  if (isWanted) mControls->ServerSelect->ShowServerListPanel(true);
  if (auto last = AccountSystem::Instance()->GetServerById(AppGlobal::LastLoginServerId)) SetServerState(*last);
}

void LoginPanel::OnMsg_SelectServer(const Told& message) {
  auto states = GameAppStateManager::Instance();
  auto reply = message.data.As<Shared<RecEnterServer>>();
  // Data of another type and an empty reply are both treated as a broken line.
  if (!reply || !*reply) return states->ShowReReconnectGatewayTips();
  auto server = AccountSystem::Instance()->ChoseServer();
  // Not let in yet: the queue takes over with his place and waiting time, and the clean-up at the
  // end is skipped.
  if (!(*reply)->approveLogin)
    return mControls->queuingPanel->StartQueue(server->id, (*reply)->queueLength, (*reply)->readyTime,
                                               AccountSystem::Instance()->ServerList);
  // A login that still holds needs just a check of the version with the new server. Otherwise a
  // new connection is made to the address that SetChoseServer stored, which must have a host and a
  // port of at least 1.
  if (states->IsLoginValid()) {
    auto user = ProxyUser::Instance();
    CClientSendMessage::SendSyncVersionReq(user->AccountID(), user->Token, std::to_string(server->id),
                                           On<&LoginPanel::OnAccepted>(this));
  } else if (AppGlobal::curServerIP.empty() || AppGlobal::curServerPort < 1) {
    Tip("login_server_tips0");
  } else {
    states->ConnectLogicServerLink();
  }
  mControls->queuingPanel->EndQueue();
  mControls->ServerSelect->ShowServerListPanel(false);  // also one that is about to open
}

void LoginPanel::OnAccepted(bool accepted) {
  // Acceptance is told as the same message that reports an entered server, so both ways end in one
  // listener.
  accepted ? Bus::SendMessage(MsgConst::Msg_EnterServer, 0) : Tip("PushTipServerValidateFailed");
}

// ---- The other buttons

void LoginPanel::updateLoginPanelState() {
  auto platform = PlatformInteraction::Instance();
  const bool isLoggedIn = AppGlobal::HaveAccountLogin();
  Show(mControls->btnSelectServer, isLoggedIn);
  Show(mControls->btnUserCenter, isLoggedIn && platform->ShowUserCenterBtn());
  // Where the platform shows its logout button, this one appears even without notices; a press
  // then asks the server for them.
  Show(mControls->btnAnnouncement, isLoggedIn && (platform->ShowLogoutBtn() || !Store()->AnnountcementList.empty()));
  Show(mControls->btnLogoutAccount, isLoggedIn && platform->ShowLogoutBtn());
  SetLoginBtnStyle();
  // The style is applied first and then overruled: once logged in, the way to log in no longer
  // matters and the plain start button replaces the others.
  if (isLoggedIn) {
    Show(mControls->btnStart, true);
    Show(mControls->btnTapTapStart, false);
    Show(mControls->goYYB, false);
    Show(mControls->goEditionBtns, false);
  }
  // After the buttons have been shown or hidden, so that the grid closes the gaps.
  if (mControls->ugBtnGrid) mControls->ugBtnGrid->Reposition();
  // Neither at the title nor making a hero, he must be among the roles, and is taken back from
  // there.
  if (!mControls->startPanel->ActiveSelf() && !IsCreating()) HideRoles();
  auto settings = AppGlobal::GameSetting();
  settings->applyScreenResolutionSettingByHeight(settings->GetSetting(GameSystemSetting::Resolution));
}

void LoginPanel::onClickAnnouncement() {
  // False means that the panel may open once more; RefleshAnnouncement sets it to true when it
  // opens it.
  announcementFirstTime_ = false;  // it opens once there is something
  if (Store()->AnnountcementList.empty())
    CClientSendMessage::SendAnnouncementReq();
  else
    RefleshAnnouncement();  // before the city the server tells only what he hasn't read
}

void LoginPanel::RefleshAnnouncement() {
  auto& notices = Store()->AnnountcementList;
  Show(mControls->btnAnnouncement, !notices.empty());
  if (mControls->ugBtnGrid) mControls->ugBtnGrid->Reposition();
  mControls->clAnnouncementPanel->ReciveAnnouncement(notices);
  // They open by themselves on the title alone: a login after a broken line may find him choosing or making a hero, and
  // in the settings he has only changed the language.
  const bool isElsewhere = !mControls->startPanel->ActiveSelf() || GameUIRoots::Get<SystemSettingV2Screen>();
  if (notices.empty() || isElsewhere) return;
  // The flag is used up only when there are notices and he is at the title. A press answered by an
  // empty list therefore still counts when notices arrive later.
  if (!std::exchange(announcementFirstTime_, true)) Show(mControls->clAnnouncementPanel, true);
}

void LoginPanel::onClickLogout() {
  auto platform = PlatformInteraction::Instance();
  // An SDK with a logout of its own does it; otherwise ProxyUser announces it.
  platform->IsSDKLogout() ? platform->DoSDKLogout() : ProxyUser::Instance()->notifyLogout();
}

void LoginPanel::startPVMoviePlayer() {
  SoundManager::StopBGM(eBGMType::eBGMType_UIBGM);
  auto movie = mControls->pvMoviePlayer;
  if (!movie) return;
  Show(mControls->goMoviePlayer, true);
  Show(mControls->UI_Start_eff, false);
  // A movie that is already loaded is played again as it is. Another file, or a player that isn't
  // ready or has failed, needs a new load first.
  if (movie->fileName != kMovie || movie->State() == VideoState::NotReady || movie->State() == VideoState::Error)
    movie->Load(kMovie);
  movie->Play();
}

void LoginPanel::stopPVMoviePlayer() {
  // The music comes back before the test, so it also returns where the layout has no movie player.
  LoginScreen::PlayMusic();
  if (!mControls->pvMoviePlayer) return;
  mControls->pvMoviePlayer->Stop();
  Show(mControls->goMoviePlayer, false);
  Show(mControls->UI_Start_eff, true);
}

void LoginPanel::Update() {
  constexpr float kStep = 3;  // s
  // Init hides the button when nothing is left to download, and the panel then costs one test a
  // frame.
  if (!mControls || !mControls->btnSmallPackageDownload || !mControls->btnSmallPackageDownload->ActiveSelf()) return;
  curtime_ += Time::deltaTime;
  // Frame times are added up until 3 s are full: at 60 frames a second the text changes about
  // every 180 frames.
  if (curtime_ < kStep) return;
  curtime_ = 0;
  SetSmallPackageDownloadData();
}

void LoginPanel::SetSmallPackageDownloadData() {
  auto user = ProxyUser::Instance();
  static constexpr const char* keys[] = {"uiDownloadIcon_Download", "uiDownloadIcon_Downloading",
                                         "uiDownloadIcon_Push"};
  // The flag is the index into the three keys, so it has to stay within 0 to 2; a new state needs
  // a new key. The percentage is handed to all of the texts.
  SetTxt(mControls->lbDownLoadPercent, GetUIText(keys[user->SmallPackageDownloadingFlag],
                                                 {std::to_string(user->GetSmallPackageDownloadPercentInt())}));
  // Progress from 0 to 1 fills the picture from a quarter to three quarters: 0.4 gives 0.25 + 0.2
  // = 0.45.
  if (mControls->spDownLoadIcon)
    mControls->spDownLoadIcon->fillAmount = 0.25f + 0.5f * user->GetSmallPackageDownloadPercentFloat();
}
