#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <memory>
#include <string_view>
#include <system_error>
#include <thread>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/StartUp.h"
#include "content/bundles/AssetBundleManager.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "show/Gl.h"
#include "show/Show.h"
#include "show/Speaker.h"
#include "show/Window.h"
#include "tools/sandbox/TestBattleNew.h"
#include "ui/PageTurn.h"

static int CannotStart(const std::string& why) {
  std::fprintf(stderr, "The game can't start: %s\n", why.c_str());
  return 1;
}

// "host:port" of the login gateway. What the game keeps for a server, passwords above all, no other one shall see.
static bool SetServer(std::string_view address) {
  const size_t colon = address.rfind(':');
  auto port = colon == 0 || colon == address.npos ? std::nullopt : ParseNumber<int32>(address.substr(colon + 1));
  if (!port || *port < 1 || *port > 65535) return false;
  AppGlobal::netSvrIP = address.substr(0, colon);
  AppGlobal::netPort = *port;
  std::string folder(address);
  std::ranges::replace_if(
      folder, [](char c) { return !std::isalnum(static_cast<uint8>(c)) && c != '.'; }, '_');
  Device::persistentPath += "/" + folder;
  return true;
}

// Without a display the game runs on unseen.
static std::unique_ptr<Window> OpenWindow() {
  try {
    if (!Window::HasDisplay()) Give("there is no display");
    auto window = std::make_unique<Window>(1280, 720, Window::Kind::Shown);
    Show::Begin();
    if (Gl::IsSoftware()) Show::Simplify();
    return window;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "The game runs without a window: %s\n", failure.what());
    return nullptr;
  }
}

static std::string SceneOf(int32 level) {  // empty when there is no such level
  auto data = DataManager::Instance();
  auto row = data->GetInstByIdByDiff(level, 1);
  auto config = row ? data->GetLevelCfg(ParseNumber<int32>(row->level_cfg_id()).value_or(0)) : nullptr;
  return config ? std::filesystem::path(config->scene_res()).stem().string() : "";
}

// Who ends the game from a terminal, or shuts the machine down, loses nothing either. A second time it ends at once.
static volatile std::time_t toldAt = 0;
static void EndWhenTold() {
  auto end = [](int number) {
    constexpr std::time_t kSameWish = 2;  // s: it comes directly, and by ./run
    if (toldAt == 0) toldAt = std::time(nullptr);
    if (std::time(nullptr) <= toldAt + kSameWish) return;
    std::signal(number, SIG_DFL);
    std::raise(number);
  };
  for (int signal : {SIGINT, SIGTERM, SIGHUP})
    if (std::signal(signal, end) == SIG_IGN) std::signal(signal, SIG_IGN);  // nohup: it outlives its terminal
}

using Clock = std::chrono::steady_clock;

