/*
 * Drives the level built from level config 10102 from the end of loading to its first battle. A
 * LevelLog stands in as the level's interface and collects the calls as text, while hero and
 * camera are watched directly, so the checks tell by the clock what has happened.
 */
#include "app/AppGlobal.h"
#include "data/DataManager.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "tests/StarterContent.h"
#include "tests/level/LevelLog.h"

namespace {

using OpeningTest = StarterContent;

// The second level begins with a scene; the fight comes after it.
TEST_F(OpeningTest, TheFightWaitsForTheScene) {
  auto level = XoqComplexLevelConfig::Instance();
  auto log = SceneObject::Create("game")->Add<LevelLog>();
  level->levelLogicInterface = log;
  auto eye = SceneObject::Create("eye"), hero = SceneObject::Create("hero");
  eye->tag = "MainCamera";
  eye->Add<Camera>();
  level->SetMainCamera(eye);
  level->SetHero(hero);
  level->CreateLevelConfig(DataManager::Instance()->GetLevelCfg(10102)->scene_info());
  World::AdvanceFor(0.1f);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Loading_Finish);
  World::AdvanceFor(2);
  // Both searches are needed: a level that did nothing at all would pass the second one. Two
  // seconds after the signal the movie runs, and by the fifth the battle has begun.
  EXPECT_NE(log->said.find("StartMovie(1)"), std::string::npos);
  EXPECT_EQ(log->said.find("battleStart"), std::string::npos);
  EXPECT_GT(hero->Position().z, 1);
  const float height = eye->Position().y;
  EXPECT_GT(height, 2);
  World::AdvanceFor(1);
  EXPECT_LT(eye->Position().y, height);
  World::AdvanceFor(2);
  EXPECT_NE(log->said.find("battleStart(1)"), std::string::npos);
  EXPECT_EQ(hero->Position(), (Vector3{0, 0, 3}));
}

}  // namespace
