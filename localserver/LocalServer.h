#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "localserver/Trouble.h"

namespace local {
struct House;
}

// A small server for one machine: gateway, logic server, web services and rooms on the loopback address, in a thread
// of its own.
class LocalServer {
 public:
  struct Ports {
    int32 gateway = 0, logic = 0, web = 0, relay = 0;  // 0 takes a free one
  };

  // Accounts and roles are kept in the folder; without one they go with the server.
  explicit LocalServer(const std::string& folder = "") : LocalServer(folder, Ports()) {}
  LocalServer(const std::string& folder, Ports ports);
  ~LocalServer();
  const Ports& GetPorts() const { return ports_; }
  // Ends it for good, and names the files that a full disk hasn't taken. Each further call tries them again.
  std::vector<std::string> Close();
  std::string TokenOf(const std::string& account) const;  // lets a client in at the logic server without a login

  // For tests. Commands are those of the answers; type 0 stands for the web services.
  void Disturb(int32 type, int32 code, Trouble trouble, int32 times = 1);
  std::vector<int32> Sent() const;  // command words
  void Cut();                       // ends all connections
  void HoldBack(int32 paces);       // members of a room in step hear one another so much later

 private:
  int Listen(int32& port);
  void Run();

  Ports ports_;
  std::unique_ptr<local::House> house_;
  std::vector<int> listeners_;  // gateway, logic, web, relay
  int wake_;
  std::atomic<bool> stop_ = false, cut_ = false;
  std::thread thread_;
};
