// What it takes to draw a fight: the hero among 20 thornlings, under the combat panel and 300 widgets. For a frame that
// nobody sees, and whole, as a machine without a graphics card does it.
#include <benchmark/benchmark.h>

#include <chrono>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "bench/battle/Starter.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Widgets.h"
#include "show/Show.h"
#include "show/Window.h"
#include "tools/sandbox/TestBattleNew.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr int32 kThornling = 2005, kMonsters = 20, kWidgets = 300;

// Game time, not real time: it runs whole frames until their sum reaches the given seconds,
// without sleeping.
void Wait(float seconds) {
  for (float time = 0; time < seconds; time += kFrame) World::Advance(kFrame);
}

void OpenFight() {
  StartWithContent();
  TestBattleNew::Open("Shore01");
  while (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_EntityGo) World::Advance(kFrame);
  auto scene = Scenes::FindComponent<TestBattleNew>();
  for (int32 i = 0; i < kMonsters; i++) {
    scene->CreateEnermy(kThornling, 1'000'000, false, false, 1);
    // The monsters enter one after another, which takes about four seconds of game time for all
    // twenty.
    Wait(0.2f);
  }
  for (int32 i = 0; i < kWidgets; i++) {
    auto widget = SceneObject::Create("widget", GameUIRoots::Instance->fixedLayout1);
    widget->layer = Layers::kUI;
    // The column is a remainder but the height a fraction, so each widget stands 1.5 above the one
    // before. Widget 21 is at x = 50 - 475 = -425 and y = 1.05 * 30 - 225 = -193.5.
    widget->localPosition = {static_cast<float>(i % 20) * 50 - 475, static_cast<float>(i) / 20 * 30 - 225, 0};
    if (i % 2)
      widget->Add<Sprite>()->spriteName = "card";
    else
      widget->Add<Label>()->SetText("Thornling " + std::to_string(i));
  }
  Wait(1);
}

void PaintFight(benchmark::State& state) {
  const bool isWhole = state.range(0);
  Window window(1280, 720, Window::Kind::InMemory);
  Show::Begin();
  if (isWhole) Show::Simplify();
  Show::isSeen = false;
  OpenFight();
  Show::isSeen = isWhole;
  for (int i = 0; i < 10; i++) Camera::RenderAll();  // makes what it needs
  for (auto _ : state) {
    // Without the two hooks Advance can't paint through them, so the drawing is left to the timed
    // RenderAll below. They have to be back before it.
    auto paint = std::exchange(Painter::paint, nullptr);
    auto finish = std::exchange(Painter::finish, nullptr);
    World::Advance(kFrame);  // everybody moves on
    Painter::paint = paint;
    Painter::finish = finish;
    const auto begin = std::chrono::steady_clock::now();
    Camera::RenderAll();
    if (isWhole) window.Show();
    // Only drawing counts as the time of a round, as UseManualTime asks. The CPU time still covers
    // the whole loop, Advance included, on all threads of the process.
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
  }
  // Read before Show::End, while the show is still up.
  state.counters["bodies"] = Show::Bodies();
  state.counters["widgets"] = Show::Widgets();
  Show::End();
  World::Reset();
}
BENCHMARK(PaintFight)->Arg(0)->Arg(1)->Iterations(100)->UseManualTime()->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
