#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "lang/FieldList.h"
#include "lang/NamedEnum.h"

namespace QevSDK {

enum class LoginType : int32 { Phone = 1, WeiXin, QQ, TapTap };

// An account of the phone service that has logged in on this device.
struct User {
  std::string guid;  // of this record
  int32 loginType = static_cast<int32>(LoginType::Phone);
  std::string name, areaCode, phone, openId, token;
  int64 lastLoginTimestamp = 0;  // s
  int32 loginNum = 0;

  static Shared<User> OfPhone(const std::string& phone);
  bool IsPhone() const { return loginType == static_cast<int32>(LoginType::Phone); }
  std::string DisplayName() const;  // "138****1234"
  void LoggedIn(const std::string& newToken);

  void Fields(FieldList& f) {
    f("guid", guid)("name", name)("loginType", loginType)("areaCode", areaCode)("phone", phone);
    f("lastLoginTimestamp", lastLoginTimestamp)("token", token)("openId", openId)("loginNum", loginNum);
  }
};

// The accounts that this device remembers, in a file that can't be read at a glance.
class UserManager {
 public:
  static Ptr<UserManager> Instance() { return Singleton<UserManager>::Instance(); }
  UserManager();

  std::vector<Shared<User>> AllHistoricalUsers;
  Shared<User> WaitCheckedUser;  // was logged in when the list was saved: to be tried first
  Shared<User> CurrentUser() const { return currentUser_; }
  void SetCurrentUser(Shared<User> user);  // it is remembered, the ten latest are
  void SaveUserData() const;

  Shared<User> GetLastLoginUser() const;
  Shared<User> GetOftenLoginUser() const;
  Shared<User> GetUserByPhone(const std::string& areaCode, const std::string& phone) const;
  Shared<User> GetUserByOpenId(const std::string& openId, LoginType loginType) const;
  static std::string GetIconNameByUser(const User& user);

 private:
  void Trim();
  Shared<User> currentUser_;
};

}  // namespace QevSDK
