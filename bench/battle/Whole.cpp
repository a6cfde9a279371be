// A whole fight, as the game plays it: the starter's hero among 20 thornlings, with projectiles, drops on the ground
// and the combat panel.
#include <benchmark/benchmark.h>

#include "app/AppGlobal.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "bench/battle/Starter.h"
#include "com/com_drop_item.pb.h"
#include "engine/scene/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "tools/sandbox/TestBattleNew.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

constexpr int32 kThornling = 2005, kMonsters = 20;

// Steps the world in whole frames until at least the given time has passed, as far as float sums
// allow: 0.2 s are about 12 frames.
void Wait(float seconds) {
  for (float time = 0; time < seconds; time += kFrame) World::Advance(kFrame);
}

void OpenFight() {
  StartWithContent();
  // A fixed seed, set before the scene opens, lets the draws made from here on start from the same
  // point in every run.
  Random::Seed(1);
  TestBattleNew::Open("Shore01");
  while (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_EntityGo) World::Advance(kFrame);
  // The loop above ends as soon as the hero has an object. One more second lets the scene settle.
  Wait(1);
}

void ThrowAt(Handle<EntityBase> target, Handle<EntityBase> from) {
  // Built on the first call and then shared by all projectiles, which is why it is const from
  // there on.
  static const auto ball = [] {
    auto data = MakeShared<Data::XoqEmissionData>();
    data->set_name("ball");
    data->set_startspeed(1);
    // A million seconds, far longer than the benchmark, so the lifetime doesn't end a projectile.
    data->set_existtime(1e6f);
    data->set_hurtmaxcount(-1);
    data->add_attackarea()->set_radius(0.1f);
    auto segment = data->add_flyingspeed();
    segment->set_istracking(true);
    segment->set_trackingrate(1);
    return Shared<const Data::XoqEmissionData>(data);
  }();
  // Starts 20 above the thrower, so at a speed of 1 the projectile is on its way for many seconds.
  const Vector3 above = from->GetPos() + Vector3::up * 20;
  XoqEmission::Create(from, target, ball, "", above, Vector3::forward, above, Vector3::forward, {});
}

void Frame(benchmark::State& state) {
  OpenFight();
  const bool isFight = state.range(0);
  auto scene = Scenes::FindComponent<TestBattleNew>();
  auto hero = AppGlobal::m_MainPlayer;
  std::vector<Handle<EntityMonsterNormal>> monsters;
  for (int32 i = 0; i < kMonsters; i++) {
    scene->CreateEnermy(kThornling, 1'000'000, false, false, 1);
    // The frames in between let the new monster appear before curMonster is used. It has to be
    // placed and stored in this turn, as the next one creates another.
    Wait(0.2f);
    // 20 steps of 18 degrees make a full circle of radius 6 round the hero. With i = 5 the angle
    // is 90 degrees and the offset is 6 along x.
    const float angle = static_cast<float>(i) * 18 * Maths::kRadians;
    scene->curMonster->m_EntityGo->SetPosition(hero->GetPos() + Vector3{std::sin(angle), 0, std::cos(angle)} * 6);
    ThrowAt(hero, scene->curMonster);
    monsters.push_back(scene->curMonster);
  }
  SceneDropingManager::Items loot;
  for (int32 i = 0; i < 10; i++) {
    loot.push_back(MakeShared<Proto::Com::InstanceDropItem>());
    loot.back()->set_data_id(1001);
    loot.back()->set_item_count(1);
  }
  SceneDropingManager::Instance()->DropBoom(loot, hero->GetPos() + Vector3{20, 0, 0});
  Wait(8);
  if (!isFight) {
    // Switched off only now, after the same setup as for the fight, so that both variants hold the
    // same kinds of things. The 3 seconds after it let attacks already begun run out.
    for (auto& monster : monsters) monster->m_ActorCtrl->SetAIEnable(false);
    Wait(3);
  }
  int64 quiet = 0, total = 0;
  const int64 before = allocations;
  for (auto _ : state) {
    const int64 frame = allocations;
    World::Advance(kFrame);
    // Adds 1 for a frame that allocated nothing. With 900 such frames out of 1200 the counter
    // shows 75.
    quiet += allocations == frame;
    total++;
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
  state.counters["quiet frames %"] = 100.0 * static_cast<double>(quiet) / static_cast<double>(total);
}
// The fixed 1200 iterations are 20 seconds of play.
BENCHMARK(Frame)->ArgName("fight")->Arg(1)->Arg(0)->Iterations(1200);  // 0: nobody attacks

}  // namespace

BENCHMARK_MAIN();
