/*
 * Answers who this client is by asking the platform layer, ProxyUser and AppGlobal. Apart from the
 * device id, which is cached, values are read anew at each call.
 */
#include "account/Identity.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "engine/scene/Device.h"
#include "lang/Statics.h"

namespace CommonUtil {

std::string GetReallyDeviceId() {
  static std::string id;
  if (!id.empty()) return id;
  // Registered whenever the id is about to be filled, so a reset makes the next call ask again.
  AtReset([] { id.clear(); });
  id = PlatformInteraction::Instance()->GetDeviceId();
  // The engine's id stands in when the platform has none.
  if (id.empty()) id = Device::UniqueId();
  return id;
}

int32 GetChannelID() { return PlatformInteraction::Instance()->GameChannelId(); }

std::string GetGameVersion() {
  auto parts = Split(PlatformInteraction::Instance()->FullControlVersionName(), '.');
  if (parts.size() < 4) return "0.6.0";
  return parts[0] + "." + parts[1] + "." + parts[2];
}

int32 GetServerID() { return AppGlobal::LastLoginServerId; }

std::string GetAccountType() {
  return ProxyUser::UseSDKLogin() ? PlatformInteraction::Instance()->GameChannelName() : "Tolvarek_YouKe";
}

}  // namespace CommonUtil
