/*
 * Plays timelines frame by frame and checks which clips are told what. A director and its clips
 * sit on one object. Teller writes a sign per call into the shared told: + and - for start and
 * stop of the whole, brackets for start and end of a clip, and between them the time within the
 * clip. After() plays one frame and hands over what was written, so an expected text is one
 * frame's events in order.
 */
#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/timeline/TimelineDirector.h"

namespace {

std::string told;

struct Teller : TimelineClip {
  std::string who;
  void Fields(FieldList& f) override {
    TimelineClip::Fields(f);
    f("who", who);
  }
  void OnGraphStart() override { told += who + "+ "; }
  void OnClipStart() override { told += who + "( "; }
  // Rounded to hundredths, so that sums of float times can be compared as text.
  void OnClipFrame(float time) override { told += ToText(std::round(time * 100) / 100) + " "; }
  void OnClipEnd() override { told += who + ") "; }
  void OnGraphStop() override { told += who + "- "; }
};

struct Timeline : testing::Test {
  // Stands before director, whose initial value needs the object; members are set up in the order
  // of their declaration.
  Handle<SceneObject> object = SceneObject::Create("timeline");
  Handle<TimelineDirector> director = object->Add<TimelineDirector>();
  void SetUp() override { told.clear(); }
  Handle<Teller> Add(const char* who, float start, float duration) {
    auto clip = object->Add<Teller>();
    clip->who = who;
    clip->start = start;
    clip->duration = duration;
    return clip;
  }
  std::string After(float seconds) {
    World::Advance(seconds);
    return std::exchange(told, "");
  }
};

TEST_F(Timeline, PlaysByItselfAndTellsItsClips) {
  Add("a", 0, 0.25f);
  Add("b", 0.3f, 0.05f);  // shorter than a frame
  Add("c", 0.5f, 0.5f);
  // The end of the last clip: 0.5 + 0.5.
  EXPECT_EQ(director->Duration(), 1);
  // The first frame shows time 0, whatever its length. The next stand at 0.2, 0.4 and 0.6. Clip b
  // from 0.3 to 0.35 falls between two of them, so it starts and ends without a time.
  EXPECT_EQ(After(0.2f), "a+ b+ c+ a( 0 ");
  EXPECT_EQ(After(0.2f), "0.2 ");
  EXPECT_EQ(After(0.2f), "a) b( b) ");
  EXPECT_EQ(After(0.2f), "c( 0.1 ");
  EXPECT_EQ(After(2), "c) a- b- c- ");
  EXPECT_FALSE(director->IsPlaying());
  // The time stops at the end and doesn't run on to 2.6.
  EXPECT_EQ(director->Time(), 1);
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(After(0.2f), "a+ b+ c+ a( 0 ");
  object->SetActive(false);
  // Switching off ends the running clip first and then stops all three, though they aren't playing
  // any more.
  EXPECT_EQ(After(0.2f), "a) a- b- c- ");
}

TEST_F(Timeline, AJumpLeavesOutWhatLiesBetween) {
  Add("a", 0, 0.2f);
  Add("b", 0.3f, 0.1f);
  Add("c", 0.5f, 0.5f);
  director->playOnAwake = false;
  EXPECT_EQ(After(0.1f), "");
  director->Play();
  World::Advance(0.1f);
  told.clear();
  // Goes past b, which lies from 0.3 to 0.4 and hears nothing. The next frame shows 0.99 itself,
  // 0.49 into c, before time moves on.
  director->SetTime(0.99f);
  EXPECT_EQ(After(0.1f), "a) c( 0.49 ");
  EXPECT_EQ(After(0.1f), "c) a- b- c- ");
}

TEST_F(Timeline, ACopyPlaysOnItsOwnObjects) {
  auto door = SceneObject::Create("door", object);
  director->tracks = {{"door", door}};
  auto clip = object->Add<ActivationClip>();
  clip->track = "door";
  clip->start = 5;
  // The original is off and doesn't play, so its door keeps its state. The copied track points to
  // the copied door, which is hidden until second 5.
  object->SetActive(false);
  auto copy = object->Copy();
  copy->SetActive(true);
  World::Advance(0.1f);
  EXPECT_TRUE(door->ActiveSelf());
  EXPECT_FALSE(copy->Find("door")->ActiveSelf());
}

TEST_F(Timeline, ShowsBoundObjects) {
  auto door = SceneObject::Create("door");
  director->tracks = {{"door", door}, {"other", nullptr}};
  // A track bound to nothing and one that isn't listed must not keep the first clip from working.
  for (const char* track : {"door", "other", "unknown"}) {
    auto clip = object->Add<ActivationClip>();
    clip->track = track;
    clip->start = 0.5f;
  }
  World::Advance(0.1f);
  EXPECT_FALSE(door->ActiveSelf());
  World::Advance(0.6f);
  EXPECT_TRUE(door->ActiveSelf());
  // Once unbound, the door is left as it was last shown, and the clips have no more hold on it.
  director->Bind("door", nullptr);
  World::Advance(1);
  EXPECT_TRUE(door->ActiveSelf());
}

}  // namespace
