/*
 * Sends messages through the logger under two platforms and compares everything the console
 * recorded with one string. The recording must exist before the first call, since the order and
 * the absence of entries are both part of the check.
 */
#include "core/ConsoleLogger.h"
#include "engine/scene/Device.h"

namespace {

// The level serves as an index into "iwe", so this relies on info, warning and error having the
// values 0, 1 and 2.
std::string Written(const Console::Recording& recording) {
  std::string all;
  for (auto& entry : recording.entries) all += "iwe"[static_cast<int>(entry.level)] + entry.text + ";";
  return all;
}

TEST(Logger, ChannelAndLevelDecideWhatPasses) {
  Console::Recording recording;
  Logger::Error(LoggerChannel::MAX_CHANNEL, "before Init");
  Device::platform = Platform::Windows;
  Logger::Init({std::make_shared<ConsoleLogger>()});
  Logger::Info(LoggerChannel::UI_CHANNEL, "too low");
  Logger::Info(LoggerChannel::APP_INIT_CHANNEL, "a", 1, 2.5f, true);
  Logger::Debug(LoggerChannel::APP_INIT_CHANNEL, "not shown");
  // A null argument becomes an empty text between two separators, which gives the two spaces in "x
  // y".
  Logger::Warn(LoggerChannel::APP_SDK_CHANNEL, "x", nullptr, "y");
  Logger::Error(LoggerChannel::FIGHTING_CHANNEL, ErrorCode::NO_ERROR, LoggerChannel::UI_CHANNEL);
  Device::platform = Platform::Android;
  Logger::Init({std::make_shared<ConsoleLogger>()});
  Logger::Info(LoggerChannel::APP_SDK_CHANNEL, "phones log errors only");
  Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "still");
  // Called directly, the console logger is not held back by the level that Init has set for
  // phones.
  ConsoleLogger().DebugCh("UI", {"by", "name"});
  EXPECT_EQ(Written(recording), "ia 1 2.5 True;wx  y;eUI_CHANNEL;estill;iby name;");
}

}  // namespace
