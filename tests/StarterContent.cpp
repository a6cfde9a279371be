/*
 * Builds the starter content into a temporary folder when the first test asks for it, and starts
 * the game with it before each test. The folder is kept in a static, so later tests of the process
 * share it. SetUp names it to the device before the world is reset and started, since the start
 * reads from there.
 */
#include "StarterContent.h"

#include <unistd.h>

#include <filesystem>

#include "app/AppInitializer.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "tools/ContentBuilder.h"

// Built once for all tests of a process, and of those that it starts.
static const std::string& BuiltContent() {
  static constexpr const char* kFolder = "GREYHALL_TEST_CONTENT";
  static const struct Built {
    // Read before the constructor's body sets the variable: members are initialised first, in this
    // order. A child process finds it set, and so neither builds the folder nor removes it.
    const bool isOurs = !getenv(kFolder);
    const std::string folder =
        isOurs ? std::filesystem::temp_directory_path() / ("greyhall-content-" + std::to_string(getpid()))
               : std::filesystem::path(getenv(kFolder));
    const ContentReport report = isOurs ? BuildContent(SOURCE_FOLDER "/starter", folder) : ContentReport();
    Built() { setenv(kFolder, folder.c_str(), 1); }
    ~Built() {
      if (isOurs) std::filesystem::remove_all(folder);
    }
  } built;
  EXPECT_EQ(built.report.mistakes, std::vector<std::string>());
  EXPECT_EQ(built.report.remarks, std::vector<std::string>());
  return built.folder;
}

void StarterContent::SetUp() {
  Device::streamingPath = BuiltContent();
  World::Reset();
  auto start = Start();
  ASSERT_TRUE(start->isReady) << start->error;
}

Handle<StartUp> StarterContent::Start() {
  auto start = StartUp::Begin();
  // At most 300 frames of 0.02 s, that is 6 s of the game. An error ends it early; the caller has
  // to look at isReady.
  for (int frames = 0; frames < 300 && start->error.empty() && !start->isReady; frames++) {
    World::Advance(0.02f);
    if (AppInitializer::_instance) AppInitializer::_instance->mbLoadGameUIRoot = true;  // no login follows
  }
  return start;
}
