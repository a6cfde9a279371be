// What the platform and its accounts tell the game.
#include <unistd.h>

#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/ex/Parse.h"
#include "data/Language.h"
#include "engine/scene/World.h"
#include "features/shop/pay/PayRecords.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/NetManager.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/QuitAppDialog.h"

namespace {

constexpr const char* kLoginWait = "ProxyUser.OnLoginStart";

// From wherever the player is in the game.
void GoToLogin() {
  // Nothing happens while the program is still starting, or when a login state is already there,
  // which a second change would only begin again.
  const GameAppState state = GameAppStateManager::GetCurrentWorldState();
  if (state > GameAppState::AppAllReady && state != GameAppState::Login && state != GameAppState::ReLogin)
    GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
}

}  // namespace

// ---- Login

void ProxyUser::notifyLoginSuccess(const std::string& msg) {
  auto parts = Split(msg, ';');
  // Checked before any member changes, so a text like "a;b" leaves the earlier login as it was.
  if (parts.size() != 3) return Console::Error("The platform reports a login that can't be read");
  SDKLoginSucess = true;
  ThirdAccountid = parts[0];
  ThirdLoginType = parts[1];
  ThirdId = parts[2];
  auto states = GameAppStateManager::Instance();
  // An existing gateway connection is renewed for the account just reported; without one,
  // connecting begins at the HTTP link.
  CClientSendMessage::GatewayProcessLayer()->IsConnected() ? states->ReconnectGateway()
                                                           : states->ConnectHttpLink(nullptr);
}

void ProxyUser::notifyLoginFail() {
  SDKLoginSucess = false;
  Tip("uiRegisterTips_4");
  QevPlayerPrefs::Instance()->SetString(LastLoginWayPrefsKey(), "");
}

void ProxyUser::notifyLogout() {
  QevPlayerPrefs::Instance()->SetString(LastLoginWayPrefsKey(), "");
  SDKLoginSucess = false;
  // The flag above is cleared in any case, but what follows reads the role and needs an account
  // that is logged in.
  if (!AppGlobal::HaveAccountLogin()) return;
  auto store = Store();
  // Sent ahead of the logout request, while the server still has the account logged in.
  CClientSendMessage::SendSyncRoleInfoReq(store->RoleBaseInfo->combat_power(), store->FightLevel());
  CClientSendMessage::SendAccountLogOutReq([this](int32 code) {
    Message<MsgConst> reply;
    reply.data = code;
    OnMsg_RoleLogout(reply);
  });
  auto event = SDKEvent::OfRole();
  event.accountId = AccountID();
  PlatformInteraction::Instance()->SendGameEvent("logout_role", event);
}

void ProxyUser::OnMsg_RoleLogout(const Message<MsgConst>& message) {
  // A message without a code counts as a failure. Only 0 forgets the account, but the way leads to
  // the login either way.
  if (message.data.Or(-1) == 0) {
    SetAccountID("");
    SetAccountName("");
    SetAccountPassword("");
  }
  GoToLogin();
  UpdateLoginPanelState();
}

void ProxyUser::OnLoginNotify(const std::string& state) {
  auto number = ParseNumber<int32>(state);
  LoginState = number.value_or(-1);
  // Compares the optional itself, so only a readable -1 leads to the login. Unreadable text gives
  // LoginState -1 as well, but stays on the present screen.
  if (number == -1) GoToLogin();
  loginAndUpdataUI_();
}

void ProxyUser::LoginSuccess() {
  if (auto screen = GameUIRoots::Get<LoginScreen>()) screen->StartLogin();
}
void ProxyUser::BackLoginScreen() { GoToLogin(); }

// The flag also holds back AddSaveTypeList, so each start needs an OnLoginEnd, or later changes
// would never be queued for upload.
void ProxyUser::OnLoginStart() {
  isLoginAccing = true;
  UINetWaitting::WaitForever(kLoginWait, true);
}
void ProxyUser::OnLoginEnd() {
  // The exchange lets this be called twice, or without a start: the wait is removed only if a
  // login was running.
  if (std::exchange(isLoginAccing, false)) UINetWaitting::RemoveByTag(kLoginWait);
}

// ---- The program and the shop

void ProxyUser::notifyExit() {
  auto leave = [] { World::RequestQuit(); };
  auto box = QuitAppDialog::Instance;
  if (!box) return leave();  // nothing is there yet that could ask
  box->showDialogWithTwoBtn(GetUIText("uiPopDialogQuitGame"), leave, nullptr);
}

// Success, failure and cancelling all pass through here. An outcome that skipped it would leave
// the wait on screen and isInPay set.
static void EndPurchase() {
  UINetWaitting::RemoveByTag(PayOrderInfo::kWait);
  PayOrderInfo::isInPay = false;
}
void ProxyUser::NotifyPurchaseFinish() {
  EndPurchase();
  Tip("PushTipPaymentSucc");
}
void ProxyUser::NotifyPurchaseFail(const std::string&) { EndPurchase(); }
void ProxyUser::NotifyPurchaseCancel() { EndPurchase(); }
void ProxyUser::NotifyGoogleSkus(const std::string& json) {
  if (json.empty()) return;
  std::string why;
  // Text that can't be read is logged with its reason, and the prices known so far stay in place.
  if (auto prices = FromJson<std::vector<Shared<TransactionPriceInfo>>>(json, &why))
    Store()->InitTransactionPriceList(*prices);
  else
    Console::Error("The store's prices can't be read: " + why);
}

void ProxyUser::notifyGrantedPermission(const std::string& requestCode) {
  Console::Info("Allowed by the player: " + requestCode);
}
void ProxyUser::notifyDeniedPermission(const std::string& requestCode) {
  Console::Info("Not allowed by the player: " + requestCode);
  // The request code is the permission's number as text. Only a refused microphone is worth a tip
  // to the player.
  if (Ex::ParseInt(requestCode) == static_cast<int32>(DevicePermission::RECORD_AUDIO))
    Tip("PushTipDeniedPermissionAudio");
}

void ProxyUser::CheckMemory() {
  constexpr int64 kLittle = 1000;  // MB
  // Widened to int64 before multiplying, since the byte count can exceed 32 bits. The shift comes
  // last and turns bytes into MB: 229376 pages of 4096 bytes make 896, which is below the limit.
  const int64 memory = int64{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE) >> 20;
  // The flag is set only when memory is short, because || stops at the first true condition. The
  // dialog therefore appears at most once for this object.
  if (memory >= kLittle || std::exchange(isCheckMemory_, true)) return;
  GameUIRoots::ShowDialogEx("", GetUIText("uiPopDialogLowRAM"), PopDlgStyle::PS_YES, nullptr);
}
