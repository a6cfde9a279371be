/*
 * Matches replies to requests by keeping a queue for each command, oldest first. Await adds to it,
 * Take removes the request that a reply belongs to and ends the player's wait if nobody else needs
 * it, and TakeLost collects what is left over from broken connections. The queues are shared by
 * all servers.
 */
#include "net/Answers.h"

#include <deque>

#include "engine/scene/Time.h"
#include "lang/Map.h"
#include "lang/Statics.h"
#include "net/Frame.h"
#include "net/NetProcessLayer.h"
#include "ui/UINetWaitting.h"

namespace {

struct Request {
  Ptr<NetProcessLayer> server;
  Handle<Object> link;
  double until = 0;  // s
  Answered call;
  Action<> isLost;
};
struct Open {
  Map<int32, std::deque<Request>> byCommand;
};

// Drops what has run out of time before anyone looks at the queue. A command that is new here gets
// an empty one.
std::deque<Request>& OpenFor(int32 type, int32 code) {
  auto& open = Global<Open>().byCommand[frame::CommandWord(type, code)];
  std::erase_if(open, [](auto& request) { return Time::unscaledTime > request.until; });
  return open;
}

}  // namespace

void Answers::Await(Ptr<NetProcessLayer> server, int32 replyType, int32 replyCode, Answered call, int32 seconds,
                    Action<> isLost) {
  constexpr int32 kLonger = 1;  // than the player waits
  OpenFor(replyType, replyCode)
      .push_back({server, server->Link(), Time::unscaledTime + seconds + kLonger, std::move(call), std::move(isLost)});
}

Answered Answers::Take(int32 replyType, int32 replyCode) {
  auto& open = OpenFor(replyType, replyCode);
  // Requests of a broken connection are passed over but stay in the queue, for TakeLost to find.
  auto oldest = std::ranges::find_if(open, [](auto& request) { return static_cast<bool>(request.link); });
  Request taken;
  if (oldest != open.end()) {
    taken = std::move(*oldest);
    open.erase(oldest);
  }
  // Whoever waits on a line that has broken will ask anew, whatever comes before: told by itself, or asked at the login.
  auto keepsWait = [&](auto& request) { return request.isLost && !(taken.isLost && request.link); };
  // A request without isLost was asked by the way. If such a one is answered while a request with
  // isLost is still open, the wait stays; the reply to the latter ends it.
  const bool endsWait = std::ranges::none_of(open, keepsWait);
  if (endsWait && UINetWaitting::HasResponse(replyType, replyCode))
    UINetWaitting::RemoveWaitResponse(replyType, replyCode);
  return taken.call;
}

void Answers::Forget(int32 replyType, int32 replyCode) { OpenFor(replyType, replyCode).clear(); }

// The requests themselves stay, as their replies may still come and must be matched in order.
void Answers::EndWaits() {
  for (auto& [command, open] : Global<Open>().byCommand)
    for (auto& request : open) request.isLost = nullptr;
}

std::vector<Action<>> Answers::TakeLost(Ptr<NetProcessLayer> server) {
  std::vector<Action<>> lost;
  for (auto& [command, open] : Global<Open>().byCommand)
    std::erase_if(open, [&](auto& request) {
      if (request.server != server || request.link) return false;
      // Handed out rather than called here, because a call that asks anew would change the queues
      // during this walk. A request past its time is dropped untold.
      if (request.isLost && Time::unscaledTime <= request.until) lost.push_back(std::move(request.isLost));
      return true;
    });
  return lost;
}
