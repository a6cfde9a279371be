/*
 * Reads the channel's settings from the packaged and the downloaded copy, keeps one of them, and
 * builds the version names from it. Login and purchases are passed on to their own managers, while
 * game events are only written to the log as JSON. Refresh repeats the reading and switches SDK
 * login off.
 */
#include "account/PlatformInteraction.h"

#include "account/AccountSystem.h"
#include "account/sdk/QevCore.h"
#include "com/com_role.pb.h"
#include "content/patch/ConfigServer.h"
#include "content/patch/PatchFolders.h"
#include "core/LuaFileUtil.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Encode.h"
#include "engine/scene/Device.h"
#include "features/shop/pay/IAPManager.h"
#include "lang/Text.h"
#include "net/JsonSerialize.h"
#include "net/NetDataMgr.h"

namespace {

// Up to the fourth dot; nothing when there are fewer.
std::string TopFour(const std::string& version) {
  size_t end = 0;
  for (int32 dot = 0; dot < 4; dot++) {
    end = version.find('.', dot ? end + 1 : 0);
    if (end == std::string::npos) return "";
  }
  return version.substr(0, end);
}

// Adds to SDKEvent the field list that ToJson needs; a new field of the event must be listed here
// too, or it won't be logged.
struct Written : SDKEvent {
  void Fields(FieldList& f) {
    f("eventName", eventName)("deviceId", deviceId)("accountId", accountId)("loginWay", loginWay)("roleId", roleId);
    f("roleName", roleName)("serverName", serverName)("serverId", serverId)("roleLevel", roleLevel);
    f("roleVipLevel", roleVipLevel)("roleCreateTime", roleCreateTime)("combat", combat)("chapterId", chapterId);
    f("extra", extra);
  }
};

// Absent when there is none that can be read.
Shared<ChannelParams> ReadCopy(const std::string& folder) {
  auto text = LuaFileUtil::GetFileBuffer(folder + PatchFolders::RelativePath() + PatchFolders::ChannelParams);
  if (!text) return nullptr;
  // The text is decrypted in place, so this must come before parsing.
  Ex::Decrypt(*text, ChannelParams::kKey, ChannelParams::kOffset);
  return JsonSerialize::DeserializeObject<ChannelParams>(*text);
}

}  // namespace

// A patch brings a copy of its own. The one with the higher version counts.
ChannelParams PlatformInteraction::ReadChannel() {
  auto packaged = ReadCopy(Device::streamingPath), downloaded = ReadCopy(Device::persistentPath);
  // With only one copy there is nothing to compare; with neither, the defaults of ChannelParams
  // apply.
  if (!packaged || !downloaded) return packaged ? *packaged : downloaded ? *downloaded : ChannelParams();
  // Stays false unless the comparison yields a result below zero, so the packaged copy wins a tie.
  bool isNewer = false;
  Guard("version of the channel", [&] {
    isNewer = ConfigServer::CommpareVersion(packaged->versionCodeInUI, downloaded->versionCodeInUI, true) < 0;
  });
  return isNewer ? *downloaded : *packaged;
}

void PlatformInteraction::Refresh() {
  channel = ReadChannel();
  // Clears both the login and the auto-login flag, so a caller who wants them on must set them
  // again afterwards.
  UseSDK(false);
}

SDKEvent SDKEvent::OfRole() {
  // The role's base info must be in the store before this is called.
  auto& role = *Store()->RoleBaseInfo;
  SDKEvent event;
  event.roleId = std::to_string(role.id());
  event.roleName = role.name();
  // With no server chosen, serverName and serverId stay unset.
  if (auto server = AccountSystem::Instance()->ChoseServer()) {
    event.serverName = server->ServerName();
    event.serverId = std::to_string(server->id);
  }
  event.roleLevel = std::to_string(role.level());
  return event;
}

void PlatformInteraction::SendGameEvent(const std::string& eventName, SDKEvent event) {
  event.eventName = eventName;
  Console::Info("Event " + eventName + "\n" + ToJson(Written{event}));
}

// The last group joins three values without dots: isPrd false, androidBackend 1 and hotUpdateMode
// 0 give "010".
std::string PlatformInteraction::Full(const std::string& version) const {
  return version + "." + std::to_string(channel.versionCode) + "." + std::to_string(channel.gameChannelId) + "." +
         (channel.isPrd ? "1" : "0") + std::to_string(channel.androidBackend) + std::to_string(channel.hotUpdateMode);
}
// The cut is made on the full name, so a version of three parts, "0.6.5", takes versionCode as its
// fourth.
std::string PlatformInteraction::ShortUIVersionName() const { return TopFour(FullUIVersionName()); }
std::string PlatformInteraction::ShortControlVersionName() const { return TopFour(FullControlVersionName()); }

// loginWay only reaches the log; StartLogin isn't told of it.
void PlatformInteraction::DoSDKLogin(const std::string& loginWay) {
  Console::Info("Login through the platform" + (loginWay.empty() ? "" : ": " + loginWay));
  QevSDK::QevCore::Instance()->StartLogin();
}

void PlatformInteraction::OpenSDKUserCenter() { QevSDK::QevCore::Instance()->OpenUserCenter(); }

void PlatformInteraction::ChangeLanguage(const std::string&) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_LanguageWordsSwitch, 0);
}

std::string PlatformInteraction::GetDeviceId() { return Device::UniqueId(); }

void PlatformInteraction::PurchaseProduct(const PayOrderInfo& order) { IAPManager::Instance()->PurchaseProduct(order); }
