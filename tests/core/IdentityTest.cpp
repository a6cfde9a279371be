/*
 * Checks what the client reports about itself, where the channel's values are read anew at each
 * call, so a change to the shared channel shows at once.
 */
#include "core/common/Identity.h"

#include <gtest/gtest.h>

#include "account/PlatformInteraction.h"
#include "engine/scene/Device.h"

namespace {

TEST(Identity, WhoThisClientIs) {
  EXPECT_EQ(CommonUtil::GetReallyDeviceId(), Device::UniqueId());

  auto& channel = PlatformInteraction::Instance()->channel;
  channel.gameChannelId = 7;
  channel.gameChannelName = "shop";
  EXPECT_EQ(CommonUtil::GetChannelID(), 7);
  channel.versionCodeInControl = "1.2.3";  // what belongs to the channel follows it
  EXPECT_EQ(CommonUtil::GetGameVersion(), "1.2.3");
  // The channel's name is already set, but it becomes the account type only after the SDK login.
  EXPECT_EQ(CommonUtil::GetAccountType(), "Tolvarek_YouKe");
  PlatformInteraction::Instance()->SetIsSDKLogin(true);
  EXPECT_EQ(CommonUtil::GetAccountType(), "shop");
}

}  // namespace
