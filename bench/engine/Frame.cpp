#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <new>

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

// Allocations are counted: a frame in steady state makes none.
static int64 allocations = 0;
void* operator new(size_t size) {
  allocations++;
  void* memory = std::malloc(size);
  if (!memory) throw std::bad_alloc();
  return memory;
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

constexpr int kMany = 10000;

struct Counter : Component {
  int64 count = 0;
  void Update() override { count++; }
};

// Time of one run; the second of a pair tells its ratio to the first.
void Measure(benchmark::State& state, double& first, bool isFirst, const std::function<void()>& run) {
  auto begin = std::chrono::steady_clock::now();
  for (auto _ : state) run();
  std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
  double each = time.count() / static_cast<double>(state.iterations());
  if (isFirst)
    first = each;
  else
    state.counters["ratio"] = each / first;
}
double plainCalls, plainReads;

Routine WaitForever(Wait wait) {
  for (;;) AWAIT(wait);
}

void PlainCalls(benchmark::State& state) {
  std::vector<Component*> components;
  for (int i = 0; i < kMany; i++) components.push_back(SceneObject::Create()->Add<Counter>().Get());
  Measure(state, plainCalls, true, [&] {
    for (auto* component : components) component->Update();
  });
  World::Reset();
}
BENCHMARK(PlainCalls);

// At most twice the plain calls.
void FrameOfManyUpdates(benchmark::State& state) {
  for (int i = 0; i < kMany; i++) SceneObject::Create()->Add<Counter>();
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
  for (int i = 0; i < kMany; i++) host->StartRoutine(WaitForever(Seconds(1000 + static_cast<float>(i))));
  World::Advance(0.016f);
  int64 before = allocations;
  for (auto _ : state) World::Advance(0.016f);
  state.counters["allocations"] = static_cast<double>(allocations - before);
  World::Reset();
}
BENCHMARK(FrameOfManyWaitingRoutines);

void ReadThroughPointer(benchmark::State& state) {
  std::vector<Counter*> all;
  for (int i = 0; i < 1000; i++) all.push_back(SceneObject::Create()->Add<Counter>().Get());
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
