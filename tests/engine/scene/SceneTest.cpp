/*
 * Plays frames by hand with World::Advance and checks in what order components, routines, scene
 * loads and delayed calls get their turn. Many tests hang a Teller on an object: it appends a word
 * per callback to the shared string told, and Told() hands over what has gathered and empties it,
 * so an expectation covers what happened since the call before. Handles turn false once their
 * object, component or routine has ended, which is how the tests see that something is gone. A
 * test that changes Time::timeScale or Scenes::source puts it back itself.
 */
#include <gtest/gtest.h>

#include "core/Singletons.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

std::string told;  // what has happened, a word each

struct Teller : Component {
  std::string who = "a";
  Handle<SceneObject> friendly;
  // Left out of Fields on purpose: Copy carries over what Fields lists, so a copy has 0 here
  // whatever the original held.
  int32 secret = 0;
  void Fields(FieldList& f) override { f("who", who)("friendly", friendly); }

  void Tell(const char* what) { told += who + what + " "; }
  void Awake() override { Tell(".awake"); }
  void OnEnable() override { Tell(".on"); }
  void Start() override { Tell(".start"); }
  void FixedUpdate() override { Tell(".fixed"); }
  void Update() override { Tell(".update"); }
  void LateUpdate() override { Tell(".late"); }
  void OnDisable() override { Tell(".off"); }
  void OnDestroy() override { Tell(".gone"); }
};

// Serves for every kind of wait, as the wait comes in as a value. The text is kept as a bare
// pointer until the wait is over, so it has to outlive the routine, as string literals do.
Routine TellAfter(Handle<Teller> teller, Wait wait, const char* what) {
  AWAIT(wait);
  teller->Tell(what);
}

struct Scene_ : testing::Test {
  void SetUp() override { told.clear(); }
  // Takes the text and leaves an empty one in a single step, so no word is counted in two
  // expectations.
  std::string Told() { return std::exchange(told, ""); }
};

TEST_F(Scene_, TheFrameHasItsOrder) {
  auto object = SceneObject::Create("a");
  auto teller = object->Add<Teller>();
  EXPECT_EQ(Told(), "a.awake a.on ");
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "a.start a.update a.late ");
  // Started in another order than they are expected in: the kind of wait decides the place in the
  // frame, .step after FixedUpdate and .next after Update.
  teller->StartRoutine(TellAfter(teller, NextFrame(), ".next"));
  teller->StartRoutine(TellAfter(teller, EndOfFrame(), ".end"));
  teller->StartRoutine(TellAfter(teller, FixedStep(), ".step"));
  // Takes effect at the end of the coming frame. The object still gets its fixed step, Update and
  // LateUpdate, and leaves before routines that wait for EndOfFrame have their turn, so .end isn't
  // told.
  Destroy(object);
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "a.fixed a.step a.update a.next a.late a.off a.gone ");  // its last routine went with it
}

// Six frames of a sixtieth make 0.1 seconds, and each is expected to bring exactly one fixed step,
// so that things moved by steps don't stutter. A long frame of 0.05 makes up for its length with
// three.
TEST_F(Scene_, NothingThatMovesByStepsStandsStillInAFrame) {
  auto teller = SceneObject::Create("a")->Add<Teller>();
  World::Advance(0.02f);
  // Drops the words of the first frame, which also holds Start and would not match the text in the
  // loop.
  Told();
  for (int i = 0; i < 6; i++) {
    World::Advance(1 / 60.0f);
    EXPECT_EQ(Told(), "a.fixed a.update a.late ") << i;
  }
  World::Advance(0.05f);
  EXPECT_EQ(Told(), "a.fixed a.fixed a.fixed a.update a.late ");
  DestroyNow(teller->object);
}

