/*
 * Times path following for a crowd whose target never rests. Setup lays a floor and a grid of
 * walls, then places 20 agents. Each iteration moves the hero's position along a circle and has
 * each agent take it as its destination and update. The agents are updated directly, so the rest
 * of a world frame isn't timed.
 */
#include <benchmark/benchmark.h>

#include "engine/nav/NavMeshAgent.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace {

void Put(const char* layer, Vector3 position, Vector3 size) {
  auto object = SceneObject::Create(layer);
  object->layer = Layers::Find(layer);
  object->localPosition = position;
  object->Add<BoxCollider>()->size = size;
}

// Twenty monsters chase a hero who runs about among a hundred walls: each gets a new destination every frame.
void FrameOfTwentyChasers(benchmark::State& state) {
  Put("Floor", {0, -0.5f, 0}, {100, 1, 100});
  // Ten by ten walls, 10 apart from -45 to 45: wall 37 stands at x = 25, z = -15.
  for (int32 i = 0; i < 100; i++)
    Put("Wall", {static_cast<float>(i % 10) * 10 - 45, 1, static_cast<float>(i / 10) * 10 - 45}, {6, 3, 0.5f});
  std::vector<Handle<NavMeshAgent>> agents;
  for (int32 i = 0; i < 20; i++) {
    auto monster = SceneObject::Create("monster");
    monster->localPosition = {static_cast<float>(i) * 4 - 40, 0, 20};
    agents.push_back(monster->Add<NavMeshAgent>());
  }
  float angle = 0;
  for (auto _ : state) {
    angle += 0.01f;
    // 0.01 radians on a radius of 20 move the hero by 0.2 a frame.
    Vector3 hero{std::cos(angle) * 20, 0, std::sin(angle) * 20};
    for (auto& agent : agents) {
      agent->SetDestination(hero);
      agent->Update();
    }
  }
  World::Reset();
}
BENCHMARK(FrameOfTwentyChasers);

}  // namespace

BENCHMARK_MAIN();
