/*
 * Times single frames of the loaded game, once without effects and once with fifty. Setup starts
 * the content, plays the effects by cycling through five names and lets them run for a while
 * before the loop.
 */
#include <benchmark/benchmark.h>

#include "bench/battle/Starter.h"
#include "engine/scene/Scenes.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"

namespace {

// What 50 effects at once add to a frame. Below 0.3 ms.
void FiftyEffects(benchmark::State& state) {
  StartWithContent();
  const char* names[] = {"hit", "hit_heavy", "blade_wind", "level_up", "heal"};
  for (int64 i = 0; i < state.range(0); i++)
    EffectManager::Instance()->PlayEffectTransform(nullptr, names[i % 5], {static_cast<float>(i), 0, 0}, -1, false);
  // 30 frames are half a second, so work done while the effects start is neither timed nor
  // counted.
  for (int32 i = 0; i < 30; i++) World::Advance(kFrame);
  const auto playing = Scenes::FindComponents<EffectPrefabCtrl>();
  const int64 before = allocations;
  for (auto _ : state) World::Advance(kFrame);
  state.counters["effects"] = static_cast<double>(playing.size());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FiftyEffects)->Arg(0)->Arg(50)->Iterations(1000);

}  // namespace

BENCHMARK_MAIN();