TEST_F(Scene_, WaitsFollowTheirClock) {
  auto teller = SceneObject::Create()->Add<Teller>();
  teller->SetEnabled(false);  // routines go on
  // Game time stands while frames and real time go on. Five frames of 0.02 are 0.1 real seconds,
  // so RealSeconds is through and both game waits are not, even the one of zero length.
  Time::timeScale = 0;
  teller->StartRoutine(TellAfter(teller, Seconds(0), ".zero"));
  teller->StartRoutine(TellAfter(teller, Seconds(0.1f), ".game"));
  teller->StartRoutine(TellAfter(teller, RealSeconds(0.1f), ".real"));
  // Asks for the world's frame count, not for frames since the routine began. The expectations
  // need it below 7 after the sixth Advance and at 7 or more within the last four.
  teller->StartRoutine(TellAfter(teller, Until([] { return Time::frameCount >= 7; }), ".until"));
  Told();
  for (int i = 0; i < 5; i++) World::Advance(0.02f);
  EXPECT_EQ(Told(), "a.real ");
  Time::timeScale = 1;
  World::Advance(0.02f);
  EXPECT_EQ(Told(), "a.zero ");
  // With the frame before, these are five at full speed: 5 * 0.02 is the 0.1 that .game waits for.
  // The condition on the frame count holds earlier, so .until comes first.
  for (int i = 0; i < 4; i++) World::Advance(0.02f);
  EXPECT_EQ(Told(), "a.until a.game ");
}

Routine Inner(Handle<Teller> teller) {
  teller->Tell(".in");
  AWAIT(NextFrame());
  // The call through an empty handle fails on purpose. The failure has to end Inner and the
  // Nesting that awaits it, so .never stays untold.
  Handle<Teller>()->Tell("nobody");
}
// Awaiting another routine goes on in the same frame in which that one ends: .first, .second and
// .in are all told within one Advance.
Routine Nesting(Handle<Teller> teller) {
  AWAIT(TellAfter(teller, NextFrame(), ".first"));
  teller->Tell(".second");
  AWAIT(Inner(teller));
  teller->Tell(".never");
}

// Its host is gone before StartRoutine returns, which therefore has to hand back an ended routine.
// Without co_return the function would be no coroutine at all.
Routine EndHost(Handle<Teller> host) {
  DestroyNow(host->object);
  co_return;
}

TEST_F(Scene_, RoutinesNestAndEndWithAFailureOrTheirHost) {
  Console::Recording log;
  auto teller = SceneObject::Create()->Add<Teller>();
  teller->SetEnabled(false);
  Told();
  auto run = teller->StartRoutine(Nesting(teller));
  World::Advance(0.02f);
  EXPECT_EQ(Told(), "a.first a.second a.in ");
  EXPECT_TRUE(run);
  World::Advance(0.02f);
  EXPECT_FALSE(run);
  EXPECT_EQ(Told(), "");
  // The log entry names the source file in which the routine failed.
  EXPECT_TRUE(log.Has("SceneTest.cpp")) << log.entries.at(0).text;

  run = teller->StartRoutine(TellAfter(teller, NextFrame(), ".never"));
  // Switching the object off ends its routines for good, and switching it on again doesn't bring
  // them back. Disabling just the component, as above, lets them run.
  teller->object->SetActive(false);
  teller->object->SetActive(true);
  EXPECT_FALSE(run);
  EXPECT_FALSE(teller->StartRoutine(EndHost(teller)));
  EXPECT_FALSE(teller);
  World::Advance(0.02f);
}

TEST_F(Scene_, CopiesAreDeepAndPointInside) {
  auto row = SceneObject::CreateTemplate("row");
  auto icon = SceneObject::CreateTemplate("icon");
  icon->SetParent(row, false);
  auto teller = row->Add<Teller>();
  teller->who = "b";
  teller->friendly = icon;
  teller->secret = 7;
  EXPECT_EQ(Told(), "");  // a template sleeps
  auto parent = SceneObject::Create("parent");
  parent->localPosition = {1, 2, 3};
  row->localPosition = {1, 0, 0};
  // The copy keeps its local position below the new parent: (1, 2, 3) plus (1, 0, 0) gives the
  // expected (2, 2, 3).
  auto copy = row->Copy(parent);
  EXPECT_EQ(Told(), "b.awake b.on ");
  EXPECT_EQ(copy->Path(), "/parent/row(Clone)");
  EXPECT_EQ(copy->Position(), (Vector3{2, 2, 3}));
  // A handle to something inside the copied tree is turned to its counterpart in the copy, not
  // left pointing at the template's icon.
  EXPECT_EQ(copy->Get<Teller>()->friendly, copy->Find("icon"));
  EXPECT_EQ(copy->Get<Teller>()->secret, 0);
}

