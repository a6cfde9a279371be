/*
 * Keeps account data on the device and answers questions about the login, its roles and the
 * server's time. Saved values go through Key, so production and development don't share them. The
 * history is one text of names, with each password under a key of its own. Account number and
 * device id come from AccountSystem, and the clock runs on from the last time that was handed to
 * GetServerTime.
 */
#include "account/ProxyUser.h"

#include "account/AccountSystem.h"
#include "account/Identity.h"
#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "core/QevPlayerPrefs.h"
#include "db/db_game.pb.h"
#include "features/settings/GameSystemSetting.h"
#include "net/records/Announcements.h"
#include "net/records/Login.h"
#include "net/records/ServerControl.h"
#include "net/web/WebServices.h"
#include "ui/GameUIRoots.h"

ProxyUser::ProxyUser() : ServerControl(MakeShared<RecServerControl>()), ActivityList(MakeShared<RecAnnounceList>()) {}
ProxyUser::~ProxyUser() = default;

std::string ProxyUser::Key(const std::string& name) {
  // On production "HistoryAccount" becomes "HistoryAccount_PRD".
  return PlatformInteraction::Instance()->IsPrd() ? name + "_PRD" : name;
}

const std::string& ProxyUser::Kept::Get() {
  // An empty value counts as not read yet, so it is looked up again on each call until there is
  // one.
  if (value_.empty()) value_ = QevPlayerPrefs::Instance()->GetString(Key(name_), "");
  return value_;
}
void ProxyUser::Kept::Set(const std::string& value) {
  value_ = value;
  QevPlayerPrefs::Instance()->SetString(Key(name_), value);
}

// ---- History

namespace {

void KeepHistory(const std::string& key, const std::vector<std::string>& names) {
  std::string text;
  // The names a and b become "a;b". A name must not contain ';', because HistoryAccount splits the
  // text there.
  for (auto& name : names) text += (text.empty() ? "" : ";") + name;
  QevPlayerPrefs::Instance()->SetString(key, text);
}

}  // namespace

std::vector<std::string> ProxyUser::HistoryAccount() const {
  return Split(QevPlayerPrefs::Instance()->GetString(Key("HistoryAccount"), ""), ';');
}

void ProxyUser::AddHistoryAccount(const std::string& name, const std::string& password) {
  if (Trim(name).empty() || Trim(password).empty()) return;
  // This and the password are written before the check for a known name, so an account that comes
  // back is also the newest and has its current password.
  QevPlayerPrefs::Instance()->SetString(NewestAccountPasswordPrefsKey(), name + ";" + password);
  SetHistoryAccountPass(name, password);  // it may have been changed elsewhere
  auto names = HistoryAccount();
  if (Has(names, name)) return;
  names.insert(names.begin(), name);
  // An empty history is read as one empty name. If it stayed, a first account "a" would be saved
  // as "a;".
  std::erase(names, "");
  KeepHistory(Key("HistoryAccount"), names);
}

void ProxyUser::ClearHistoryAccount(const std::string& name) {
  auto names = HistoryAccount();
  // An unknown name ends here, with the list and the passwords untouched.
  if (!std::erase(names, name)) return;
  KeepHistory(Key("HistoryAccount"), names);
  QevPlayerPrefs::Instance()->DeleteKey(PasPrefsKey() + name);
}

std::string ProxyUser::GetHistoryAccountPass(const std::string& name) const {
  return QevPlayerPrefs::Instance()->GetString(PasPrefsKey() + name, "");
}

void ProxyUser::SetHistoryAccountPass(const std::string& name, const std::string& password) {
  QevPlayerPrefs::Instance()->SetString(PasPrefsKey() + name, password);
}

// ---- Account number

std::string ProxyUser::GetAccountId() { return std::to_string(AccountSystem::Instance()->accountData().uin()); }

bool ProxyUser::isRegisterAccount() {
  auto& account = AccountSystem::Instance()->accountData();
  // Either one is enough: a number other than 0 or an account of another platform.
  return account.uin() != 0 || !account.third_platform_account().empty();
}
bool ProxyUser::isRegisterAccountAndName() {
  auto& name = AccountSystem::Instance()->accountData().uname();
  // The name "0" counts as no name, just like an empty one.
  return isRegisterAccount() && !name.empty() && name != "0";
}

void ProxyUser::init_deviceid_withtimeid() {
  auto account = AccountSystem::Instance();
  // An id that exists is kept, because a new one would carry another time and so differ from it.
  if (!account->accountData().deviceid_withtimeid().empty()) return;
  account->SetDeviceIdWithTimeId(CommonUtil::GetReallyDeviceId() + "_" + DateTime::Now().Format("yyyyMMddHHmmss"));
}

bool ProxyUser::UseSDKLogin() { return PlatformInteraction::Instance()->IsSDKLogin(); }
bool ProxyUser::UseSDKAutoLogin() { return PlatformInteraction::Instance()->IsSDKAutoLogin(); }

// ---- Roles

std::vector<AccountCharacterInfo> ProxyUser::GetCharacterInfoByServerId(int32 serverId) const {
  // Filled with copies, so the result doesn't follow later changes to CharacterInfoLst.
  std::vector<AccountCharacterInfo> there;
  for (auto& role : CharacterInfoLst)
    if (role.ServerID == serverId) there.push_back(role);
  return there;
}
bool ProxyUser::IsServerHaveCharacter(int32 serverId) const { return !GetCharacterInfoByServerId(serverId).empty(); }

// ---- Web services

const Map<std::string, std::string>& ProxyUser::GetServerUrl(bool isPrd) {
  return isPrd ? WebServices::Get().Prd : WebServices::Get().Dev;
}

// ---- Server clock

void ProxyUser::GetServerTime(int64 seconds) {
  // Both values belong together: ServerTime adds what has passed since localTime_ to serverTime_,
  // so setting one alone would shift the clock.
  serverTime_ = seconds;
  localTime_ = DateTime::UtcNow();
  GameSystemSetting::OnUpdateSeverTime(seconds);
}

int64 ProxyUser::ServerTime() const {
  // The division drops parts of a second: if 1000 was set 2.9 s ago, this gives 1002.
  return serverTime_ + (DateTime::UtcNow() - localTime_) / DateTime::kTicksPerSecond;
}

void ProxyUser::UpdateLoginPanelState() {
  auto screen = GameUIRoots::Get<LoginScreen>();
  // Nothing happens while the login screen isn't there or has no panel.
  if (screen && screen->loginPanel) screen->loginPanel->updateLoginPanelState();
}
