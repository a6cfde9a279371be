/*
 * Puts the game, its version, the channel, the device and the platform in front of a form's own
 * fields.
 */
#include "account/sdk/QevRequests.h"

#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "app/GameCommon.h"

WebRequest::Pairs QevSDK::WithPlatform(WebRequest::Pairs own) {
  auto platform = PlatformInteraction::Instance();
  WebRequest::Pairs form{{"gameName", kGame},
                         {"gameVerison", GameCommon::Version()},  // spelled so in the request
                         {"channelName", platform->GameChannelName()},
                         {"qevsdkVersion", kVersion},
                         {"deviceId", CommonUtil::GetReallyDeviceId()},
                         {"plf", platform->PlatformType()}};
  // Appended without a look at the names, so a field that is also among the common ones would be
  // in the form twice.
  form.insert(form.end(), own.begin(), own.end());
  return form;
}
