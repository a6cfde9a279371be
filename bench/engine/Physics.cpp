#include "engine/physics/Physics.h"

#include <benchmark/benchmark.h>

#include "engine/physics/CharacterController.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace {

Handle<BoxCollider> Box(std::string layer, Vector3 position, Vector3 scale, Handle<SceneObject> parent) {
  auto object = SceneObject::Create(layer, parent);
  object->layer = Layers::Find(layer);
  object->localPosition = position;
  object->localScale = scale;
  return object->Add<BoxCollider>();
}

// A level of 200 colliders, most of them walls and triggers, with 20 fighters that walk about. Goal: below 0.2 ms for
// all their rays and moves of a frame and the triggers of a fixed step.
void FrameOfTwentyFighters(benchmark::State& state) {
  auto level = SceneObject::Create("level");
  for (int32 i = 0; i < 20; i++) {
    float x = static_cast<float>(i % 5) * 20, z = static_cast<float>(i / 5) * 20;
    Box("Floor", {x, -0.5f, z}, {20, 1, 20}, level);
    Box("FightingArea", {x, 0, z}, {20, 0.5f, 20}, level)->isTrigger = true;
  }
  for (int32 i = 0; i < 80; i++) {
    float x = static_cast<float>(i % 10) * 10, z = static_cast<float>(i / 10) * 10;
    Box(i % 2 ? "Wall" : "AirWall", {x, 1, z}, {6, 3, 0.5f}, level);
    Box("Ignore Raycast", {x, 1, z + 3}, {5, 3, 5}, level)->isTrigger = true;
  }
  std::vector<Handle<CharacterController>> fighters;
  for (int32 i = 0; i < 20; i++) {
    auto fighter = SceneObject::Create("fighter");
    fighters.push_back(fighter->Add<CharacterController>());
    fighters.back()->center = {0, 1, 0};
  }

  int32 floor = Layers::Mask(Layers::Find("Floor")), area = Layers::Mask(Layers::Find("FightingArea"));
  int32 walls = Layers::Mask(Layers::Find("Wall")) | Layers::Mask(Layers::Find("AirWall"));
  int32 frame = 0;
  for (auto _ : state) {
    // Back to their places now and then: the frames of a long run are like those of a short one.
    for (size_t i = 0; i < fighters.size() && frame % 100 == 0; i++) {
      fighters[i]->object->localPosition = {static_cast<float>(i % 5) * 2 + 30, 0.08f,
                                            static_cast<float>(i / 5) * 2 + 31};
      fighters[i]->object->localRotation = Quaternion::identity;
    }
    frame++;
    for (size_t i = 0; i < fighters.size(); i++) {
      SceneObject& fighter = *fighters[i]->object;
      fighter.Rotate({0, 1 + static_cast<float>(i % 3), 0});
      Vector3 forward = fighter.Forward();
      fighters[i]->Move(forward * 0.00002f);
      fighters[i]->Move(forward * 0.1f);
      Vector3 above = fighter.Position() + Vector3::up;
      benchmark::DoNotOptimize(Physics::Raycast({above, Vector3::down}, 2, floor));
      benchmark::DoNotOptimize(Physics::Raycast({above, Vector3::down}, 2, area));
      benchmark::DoNotOptimize(Physics::Raycast({above, forward}, 1, walls));
    }
    PhysicsWorld::Step();
  }
  World::Reset();
}
BENCHMARK(FrameOfTwentyFighters);

}  // namespace

BENCHMARK_MAIN();
