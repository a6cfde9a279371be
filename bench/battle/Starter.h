#pragma once
#include <cstdio>
#include <filesystem>

#include "app/AppInitializer.h"
#include "app/StartUp.h"
#include "bench/Allocations.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "tools/ContentBuilder.h"

constexpr float kFrame = 1 / 60.0f;  // s

// The game as it is once everything is loaded. To be run from the folder that holds starter/.
inline void StartWithContent() {
  static const std::string home = std::filesystem::temp_directory_path() / "greyhall-bench";
  Device::persistentPath = home;
  Device::streamingPath = home + "/content";
  for (auto& mistake : BuildContent("starter", Device::streamingPath).mistakes)
    std::fprintf(stderr, "%s\n", mistake.c_str());
  World::Reset();
  auto start = StartUp::Begin();
  while (start->error.empty() && !start->isReady) {
    World::Advance(kFrame);
    if (AppInitializer::_instance) AppInitializer::_instance->mbLoadGameUIRoot = true;  // no login follows
  }
}
