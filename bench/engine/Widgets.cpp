/*
 * Times the layout of a thousand widgets, a frame in which nothing of them changes, the measuring
 * of a label and a hundred running tweens. The library may call a benchmark several times with
 * more iterations, so each builds its own scene before the timed loop and ends with World::Reset.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"
#include "engine/ui/Widgets.h"

namespace {

// A thousand widgets: fifty rows in a table, each a grid of icons with a name.
void MakeList(std::vector<Handle<Arranger>>& arrangers) {
  auto list = SceneObject::Create("list");
  list->Add<Panel>();
  for (int32 row = 0; row < 50; row++) {
    auto line = SceneObject::Create("row", list);
    for (int32 i = 0; i < 19; i++) SceneObject::Create("icon", line)->Add<Sprite>();
    auto label = SceneObject::Create("name", line)->Add<Label>();
    label->SetText("[ffcc00]Sword of the north[-] x" + std::to_string(row));
    arrangers.push_back(line->Add<Grid>());
  }
  // The table comes last in the vector, so a pass over it arranges the fifty grids before the
  // table that holds them.
  arrangers.push_back(list->Add<TableLayout>());
}

// Under 1 ms.
void LayOutAThousand(benchmark::State& state) {
  std::vector<Handle<Arranger>> arrangers;
  MakeList(arrangers);
  for (auto _ : state)
    for (auto& arranger : arrangers) arranger->Reposition();
  World::Reset();
}
BENCHMARK(LayOutAThousand)->Unit(benchmark::kMicrosecond);

void FrameWithAThousandAtRest(benchmark::State& state) {
  std::vector<Handle<Arranger>> arrangers;
  MakeList(arrangers);
  for (auto _ : state) World::Advance(0.016f);
  World::Reset();
}
BENCHMARK(FrameWithAThousandAtRest)->Unit(benchmark::kMicrosecond);

void MeasureLabel(benchmark::State& state) {
  auto label = SceneObject::Create("label")->Add<Label>();
  int32 damage = 0;
  for (auto _ : state) {
    // The number changes each time, so a width remembered from the last text doesn't help.
    label->SetText(std::to_string(damage++));
    benchmark::DoNotOptimize(label->Width());
  }
  World::Reset();
}
BENCHMARK(MeasureLabel);

void HundredTweens(benchmark::State& state) {
  for (int32 i = 0; i < 100; i++) {
    auto tween = PositionTween::Begin(SceneObject::Create("icon"), 1, {100, 0});
    // Going back and forth keeps all hundred moving, however many frames the loop runs.
    tween->style = TweenStyle::PingPong;
  }
  for (auto _ : state) World::Advance(0.016f);
  World::Reset();
}
BENCHMARK(HundredTweens)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
