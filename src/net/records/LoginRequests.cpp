/*
 * Constructors that fill a new request with what is known of device, build, channel and language
 * at that moment. Describe holds the part that three of them share; the others set their members
 * one by one, since their names or sets differ. Values that only the caller knows, such as
 * accounts, names and passwords, stay at their defaults. All is taken once, so a request that is
 * kept while the language or the chosen server changes still carries the old values.
 */
#include "net/records/LoginRequests.h"

#include "account/AccountSystem.h"
#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "engine/scene/Device.h"

namespace {

// What every request says of this installation, under the same names.
template <class Request>
void Describe(Request& request) {
  // The members are found by name alone: a request that lacks one of these six doesn't compile
  // with Describe.
  request.deviceid = CommonUtil::GetReallyDeviceId();
  request.partnerid = std::to_string(CommonUtil::GetChannelID());
  request.device = Device::model;
  request.os = Device::operatingSystem;
  request.accountType = CommonUtil::GetAccountType();
  request.version = GameCommon::Version();
}

}  // namespace

ReqSeverList::ReqSeverList() {
  auto platform = PlatformInteraction::Instance();
  plf = platform->PlatformType();
  game_name = "Celdrith";
  channel_name = platform->GameChannelName();
  std::string version = platform->ShortControlVersionName();
  // Drops the last part of the version: "1.4.2" becomes "1.4". Without a dot rfind gives npos, and
  // the whole text stays.
  verison_name = version.substr(0, version.rfind('.'));
  hotUpdateVersion = platform->ShortUIVersionName();
  deviceid = CommonUtil::GetReallyDeviceId();
}

ReqAccountLogin::ReqAccountLogin() {
  Describe(*this);
  plf = GameCommon::GetPlatform();
  gameName = GameCommon::GameName();
  hotUpdateVersion = PlatformInteraction::Instance()->ShortUIVersionName();
  ch = GameCommon::Channel();
  lang = NameOf(AppGlobal::WordsLanguage);
}

ReqAccountRegist::ReqAccountRegist() {
  Describe(*this);
  plf = GameCommon::GetPlatform();
  gameName = GameCommon::GameName();
}

ReqRoleCreat::ReqRoleCreat() {
  deviceid = CommonUtil::GetReallyDeviceId();
  cliversion = GameCommon::Version();
  thirdPltAccount = ProxyUser::Instance()->AccountID();
  thirdAccountType = CommonUtil::GetAccountType();
  ch = GameCommon::Channel();
  // Without a chosen server sid stays 0, so the choice has to come before the request is built.
  if (auto server = AccountSystem::Instance()->ChoseServer()) sid = server->id;
  partnerid = std::to_string(CommonUtil::GetChannelID());
  device = Device::model;
  os = Device::operatingSystem;
}

ReqRoleCharid::ReqRoleCharid(const std::string& roleId)
    : charid(roleId),
      partnerid(std::to_string(CommonUtil::GetChannelID())),
      lang(NameOf(AppGlobal::WordsLanguage)),
      deviceid(CommonUtil::GetReallyDeviceId()) {}

// Leaves acc, token and serverid empty for the caller to fill.
ReqSync::ReqSync() {
  Describe(*this);
  hotUpdateVersion = PlatformInteraction::Instance()->ShortUIVersionName();
  pv = CommonUtil::GetProtocalVersion();
  cv = CommonUtil::GetConfigVersion();
  ch = GameCommon::Channel();
}
