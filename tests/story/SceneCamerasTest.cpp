/*
 * Checks three ways in which story code moves or serves the main camera: flights along paths of
 * points, walls that turn translucent in front of the hero, and a smooth pursuit. Every test makes
 * its own camera with Eye(), lets the world run for a while and compares places, angles and
 * materials.
 */
#include <gtest/gtest.h>

#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "fx/LightCtrl.h"
#include "story/CameraPathData.h"
#include "story/Camera_SmoothFollow.h"
#include "story/Camera_Transform.h"

namespace {

Handle<SceneObject> Eye() {
  auto eye = SceneObject::Create("eye");
  eye->tag = "MainCamera";
  eye->Add<Camera>();
  return eye;
}

TEST(SceneCameras, TheStageCameraFliesToAJobAndBack) {
  auto eye = Eye();
  auto stage = SceneObject::CreateTemplate("stage")->Add<CameraPathData>();
  for (auto mask : {&CameraPathData::bgMask1003, &CameraPathData::bgMask1006, &CameraPathData::bgMask1009}) {
    ((*stage).*mask) = SceneObject::Create()->Add<MeshRenderer>();
    ((*stage).*mask)->SetMaterial(new Material);
  }
  auto path = [](std::initializer_list<float> places) {
    auto path = SceneObject::Create("path");
    for (float x : places) {
      auto point = SceneObject::Create("point", path);
      // Each number serves as both the x of a point and its turn about y in degrees, so arriving
      // at 40 can be checked for place and angle alike.
      point->SetPosition({x, 0, 0});
      point->SetEulerAngles({0, x, 0});
    }
    return path;
  };
  stage->path1003 = path({1, 2});
  stage->path1006 = path({5, 20, 40});
  std::string log;
  // There is no path for 1234: its callback is never called, and the flight to 1006 starts
  // regardless.
  stage->PlayCamera(1234, [&] { log += "never "; });
  stage->PlayCamera(1006, [&] { log += "there "; });
  World::AdvanceFor(2.1f);
  EXPECT_EQ(log, "there ");
  EXPECT_NEAR(eye->Position().x, 40, 1e-3f);
  EXPECT_NEAR(eye->EulerAngles().y, 40, 1e-2f);
  EXPECT_EQ(stage->bgMask1006->OwnMaterial()->GetFloat("_FadeInOutAlpha"), 1);
  stage->CloseCreatePanel([&] { log += "back"; });
  World::AdvanceFor(2.1f);
  EXPECT_EQ(log, "there back");
  // The way back ends at x = 1, the first point of path1003, and the mask of 1006 is faded out
  // again.
  EXPECT_NEAR(eye->Position().x, 1, 1e-3f);
  EXPECT_EQ(stage->bgMask1006->OwnMaterial()->GetFloat("_FadeInOutAlpha"), 0);
}

TEST(SceneCameras, WhatHidesThePlayerTurnsClearAndBack) {
  auto view = Eye()->Add<Camera_Transform>();
  view->object->SetPosition({0, 1, -10});
  view->targetObject = SceneObject::Create("hero");
  auto wall = SceneObject::Create("wall");
  wall->layer = TagManager::TranslucentLayer;
  // Halfway between the camera at z = -10 and the hero at the origin, so the wall blocks the view.
  wall->SetPosition({0, 1, -5});
  wall->Add<BoxCollider>();
  auto renderer = wall->Add<MeshRenderer>();
  Handle<Material> stone = new Material;
  // The empty slot must survive the exchange: the list keeps its length of two, and slot 1 gets a
  // material that fades as well.
  renderer->sharedMaterials = {stone, nullptr};
  World::AdvanceFor(0.5f);
  ASSERT_EQ(renderer->sharedMaterials.size(), 2u);
  // Alpha 0.6 after half a second fits a fall from 1 by 0.8 a second; it then rests at 0.2.
  EXPECT_NEAR(renderer->sharedMaterials[1]->GetColor("_Color").a, 0.6f, 0.05f);
  World::AdvanceFor(1);
  EXPECT_NEAR(renderer->sharedMaterials[0]->GetColor("_Color").a, 0.2f, 1e-4f);
  wall->SetPosition({5, 1, -5});
  World::AdvanceFor(0.04f);
  // Compares the handles, so an equal copy of the stone would not do.
  EXPECT_EQ(renderer->sharedMaterials[0], stone);
}

TEST(SceneCameras, TheSmoothOneStaysBehind) {
  auto view = Eye()->Add<Camera_SmoothFollow>();
  view->target = SceneObject::Create("hero");
  view->target->SetPosition({0, 0, 20});
  World::AdvanceFor(5);
  // With the hero at z = 20 the camera settles 6.75 behind and 2.5 above, looking ahead.
  EXPECT_LT(Vector3::Distance(view->object->Position(), {0, 2.5f, 13.25f}), 0.01f);
  EXPECT_GT(view->object->Forward().z, 0.9f);
}

}  // namespace
