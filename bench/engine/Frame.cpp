/*
 * Times whole world frames under different loads: many updates, many waiting routines, and a mix
 * of cameras, walkers, animations and tweens. Two pairs of benchmarks also compare the engine with
 * plain C++, updates with direct calls and handles with pointers. Measure passes the plain time on
 * to the second of a pair through a global. Each benchmark ends with World::Reset, so the next
 * starts without its objects.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <functional>

#include "bench/Allocations.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Widgets.h"

namespace {

constexpr int kMany = 10000;

struct Counter : Component {
  int64 count = 0;
  void Update() override { count++; }
};

// Time of one run; the second of a pair tells its ratio to the first.
void Measure(benchmark::State& state, double& first, bool isFirst, const std::function<void()>& run) {
  // Timed by hand, because the ratio is needed in here, before the library gives its own result.
  auto begin = std::chrono::steady_clock::now();
  for (auto _ : state) run();
  std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
  // Seconds for one run: 0.2 s over 1000 iterations are 200 µs.
  double each = time.count() / static_cast<double>(state.iterations());
  if (isFirst)
    first = each;
  else
    state.counters["ratio"] = each / first;
}
// Set by the first benchmark of each pair and divided by in the second, so the first has to run
// before it. The order in which they are registered sees to that.
double plainCalls, plainReads;

// Takes up the same wait again whenever it ends, so the number of routines stays the same
// throughout the run.
Routine WaitForever(Wait wait) {
  for (;;) AWAIT(wait);
}

void PlainCalls(benchmark::State& state) {
  std::vector<Component*> components;
  for (int i = 0; i < kMany; i++) components.push_back(SceneObject::Create()->Add<Counter>().Get());
  Measure(state, plainCalls, true, [&] {
    // Called through the base class, so this is one virtual call per component and nothing else.
    for (auto* component : components) component->Update();
  });
  World::Reset();
}
BENCHMARK(PlainCalls);

// At most twice the plain calls.
void FrameOfManyUpdates(benchmark::State& state) {
  for (int i = 0; i < kMany; i++) SceneObject::Create()->Add<Counter>();
  // One frame ahead of the count, so that what the new components need in their first frame isn't
  // counted.
  World::Advance(0.016f);
  int64 before = allocations;
  Measure(state, plainCalls, false, [] { World::Advance(0.016f); });
  state.counters["allocations"] = static_cast<double>(allocations - before);
  World::Reset();
}
BENCHMARK(FrameOfManyUpdates);

// Under 1 ms.
void FrameOfManyWaitingRoutines(benchmark::State& state) {
  auto host = SceneObject::Create()->Add<Counter>();
  // The waits run from 1000 to 10,999 seconds, all different. At 0.016 s a frame the first is due
  // after 62,500 frames.
  for (int i = 0; i < kMany; i++) host->StartRoutine(WaitForever(Seconds(1000 + static_cast<float>(i))));
  World::Advance(0.016f);
  int64 before = allocations;
  for (auto _ : state) World::Advance(0.016f);
  state.counters["allocations"] = static_cast<double>(allocations - before);
  World::Reset();
}
BENCHMARK(FrameOfManyWaitingRoutines);

struct Walker : Component {
  void Update() override {
    // The steady turn bends the steps into a circle, so the walkers don't wander off however long
    // the run is.
    object->Rotate({0, 3, 0});
    Get<CharacterController>()->Move(object->Forward() * 0.05f);
    benchmark::DoNotOptimize(Physics::Raycast({object->Position() + Vector3::up, Vector3::down}, 2));
  }
};

// A little of everything that runs each frame. No allocations.
void FrameOfAllSorts(benchmark::State& state) {
  SceneObject::Create("root")->Add<UIRoot>();
  auto camera = SceneObject::Create("camera");
  camera->Add<Camera>();
  camera->Add<EventCamera>();
  SceneObject::Create("scene camera")->Add<Camera>()->depth = -1;
  SceneObject::Create("floor")->Add<BoxCollider>()->size = {50, 0.1f, 50};
  SceneObject::Create("trigger")->Add<BoxCollider>()->isTrigger = true;

  AnimatorController controller;
  controller.clips.resize(2);
  for (auto& clip : controller.clips) clip.loop = true;
  controller.clips[1].name = "walk";
  for (int i = 0; i < 20; i++) {
    auto walker = SceneObject::Create("walker");
    walker->Add<CharacterController>()->center = {0, 1.1f, 0};
    // NextFrame makes this routine resume in every frame, unlike the long waits above.
    walker->Add<Walker>()->StartRoutine(WaitForever(NextFrame()));
    walker->Add<Animator>()->controller = &controller;
    // The fade is too long to end, so each frame blends both clips. The tween below goes back and
    // forth and doesn't end either.
    walker->Get<Animator>()->CrossFadeSeconds("walk", 1e6f);
    PositionTween::Begin(SceneObject::Create("icon"), 1, {100, 0})->style = TweenStyle::PingPong;
  }
  // 300 frames, or 4.8 seconds, let start-up work and growing buffers settle before allocations
  // are counted.
  for (int i = 0; i < 300; i++) World::Advance(0.016f);
  int64 before = allocations;
  for (auto _ : state) World::Advance(0.016f);
  state.counters["allocations"] = static_cast<double>(allocations - before);
  World::Reset();
}
BENCHMARK(FrameOfAllSorts);

void ReadThroughPointer(benchmark::State& state) {
  std::vector<Counter*> all;
  for (int i = 0; i < 1000; i++) all.push_back(SceneObject::Create()->Add<Counter>().Get());
  // The sum is handed to DoNotOptimize, for without a use of it the compiler could remove the
  // reads.
  Measure(state, plainReads, true, [&] {
    int64 sum = 0;
    for (auto* counter : all) sum += counter->count;
    benchmark::DoNotOptimize(sum);
  });
  World::Reset();
}
BENCHMARK(ReadThroughPointer);

// At most one and a half times the pointer.
void ReadThroughHandle(benchmark::State& state) {
  std::vector<Handle<Counter>> all;
  for (int i = 0; i < 1000; i++) all.push_back(SceneObject::Create()->Add<Counter>());
  // The same loop over the same number of counters as in the pointer's benchmark, so the ratio
  // shows what the handle adds to each read.
  Measure(state, plainReads, false, [&] {
    int64 sum = 0;
    for (auto& counter : all) sum += counter->count;
    benchmark::DoNotOptimize(sum);
  });
  World::Reset();
}
BENCHMARK(ReadThroughHandle);

}  // namespace

BENCHMARK_MAIN();
