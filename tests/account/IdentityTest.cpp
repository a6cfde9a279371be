/*
 * Checks what the game says about its own identity: device id, channel, version and account type,
 * and which channel file it takes its channel from. Both tests work on the one PlatformInteraction
 * instance, the first by changing its channel directly, the second by writing files and
 * refreshing. That state is shared, so each step builds on what the step before it has left.
 */
#include "account/Identity.h"

#include <gtest/gtest.h>

#include "account/PlatformInteraction.h"
#include "app/patch/PatchManager.h"
#include "core/LuaFileUtil.h"
#include "core/ex/Encode.h"
#include "engine/scene/Device.h"
#include "net/Json.h"

namespace {

TEST(Identity, WhoThisClientIs) {
  EXPECT_EQ(CommonUtil::GetReallyDeviceId(), Device::UniqueId());

  auto& channel = PlatformInteraction::Instance()->channel;
  channel.gameChannelId = 7;
  channel.gameChannelName = "shop";
  EXPECT_EQ(CommonUtil::GetChannelID(), 7);
  channel.versionCodeInControl = "1.2.3";  // what belongs to the channel follows it
  EXPECT_EQ(CommonUtil::GetGameVersion(), "1.2.3");
  EXPECT_EQ(CommonUtil::GetAccountType(), "Tolvarek_YouKe");
  PlatformInteraction::Instance()->SetIsSDKLogin(true);
  EXPECT_EQ(CommonUtil::GetAccountType(), "shop");
}

// A patch may bring the channel anew; older copies don't count.
TEST(Identity, TheNewerChannelFileCounts) {
  auto write = [](const std::string& folder, const char* version, int32 channelId) {
    ChannelParams params;
    params.versionCodeInUI = version;
    params.gameChannelId = channelId;
    std::string text = ToJson(params);
    Ex::Encrypt(text, ChannelParams::kKey, ChannelParams::kOffset);
    // The same relative path serves both folders, so the two copies differ only in root, version
    // and channel id.
    LuaFileUtil::CreateFile(folder + PatchManager::RelativePath() + PatchManager::ChannelParams, text);
  };
  auto platform = PlatformInteraction::Instance();
  auto read = [&] {
    platform->Refresh();
    return platform->GameChannelId();
  };
  EXPECT_EQ(read(), 9);  // without any
  write(Device::streamingPath, "0.6.5.1", 20);
  EXPECT_EQ(read(), 20);
  write(Device::persistentPath, "0.6.5.2", 30);
  EXPECT_EQ(read(), 30);
  write(Device::persistentPath, "0.6.4.9", 40);
  EXPECT_EQ(read(), 20);
}

}  // namespace
