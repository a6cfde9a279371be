#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "lang/Types.h"

// One connection to a game server. A thread of its own connects, sends and receives: nothing here waits for the
// network. What it has found out is asked for, frame by frame of the game.
class NetPort {
 public:
  enum class State { Connecting, Connected, Closed };

  NetPort(const std::string& host, int32 port);  // begins to connect
  ~NetPort();                                    // what was handed over is still sent

  void Send(std::string_view frames);

  // Whole frames that have come since the last call, and how things stood after the last of them.
  State Receive(std::string& frames);
  std::string Reason() const;  // of having failed or broken off

 private:
  struct Link;
  std::shared_ptr<Link> link_;
};
