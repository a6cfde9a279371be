/*
 * Steps the world's clock by hand and checks what clips and the body solver do to their objects.
 * Clips move an object's position through the states of Animation; offsets given to
 * FullBodySolver, directly or by a modifier such as Push, bend a body in the next solve and are
 * then gone.
 */
#include "engine/animation/Animation.h"

#include <gtest/gtest.h>

#include "engine/animation/FullBodySolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

TEST(Animation, PlaysClipsBothWaysAndInARow) {
  auto object = SceneObject::Create();
  auto animation = object->Add<Animation>();
  // The x curve rises from 0 to 1 with slope 1, so x equals the time of the state. Played
  // backwards from its end, it stands at 0.75 after a quarter of a second.
  animation->clips = {{.name = "turn", .tracks = {{.x = {{{0, 0, 1, 1}, {1, 1, 1, 1}}}}}},
                      {.name = "fade", .length = 0.5f}};
  EXPECT_FALSE(animation->Play("none"));
  EXPECT_EQ(animation->State("none"), nullptr);

  auto turn = animation->State("turn");
  turn->time = turn->length;
  turn->speed = -1;
  animation->Play("turn");
  World::Advance(0.25f);
  EXPECT_EQ(turn->time, 0.75f);
  EXPECT_NEAR(object->localPosition.x, 0.75f, 1e-5);
  World::AdvanceFor(1, 0.25f);
  EXPECT_FALSE(animation->IsPlaying());
  EXPECT_NEAR(object->localPosition.x, 0, 1e-5);

  turn->speed = 1;
  animation->Play("turn");
  animation->PlayQueued("fade");
  animation->State("fade")->wrapMode = WrapMode::ClampForever;
  World::Advance(1);
  EXPECT_FALSE(turn->enabled);
  World::Advance(2);
  // ClampForever holds the time at the clip's length of 0.5 and still counts as playing, however
  // much time goes by.
  EXPECT_EQ(animation->State("fade")->time, 0.5f);
  EXPECT_TRUE(animation->IsPlaying());

  turn->enabled = true;  // posed by hand
  turn->SetNormalizedTime(0.3f);
  animation->Sample();
  EXPECT_NEAR(object->localPosition.x, 0.3f, 1e-5);

  turn->SetNormalizedTime(1);
  turn->speed = 0;
  object->SetActive(false);
  object->SetActive(true);
  World::Advance(0.1f);
  EXPECT_NEAR(object->localPosition.x, 1, 1e-5);
}

struct Push : OffsetModifier {
  Vector3 found;
  void OnModifyOffset() override {
    found = ik->Offset(BodyEffector::Head);
    ik->Offset(BodyEffector::Head) += Vector3::up;
  }
};

TEST(FullBodySolver, AsksForPushesBeforeEachSolveAndClearsThem) {
  auto object = SceneObject::Create();
  auto solver = object->Add<FullBodySolver>();
  auto push = object->Add<Push>();
  World::Advance(0.1f);
  World::Advance(0.1f);
  // Push read the offset in the second frame before adding to it, so zero shows that the first
  // frame's push was cleared.
  EXPECT_EQ(push->found, Vector3::zero);
  Time::timeScale = 0;
  solver->Offset(BodyEffector::Head) = Vector3::right;
  World::Advance(0.1f);
  // With the time standing still there is no solve: nothing is cleared, and Push adds no up to it.
  EXPECT_EQ(solver->Offset(BodyEffector::Head), Vector3::right);
}

TEST(FullBodySolver, BendsABodyForAsLongAsItIsPushed) {
  auto spine = SceneObject::Create("spine"), head = SceneObject::Create("head", spine);
  head->localPosition = Vector3::up;
  auto solver = spine->Add<FullBodySolver>();
  solver->spine = {spine};
  solver->head = head;
  solver->Offset(BodyEffector::Body) = Vector3::right;
  World::Advance(0.1f);
  // The head at (0, 1) is wanted at (1, 1), which is 45 degrees from up.
  EXPECT_NEAR(Vector3::Angle(head->Position(), Vector3::up), 45, 0.1f);
  World::Advance(0.1f);
  EXPECT_EQ(spine->localRotation, Quaternion::identity);
}

}  // namespace
