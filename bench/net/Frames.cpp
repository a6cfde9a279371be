/*
 * Measures the way of server messages through the client: cutting a byte stream into frames,
 * unpacking them, reading JSON and handing messages to their handlers. Most benchmarks work on
 * bytes in memory. The last one sends them through a loopback socket into a NetProcessLayer and
 * also watches whether the heap grows.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "bench/Allocations.h"
#include "core/encoding/CompressStream.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/NetProcessLayer.h"
#include "net/records/WebRecBase.h"

using namespace Proto::CS;

namespace {

constexpr int32 kFrames = 100'000;

// Replies to the heartbeat and a message that nobody handles, in turn.
std::string ManyFrames() {
  std::string frames;
  BadwordsTestRes reply;
  // All frames are written with the same arguments, and the reply has no field set.
  for (int32 i = 0; i < kFrames; i++) frame::WriteReply(frames, CT_Login, CC_LoginLoginRes, 0, reply);
  return frames;
}

// Under 1 µs a frame, on top of what its handler does.
void CutAndDispatch(benchmark::State& state) {
  std::string frames = ManyFrames();
  CNetRecvMsg msg;
  int64 before = allocations;
  for (auto _ : state) {
    // Only the view starts anew each round, the bytes aren't copied. Take has to move it on, or
    // the loop would never end.
    std::string_view rest = frames;
    Frame frame;
    while (frame::Take(rest, frame) == frame::Cut::Whole)
      Guard("frame", [&] {
        msg.Set(frame);
        CHandleRecveMsg::Handle(msg);
      });
  }
  // A total for all rounds, not a number for each frame; building the frames isn't in it.
  state.counters["allocations"] = static_cast<double>(allocations - before);
  state.SetItemsProcessed(state.iterations() * kFrames);
}
BENCHMARK(CutAndDispatch);

// JSON replies: unpacking and reading the return code are most of it.
void ReadReturnCodeOfText(benchmark::State& state) {
  std::string frames;
  frame::WriteText(frames, CT_System, CC_LoginLoginRes, R"({"result":0,"errMsg":null,"attach":{}})");
  std::string_view rest = frames;
  Frame frame;
  frame::Take(rest, frame);
  CNetRecvMsg msg;
  for (auto _ : state) msg.Set(frame);
}
BENCHMARK(ReadReturnCodeOfText);

// The time for a member mustn't grow with their number.
void ReadMembersOfText(benchmark::State& state) {
  std::string text = R"({"result":0)";
  // Makes {"result":0,"0":1,"1":1} and so on. If the items per second are alike for 100 and 10,000
  // members, the time for one doesn't grow.
  for (int64_t i = 0; i < state.range(0); i++) text += ",\"" + std::to_string(i) + "\":1";
  text += '}';
  for (auto _ : state) benchmark::DoNotOptimize(FromJson<WebRecBase>(text));
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(ReadMembersOfText)->Arg(100)->Arg(10000);

// From socket to handler, 100,000 at a time.
void OverASocket(benchmark::State& state) {
  int listener = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (bind(listener, reinterpret_cast<sockaddr*>(&address), size) || listen(listener, 1)) return;
  // The port was left at 0, so the system has picked a free one; this reads it back for the
  // client.
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  NetProcessLayer layer(eNetLayerType_GameLogic);
  layer.ConnectToServer("127.0.0.1", ntohs(address.sin_port));
  int client = accept(listener, nullptr, nullptr);
  while (!layer.IsConnected()) layer.Update(0);

  std::string frames = ManyFrames();
  frame::WriteText(frames, CT_System, CS_SyncServerTimeRes, "[]");
  size_t memory = 0;
  int32 rounds = 0;
  for (auto _ : state) {
    std::thread server([&] { [[maybe_unused]] auto sent = send(client, frames.data(), frames.size(), 0); });
    // Everything is sent before Update runs, so a round never handles frames while its sender is
    // still at work.
    server.join();
    layer.Update(0);
    if (rounds++ < 20) memory = mallinfo2().uordblks;  // until the buffers have their size
  }
  close(client);
  close(listener);
  // Converted before subtracting, for the sizes are unsigned and a heap that has shrunk would give
  // a huge number.
  state.counters["growth"] = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(memory);
  state.SetItemsProcessed(state.iterations() * kFrames);
}
// The sender has a thread of its own, which the CPU time of this one would leave out.
BENCHMARK(OverASocket)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
