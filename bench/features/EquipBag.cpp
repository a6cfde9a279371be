/*
 * Measures the stutter a player sees when the equipment bag opens and when it is sorted. The setup
 * loads the content and the UI root, lets sixty frames pass and fills the store with a made-up
 * server reply. Each round then opens the screen, clicks the sort button and closes the screen
 * again. The results are the two counters, since the library's own time covers the whole round.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/battle/Starter.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr int32 kJob = 1003;

void FillBag(int32 count) {
  std::vector<int32> kinds;
  // Three qualities by six places give 18 kinds, from 10201001 to 10406001.
  for (int32 quality = 2; quality <= 4; quality++)
    for (int32 place = 1; place <= 6; place++) kinds.push_back(10000001 + quality * 100000 + place * 1000);
  auto pieces = MakeShared<Proto::CS::GetEquipRes>();
  for (int32 i = 0; i < count; i++) {
    auto& piece = *pieces->add_equip_infos();
    piece.mutable_item_info()->set_id(static_cast<uint64>(i + 1));
    // Steps of 7 share no factor with 18, so the kinds come mixed (0, 7, 14, 3 and so on) and all
    // turn up before one repeats.
    piece.mutable_item_info()->set_data_id(kinds[static_cast<size_t>(i * 7) % kinds.size()]);
    piece.mutable_equip_grow_info()->set_streng_level(i % 10);
  }
  auto store = Store();
  store->RoleBaseInfo->set_role_job(kJob);
  store->HandleRoleBagEquipGet(pieces);
}

// How long the longest frame takes while the bag opens, and when it is sorted another way.
void EquipBag(benchmark::State& state) {
  StartWithContent();
  ResourceManager::Instance()->LoadResource(
      "Prefab/UI/$CommonScreen/GameUIRoot.prefab",
      [](Shared<ResLoadParams>, Handle<Object> loaded) { loaded.As<SceneObject>()->Copy()->SetActive(true); });
  for (int32 i = 0; i < 60; i++) World::Advance(kFrame);
  FillBag(static_cast<int32>(state.range(0)));
  auto longest = [](int32 frames) {
    double most = 0;
    while (frames-- > 0) {
      const auto start = std::chrono::steady_clock::now();
      World::Advance(kFrame);
      most =
          std::max(most, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    return most;
  };
  double opening = 0, sorting = 0;
  for (auto _ : state) {
    // Open itself runs outside the clock: the counter holds the longest of the thirty frames after
    // it.
    GameUIRoots::Open<EquipBagScreen>();
    opening = std::max(opening, longest(30));
    auto screen = GameUIRoots::Get<EquipBagScreen>();
    const auto start = std::chrono::steady_clock::now();
    // Only the click and what it does at once are timed, not the frames that follow.
    ExecuteClickEvents(screen->control->btnSort);
    sorting =
        std::max(sorting, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    screen->OnClose();
    // Lets the closing run its course before the next round opens the screen; the time is thrown
    // away.
    longest(5);
  }
  state.counters["opening ms"] = opening;
  state.counters["sorting ms"] = sorting;
}
BENCHMARK(EquipBag)->Arg(100)->Arg(10000)->Iterations(6)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
