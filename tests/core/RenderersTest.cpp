/*
 * Checks the helpers that find, recolour and hide renderers, and the test for points on screen.
 * The first test hangs one renderer below an active child and one below a hidden one, and gives
 * the former two shared materials. Colour changes have to land on the renderer's own materials and
 * leave the shared ones as they were.
 */
#include "core/common/Renderers.h"

#include <gtest/gtest.h>

#include "core/common/Geometry.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Device.h"

namespace {

// The caller owns the material and has to delete it, as the test does at its end.
Handle<Material> Named(const std::string& name) {
  auto* material = new Material;
  material->name = name;
  return material;
}

TEST(Renderers, WorkOnTheirOwnMaterials) {
  auto root = SceneObject::Create("root"), child = SceneObject::Create("child", root);
  auto hidden = SceneObject::Create("hidden", root);
  hidden->SetActive(false);
  auto skin = Named("skin"), glow = Named("PBR-Mask-Glow 2");
  auto renderer = child->Add<SkinnedMeshRenderer>();
  // The order matters: skin stands second, so the search by material name has to answer place 1.
  renderer->sharedMaterials = {glow, skin};
  hidden->Add<MeshRenderer>();

  std::vector<Handle<Renderer>> all;
  // The renderer of the hidden object is collected too, hence two.
  CommonUtil::GetAllRenderer(root, all);
  EXPECT_EQ(all.size(), 2u);

  auto [found, place] = CommonUtil::FindChildrenRender(root, "skin");
  EXPECT_EQ(found, renderer);
  EXPECT_EQ(place, 1);
  EXPECT_FALSE(CommonUtil::FindChildrenRender(root, "other").first);

  CommonUtil::ChangeColor(all, Color::red, 2);
  EXPECT_EQ(renderer->OwnMaterials()[1]->GetColor("_SideLightColor"), Color::red);
  EXPECT_EQ(renderer->OwnMaterials()[1]->GetFloat("_SideLightScale"), 1);
  // The glow material keeps its 0: materials of that name are passed over when the colour changes.
  EXPECT_EQ(renderer->OwnMaterials()[0]->GetFloat("_SideLightScale"), 0);
  EXPECT_EQ(skin->GetFloat("_SideLightPower"), 0);

  CommonUtil::ShowMeshRender(root, false);
  EXPECT_FALSE(renderer->Enabled());
  // The renderer below the hidden object is not switched off, although GetAllRenderer does find
  // it.
  EXPECT_TRUE(hidden->Get<Renderer>()->Enabled());
  delete skin.Get();
  delete glow.Get();
}

TEST(Geometry, OnScreenUpToTheRightEdge) {
  // Without a main camera nothing counts as on screen. The camera made below is found by its tag.
  EXPECT_FALSE(CommonUtil::IsInCameraViewField({0, 0, 5}));
  auto object = SceneObject::Create("camera");
  auto camera = object->Add<Camera>();
  object->tag = "MainCamera";
  camera->orthographic = true;
  camera->orthographicSize = 1;
  // An orthographic size of 1 is half the height of the view, so half its width equals the aspect
  // ratio.
  float edge = camera->Aspect();
  EXPECT_TRUE(CommonUtil::IsInCameraViewField({0, 0, 5}));
  EXPECT_TRUE(CommonUtil::IsInCameraViewField({-edge * 0.999f, 0, 5}));
  EXPECT_FALSE(CommonUtil::IsInCameraViewField({edge * 1.001f, 0, 5}));
  EXPECT_FALSE(CommonUtil::IsInCameraViewField({0, 0, -5}));
}

}  // namespace
