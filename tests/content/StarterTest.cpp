#include "StarterContent.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "data/DataManager.h"
#include "engine/scene/Device.h"

using Starter = StarterContent;

TEST_F(Starter, TheGameStartsWithAllTables) {
  Console::Recording console;
  DataManager::Instance()->LoadAll();
  EXPECT_FALSE(console.Has("no such file"));
}
