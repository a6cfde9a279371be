/*
 * Feeds keys, touches and text to Input as the system would, between frames, and reads them back
 * after World::Advance. What comes in waits in order and is spread over as many frames as it
 * needs, so that code asking once a frame misses nothing.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"

namespace {

TEST(Input, HoldsStillForAFrameAndShowsAQuickTapAtBothEnds) {
  Input::SetKey('w', true);
  Input::SetKey('w', false);
  // Nothing changes before the next frame, so all who ask within one frame get the same answer.
  EXPECT_FALSE(Input::GetKey('w'));
  World::Advance(0.02f);
  EXPECT_TRUE(Input::GetKey('w') && Input::GetKeyDown('w') && !Input::GetKeyUp('w'));
  World::Advance(0.02f);
  EXPECT_TRUE(!Input::GetKey('w') && !Input::GetKeyDown('w') && Input::GetKeyUp('w'));
  World::Advance(0.02f);
  EXPECT_FALSE(Input::GetKeyUp('w'));
}

TEST(Input, KeepsTheOrderOfSeveralQuickTaps) {
  for (bool held : {true, false, true, false}) Input::SetKey('w', held);
  for (int32 tap = 0; tap < 2; tap++) {
    // The same finger comes down twice; the second touch must not be merged with the first, so
    // each needs its own end.
    Input::SetTouch(7, {10, 10});
    Input::EndTouch(7);
  }
  int32 keys = 0, touches = 0;
  for (int32 frame = 0; frame < 9; frame++) {
    World::Advance(0.02f);
    keys += Input::GetKeyUp('w');
    touches += Input::TouchCount() == 1 && Input::Touches()[0].phase == TouchPhase::Ended;
  }
  EXPECT_EQ(keys, 2);
  EXPECT_EQ(touches, 2);
  EXPECT_EQ(Input::TouchCount(), 0);
}

// On a slow machine a click, some letters and Enter come within one frame.
TEST(Input, TextComesAfterTheClickThatChoseItsFieldAndBeforeWhatSendsIt) {
  for (bool held : {true, false}) Input::SetMouseButton(0, held);
  // Letters with nothing between them arrive as one text, but "next" has to wait behind Enter.
  Input::Type("hel");
  Input::Type("lo");
  for (bool held : {true, false}) Input::SetKey(Keys::Return, held);
  Input::Type("next");
  std::string seen;
  for (int32 frame = 0; frame < 8; frame++) {
    World::Advance(0.02f);
    if (Input::GetMouseButtonUp(0)) seen += "click ";
    if (Input::GetKeyDown(Keys::Return)) seen += "Enter ";
    // Asked last, so text arriving in the same frame as Enter would be noted after it; "hello"
    // must therefore come in an earlier frame.
    if (!Input::TypedText().empty()) seen += Input::TypedText() + " ";
  }
  EXPECT_EQ(seen, "click hello Enter next ");
}

TEST(Input, FollowsFingers) {
  auto phases = [] {
    std::string text;
    for (auto& touch : Input::Touches()) text += std::to_string(touch.fingerId) + NameOf(touch.phase) + " ";
    return text;
  };
  Input::SetTouch(7, {10, 10});
  Input::SetTouch(8, {50, 50});
  World::Advance(0.02f);
  EXPECT_EQ(phases(), "7Began 8Began ");
  // The first finger also acts as the left mouse button, in its position and in going down and up.
  EXPECT_TRUE(Input::GetMouseButtonDown(0));

  Input::SetTouch(7, {13, 14});
  World::Advance(0.02f);
  EXPECT_EQ(phases(), "7Moved 8Stationary ");
  EXPECT_EQ(Input::Touches()[0].deltaPosition, (Vector2{3, 4}));
  EXPECT_EQ(Input::MousePosition(), (Vector2{13, 14}));

  Input::EndTouch(7);
  Input::EndTouch(8, true);
  World::Advance(0.02f);
  // A touch that has ended is still listed for one frame, so that its last phase can be seen, and
  // is gone in the next.
  EXPECT_EQ(phases(), "7Ended 8Canceled ");
  EXPECT_TRUE(Input::GetMouseButtonUp(0));
  World::Advance(0.02f);
  EXPECT_EQ(Input::TouchCount(), 0);
}

}  // namespace
