/*
 * Checks small helpers for lights, sprites, render textures and screen layouts. Some of them touch
 * state that outlives a test, namely the pool of render textures and the screen's resolution, so
 * the tests compare with the count taken at the start, release what they took and set the
 * resolution back.
 */
#include "core/ex/SceneChores.h"

#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace {

TEST(SceneChores, LightsOfAScene) {
  auto root = SceneObject::Create("root"), child = SceneObject::Create("child", root);
  auto hidden = SceneObject::Create("hidden", root);
  hidden->SetActive(false);
  std::vector<Handle<Light>> lights = {root->Add<Light>(), child->Add<Light>(), hidden->Add<Light>()};
  Ex::SetAllLightEnable(Scenes::Active(), false);
  EXPECT_FALSE(lights[0]->Enabled() || lights[1]->Enabled());
  // The light of the hidden object is not reached, so it stays enabled.
  EXPECT_TRUE(lights[2]->Enabled());
  Ex::setLightStatus(lights, true);
  EXPECT_TRUE(lights[0]->Enabled());
}

TEST(SceneChores, HiddenYetActive) {
  auto sprite = SceneObject::Create("sprite")->Add<Sprite>();
  // Hiding sets the alpha to 0.01 and leaves the object active.
  Ex::SetActiveWithArpha(sprite, false);
  EXPECT_EQ(sprite->color.a, 0.01f);
  EXPECT_TRUE(sprite->object->ActiveSelf());
  // A missing widget must be passed over without a failure.
  Ex::SetActiveWithArpha(nullptr, false);
}

TEST(SceneChores, RenderTexturesComeFromThePool) {
  int32 before = RenderTexture::InUse();
  auto widget = SceneObject::Create("widget")->Add<TextureWidget>();
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  Handle<RenderTexture> shown;
  Ex::SetRenderTexture(
      camera, [&](Handle<RenderTexture> texture) { shown = texture; }, 64, 32);
  EXPECT_EQ(camera->PixelRect().width, 64);
  // A texture that is handed in is used whatever its size, and the answer false says that none was
  // taken from the pool; the count below stays at one more than before.
  EXPECT_FALSE(Ex::SetRenderTexture(widget, shown, 10, 10));
  EXPECT_EQ(RenderTexture::InUse(), before + 1);
  Ex::ReleaseRenderTexture(shown);
  EXPECT_EQ(RenderTexture::InUse(), before);

  // Without a texture one is taken from the pool and the answer is true, so it has to be released
  // afterwards.
  EXPECT_TRUE(Ex::SetRenderTexture(widget, nullptr, 64, 32));
  Ex::ReleaseRenderTexture(widget->mainTexture.As<RenderTexture>());
}

TEST(SceneChores, LayoutsFitTheScreen) {
  auto width = Display::width, height = Display::height;
  Display::SetResolution(1600, 960, true);
  // At 1600 by 960 layouts are doubled, in position as well as in size.
  EXPECT_EQ(Ex::Fit(Rect{10, 20, 100, 50}), (Rect{20, 40, 200, 100}));
  Ex::Margins margins;
  // Fractions are cut off, not rounded: 5 * 1.5 = 7.5 becomes 7 and 3 * 1.5 = 4.5 becomes 4.
  Ex::Scale(margins, {5, 1, 2, 3}, 1.5f);
  EXPECT_EQ(margins, (Ex::Margins{7, 1, 3, 4}));
  Ex::Fit(margins, {5, 1, 2, 3}, true);
  EXPECT_EQ(margins, (Ex::Margins{10, 2, 4, 6}));
  Display::SetResolution(width, height, true);
}

}  // namespace
