#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>
#include <thread>

#include "app/StartUp.h"
#include "data/DataManager.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"

static int CannotStart(const std::string& why) {
  std::fprintf(stderr, "The game can't start: %s\n", why.c_str());
  return 1;
}

int main(int argc, char** argv) {
  long frames = -1;
  for (int i = 1; i < argc; i += 2) {
    char* end = nullptr;
    if (argv[i] == std::string_view("--frames") && i + 1 < argc) frames = std::strtol(argv[i + 1], &end, 10);
    if (!end || end == argv[i + 1] || *end || frames < 0) {
      std::fprintf(stderr, "Cannot use this option: %s (./run --help lists them)\n", argv[i]);
      return 2;
    }
  }

  Device::persistentPath = std::filesystem::absolute(Device::persistentPath).string();
  Device::streamingPath = std::filesystem::absolute(Device::streamingPath).string();
  Handle<StartUp> start;
  try {
    start = StartUp::Begin();
  } catch (const std::exception& failure) { return CannotStart(failure.what()); }

  // A counted run goes as fast as it can.
  constexpr auto kFrame = std::chrono::microseconds(16667);
  bool isReady = false;
  auto next = std::chrono::steady_clock::now();
  for (long frame = 0; frame != frames && !World::IsQuitting(); ++frame) {
    World::Advance(std::chrono::duration<float>(kFrame).count());
    if (!start->error.empty()) return CannotStart(start->error);
    if (start->isReady && !std::exchange(isReady, true)) Console::Info("Ready: " + DataManager::Instance()->LoadAll());
    if (frames < 0) std::this_thread::sleep_until(next += kFrame);
  }
  World::Quit();
  std::fflush(nullptr);
  std::_Exit(0);  // other threads may still be at work
}
