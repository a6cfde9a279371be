#pragma once
#include <optional>
#include <string>
#include <vector>

#include "account/ChannelParams.h"
#include "core/Singletons.h"

struct PayOrderInfo;

enum class DevicePermission : int32 { NONE = 0, RECORD_AUDIO = 100 };

// What is told to the platform about the way of a player. Unset texts are sent as null.
struct SDKEvent {
  std::string eventName;
  std::optional<std::string> deviceId, accountId, loginWay, roleId, roleName, serverName, serverId, roleLevel,
      roleVipLevel, roleCreateTime, combat, chapterId, extra;
  static SDKEvent OfRole();  // with its name, server and level
};

// The way to the platform that the game runs on.
class PlatformInteraction {
 public:
  static Ptr<PlatformInteraction> Instance() { return Singleton<PlatformInteraction>::Instance(); }

  const std::string& GameName() const { return channel.gameName; }
  void SetSDKParams(const std::string&) {}  // who the game is: this platform doesn't ask
  const std::string& PlatformType() const { return channel.platformType; }
  int32 GameChannelId() const { return channel.gameChannelId; }
  const std::string& GameChannelName() const { return channel.gameChannelName; }
  bool IsPrd() const { return channel.isPrd; }  // the real servers, not those for development
  int32 ServerArea() const { return channel.serverArea; }
  std::string FullUIVersionName() const { return Full(channel.versionCodeInUI); }  // "0.6.5.1.1.9.010"
  std::string ShortUIVersionName() const;                                          // "0.6.5.1"
  std::string FullControlVersionName() const { return Full(channel.versionCodeInControl); }
  std::string ShortControlVersionName() const;

  std::string GetDeviceId();  // of the platform's account SDK; empty when it has none

  // ---- Accounts that the platform knows. This one has none of its own: players have those of the game.
  bool IsSDKLogin() const { return isSDKLogin_; }
  void SetIsSDKLogin(bool is) { isSDKLogin_ = is; }
  bool IsSDKAutoLogin() const { return isSDKAutoLogin_; }
  void SetIsSDKAutoLogin(bool is) { isSDKAutoLogin_ = is; }
  void UseSDK(bool use) { isSDKLogin_ = isSDKAutoLogin_ = use; }
  void DoSDKLogin(const std::string& loginWay);
  void DoSDKAutoLogin() { DoSDKLogin(""); }
  bool IsSDKLogout() const { return false; }
  void DoSDKLogout() {}
  bool IsSDKExit() const { return false; }
  bool IsSDKUserCenter() const { return isSDKLogin_; }
  void OpenSDKUserCenter();
  bool ShowUserCenterBtn() const { return isSDKLogin_; }
  bool ShowLogoutBtn() const { return false; }

  // ---- Notices, looks and rights
  std::string GetDefaultLanguage() const { return "en"; }
  void ChangeLanguage(const std::string& language);  // everybody reads his texts anew
  bool ShowUserPolicyBtn() const { return false; }
  void OpenUserPolicy() {}
  bool ShowPrivacyPolicy() const { return false; }
  void OpenPrivacyPolicy() {}
  bool ShowRightAgeBtn() const { return false; }
  int32 GetAgeLimit() const { return 16; }
  std::string StartGameBtnStyle() const { return "normal"; }
  std::vector<int32> GetSupportRefreshRates() const { return {}; }  // the display's own
  bool HasPermission(DevicePermission) const { return true; }
  void RequestPermission(DevicePermission) {}

  // ---- Content that comes later: there is none
  bool IsSmallPkg() const { return false; }
  bool IsSmallPackageDownloadFinished() const { return true; }
  bool IsVuvuruDownloadFinished() const { return IsSmallPackageDownloadFinished(); }
  int64 GetSmallPackageTotalSize() const { return 0; }
  int64 GetSmallPackageCurrentDlSize() const { return 0; }
  void OpenSmallPackageDownload() {}
  void CloseSmallPackageDownload() {}
  void StartFastDownload() {}

  void Refresh();  // reads the channel again, which a patch may have changed

  void PurchaseProduct(const PayOrderInfo& order);  // ProxyUser hears how it has ended

  void SendGameEvent(const std::string& eventName, SDKEvent event = {});  // goes to the log only

  ChannelParams channel = ReadChannel();

 private:
  static ChannelParams ReadChannel();
  std::string Full(const std::string& version) const;
  bool isSDKLogin_ = false, isSDKAutoLogin_ = false;
};
