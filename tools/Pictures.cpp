#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/GameAppStateManager.h"
#include "app/StartUp.h"
#include "data/DataManager.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "localserver/LocalServer.h"
#include "net/send/Common.h"
#include "show/Road.h"
#include "show/Show.h"
#include "show/Window.h"
#include "ui/ScreenRows.h"

namespace {

void StartGame() {
  Device::persistentPath = std::filesystem::absolute("build/pictures-home").string();
  Device::streamingPath = std::filesystem::absolute(Device::streamingPath).string();
  auto start = StartUp::Begin();
  for (int i = 0; i < 600 && start->error.empty() && !start->isReady; i++) World::Advance(0.02f);
  if (!start->isReady) Give("the game can't start: " + start->error);
}

// What a name on the command line means: a file with a road, a class of screens or a scene.
std::string RoadOf(const std::string& name) {
  for (auto& path : {name, "tools/roads/" + name + ".txt"})
    if (std::filesystem::is_regular_file(path)) {
      std::stringstream text;
      text << std::ifstream(path).rdbuf();
      return text.str();
    }
  if (ScreenRow::OfClass(name)) return "open " + name + "\npicture " + name + "\nclose " + name;
  return "scene " + name + "\npicture " + name;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::fprintf(stderr, "usage: makepictures FOLDER NAME...\n");
    return 2;
  }
  std::filesystem::create_directories(argv[1]);
  int failures = 0;
  try {
    Window window(1280, 720, Window::Kind::InMemory);
    Show::Begin();
    Show::isSeen = false;
    StartGame();
    Road road(window, argv[1]);
    for (int i = 2; i < argc; i++) try {
        road.Play(RoadOf(argv[i]), argv[i]);
      } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        failures++;
      }
    for (auto& picture : road.pictures) std::printf("%s\n", picture.c_str());
    for (auto& name : road.empty) std::fprintf(stderr, "%s shows nothing\n", name.c_str());
    failures += static_cast<int>(road.empty.size());
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    failures++;
  }
  std::fflush(nullptr);
  std::_Exit(failures ? 1 : 0);
}
