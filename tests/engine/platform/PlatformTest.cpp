#include <gtest/gtest.h>

#include "engine/platform/Analytics.h"
#include "engine/platform/Microphone.h"
#include "engine/platform/NativeSdk.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace {

struct Proxy : Component, NativeListener {
  // Pairs are joined without a gap, so a second call would show in the comparison.
  std::string told;
  void OnNativeCall(const std::string& operation, const std::string& text) override { told += operation + "=" + text; }
};

TEST(Platform, TheNativeSideAnswersAsScripted) {
  auto& sdk = NativeSdk::Get();
  EXPECT_FALSE(sdk.IsPresent());
  // Holds as long as no function of that name is in methods.
  EXPECT_THROW(sdk.Call("getDeviceId"), Abandon);
  sdk.methods["double"] = [](const Args& args) { return *args.at(0).As<int32>() * 2; };
  EXPECT_EQ(sdk.Call("double", {4}).Or<int32>(0), 8);

  NativeSdk::Notify("ProxyUser", "notifyLogout");  // nobody there
  auto proxy = SceneObject::Create("ProxyUser")->Add<Proxy>();
  NativeSdk::Notify("ProxyUser", "notifyLoginSuccess", "1;2;3");
  EXPECT_EQ(proxy->told, "notifyLoginSuccess=1;2;3");
}

TEST(Platform, TheMicrophoneAsksThePlayer) {
  auto& microphone = Microphone::Get();
  microphone.willAllow = true;
  auto request = microphone.RequestAuthorization();
  EXPECT_FALSE(microphone.isAuthorized);
  // The answer takes time to come, as a player's would, so asking alone changes nothing.
  World::Advance(0.1f);
  EXPECT_TRUE(request->isDone && microphone.isAuthorized);
}

}  // namespace
