/*
 * Checks loading through a singleton behaviour and how a scene singleton comes about: one that
 * already stands in the scene is taken, otherwise one is made.
 */
#include "core/Singletons.h"

#include <filesystem>

#include "core/ConsoleLogger.h"
#include "core/LuaFileUtil.h"
#include "core/TimerBehaviour.h"
#include "engine/scene/Device.h"

namespace {

// Keeps its value between the two loads, so an unchanged text shows that a failed load does not
// call back.
std::string loaded;
void Take(const std::string& bytes) { loaded = bytes; }

TEST(BehaviorSingleton, LoadsWhatStandsUnderAnAddress) {
  // The path has to be absolute to form a file address.
  std::string path = std::filesystem::absolute(Device::persistentPath + "/a.txt");
  LuaFileUtil::CreateFile(path, "content");
  TimerBehaviour::Instance()->LoadBytes("file://" + path, On<&Take>());
  // The bytes arrive while the world advances, not inside LoadBytes.
  World::AdvanceFor(0.1f);
  EXPECT_EQ(loaded, "content");

  Console::Recording console;
  Logger::Init({std::make_shared<ConsoleLogger>()});
  TimerBehaviour::Instance()->LoadBytes("file://" + path + "none", On<&Take>());
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(console.Has("a.txtnone"));
  EXPECT_EQ(loaded, "content");
}

struct Keeper : MonoSingleton<Keeper> {
  void Init() override { inits++; }
  int32 inits = 0;
};

TEST(MonoSingleton, TakesWhatStandsInAScene) {
  auto placed = SceneObject::Create("placed")->Add<Keeper>();
  EXPECT_EQ(Keeper::Instance(), placed);
  // Instance does not call Init on an object it found; it does so once for one it made itself.
  EXPECT_EQ(placed->inits, 0);
  DestroyNow(placed->object);
  auto made = Keeper::Instance();
  EXPECT_EQ(made->inits, 1);
  EXPECT_TRUE(made->object->name.starts_with("Singleton of "));
}

}  // namespace
