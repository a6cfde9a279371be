/*
 * Matches returning moves to sent ones by sequence number and takes the time since the move's own
 * stamp as the ping.
 */
#include "net/NetStatistics.h"

#include <vector>

#include "app/AppGlobal.h"
#include "cs/cs_pvp.pb.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"

namespace {
using Sent = std::vector<uint64>;  // sequence numbers on their way, oldest first
}

void NetStatistics::OnSendPingMessage(const Proto::CS::MoveRly& msg) { Global<Sent>().push_back(msg.seqno()); }

void NetStatistics::OnRecvPingMessage(const Proto::CS::MoveRly& msg) {
  auto& sent = Global<Sent>();
  auto found = std::ranges::find(sent, msg.seqno());
  // Unknown or repeated numbers leave the ping as it was.
  if (found == sent.end()) return;
  sent.erase(found);
  AppGlobal::fLastPing = ToLong((static_cast<float>(Time::RealtimeSinceStartup()) - msg.time()) * 1000);
}
