/*
 * Checks timers and waiting routines by advancing the world frame by frame and comparing a text
 * log. The callbacks write "t" and "!" into the shared string told, and Frames adds a dot after
 * each frame and empties the log, so a mark stands before the dot of the frame it came in. Time
 * scale and pause are static and outlive a test, so the test that changes them puts them back.
 */
#include "core/TimerBehaviour.h"
#include "core/time/InvokeRepeat.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

std::string told;
void Tick() { told += "t"; }
void Finish() { told += "!"; }

struct Timers : testing::Test {
  void SetUp() override { told.clear(); }
  // What happens in each of the next frames of 0.3 s.
  std::string Frames(int count) {
    for (int i = 0; i < count; i++) {
      World::Advance(0.3f);
      told += ".";
    }
    return std::exchange(told, "");
  }
};

TEST_F(Timers, DelaysTicksAndEnd) {
  auto timers = TimerBehaviour::Instance();
  TimerBehaviour::After(1, On<&Finish>(), true, "once");
  Time::timeScale = 0;  // it counts real time
  EXPECT_EQ(Frames(4), "...!.");
  EXPECT_FALSE(timers->IsExecuting("once"));

  Time::timeScale = 1;
  timers->StartTimer(0, 0.5f, 3, On<&Tick>(), On<&Finish>(), false, "often");
  EXPECT_EQ(Frames(3), ".t.t.");
  TimerBehaviour::isPause = true;
  EXPECT_EQ(Frames(5), ".....");
  TimerBehaviour::isPause = false;
  EXPECT_EQ(Frames(3), "t!...");
}

TEST_F(Timers, KeysStandForAllTheirTimers) {
  auto timers = TimerBehaviour::Instance();
  // Keys need not be unique: RemoveTimer drops both a's without a call, while EndTimer makes both
  // b's finish before the first dot.
  for (const char* key : {"a", "b", "a", "b"}) TimerBehaviour::After(0.1f, On<&Finish>(), true, key);
  timers->RemoveTimer("a");
  timers->EndTimer("b");
  EXPECT_EQ(Frames(2), "!!..");
  // One that removes the others while they are walked.
  for (const char* key : {"a", "b", "a"}) TimerBehaviour::After(0, On<&Finish>(), true, key);
  // Added last, yet neither a gets its call: this timer has its turn before them, and only b's
  // mark remains.
  TimerBehaviour::After(
      0, [timers] { timers->RemoveTimer("a"); }, true, "c");
  EXPECT_EQ(Frames(1), "!.");
}

struct Waiter : Component {
  Routine WaitInEveryWay() {
    AWAIT(Seconds(1));
    AWAIT(RealSeconds(1));
    AWAIT(FixedStep());
    AWAIT(EndOfFrame());
    AWAIT(Until([] { return true; }));
    AWAIT(NextFrame());
    Finish();
  }
};

TEST_F(Timers, RoutinesWaitInEveryWay) {
  auto waiter = SceneObject::Create()->Add<Waiter>();
  waiter->StartRoutine(waiter->WaitInEveryWay());
  // The two waits of a second need 2 s together and six frames are 1.8 s, so nothing can be
  // finished yet.
  EXPECT_EQ(Frames(6), "......");
  EXPECT_NE(Frames(6).find('!'), std::string::npos);
}

struct Clock : Component {
  int32 seconds = 0;
  Routine Count() {
    for (;; seconds++) AWAIT(TellNothing());  // also in a routine of its own
  }
  Routine TellNothing() { AWAIT(Seconds(1)); }
  Routine Wait(float before, float then) {
    AWAIT(Seconds(before));
    AWAIT(NextFrame());
    AWAIT(Seconds(then));
    Finish();
  }
  Routine WaitWithoutTime(int32 times) {
    while (times-- > 0) AWAIT(Seconds(0));
    AWAIT(Seconds(0.9f));
    Finish();
  }
};

TEST_F(Timers, WhoCountsKeepsTheTimeAtEachFrameRate) {
  for (float frame : {0.007f, 0.0139f, 0.0167f, 0.0333f, 0.05f, 0.09f}) {
    int32 ticks = 0;
    auto clock = SceneObject::Create()->Add<Clock>();
    clock->StartRoutine(clock->Count());
    // The callback holds ticks by reference, so the timer has to be removed before this pass of
    // the loop ends.
    TimerBehaviour::Instance()->StartTimer(
        0, 0.1f, 1000, [&] { ticks++; }, nullptr, false, "ticks");
    World::AdvanceFor(30.1f, frame);
    // A wait has to pass its overshoot on to the next. At 0.09 s a frame, a second takes 12 frames
    // or 1.08 s, and without the carry only 27 would fit into 30.1 s.
    EXPECT_EQ(clock->seconds, 30) << frame;
    EXPECT_NEAR(ticks, 301, 1) << frame;
    TimerBehaviour::Instance()->RemoveTimer("ticks");
    DestroyNow(clock->object);
  }
}

TEST_F(Timers, OnlyTheNextWaitIsShorter) {
  auto clock = SceneObject::Create()->Add<Clock>();
  clock->StartRoutine(clock->Wait(0.4f, 0.6f));  // something else came between: its whole time
  // The 0.4 s end in frame 2 at 0.6 s, the frame between is the third, and 0.6 s more end in the
  // fifth.
  EXPECT_EQ(Frames(6), "....!..");
  clock->StartRoutine(clock->WaitWithoutTime(5));  // they are a frame late, not five
  // The five empty waits use up frames 1 to 5. The last 0.9 s would need three more, but one frame
  // of 0.3 s is credited, so it ends in frame 7.
  EXPECT_EQ(Frames(8), "......!..");
}

TEST_F(Timers, RepeatingUntilTheEnd) {
  auto repeat = SceneObject::Create()->Add<InvokeRepeat>();
  repeat->Begin(On<&Finish>(), 0, 1);
  // Takes the place of the first Begin: no "!" appears, and the ticks come at 0.3 s and 0.9 s.
  repeat->Begin(On<&Tick>(), 0.3f, 0.6f);
  EXPECT_EQ(Frames(4), "t..t..");
  repeat->End();
  EXPECT_EQ(Frames(4), "....");
}

}  // namespace
