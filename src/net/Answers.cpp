#include "net/Answers.h"

#include <deque>

#include "engine/scene/Time.h"
#include "lang/Map.h"
#include "lang/Statics.h"
#include "net/Frame.h"

namespace {

struct Request {
  Handle<Object> link;
  double until = 0;  // s
  Answered call;
};
struct Open {
  Map<int32, std::deque<Request>> byCommand;
};

std::deque<Request>& OpenFor(int32 type, int32 code) {
  auto& open = Global<Open>().byCommand[frame::CommandWord(type, code)];
  std::erase_if(open, [](auto& request) { return !request.link || Time::unscaledTime > request.until; });
  return open;
}

}  // namespace

void Answers::Await(Handle<Object> link, int32 replyType, int32 replyCode, Answered call, int32 seconds) {
  constexpr int32 kLonger = 1;  // than the player waits
  OpenFor(replyType, replyCode).push_back({link, Time::unscaledTime + seconds + kLonger, std::move(call)});
}

Answered Answers::Take(int32 replyType, int32 replyCode) {
  auto& open = OpenFor(replyType, replyCode);
  if (open.empty()) return nullptr;
  auto call = std::move(open.front().call);
  open.pop_front();
  return call;
}

void Answers::Forget(int32 replyType, int32 replyCode) { OpenFor(replyType, replyCode).clear(); }
