/*
 * Drives an Animator one frame at a time and compares what it shows with short texts. The
 * fixture's controller starts in standby, and SetUp spends the first frame, so a test begins at
 * "standby 0". Requests, parameters and controllers are set between frames and show in the next
 * World::Advance, which After joins with reading the result. Mover, Ear and Greeter record what
 * the animator tells to others: root motion, events and entered states.
 */
#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

struct Mover : Component {
  Vector3 way;
  int32 calls = 0;
  // Adds up the motion without applying it, so a test can tell what was handed over from what
  // moved the object.
  void OnAnimatorMove() override {
    way += Get<Animator>()->deltaPosition;
    calls++;
  }
};

struct Ear : Component, AnimationReceiver {
  std::string heard;
  void OnAnimationEvent(const std::string& operation) override { heard += operation + " "; }
};

struct Greeter : AnimatorStateBehaviour {
  std::string entered;
  void OnStateEnter(Animator&, const AnimatorStateInfo& info) override { entered += info.state->name + " "; }
};

struct Animator_ : testing::Test {
  AnimatorController controller;
  Handle<SceneObject> object = SceneObject::Create("hero");
  Handle<Animator> animator;

  void SetUp() override {
    controller.clips = {
        {.name = "standby", .loop = true}, {.name = "attack", .length = 2}, {.name = "walk", .loop = true}};
    animator = object->Add<Animator>();
    animator->controller = &controller;
    // The first frame only shows the starting state at time 0; its 0.1 seconds aren't counted.
    World::Advance(0.1f);
  }
  // Times are shares of the clip's length, rounded to thousandths: 0.1 seconds are 0.1 of standby
  // but 0.05 of attack, which lasts two seconds. During a fade the next state follows after ">",
  // and without a state the text is empty.
  std::string Now() const {
    auto tell = [](const AnimatorStateInfo& info) {
      return info.state ? info.state->name + " " + ToText(std::round(info.normalizedTime * 1000) / 1000) : "";
    };
    return tell(animator->Current()) + (animator->IsInTransition() ? " > " + tell(animator->Next()) : "");
  }
  std::string After(float seconds) {
    World::Advance(seconds);
    return Now();
  }
};

TEST_F(Animator_, RequestsShowAtTheNextEvaluationWithExactlyTheirTime) {
  EXPECT_EQ(Now(), "standby 0");
  EXPECT_EQ(After(0.1f), "standby 0.1");
  animator->Play("attack", 0);
  EXPECT_EQ(Now(), "standby 0.1");
  EXPECT_TRUE(animator->HasRequest());
  // The frame that takes up a request shows exactly the time asked for and doesn't add its own 0.1
  // seconds.
  EXPECT_EQ(After(0.1f), "attack 0");
  EXPECT_FALSE(animator->HasRequest());
  EXPECT_EQ(After(0.5f), "attack 0.25");
  animator->Play("attack");  // it is in that state already
  EXPECT_EQ(After(0.5f), "attack 0.5");
  animator->Play("attack", 0);
  EXPECT_EQ(After(0.5f), "attack 0");
  // An unknown state is ignored and attack runs on: 4.5 of its 2 seconds make 2.25.
  animator->Play("nothing", 0);
  EXPECT_EQ(After(4.5f), "attack 2.25");  // never held at its end
  EXPECT_EQ(animator->Current().length, 2);
  EXPECT_TRUE(animator->Current().IsName("Base Layer.attack"));
  EXPECT_TRUE(animator->HasState("Base Layer.walk"));
  EXPECT_FALSE(animator->HasState("Walk"));
}

TEST_F(Animator_, FadesRunBothStatesAndEndInTheNewOne) {
  animator->CrossFadeSeconds("attack", 0.2f, 1);
  // The offset of one second is half of attack. The fade's clock starts with the frame that shows
  // it, so 0.2 seconds are over in the third frame, not the second.
  EXPECT_EQ(After(0.1f), "standby 0.1 > attack 0.5");
  EXPECT_EQ(After(0.1f), "standby 0.2 > attack 0.55");
  EXPECT_EQ(After(0.1f), "attack 0.6");
  animator->CrossFade("walk", 0.5f, 0.5f);  // half of the two seconds
  EXPECT_EQ(After(0.1f), "attack 0.65 > walk 0.5");
  // 0.9 of the fade's one second has passed, so both states still run: attack goes from 0.65 to
  // 1.1, walk from 0.5 to 1.4.
  EXPECT_EQ(After(0.9f), "attack 1.1 > walk 1.4");
  animator->Play("standby", 0);  // a jump ends a fade
  EXPECT_EQ(After(0.1f), "standby 0");
}

TEST_F(Animator_, ClocksAndSpeed) {
  animator->speed = 2;
  EXPECT_EQ(After(0.1f), "standby 0.2");
  animator->speed = 0;
  EXPECT_EQ(After(0.1f), "standby 0.2");
  animator->speed = 1;
  Time::timeScale = 0;
  EXPECT_EQ(After(0.1f), "standby 0.2");
  // The unscaled clock goes on though timeScale is still 0.
  animator->unscaledTime = true;
  EXPECT_EQ(After(0.1f), "standby 0.3");
  EXPECT_EQ(animator->Current().length, 1);
}

