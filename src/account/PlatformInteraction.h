#pragma once
#include <optional>
#include <string>

#include "account/ChannelParams.h"
#include "core/Singletons.h"

// What is told to the platform about the way of a player. Unset texts are sent as null.
struct SDKEvent {
  std::string eventName;
  std::optional<std::string> deviceId, accountId, loginWay, roleId, roleName, serverName, serverId, roleLevel,
      roleVipLevel, roleCreateTime, combat, chapterId, extra;
};

// The way to the platform that the game runs on.
class PlatformInteraction {
 public:
  static Ptr<PlatformInteraction> Instance() { return Singleton<PlatformInteraction>::Instance(); }

  const std::string& GameName() const { return channel.gameName; }
  void SetSDKParams(const std::string& json) { NOT_SHOWN; }  // who the game is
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
  bool IsSDKLogin() const { return isSDKLogin_; }
  void SetIsSDKLogin(bool is) { isSDKLogin_ = is; }

  bool IsVuvuruDownloadFinished() const { return true; }  // nothing of the game comes later

  void Refresh() { NOT_SHOWN; }  // asks again for what depends on the channel

  void SendGameEvent(const std::string& eventName, const SDKEvent& event) { NOT_SHOWN; }

  ChannelParams channel;

 private:
  std::string Full(const std::string& version) const;
  bool isSDKLogin_ = false;
};
