/*
 * Checks the helpers that bind clicks, fill grids, play tweens and set bars, on real scene
 * objects. Where an effect comes later, as with removed children and running tweens, the test
 * advances the world and looks again.
 */
#include "core/common/Widgets.h"

#include <gtest/gtest.h>

#include "core/ExUIEvent.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

namespace {

TEST(ExUIEvent, ANewHandlerTakesThePlaceOfTheOld) {
  auto button = SceneObject::Create("button");
  auto label = button->Add<Label>();
  std::string calls;
  EXPECT_FALSE(HaveBindClick(button));
  ExecuteClickEvents(button);
  EXPECT_TRUE(BindClick(button, [&](Handle<SceneObject>) { calls += "a"; }));
  // The label sits on the button's object, so this handler replaces the one above. Both being
  // called would give "abutton".
  EXPECT_TRUE(BindClick(label, [&](Handle<SceneObject> object) { calls += object->name; }));
  EXPECT_TRUE(HaveBindClick(button));
  ExecuteClickEvents(button);
  EXPECT_EQ(calls, "button");
  EXPECT_FALSE(BindClick(Handle<Label>(), [](Handle<SceneObject>) {}));
  EXPECT_FALSE(BindPress(Handle<SceneObject>(), nullptr));

  SetTxt(label, 12);
  EXPECT_EQ(label->Text(), "12");
  SetTxt(label, 1.5f);
  EXPECT_EQ(label->Text(), "1.5");
  SetTxt(nullptr, "ignored");
}

TEST(Widgets, GridFilledFromATemplate) {
  auto grid = SceneObject::Create("grid")->Add<Grid>();
  // A child from an earlier filling. It goes only with the next frame, which is why four children
  // are counted at first and three after Advance.
  SceneObject::Create("old", grid->object);
  auto row = SceneObject::Create("row")->Add<Label>();
  // The template is inactive, yet its copies have to be active in the hierarchy.
  row->object->SetActive(false);
  std::vector<std::string> words = {"a", "b", "c"};
  auto labels = CommonUtil::InitGridList(
      words, grid, row, [](const std::string& word, Handle<Label> label) { SetTxt(label, word); }, true);
  ASSERT_EQ(labels.size(), 3u);
  EXPECT_EQ(grid->object->ChildCount(), 4u);
  EXPECT_EQ(labels[2]->Text(), "c");
  EXPECT_TRUE(labels[2]->object->ActiveInHierarchy());
  World::Advance(0.1f);
  EXPECT_EQ(grid->object->ChildCount(), 3u);
}

TEST(Widgets, TweensReportWhenTheFirstEnds) {
  auto object = SceneObject::Create("object");
  object->Add<Sprite>();
  auto tween = [&] {
    auto tween = object->Add<AlphaTween>();
    tween->duration = 0.5f;
    // Both start switched off, so that PlayTweens is what sets them going.
    tween->SetEnabled(false);
    return tween;
  };
  Handle<Tween> first = tween(), second = tween();
  int calls = 0;
  // Both last 0.5 s: nothing is reported at 0.3 s, and at 0.6 s there is one call, not one for
  // each tween.
  CommonUtil::PlayTweens({first, second}, [&] { calls++; });
  World::AdvanceFor(0.3f);
  EXPECT_EQ(calls, 0);
  World::AdvanceFor(0.3f);
  EXPECT_EQ(calls, 1);
  // The report hangs on the first entry. As that is null, the call comes at once, while the second
  // tween is still playing.
  CommonUtil::PlayTweens({nullptr, second}, [&] { calls++; });
  EXPECT_EQ(calls, 2);
  EXPECT_TRUE(second->Enabled());
  CommonUtil::PlayTweens({});
}

TEST(Widgets, BarsFollowTheirValues) {
  // An attribute of 0 still shows a short piece of bar, and values above the maximum stay at 1.
  EXPECT_NEAR(CommonUtil::GetAttrSliderValue(0, 1000), 0.0723f, 0.0001f);
  EXPECT_EQ(CommonUtil::GetAttrSliderValue(1000, 1000), 1);
  EXPECT_EQ(CommonUtil::GetAttrSliderValue(5000, 1000), 1);

  auto slider = SceneObject::Create("slider")->Add<Slider>();
  auto bar = SceneObject::Create("bar", slider->object)->Add<Sprite>();
  auto frame = SceneObject::Create("frame", bar->object)->Add<Sprite>();
  slider->foreground = bar;
  slider->SetValue(0.25f);
  bar->isFilled = true;
  // Set apart from the slider's 0.25 on purpose, so that the correction shows. The frame below the
  // bar is not of the filled kind and keeps 1.
  bar->fillAmount = 0.5f;
  CommonUtil::ChangeAllForeground(slider);
  EXPECT_EQ(bar->fillAmount, 0.25f);
  EXPECT_EQ(frame->fillAmount, 1);
}

}  // namespace
