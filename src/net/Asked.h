#pragma once
#include <deque>

#include "lang/Action.h"

Handle<Object> LogicLink();  // the present connection to the logic server; absent once it is lost

// What the logic server has been asked for and hasn't answered yet. Its replies don't say which request they belong to,
// but come in the order of the requests. Whatever a lost connection leaves open goes with it.
template <class T>
class Asked {
 public:
  void Add(T what) { open_.push_back({LogicLink(), std::move(what)}); }  // before the request is sent
  T Take() {  // the oldest, for the reply that has come, whatever it says
    std::erase_if(open_, [](auto& request) { return !request.link; });
    if (open_.empty()) return {};
    T what = std::move(open_.front().what);
    open_.pop_front();
    return what;
  }
  void Clear() { open_.clear(); }  // no answer will come

 private:
  struct Request {
    Handle<Object> link;
    T what;
  };
  std::deque<Request> open_;
};

// Who is told of the reply to his own request, by the reply's command.
class CNetRecvMsg;
Asked<Action<const CNetRecvMsg&>>& AskedFor(int32 type, int32 code);