TEST_F(Animator_, StartsAnewWithItsObjectOrAnotherController) {
  animator->Play("attack", 0.5f);
  World::Advance(0.1f);
  animator->SetEnabled(false);
  World::Advance(0.1f);
  animator->SetEnabled(true);
  // Disabling the component only halts it. The 0.1 seconds in between are lost, and 0.2 more add
  // 0.1 to the 0.5 it had. Switching the whole object off and on, below, goes back to the start.
  EXPECT_EQ(After(0.2f), "attack 0.6");
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(After(0.1f), "standby 0");

  AnimatorController other;
  other.clips = {{.name = "ride"}, {.name = "attack"}};
  animator->controller = &other;
  animator->Play("attack", 0);  // asked for in the same frame: it holds
  EXPECT_EQ(After(0.1f), "attack 0");
  animator->controller = &controller;
  EXPECT_EQ(After(0.1f), "standby 0");
  auto copy = object->Copy();
  // The copy has its starting state at once, before any frame has passed.
  EXPECT_EQ(copy->Get<Animator>()->Current().state->name, "standby");
  animator->controller = nullptr;
  EXPECT_EQ(After(0.1f), "");
}

TEST_F(Animator_, RootMotionGoesToTheComponentThatTakesIt) {
  AnimatorController moving;
  moving.clips = controller.clips;
  moving.clips[1].ahead = 4;
  moving.clips[2].ahead = 1;
  animator->controller = &moving;
  // Turned by 90 degrees, the object's forward is the world's x axis, so motion ahead shows in x.
  object->SetEulerAngles({0, 90, 0});
  animator->applyRootMotion = true;
  animator->Play("walk", 0.5f);
  World::AdvanceFor(0.3f, 0.1f);                  // the first frame only shows it
  EXPECT_NEAR(object->Position().x, 0.2f, 1e-4);  // at an even pace
  World::AdvanceFor(1.8f, 0.1f);
  // Twenty counted frames of 0.1 at one unit a second make 2. Walk starts over on the way, and
  // that must not pull the object back.
  EXPECT_NEAR(object->Position().x, 2, 1e-4);

  animator->applyRootMotion = false;
  auto mover = object->Add<Mover>();
  animator->Play("attack", 0);
  World::AdvanceFor(3, 0.1f);
  EXPECT_NEAR(object->Position().x, 2, 1e-4);
  EXPECT_NEAR(mover->way.x, 4, 1e-4);  // once only: it doesn't loop
  // The call comes in each of the 30 frames, also after the clip's two seconds, when there is
  // nothing left to add.
  EXPECT_EQ(mover->calls, 30);
  mover->SetEnabled(false);
  World::Advance(0.1f);
  EXPECT_EQ(mover->calls, 30);
}

TEST_F(Animator_, TellsEventsAndEntries) {
  Greeter greeter;
  controller.clips[1].events = {{0, "swing"}, {0.9f, "hit"}};
  controller.clips[2].events = {{0.5f, "step"}};
  controller.states = {{.name = "walk"}, {.name = "attack"}};
  controller.states[1].behaviours = {&greeter};
  AnimatorController fresh;
  fresh.clips = controller.clips;
  fresh.states = controller.states;
  animator->controller = &fresh;
  auto ear = object->Add<Ear>();
  World::Advance(0.1f);
  World::Advance(2.6f);
  // The first entry of states, walk, is where it starts, not the first clip. One long frame of 2.6
  // seconds passes the step at 0.5, 1.5 and 2.5 and must tell all three.
  EXPECT_EQ(ear->heard, "step step step ");
  animator->Play("attack", 0);
  World::AdvanceFor(5, 0.1f);
  // An event at time 0 is told though the frame that shows attack adds no time, and neither event
  // repeats since attack doesn't loop.
  EXPECT_EQ(ear->heard, "step step step swing hit ");
  EXPECT_EQ(greeter.entered, "attack ");
}

TEST_F(Animator_, FollowsItsOwnTransitions) {
  AnimatorController own;
  own.clips = {{.name = "idle", .loop = true}, {.name = "in"}, {.name = "run", .loop = true}};
  own.states = {{.name = "idle"}, {.name = "in"}, {.name = "run"}};
  own.states[0].transitions = {{.to = "in", .conditions = {{.parameter = "In"}}},
                               {.to = "run", .conditions = {{.parameter = "run"}}}};
  own.states[1].transitions = {{.to = "idle", .exitTime = 1}};
  own.states[2].transitions = {{.to = "idle", .conditions = {{.parameter = "run", .isNot = true}}}};
  animator->controller = &own;
  EXPECT_EQ(After(0.1f), "idle 0");
  animator->SetTrigger("In");
  EXPECT_EQ(After(0.1f), "in 0");
  EXPECT_EQ(After(1), "in 1");
  // At exitTime 1 the clip has been shown to its end; the next frame goes back to idle.
  EXPECT_EQ(After(0.1f), "idle 0");
  EXPECT_EQ(After(0.1f), "idle 0.1");  // the trigger is used up
  animator->SetBool("run", true);
  EXPECT_EQ(After(0.1f), "run 0");
  animator->SetBool("run", false);
  EXPECT_EQ(After(0.1f), "idle 0");
}

TEST_F(Animator_, MovesNodes) {
  auto camera = SceneObject::Create("Camera", object);
  controller.clips[1].tracks = {
      {.path = "Camera", .y = {{{0, 1}, {1, 1}}}, .yaw = {{{0, 0, 180, 180}, {1, 180, 180, 180}}}}};
  animator->Play("attack", 0.5f);
  World::Advance(0.1f);
  EXPECT_EQ(camera->localPosition, Vector3(0, 1, 0));
  // Key times are shares of the clip too: half of attack is one second, yet the yaw is halfway to
  // 180.
  EXPECT_NEAR(camera->LocalEulerAngles().y, 90, 1e-3);
}

}  // namespace