TEST_F(Scene_, DestroyedAtOnceInsideItsOwnCallback) {
  struct Killer : Component {
    Handle<SceneObject> victim;
    void Update() override { DestroyNow(victim); }
  };
  auto killer = SceneObject::Create()->Add<Killer>();
  auto after = SceneObject::Create("after")->Add<Teller>();
  // The killer ends its own object in the middle of its Update. The Teller created after it must
  // still get its Start, Update and LateUpdate in that frame.
  killer->victim = killer->object;
  World::Advance(0.01f);
  EXPECT_FALSE(killer);
  EXPECT_EQ(Told(), "a.awake a.on a.start a.update a.late ");
  EXPECT_TRUE(after);
}

// What callbacks do to the very lists that are being walked.
TEST_F(Scene_, NobodyIsLeftOutWhenNeighboursLeave) {
  struct Leaver : Component {
    // Takes the object away from its parent, and so shortens the list of children that SetActive
    // is walking at that moment.
    void Awake() override { Scenes::KeepAcrossLoads(object); }
  };
  struct OneOff : Component {
    // Ends itself before its OnEnable, which must then be left out, and shortens the list of
    // components in front of the Teller on the same object.
    void Awake() override { DestroyNow(this); }
    void OnEnable() override { told += "never "; }
  };
  auto parent = SceneObject::Create("parent");
  // Below a parent that is off, the children's Awake waits. All of them then wake in one walk when
  // the parent is switched on.
  parent->SetActive(false);
  auto leaver = SceneObject::Create("leaver", parent)->Add<Leaver>();
  auto rest = SceneObject::Create("rest", parent);
  rest->Add<OneOff>();
  rest->Add<Teller>();
  parent->SetActive(true);
  EXPECT_EQ(Told(), "a.awake a.on ");
  EXPECT_FALSE(leaver->object->Parent());
}

TEST_F(Scene_, SwitchedOffAndOnInItsStart) {
  // Leaving and entering the frame's lists during Start must end in one Update for this frame,
  // neither two nor none.
  struct Restless : Component {
    void Start() override {
      object->SetActive(false);
      object->SetActive(true);
    }
    void Update() override { told += "update "; }
  };
  auto object = SceneObject::Create();
  object->Add<Restless>();
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "update ");
  DestroyNow(object);
  // Two more frames, so that an entry left over from the switching would show itself by another
  // word.
  World::Advance(0.01f);
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "");
}

TEST_F(Scene_, LastCallbacksMoveThingsAbout) {
  struct Mover : Component {
    Handle<SceneObject> what, where;
    void OnDestroy() override { what->SetParent(where); }
  };
  auto parent = SceneObject::Create("parent"), child = SceneObject::Create("child", parent);
  auto other = SceneObject::Create("other"), saved = SceneObject::Create("saved", parent);
  auto teller = other->Add<Teller>();
  // Puts a Mover on child that acts when child is destroyed. Parent goes with everything below it,
  // so the three moves happen in the midst of that.
  auto move = [&](Handle<SceneObject> what, Handle<SceneObject> where) {
    auto mover = child->Add<Mover>();
    mover->what = what;
    mover->where = where;
  };
  move(child, nullptr);  // too late for itself
  // Moved out in time, so it outlives its former parent, while other is moved into a tree that is
  // going and is destroyed with it.
  move(saved, nullptr);
  move(other, parent);  // goes along
  Told();
  DestroyNow(parent);
  EXPECT_EQ(Told(), "a.off a.gone ");
  EXPECT_FALSE(child || other || teller);
  EXPECT_TRUE(saved);
  World::Advance(0.01f);
}

