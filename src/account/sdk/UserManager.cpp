/*
 * Keeps the accounts remembered on this device in one encoded JSON file. The constructor loads
 * them and puts the one that was current at the last save into WaitCheckedUser; CurrentUser stays
 * empty until SetCurrentUser is called. Records are shared, so a change made through a lookup
 * shows in the list, but it reaches the file only with SaveUserData.
 */
#include "account/sdk/UserManager.h"

#include <random>

#include "account/sdk/QevCommonUtil.h"
#include "core/encoding/Digest.h"
#include "core/encoding/ExEncrypt.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "net/Json.h"

namespace QevSDK {

namespace {

struct SavedUserData {
  std::string currentUserGuid;
  std::vector<User> allHistoricalUsers;
  void Fields(FieldList& f) { f("currentUserGuid", currentUserGuid)("allHistoricalUsers", allHistoricalUsers); }
};

std::string Path() { return Device::persistentPath + "/qevsdk.txt"; }

}  // namespace

// ---- One account

Shared<User> User::OfPhone(const std::string& phone) {
  std::random_device random;
  auto user = MakeShared<User>();
  // The identity is random and not made from the phone, so it still holds after the number
  // changes.
  user->guid = Md5Text(std::to_string(random()) + " " + std::to_string(random()));
  user->name = user->phone = user->openId = phone;
  user->areaCode = QevCommonUtil::kAreaCode;
  return user;
}

std::string User::DisplayName() const {
  if (!IsPhone()) return name;
  // Below seven digits substr(7) would throw, so short numbers are shown whole. Exactly seven
  // work: 1234567 becomes 123****.
  if (areaCode != QevCommonUtil::kAreaCode || phone.size() < 7) return phone;
  return phone.substr(0, 3) + "****" + phone.substr(7);
}

void User::LoggedIn(const std::string& newToken) {
  token = newToken;
  lastLoginTimestamp = QevCommonUtil::GetTimestamp();
  loginNum++;
}

// ---- All of them

UserManager::UserManager() {
  auto text = ReadFile(Path());
  if (!text) return;
  Guard("the remembered accounts", [&] {
    auto saved = FromJson<SavedUserData>(ExEncrypt::Decrypt(*text));
    if (!saved) return Console::Warning("The remembered accounts can't be read");
    for (auto& user : saved->allHistoricalUsers) AllHistoricalUsers.push_back(MakeShared<User>(user));
    // Trimmed before the search, so an account that falls out of the list can't become the one to
    // check.
    Trim();
    for (auto& user : AllHistoricalUsers)
      if (!WaitCheckedUser && user->guid == saved->currentUserGuid) WaitCheckedUser = user;
  });
}

void UserManager::SaveUserData() const {
  SavedUserData saved;
  if (currentUser_) saved.currentUserGuid = currentUser_->guid;
  for (auto& user : AllHistoricalUsers) saved.allHistoricalUsers.push_back(*user);
  Guard("the accounts to remember", [&] { ReplaceFile(Path(), ExEncrypt::Encrypt(ToJson(saved))); });
}

void UserManager::SetCurrentUser(Shared<User> user) {
  currentUser_ = user;
  if (!user) return;
  for (auto& known : AllHistoricalUsers)
    if (known->guid == user->guid) {
      // The object in the list is replaced and not copied into, so the list and the current user
      // share one record.
      known = user;
      return;
    }
  AllHistoricalUsers.push_back(user);
  // Trim goes by login time, so a user added to ten others needs LoggedIn beforehand; a time of 0
  // sorts last.
  Trim();
}

void UserManager::Trim() {
  constexpr size_t kMost = 10;
  if (AllHistoricalUsers.size() <= kMost) return;
  // Latest first. The order of the list changes only when there are more than ten.
  std::ranges::stable_sort(AllHistoricalUsers, std::greater(), [](auto& user) { return user->lastLoginTimestamp; });
  AllHistoricalUsers.resize(kMost);
}

Shared<User> UserManager::GetLastLoginUser() const {
  auto last = std::ranges::max_element(AllHistoricalUsers, {}, [](auto& user) { return user->lastLoginTimestamp; });
  return last == AllHistoricalUsers.end() ? nullptr : *last;
}
Shared<User> UserManager::GetOftenLoginUser() const {
  // The number of logins decides and the later login breaks a tie: five logins last week beat
  // three today.
  auto often = std::ranges::max_element(AllHistoricalUsers, {},
                                        [](auto& user) { return std::pair(user->loginNum, user->lastLoginTimestamp); });
  return often == AllHistoricalUsers.end() ? nullptr : *often;
}
Shared<User> UserManager::GetUserByPhone(const std::string& areaCode, const std::string& phone) const {
  for (auto& user : AllHistoricalUsers)
    if (user->areaCode == areaCode && user->phone == phone) return user;
  return nullptr;
}

Shared<User> UserManager::GetUserByOpenId(const std::string& openId, LoginType loginType) const {
  // The type is compared too, as an openId means something only within its own service.
  for (auto& user : AllHistoricalUsers)
    if (user->loginType == static_cast<int32>(loginType) && user->openId == openId) return user;
  return nullptr;
}
std::string UserManager::GetIconNameByUser(const User& user) {
  switch (static_cast<LoginType>(user.loginType)) {
    case LoginType::Phone: return "Pic_phone";
    case LoginType::WeiXin: return "Pic_Chat";
    case LoginType::QQ: return "Pic_qq";
    default: return "";
  }
}

}  // namespace QevSDK
