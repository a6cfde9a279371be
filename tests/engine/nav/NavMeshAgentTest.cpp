/*
 * Walks agents across floors made of box colliders and checks where they end up and what they keep
 * clear of. A test lays out its colliders, lets Walker start an agent at x = -5 and then runs the
 * world's clock, frame by frame where the way itself matters and in one go where the end is
 * enough.
 */
#include "engine/nav/NavMeshAgent.h"

#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace {

// The position is the middle of the box: a floor 1 thick has to lie at y = -0.5 for its top to be
// at 0, where the agents walk.
void Put(const char* layer, Vector3 position, Vector3 size) {
  auto object = SceneObject::Create(layer);
  object->layer = Layers::Find(layer);
  object->localPosition = position;
  object->Add<BoxCollider>()->size = size;
}

Handle<NavMeshAgent> Walker(Vector3 destination) {
  auto object = SceneObject::Create("walker");
  object->localPosition = {-5, 0, 0};
  auto agent = object->Add<NavMeshAgent>();
  agent->speed = 5;
  agent->acceleration = 25;
  agent->SetDestination(destination);
  return agent;
}

TEST(NavMeshAgent, WalksRoundAWall) {
  Put("Floor", {0, -0.5f, 0}, {20, 1, 20});
  Put("Wall", {0, 1, 0}, {1, 2, 12});
  auto agent = Walker({5, 0, 0});
  float widest = 0;
  // 8 seconds at up to 5 m/s, while the way round the wall's end is about 16 m long.
  for (int i = 0; i < 400; i++) {
    World::Advance(0.02f);
    Vector3 position = agent->object->Position();
    EXPECT_FALSE(std::abs(position.x) < 0.5f && std::abs(position.z) < 6) << position.x << " " << position.z;
    widest = std::fmax(widest, std::abs(position.z));
  }
  EXPECT_GT(widest, 6);
  EXPECT_LT(Vector3::Distance(agent->object->Position(), {5, 0, 0}), 0.3f);
  EXPECT_EQ(agent->CurrentSpeed(), 0);
}

TEST(NavMeshAgent, WalksRoundAPost) {
  Put("Floor", {0, -0.5f, 0}, {20, 1, 20});
  auto post = SceneObject::Create("post");
  post->layer = Layers::Find("Wall");
  auto body = post->Add<CapsuleCollider>();
  body->radius = 0.15f;
  body->height = 3;
  auto agent = Walker({5, 0, 0});
  for (int i = 0; i < 400; i++) {
    World::Advance(0.02f);
    // The post stands at the origin, so this is the distance from its axis: its radius of 0.15 and
    // 0.25 to spare.
    EXPECT_GT(agent->object->Position().Length(), 0.4f);
  }
  EXPECT_LT(Vector3::Distance(agent->object->Position(), {5, 0, 0}), 0.3f);
}

TEST(NavMeshAgent, EndsAtTheNearestPointThatCanBeReached) {
  Put("Floor", {0, -0.5f, 0}, {20, 1, 20});
  // As long as the floor is wide, so there is no way round. Its near face is at x = 2.75, and the
  // agent must stop a little before it.
  Put("AirWall", {3, 1, 0}, {0.5f, 4, 20});
  auto agent = Walker({8, 0, 2});
  World::AdvanceFor(6);
  EXPECT_NEAR(agent->object->Position().x, 2.3f, 0.5f);
  EXPECT_TRUE(agent->HasArrived());
  agent->SetEnabled(false);
  agent->SetEnabled(true);
  agent->SetDestination({8, 0, 2});
  World::AdvanceFor(1);
  EXPECT_TRUE(agent->HasArrived());  // he is still there
  EXPECT_EQ(agent->CurrentSpeed(), 0);
}

TEST(NavMeshAgent, GoesStraightWhereThereIsNoFloor) {
  auto agent = Walker({5, 0, 0});
  World::AdvanceFor(4);
  EXPECT_EQ(agent->object->Position(), (Vector3{5, 0, 0}));
}

TEST(NavMeshAgent, CatchesWhoRunsAway) {
  Put("Floor", {0, -0.5f, 0}, {40, 1, 40});
  Put("Wall", {0, 1, 0}, {1, 2, 12});
  auto agent = Walker({5, 0, 0});
  Vector3 prey{5, 0, 0};
  for (int i = 0; i < 600; i++) {
    // The prey makes 2 m/s and halts near z = 15 after some 375 steps, which leaves 225 to catch
    // up.
    prey.z += prey.z < 15 ? 0.04f : 0;
    agent->SetDestination(prey);
    // A destination that is no number must leave the one before it in force.
    agent->SetDestination({NAN, 0, INFINITY});
    World::Advance(0.02f);
  }
  EXPECT_LT(Vector3::Distance(agent->object->Position(), prey), 0.2f);
}

TEST(NavMeshAgent, SeesWallsThatComeLater) {
  Put("Floor", {0, -0.5f, 0}, {20, 1, 20});
  auto agent = Walker({5, 0, 0});
  World::AdvanceFor(4);
  // The agent has already crossed here, so a way remembered from before would lead through the
  // wall.
  Put("Wall", {0, 1, 0}, {1, 2, 12});
  agent->SetDestination({-5, 0, 0});
  for (int i = 0; i < 100; i++) {
    World::Advance(0.02f);
    Vector3 position = agent->object->Position();
    EXPECT_FALSE(std::abs(position.x) < 0.5f && std::abs(position.z) < 6);
  }
}

}  // namespace
