/*
 * Checks colliders by their answers to rays and overlaps, by how they stop a moving
 * CharacterController, and by the events that they send. Body and Fighter build the scene;
 * questions and moves are answered at once from where the objects stand, while trigger and contact
 * events wait for World::Advance. Expected places follow from the sizes: a controller is 0.5 in
 * radius and 2 high, a unit box reaches 0.5 to either side. Tests that loop over many scenes call
 * World::Reset between them.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

constexpr float kStep = 0.02f;

// Returns the component, not the object, which stays within reach as body->object. Angles are in
// degrees.
template <class T>
Handle<T> Body(std::string name, Vector3 position, Vector3 scale = Vector3::one, Vector3 angles = Vector3::zero) {
  auto object = SceneObject::Create(std::move(name));
  object->localPosition = position;
  object->localScale = scale;
  object->SetLocalEulerAngles(angles);
  return object->Add<T>();
}

// With the centre raised by 1, half the height, the object's position is the point between the
// feet. The numbers below count on that: a ceiling at 5 stops the object at 3.
Handle<CharacterController> Fighter(Vector3 foot, std::string name = "hero") {
  auto body = Body<CharacterController>(std::move(name), foot);
  body->center = {0, 1, 0};
  return body;
}

// A position with NaN in it fails too, since no comparison with NaN holds.
void ExpectNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) {
  EXPECT_LT(Vector3::Distance(expected, actual), tolerance)
      << actual.x << ", " << actual.y << ", " << actual.z << " instead of " << expected.x << ", " << expected.y << ", "
      << expected.z;
}

// Writes events down in the order in which they come, as a mark, the other's name and a space, so
// that one string shows which came, how often and in what order.
struct Listener final : Component {
  std::string log;
  void Say(const char* what, Handle<Collider> other) { log += what + other->object->name + " "; }
  void OnTriggerEnter(Handle<Collider> other) override { Say("+", other); }
  void OnTriggerStay(Handle<Collider> other) override { Say("=", other); }
  void OnTriggerExit(Handle<Collider> other) override { Say("-", other); }
  void OnCollisionEnter(Handle<Collider> other) override { Say("bump ", other); }
  void OnCollisionStay(Handle<Collider> other) override { Say("lean ", other); }
  void OnCollisionExit(Handle<Collider> other) override { Say("off ", other); }
  // Empties the log as well, so the next look shows just what has happened since.
  std::string Take() { return std::exchange(log, ""); }
};

// --- questions ---

TEST(Physics, RaysMeetEveryShape) {
  // Turned by 45 degrees, its edge points at the origin from x = 10 - 1.4142 = 8.5858. A ray at z
  // = 0.2 meets the face 0.2 further on, at 8.7858.
  Body<BoxCollider>("box", {10, 0, 0}, {2, 4, 2}, {0, 45, 0});
  // The radius of 0.5 grows with the largest scale, 3, to 1.5, so the near side is at z = 8.5.
  Body<SphereCollider>("sphere", {0, 0, 10}, {3, 1, 1});
  // The scale makes it 4 long and the turn lays it along x: it reaches from x = -2 to 2, with its
  // underside at y = 9.5.
  Body<CapsuleCollider>("capsule", {0, 10, 0}, {1, 2, 1}, {0, 0, 90});
  auto* mesh = new Mesh;
  // The order of the corners makes the upper side the front. A ray from below passes through and
  // goes on to the capsule.
  mesh->vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}};
  mesh->triangles = {0, 1, 2, 0, 2, 3};
  auto floor = Body<MeshCollider>("floor", {0, -5, 0}, {2, 1, 2});
  floor->mesh = mesh;

  // The rays need not have length 1; the check of the distance below makes sure that it is in
  // metres even for a direction of length 5.
  struct {
    const char* what;
    Ray ray;
    const char* hit;  // "" for nothing
    Vector3 point, normal;
  } cases[] = {
      {"edge of a turned box", {{0, 0, 0.2f}, {5, 0, 0}}, "box", {8.7858f, 0, 0.2f}, {-0.7071f, 0, 0.7071f}},
      {"past the box's edge", {{0, 2.1f, 0}, {1, 0, 0}}, "", {}, {}},
      {"a sphere takes the largest scale", {{0, 0, 0}, {0, 0, 1}}, "sphere", {0, 0, 8.5f}, {0, 0, -1}},
      {"side of a lying capsule", {{1, 0, 0}, {0, 1, 0}}, "capsule", {1, 9.5f, 0}, {0, -1, 0}},
      {"round end of a capsule", {{5, 10, 0}, {-1, 0, 0}}, "capsule", {2, 10, 0}, {1, 0, 0}},
      {"a mesh from its front", {{1.9f, 0, 0}, {0, -1, 0}}, "floor", {1.9f, -5, 0}, {0, 1, 0}},
      {"a mesh from behind", {{1, -9, 0}, {0, 1, 0}}, "capsule", {1, 9.5f, 0}, {0, -1, 0}},
      {"from inside", {{0, 0, 10}, {0, 0, 1}}, "", {}, {}},
      {"no direction", {{0, 0, 9}, {0, 0, 0}}, "", {}, {}},
      {"not a number", {{NAN, 0, 0}, {0, 0, 1}}, "", {}, {}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    auto hit = Physics::Raycast(c.ray);
    EXPECT_EQ(c.hit, hit ? hit->collider->object->name : "");
    // A miss has no point to compare, and the name has been checked already.
    if (!hit) continue;
    ExpectNear(c.point, hit->point);
    ExpectNear(c.normal, hit->normal);
    EXPECT_NEAR(Vector3::Distance(c.ray.origin, hit->point), hit->distance, 0.001f);
  }

  // The sphere begins at 8.5: a reach of 8.4 falls short, and a line that ends at 8.6 gets there.
  EXPECT_FALSE(Physics::Raycast({{0, 0, 0}, {0, 0, 1}}, 8.4f)) << "too short";
  EXPECT_TRUE(Physics::Linecast({0, 0, 0}, {0, 0, 8.6f}));
}

TEST(Physics, PolygonsAreMetWithinTheirOutline) {
  auto map = Body<PolygonCollider>("map", {0, 0, 5}, {2, 2, 1});
  // Doubled by the scale, the upright arm covers x 0 to 2 and y 0 to 6, the lying one x 0 to 6 and
  // y 0 to 2. The point 3, 3 is inside the bounding box but in the notch.
  map->points = {{0, 0}, {0, 3}, {1, 3}, {1, 1}, {3, 1}, {3, 0}};  // an L
  // Asks from both sides of the plane at z = 5, as the outline has no back that lets rays through.
  auto hits = [](float x, float y) {
    return Physics::Raycast({{x, y, 0}, Vector3::forward}) && Physics::Raycast({{x, y, 9}, Vector3::back});
  };
  EXPECT_TRUE(hits(1, 5));
  EXPECT_TRUE(hits(5, 1));
  EXPECT_TRUE(hits(1, 1));
  EXPECT_FALSE(hits(3, 3));
  EXPECT_FALSE(hits(-1, 1));
}

TEST(Physics, QuestionsSeeObjectsWhereTheyStandNow) {
  auto parent = SceneObject::Create("parent");
  auto box = Body<BoxCollider>("box", {0, 0, 5});
  box->isTrigger = true;
  auto ahead = [] { return Physics::Raycast({{0, 0, 0}, {0, 0, 1}}); };
  EXPECT_FLOAT_EQ(4.5f, ahead()->distance) << "trigger volumes count";

  // The world isn't advanced anywhere in this test, so an answer from a position stored at the
  // last step would be wrong.
  box->object->localPosition.z = 7;
  EXPECT_FLOAT_EQ(6.5f, ahead()->distance);
  box->size.z = 3;
  // Half of the new depth is 1.5, and 7 - 1.5 = 5.5. The parent then adds 10.
  EXPECT_FLOAT_EQ(5.5f, ahead()->distance);
  box->object->SetParent(parent);
  parent->localPosition.z = 10;
  EXPECT_FLOAT_EQ(15.5f, ahead()->distance);
  ExpectNear({0.5f, 0.5f, 15.5f}, box->ClosestPoint({9, 9, 9}));
  // A point inside the box is its own closest point and isn't drawn to the surface.
  ExpectNear({0.1f, 0.1f, 17}, box->ClosestPoint({0.1f, 0.1f, 17}), 1e-6f);

  // Left out unless the caller's mask asks for this layer by itself.
  box->object->layer = Layers::kIgnoreRaycast;
  EXPECT_FALSE(ahead());
  EXPECT_TRUE(Physics::Raycast({{0, 0, 0}, {0, 0, 1}}, 100, Layers::Mask(Layers::kIgnoreRaycast)));
  box->object->layer = 0;
  parent->SetActive(false);
  EXPECT_FALSE(ahead());
  parent->SetActive(true);
  box->SetEnabled(false);
  EXPECT_FALSE(ahead());
}

TEST(Physics, AllHitsComeNearestFirst) {
  Body<BoxCollider>("far", {0, 0, 9});
  Body<BoxCollider>("near", {0, 0, 3});
  // At the same distance as the one before; such ties are expected in the order of creation.
  Body<BoxCollider>("twin", {0, 0, 3});
  std::string names;
  for (auto& hit : Physics::RaycastAll({{0, 0, 0}, {0, 0, 1}})) names += hit.collider->object->name + " ";
  EXPECT_EQ("near twin far ", names);
}

TEST(Physics, OverlapsOfSpheresAndBoxes) {
  auto wall = Body<BoxCollider>("wall", {0, 0, 5}, {4, 4, 1}, {0, 45, 0});
  // The wall's middle plane is 1.5 * 0.707 = 1.06 away and its face 0.5 less, within the radius of
  // 1. From z = 2.7 the face is 1.13 away.
  EXPECT_EQ(1u, Physics::OverlapSphere({0, 0, 3.5f}, 1).size());
  EXPECT_EQ(0u, Physics::OverlapSphere({0, 0, 2.7f}, 1).size());
  // The turn brings the wall's right end towards the viewer: at x = 1 its middle is at z = 4, at x
  // = -1 it is at 6.
  EXPECT_TRUE(Physics::CheckBox({1, 0, 3.4f}, {0.5f, 0.5f, 0.5f}));
  EXPECT_FALSE(Physics::CheckBox({-1, 0, 3.4f}, {0.5f, 0.5f, 0.5f})) << "the wall leads away from there";
  wall->isTrigger = true;
  // Unlike rays, which do meet trigger volumes, CheckBox looks for what takes up room.
  EXPECT_FALSE(Physics::CheckBox({1, 0, 3.4f}, {0.5f, 0.5f, 0.5f})) << "volumes leave room";
}

// --- moves ---

TEST(Controller, StopsAtWallsHoweverLongTheWayAndSlidesAlong) {
  auto hero = Fighter({0, 0, 0});
  Body<BoxCollider>("wall", {0, 1, 5}, {40, 3, 0.1f});
  EXPECT_FALSE(hero->Move({0, 0, 1}));
  // Move returns whether something was in the way. The wall is just 0.1 thick, so the whole way
  // has to be searched and not only its end.
  EXPECT_TRUE(hero->Move({0, 0, 1000}));
  // The wall's face is at 4.95, less the radius of 0.5.
  ExpectNear({0, 0, 4.45f}, hero->object->Position());
  // The part of the move that goes into the wall is lost, the part along it is kept whole.
  EXPECT_TRUE(hero->Move({3, 0, 3}));
  ExpectNear({3, 0, 4.45f}, hero->object->Position());

  Body<BoxCollider>("corner", {6, 1, 0}, {0.1f, 3, 40}, {0, 10, 0});
  hero->Move({50, 0, 50});
  Vector3 inCorner = hero->object->Position();
  // Small errors of the slide from one wall to the other would add up over 100 pushes and carry
  // him through or along.
  for (int i = 0; i < 100; i++) hero->Move({0.3f, 0, 0.1f});
  ExpectNear(inCorner, hero->object->Position());
  // Touching two walls must not hold him when he turns away from both.
  hero->Move({-1, 0, -1});
  ExpectNear(inCorner + Vector3{-1, 0, -1}, hero->object->Position());
}

TEST(Controller, ComesToRestBetweenTwoThings) {
  auto hero = Fighter({0.1f, 0, -2});
  // The crates are turned by 18 degrees either way and leave less than 0.8 between them, too
  // little for a body 1 wide. He comes a little off the middle, so he slides into the gap and gets
  // stuck.
  for (float side : {-0.9f, 0.9f}) Body<BoxCollider>("crate", {side, 0.5f, 0}, Vector3::one, {0, 20 * side, 0});
  for (int i = 0; i < 40; i++) {
    const float before = hero->object->Position().z;
    hero->Move({0, 0, 0.15f});
    // Being pushed out of one crate and then the other must not throw him back: he may stand
    // still, but not lose more than a millimetre.
    ASSERT_GE(hero->object->Position().z, before - 0.001f) << "step " << i;
  }
}

// Low things don't count as obstacles, as whoever moves the controller sets its height afterwards.
// An edge with its top at 0.25 is passed and one at 0.7 is not; a slope of 30 degrees is passed
// and one of 60 is not. The bridge's underside at 1.7 is below the top of his head at 2.
TEST(Controller, PassesWhatTheFloorCheckLifts) {
  struct {
    const char* what;
    Vector3 position, scale, angles;
    bool passes;
  } cases[] = {
      {"low edge", {0, 0, 5}, {4, 0.5f, 1}, {}, true},
      {"knee-high wall", {0, 0, 5}, {4, 1.4f, 1}, {}, false},
      {"gentle slope", {0, 0, 5}, {4, 0.2f, 6}, {-30, 0, 0}, true},
      {"steep slope", {0, 0, 5}, {4, 0.2f, 6}, {-60, 0, 0}, false},
      {"the floor that it has sunk into", {0, 0, 0}, {40, 0.2f, 40}, {}, true},
      {"low bridge", {0, 2.2f, 5}, {4, 1, 1}, {}, false},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    auto obstacle = Body<BoxCollider>(c.what, c.position, c.scale, c.angles);
    auto hero = Fighter({0, 0, 0});
    EXPECT_EQ(c.passes, !hero->Move({0, 0, 10}));
    // Both have to go at once, or they would stand in the way of the next case.
    DestroyNow(hero->object);
    DestroyNow(obstacle->object);
  }
}

TEST(Controller, VerticalMovesStopAtFloorAndCeiling) {
  Body<BoxCollider>("floor", {0, -0.5f, 0}, {40, 1, 40});
  Body<BoxCollider>("ceiling", {0, 5.5f, 0}, {40, 1, 40});
  auto hero = Fighter({0, 1, 0});
  EXPECT_FALSE(hero->IsGrounded());
  // The fall is cut short at the floor, but the step of 1 to the side is still made.
  EXPECT_TRUE(hero->Move({1, -3, 0}));
  ExpectNear({1, 0, 0}, hero->object->Position());
  EXPECT_TRUE(hero->IsGrounded());
  EXPECT_TRUE(hero->Move({0, 100, 0}));
  ExpectNear({1, 3, 0}, hero->object->Position());
  // A gap of 0.1 still counts as standing, while 1 above the floor did not.
  hero->object->localPosition.y = 0.1f;
  EXPECT_TRUE(hero->IsGrounded()) << "hovering a little";
}

TEST(Controller, FightersBlockEachOtherUnlessTold) {
  auto hero = Fighter({0, 0, 0});
  auto monster = Fighter({0, 0, 3}, "monster");
  hero->object->layer = 8;
  monster->object->layer = 9;
  // Starts anew from the origin each time. The monster stands halfway along the 6 m, so a free way
  // leads right through it.
  auto passes = [&] {
    hero->object->localPosition = Vector3::zero;
    return !hero->Move({0, 0, 6});
  };
  EXPECT_FALSE(passes());
  Physics::IgnoreLayerCollision(hero->object->layer, monster->object->layer);
  EXPECT_TRUE(passes());
  Physics::IgnoreLayerCollision(hero->object->layer, monster->object->layer, false);
  // The pair is set in one order and cleared in the other: it has none.
  Physics::IgnoreCollision(monster, hero);
  EXPECT_TRUE(passes());
  Physics::IgnoreCollision(hero, monster, false);
  EXPECT_FALSE(passes());
  monster->object->layer = Layers::kUI;
  EXPECT_TRUE(passes()) << "widgets are in nobody's way";
  monster->object->layer = 0;

  // Parts of its own body neither.
  auto arm = SceneObject::Create("arm", hero->object);
  arm->Add<BoxCollider>();
  // With the monster out of the way, the arm is all that could stop him.
  monster->SetEnabled(false);
  EXPECT_TRUE(passes());
}

TEST(Controller, WhoStartsInsideGetsOutButNotDeeper) {
  auto hero = Fighter({0, 0, 0});
  // Nearer than the two radii, which add up to 1, so the bodies overlap from the start.
  Fighter({0, 0, 0.4f}, "monster");
  // Not even a part of this step is made, since it leads further into the monster.
  hero->Move({0, 0, 1});
  ExpectNear({0, 0, 0}, hero->object->Position());
  hero->Move({0, 0, -2});
  ExpectNear({0, 0, -2}, hero->object->Position());
  // Reaches from z = -3.2 to -1.2 and so closes around him where he stands.
  Body<BoxCollider>("wall", {0, 1, -2.2f}, {40, 3, 2});
  hero->Move({0, 0, -1});
  ExpectNear({0, 0, -2}, hero->object->Position());
  // Leads out of the wall and past the monster: the step to the side leaves 1.08 between their
  // centres.
  hero->Move({1, 0, 2});
  ExpectNear({1, 0, 0}, hero->object->Position());
}

// A body with slips set may squeeze through other controllers where it would otherwise be held,
// but box colliders stop it as before.
TEST(Controller, WhoIsHemmedInSlipsOutBetweenOthersButNotIntoWalls) {
  auto hero = Fighter({0, 0, 0});
  Fighter({0.04f, 0, 1}, "before him");
  Fighter({-0.03f, 0, -1}, "behind him");
  Fighter({-1, 0, 0.3f}, "beside him");
  hero->Move({3, 0, 0});
  EXPECT_NEAR(hero->object->Position().x, 0, 0.1);
  hero->slips = true;
  Body<BoxCollider>("wall", {3, 1, 0}, {1, 3, 9});
  hero->Move({3, 0, 0});
  // The wall's face at 2.5, less the radius.
  ExpectNear({2, 0, 0}, hero->object->Position());
  // Leaves 1.45 between this fighter's centre and the wall, where two radii and his own need 1.5.
  // He gets by at the fighter's cost and not the wall's.
  Fighter({1.05f, 0, 0.9f}, "at the wall");
  hero->Move({0, 0, 3});
  ExpectNear({2, 0, 3}, hero->object->Position());
}

TEST(Controller, NobodyGetsIntoOneWhoStandsAloneHoweverLongHePushes) {
  // From dead ahead to a centimetre off. In between, the side to which he should slide hangs on
  // tiny differences.
  for (float aside : {0.0f, 1e-6f, 1e-4f, 1e-3f, 0.01f}) {
    SCOPED_TRACE(aside);
    World::Reset();
    auto hero = Fighter({0, 0, 0});
    hero->slips = true;
    auto foe = Fighter({aside, 0, 3}, "foe");
    for (int frame = 0; frame < 300; frame++) {
      hero->Move({0, 0, 0.08f});
      // Touching is at 1, so this allows 5 cm of overlap. It is asked after every frame, as he
      // might pass through and look fine at the end.
      ASSERT_GT(Vector3::Distance(hero->object->Position(), foe->object->Position()), 0.95f);
    }
  }
}

TEST(Controller, NobodyGetsIntoThoseWhoStandAtAWall) {
  for (float angle : {-15.0f, 0.0f, 15.0f, 45.0f})
    for (float gap : {0.05f, 0.9f}) {
      SCOPED_TRACE(std::to_string(angle) + " degrees, a wall " + std::to_string(gap) + " m behind them");
      World::Reset();
      auto hero = Fighter({0, 0, 0});
      hero->slips = true;
      // The foes' backs are at z = 2.1 and the wall's face is at 2.1 + gap, so the gap is the free
      // space behind them.
      Body<BoxCollider>("wall", {0, 1, 2.6f + gap}, {20, 3, 1});
      // Their centres are 1.3 apart, which leaves 0.3 between the bodies: he can't pass there
      // without pressing into one of them.
      const Handle<CharacterController> foes[] = {Fighter({-0.6f, 0, 1.6f}, "foe"),
                                                  Fighter({0.7f, 0, 1.6f}, "another")};
      for (int frame = 0; frame < 120; frame++) {
        hero->Move(Quaternion::AngleAxis(angle, Vector3::up) * Vector3{0, 0, 0.08f});
        for (auto& foe : foes) ASSERT_GT(Vector3::Distance(hero->object->Position(), foe->object->Position()), 0.95f);
      }
    }
}

TEST(Controller, WhoIsOnlyNudgedStaysWhereHeIs) {
  auto hero = Fighter({0, 0, 0});
  // Together the nudges make 0.03, three times what the check below allows, so they must not add
  // up.
  for (int frame = 0; frame < 1000; frame++) hero->Move({0, 0, 3e-5f});
  ExpectNear(Vector3::zero, hero->object->Position());
}

TEST(Controller, WhoStandsInTheOnlyWayOutHoldsHimForAMomentOnly) {
  auto hero = Fighter({0, 0, 0});
  hero->slips = true;
  // The inner faces are 1.2 apart. He fits with 0.1 on either side, but nobody fits beside the one
  // who stands in the way.
  for (float side : {-1.1f, 1.1f}) Body<BoxCollider>("wall", {side, 1, 0}, {1, 3, 9});
  Fighter({0.05f, 0, 1.1f}, "in the way");
  auto push = [&](int times) {
    while (times-- > 0) hero->Move({0, 0, 0.2f});
    return hero->object->Position().z;
  };
  // Nine pushes would take him 1.8 m if the way were free. The next thirty go on from where these
  // end and must bring him past the one at 1.1.
  EXPECT_LT(push(9), 0.9f);
  EXPECT_GT(push(30), 2);
}

TEST(Controller, NoRingOfOthersHoldsHimWhereverHePushes) {
  for (int others : {5, 6, 8, 12})
    for (float angle = 0; angle < 360; angle += 15) {
      SCOPED_TRACE(std::to_string(others) + " others, " + std::to_string(angle));
      World::Reset();
      auto hero = Fighter({0, 0, 0});
      hero->slips = true;
      // Spread evenly on a circle just wider than touching. Five leave gaps of 0.2 between them;
      // twelve overlap one another and leave none.
      for (int i = 0; i < others; i++)
        Fighter(Quaternion::AngleAxis(6 + 360.0f * static_cast<float>(i) / static_cast<float>(others), Vector3::up) *
                    Vector3{0, 0, 1.02f},
                "beside him");
      // 14.4 m of pushing, of which he must turn at least 2 into distance from the middle.
      for (int frame = 0; frame < 180; frame++)
        hero->Move(Quaternion::AngleAxis(angle, Vector3::up) * Vector3{0, 0, 0.08f});
      EXPECT_GT(hero->object->Position().Length(), 2);
    }
}

TEST(Controller, NonsenseBreaksNothing) {
  auto hero = Fighter({0, 0, 0});
  auto wall = Body<BoxCollider>("wall", {0, 1, 5}, {40, 3, 1});
  auto trigger = Body<SphereCollider>("trigger", {0, 0, 0});
  trigger->isTrigger = true;
  // The last is an ordinary float, but its square overflows to infinity.
  for (float bad : {NAN, INFINITY, -INFINITY, 3e38f}) {
    // A move that can't be made returns false, the same as one that meets nothing, and leaves him
    // where he was.
    EXPECT_FALSE(hero->Move({bad, 0, 0}));
    ExpectNear({0, 0, 0}, hero->object->Position());
    wall->object->localPosition.x = trigger->object->localScale.y = bad;
    EXPECT_FALSE(hero->Move({0, 0, 1}));
    World::Advance(kStep);
    // The answers don't matter here, just that the calls return.
    Physics::RaycastAll({{0, 0, 0}, {0, 0, 1}});
    wall->ClosestPoint({0, 0, 0});
    hero->object->localPosition = {bad, bad, 0};
    EXPECT_FALSE(hero->Move({0, 0, 1}));
    EXPECT_FALSE(hero->IsGrounded());
    World::Advance(kStep);
    // Needed before the next value, whose first check expects him at the origin.
    hero->object->localPosition = Vector3::zero;
  }
}

// --- a level ---

TEST(Level, WalkerKeepsToTheFloorMeetsTheVolumeAndStopsAtTheWall) {
  // Goes forward at 5 m/s in Update and takes its height from the floor in LateUpdate, after the
  // move. The controller itself just has to let it pass the step.
  struct Walker final : Component {
    void Update() override { Get<CharacterController>()->Move(Vector3::forward * (5 * Time::deltaTime)); }
    void LateUpdate() override {
      // Begins 1 above the feet and ends 1 below, so it finds floors that have risen as well as
      // sunk. The mask keeps it to the floor's layer.
      auto floor = Physics::Raycast({object->Position() + Vector3::up, Vector3::down}, 2, Layers::Mask(7));
      if (floor) object->localPosition.y = floor->point.y + 0.08f;
    }
  };
  // The second floor lies 0.2 higher, and they meet at z = 5.
  for (float z : {0.0f, 10.0f}) Body<BoxCollider>("floor", {0, z / 50 - 0.5f, z}, {10, 1, 10})->object->layer = 7;
  Body<BoxCollider>("wall", {0, 2, 12}, {10, 4, 1});
  auto volume = Body<BoxCollider>("volume", {0, 1, 6}, {4, 4, 2});
  volume->isTrigger = true;
  auto listener = volume->object->Add<Listener>();
  auto hero = Fighter({0, 0.5f, 0});
  hero->object->Add<Walker>();

  World::AdvanceFor(1.2f);
  // After 1.2 s he is at 6, in the middle of the volume. How many stays follow depends on the
  // frames, so just the first 11 characters are compared.
  EXPECT_EQ("+hero =hero", listener->Take().substr(0, 11));
  World::AdvanceFor(2);
  std::string log = listener->Take();
  EXPECT_EQ("-hero ", log.substr(log.size() - 6));
  // The height is 0.2 of the upper floor and the 0.08 of the walker; the wall's face at 11.5 less
  // the radius gives 11.
  ExpectNear({0, 0.28f, 11}, hero->object->Position());
  EXPECT_TRUE(hero->IsGrounded());
}

// --- contacts ---

TEST(Trigger, TellsWhoComesStaysAndGoes) {
  auto volume = Body<BoxCollider>("volume", {0, 0, 5}, {2, 2, 2});
  volume->isTrigger = true;
  // This layer hides the volume from rays, not from bodies.
  volume->object->layer = Layers::kIgnoreRaycast;
  auto listener = volume->object->Add<Listener>();
  auto hero = Fighter({0, 0, 0});
  // Lies in the volume throughout but never appears in the log: a plain collider isn't a body that
  // comes and goes.
  Body<BoxCollider>("static", {0, 0, 5});
  auto after = [&](Vector3 place) {
    hero->object->localPosition = place;  // past the controller
    World::Advance(kStep);
    return listener->Take();
  };

  EXPECT_EQ("", after({0, 0, 0}));
  EXPECT_EQ("+hero ", after({0, 0, 4}));
  EXPECT_EQ("=hero ", after({0, 0, 5}));
  EXPECT_EQ("-hero ", after({0, 0, 0}));

  after({0, 0, 5});
  hero->SetEnabled(false);
  // Switching him off drops the contact without a word, so when he is back he enters anew.
  EXPECT_EQ("", after({0, 0, 5})) << "no farewell from who is switched off";
  hero->SetEnabled(true);
  EXPECT_EQ("+hero ", after({0, 0, 5}));
  // Has to come before the switch; then the volume still hears an exit.
  hero->TakeLeave();
  hero->SetEnabled(false);
  EXPECT_EQ("-hero ", after({0, 0, 5})) << "but from who takes leave";
  hero->SetEnabled(true);
  EXPECT_EQ("+hero ", after({0, 0, 5}));
  // The volume forgets who was inside, so he enters again instead of staying.
  volume->SetEnabled(false);
  volume->SetEnabled(true);
  EXPECT_EQ("+hero ", after({0, 0, 5}));

  // No time passes, so no contacts are looked at, and his leaving is told in the first step after.
  Time::timeScale = 0;
  EXPECT_EQ("", after({0, 0, 0})) << "time stands still";
  // The scale is shared by the whole program and must be put back.
  Time::timeScale = 1;
  EXPECT_EQ("-hero ", after({0, 0, 0}));
  after({0, 0, 5});
  DestroyNow(hero->object);
  World::Advance(kStep);
  // Who is destroyed inside leaves no exit behind, like one switched off.
  EXPECT_EQ("", listener->Take());
}

TEST(Trigger, ReactsToRigidBodiesAndMovesItself) {
  auto volume = Body<SphereCollider>("volume", {0, 0, 0});
  volume->isTrigger = true;
  auto listener = volume->object->Add<Listener>();
  auto ear = Body<SphereCollider>("ear", {0, 0, 3});
  volume->object->localPosition.z = 3;
  World::Advance(kStep);
  EXPECT_EQ("", listener->Take());
  // Until now two plain colliders overlapped and nothing was told; one body of the pair is enough.
  ear->object->Add<RigidBody>();
  World::Advance(kStep);
  EXPECT_EQ("+ear ", listener->Take());
  // It makes no difference which of the two moves away.
  volume->object->localPosition.z = 0;
  World::Advance(kStep);
  EXPECT_EQ("-ear ", listener->Take());
}

// The first visitor is destroyed along with the volume while events are being handed out. A second
// listener and a second visitor are still waiting then, and neither may be served by what is gone.
TEST(Trigger, ListenersMayDestroyAnything) {
  struct Bomb final : Component {
    void OnTriggerEnter(Handle<Collider> other) override {
      DestroyNow(other->object);
      DestroyNow(object);
    }
  };
  auto volume = Body<BoxCollider>("volume", {0, 0, 0});
  volume->isTrigger = true;
  volume->object->Add<Bomb>();
  volume->object->Add<Listener>();
  auto hero = Fighter({0, 0, 0}), other = Fighter({0, 0, 0}, "other");
  World::Advance(kStep);
  EXPECT_FALSE(volume);
  EXPECT_FALSE(hero);
  // The volume was gone before his turn came.
  EXPECT_TRUE(other);
}

TEST(Contact, SolidsHearWhoRunsIntoThem) {
  auto wall = Body<BoxCollider>("wall", {0, 1, 2}, {4, 3, 1});
  auto listener = wall->object->Add<Listener>();
  auto hero = Fighter({0, 0, 0});
  auto after = [&](Vector3 move) {
    // Without the call the controller stays where its last move left it, which must not end the
    // contact.
    if (move != Vector3::zero) hero->Move(move);
    World::Advance(kStep);
    return listener->Take();
  };
  EXPECT_EQ("", after({0, 0, 0.5f}));
  // The wall's face is at 1.5, so he is stopped at z = 1 and touches it.
  EXPECT_EQ("bump hero ", after({0, 0, 3}));
  EXPECT_EQ("lean hero ", after({0, 0, 0.1f}));
  EXPECT_EQ("lean hero ", after({0, 0, 0})) << "a step without a move";
  EXPECT_EQ("off hero ", after({0, 0, -1}));
}

}  // namespace