TEST_F(Scene_, ConditionsMayStartRoutines) {
  auto teller = SceneObject::Create()->Add<Teller>();
  teller->SetEnabled(false);
  Told();
  int32 tries = 0;
  // Each time it is asked, the list of routines grows by a hundred while the world walks it. It
  // holds at the second asking alone, so a skipped or repeated one would lose .done.
  auto condition = [teller, &tries] {
    for (int32 i = 0; i < 100; i++) teller->StartRoutine(TellAfter(teller, Seconds(9), ".late"));
    return ++tries == 2;
  };
  teller->StartRoutine(TellAfter(teller, Until(condition), ".done"));
  World::Advance(0.01f);
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "a.done ");
}

TEST_F(Scene_, AFailingCallbackCostsOnlyItself) {
  struct Failing : Component {
    // Fails by calling through an empty handle. Update runs into the same line again, yet the log
    // is expected to hold one entry for it. The Teller's callbacks aren't disturbed, and the
    // failed Awake doesn't keep Update from being called.
    void Awake() override { Handle<SceneObject>()->SetActive(false); }
    void Update() override {
      told += "tried ";
      Awake();
    }
  };
  Console::Recording log;
  SceneObject::Create()->Add<Failing>();
  SceneObject::Create()->Add<Teller>();
  World::Advance(0.01f);
  EXPECT_EQ(Told(), "a.awake a.on a.start tried a.update a.late ");
  EXPECT_EQ(log.entries.size(), 1u);  // one place, said once
}

TEST_F(Scene_, LoadsReplaceAllButWhatIsKept) {
  // Builds a scene from its name and answers whether that worked. It runs inside the Advance after
  // Load, not in Load itself, as old is still there in between.
  Scenes::source = [](const std::string& name) {
    auto teller = SceneObject::Create(name)->Add<Teller>();
    teller->who = name;  // before its Awake: the scene opens as a whole
    return true;
  };
  auto old = SceneObject::Create("old");
  auto kept = SceneObject::Create("kept");
  Scenes::KeepAcrossLoads(kept);
  struct TakesAlong : Component {
    Handle<SceneObject> other;
    void OnDestroy() override { Destroy(other); }
  };
  // The assignments run from right to left: the new object goes into other and from there into
  // taken. It is kept across loads, yet goes during this one, because the last callback of old
  // asks for it.
  auto taken = old->Add<TakesAlong>()->other = SceneObject::Create("taken along");
  Scenes::KeepAcrossLoads(taken);
  Scenes::Load("city");
  EXPECT_TRUE(old);
  World::Advance(0.01f);
  EXPECT_FALSE(old);
  EXPECT_FALSE(taken);  // nothing of the new scene meets it
  EXPECT_TRUE(kept);
  EXPECT_EQ(kept->GetScene()->name, "DontDestroyOnLoad");
  EXPECT_EQ(Told(), "city.awake city.on ");
  auto operation = Scenes::LoadAdditive("part");
  World::Advance(0.01f);
  EXPECT_TRUE(operation->isDone);
  // City and part are counted, the scene that holds the kept objects isn't. An additive load
  // leaves the active scene as it was.
  EXPECT_EQ(Scenes::Count(), 2u);
  EXPECT_EQ(Scenes::Active().name, "city");
  EXPECT_TRUE(Scenes::Find("/part"));
  Scenes::source = nullptr;
}