// No more frames a second than the game asks for. The display waits for the little that is left.
static void KeepPace(Clock::time_point begun) {
  using namespace std::chrono;
  if (Quality::targetFrameRate > 0)
    std::this_thread::sleep_until(begun + microseconds(750'000 / Quality::targetFrameRate));
}

// The world goes on in short frames however long a picture takes, so that a slow machine plays the same fight as a fast
// one. Where they take long by themselves, as while a level loads, what is left goes in one.
static void PlayUntilNextPicture(Window& window, float seconds) {
  constexpr float kLongest = 0.02f;  // s
  constexpr auto kPatience = std::chrono::milliseconds(10);
  const bool isSeen = Show::isSeen;
  const auto begun = Clock::now();
  for (float left = std::max(std::ceil(seconds / kLongest), 1.0f); left > 0 && !World::IsQuitting();) {
    const float frames = Clock::now() - begun < kPatience ? 1 : left, share = seconds * frames / left;
    seconds -= share;
    left -= frames;
    Show::isBetween = left > 0;
    Show::isSeen = isSeen && !Show::isBetween;
    window.ReadInput();
    World::Advance(share);
  }
  Show::isBetween = false;
}

struct Options {
  long frames = -1;  // without an end
  bool isHeadless = false;
  std::string scene;  // of a level, to fight in at once
  int32 level = 0;    // the same by its number

  bool Read(std::string_view name, const char* value) {  // with a value after it
    if (name == "--scene") return !(scene = value).empty();
    if (name == "--level") return (level = ParseNumber<int32>(value).value_or(0)) > 0;
    if (name == "--server") return SetServer(value);
    if (name != "--frames") return false;
    frames = ParseNumber<int64>(value).value_or(-1);
    return frames >= 0;
  }
};

int main(int argc, char** argv) {
  if (const char* home = std::getenv("GREYHALL_HOME")) Device::persistentPath = home;  // ./run knows where heroes live
  Options options;
  for (int i = 1; i < argc; i++) {
    if (argv[i] == std::string_view("--headless")) {
      options.isHeadless = true;
    } else if (i + 1 == argc || !options.Read(argv[i], argv[i + 1])) {
      const std::string value = i + 1 < argc ? std::string(" ") + argv[i + 1] : "";
      std::fprintf(stderr, "Cannot use \"%s%s\"; ./run --help lists the options\n", argv[i], value.c_str());
      return 2;
    } else {
      i++;
    }
  }
  auto& [frames, isHeadless, scene, level] = options;

  Device::persistentPath = std::filesystem::absolute(Device::persistentPath).string();
  Device::streamingPath = std::filesystem::absolute(Device::streamingPath).string();
  std::error_code failure;
  std::filesystem::create_directories(Device::persistentPath, failure);
  if (!failure && access(Device::persistentPath.c_str(), W_OK)) failure = {errno, std::generic_category()};
  if (failure) return CannotStart("nothing can be saved in " + Device::persistentPath + ": " + failure.message());
  Console::SaveTo(Device::persistentPath + "/log.txt");
  auto window = isHeadless ? nullptr : OpenWindow();
  auto speaker = window ? std::make_unique<Speaker>() : nullptr;
  if (speaker && !speaker->IsThere()) std::fprintf(stderr, "There is no sound: no device for it was found\n");
  Handle<StartUp> start;
  try {
    start = StartUp::Begin();
  } catch (const std::exception& failure) { return CannotStart(failure.what()); }

  EndWhenTold();
  // With a window, frames follow the display and the player's setting. A counted run goes as fast as it can.
  constexpr auto kFrame = std::chrono::microseconds(16667);
  constexpr float kLongest = 0.1f;  // s; after a standstill the game goes on where it was
  bool isReady = false;
  auto last = Clock::now(), next = last, shown = last;
  for (long frame = 0; frame != frames && toldAt == 0 && !World::IsQuitting(); ++frame) {
    float seconds = std::chrono::duration<float>(kFrame).count();
    if (window) {
      auto now = Clock::now();
      float passed = std::chrono::duration<float>(now - std::exchange(last, now)).count();
      Show::Measure(passed);
      if (frames < 0) seconds = std::min(passed, kLongest);
      if (!isReady) window->ReadInput();
    }
    // Each step of the start takes a frame, and none waits for the display: it gets a picture when one is due.
    const bool isStarting = GameAppStateManager::IsIn(GameAppState::AppDataInit);
    Show::isSeen = !(window && window->IsHidden()) && (!isStarting || Clock::now() - shown >= kFrame);
    if (window && isReady)
      PlayUntilNextPicture(*window, seconds);
    else
      World::Advance(seconds);
    if (!start->error.empty()) return CannotStart(start->error);
    if (start->isReady && !std::exchange(isReady, true)) {
      Console::Info("Ready: " + DataManager::Instance()->LoadAll());
      if (level && (scene = SceneOf(level)).empty()) return CannotStart("there is no level " + std::to_string(level));
      if (!scene.empty() && !AssetBundleManager::Instance()->HasScene(scene))
        return CannotStart("there is no scene called " + scene + ". A level's scene is the last part of its scene_res");
      if (!scene.empty()) TestBattleNew::Open(scene, level);
    }
    if (window) {
      speaker->Follow();
      if (frames < 0 && !isStarting) KeepPace(last);
      if (Show::isSeen && !IsTurningPage()) window->Show(), shown = Clock::now();
      if (std::exchange(window->isClosed, false)) ProxyUser::Instance()->notifyExit();
    } else if (frames < 0) {
      std::this_thread::sleep_until(next += kFrame);
    }
  }
  (void)speaker.release();  // it may be making music, which takes seconds
  World::Quit();
  std::fflush(nullptr);
  std::_Exit(0);  // other threads may still be at work
}
