/*
 * Times the UI message bus when it delivers to one listener at once, and when it pumps a queue in
 * which nothing is due. The bus is static, so each benchmark takes its listeners or messages out
 * again at the end.
 */
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace {

using Bus = MessageDispatcher<UIMsg>;

struct Listener : Component {
  int64 sum = 0;
  void Hear(const Message<UIMsg>& message) { sum += *message.data.As<int32>(); }
};

// Under 50 ns.
void SendToOneListener(benchmark::State& state) {
  auto listener = SceneObject::Create()->Add<Listener>();
  Bus::AddListener(UIMsg::Mail_HandleMailList, On<&Listener::Hear>(listener.Get()));
  int64 before = allocations;
  for (auto _ : state) Bus::SendMessage(UIMsg::Mail_HandleMailList, 0, 1);
  // A total for the whole run, not an average, so that even a single allocation shows.
  state.counters["allocations"] = static_cast<double>(allocations - before);
  Bus::ClearListeners();
}
BENCHMARK(SendToOneListener);

// Under 50 µs.
void PumpOverManyDelayed(benchmark::State& state) {
  Time::deltaTime = 0.016f;
  // With 0.016 a pump, a delay of 1e9 doesn't run out, so the queue keeps its 1000 messages.
  for (int32 i = 0; i < 1000; i++) Bus::SendMessage(UIMsg::Mail_HandleMailList, 1e9f, i);
  int64 before = allocations;
  for (auto _ : state) Bus::Pump();
  state.counters["allocations"] = static_cast<double>(allocations - before);
  Bus::ClearMessages();
}
BENCHMARK(PumpOverManyDelayed);

}  // namespace

BENCHMARK_MAIN();