TEST_F(Scene_, SearchSeesWhatItShould) {
  auto root = SceneObject::Create("root");
  auto off = SceneObject::Create("off", root);
  auto deep = SceneObject::Create("deep", off);
  deep->tag = "hero";
  off->SetActive(false);
  EXPECT_EQ(Scenes::Find("/root"), root);
  // A search through the scenes passes by what is switched off, itself or through a parent. Find
  // and FindBelow on an object see it all the same.
  EXPECT_FALSE(Scenes::Find("root/off/deep"));
  EXPECT_FALSE(Scenes::FindWithTag("hero"));
  EXPECT_EQ(root->Find("off/deep"), deep);
  EXPECT_EQ(root->FindBelow("deep"), deep);
  off->SetActive(true);
  EXPECT_EQ(Scenes::FindWithTag("hero"), deep);
}

TEST_F(Scene_, DelayedCallsRepeatUntilCancelled) {
  auto teller = SceneObject::Create()->Add<Teller>();
  teller->SetEnabled(false);
  int32 calls = 0;
  Action<> action = [&calls, teller] {
    // Cancels from within the very call that is being made, so the repetition has to bear being
    // taken out while it runs.
    if (++calls == 3) teller->CancelInvoke();
  };
  // The first call comes after 0.1 and the next ones every 0.2, so 0.32 seconds hold those at 0.1
  // and 0.3. The third at 0.5 cancels, and the rest of the second brings none.
  teller->InvokeRepeating(action, 0.1f, 0.2f);
  World::AdvanceFor(0.32f);
  EXPECT_EQ(calls, 2);
  EXPECT_TRUE(teller->IsInvoking(action));
  World::AdvanceFor(1);
  EXPECT_EQ(calls, 3);
}

TEST(Maths, TurnsTheRightWay) {
  struct {
    Vector3 angles, ahead;
  } cases[] = {{{0, 90, 0}, {1, 0, 0}}, {{90, 0, 0}, {0, -1, 0}}, {{30, 90, 45}, {0.8660254f, -0.5f, 0}}};
  // Forward is +z. A quarter turn about y takes it to +x, one about x points it down. In the last
  // case the roll of 45 leaves it alone, and y is -sin 30, x is cos 30.
  for (auto& [angles, ahead] : cases) {
    Quaternion rotation = Quaternion::Euler(angles);
    EXPECT_LT(Vector3::Distance(rotation * Vector3::forward, ahead), 1e-5f);
    // Compares the rotations and not the angles, since different angles can mean the same
    // rotation, as when looking straight down.
    EXPECT_LT(Quaternion::Angle(Quaternion::Euler(rotation.EulerAngles()), rotation), 0.1f);
    EXPECT_LT(
        Quaternion::Angle(Quaternion::LookRotation(rotation * Vector3::forward, rotation * Vector3::up), rotation),
        0.1f);
  }
  EXPECT_EQ(Vector3().Normalized(), Vector3::zero);
  // Takes the short way over 360: half of the 20 degrees from 350 to 10 is 10, so 360 and not the
  // plain mean of 180.
  EXPECT_NEAR(Maths::LerpAngle(350, 10, 0.5f), 360, 1e-3);
}

struct Manager : BehaviorSingleton<Manager> {
  void Awake() override {
    // Has to come before Instance(), which then finds this component instead of making another
    // while this one is still waking.
    AwakeDontDestroyOnLoad();
    Instance()->wakes++;  // already this one
  }
  int32 wakes = 0;
};

TEST(Singletons, ComeBackAfterTheyWereDestroyed) {
  auto first = Manager::Instance();
  EXPECT_EQ(first->wakes, 1);
  EXPECT_TRUE(first->object->name.ends_with("Manager"));
  // A second Manager doesn't take the place of the first and isn't kept across the load, so it
  // goes with its scene.
  auto second = SceneObject::Create()->Add<Manager>();
  Scenes::Load("next");
  World::Advance(0.01f);
  EXPECT_TRUE(first);
  EXPECT_FALSE(second);
  first->DestroySelf();
  // Asking again after the first is destroyed makes a new one; the old handle isn't handed out any
  // more.
  EXPECT_NE(Manager::Instance(), first);
}

}  // namespace
