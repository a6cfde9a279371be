#pragma once
#include <atomic>
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "localserver/Connection.h"
#include "net/relay/RelayManager.h"

namespace local {

class RelaySession;

// One of a room's two members goes, by its own wish or because its line was cut; nobody has sent it away. All are named
// by their roles; 0 is a client whose role isn't proved.
struct Parting {
  const RelayRoom& room;
  uint64 host, gone, stays;
};

// Where players meet: rooms with their members. What these tell one another passes through unread. The client that has
// made a room is its member 0, and the room ends when it goes.
class Relay {
 public:
  struct Room {
    std::string version;
    RelayRoom about;
    std::string lock;  // others than members are told this in place of the password
    std::map<uint64, RelaySession*> members;
    uint64 lastId = 0;
    int32 paces = 0;  // steps that all its members have taken
    std::string Password() const;
  };

  std::function<void(const Parting&)> onParting;
  std::function<bool(uint64 role, const std::string& proof)> isProved;
  uint64 build = 0;            // RoomBuild() of this server
  std::atomic<int32> lag = 0;  // for tests: members in step hear so many paces later what is told in their room

 private:
  friend class RelaySession;
  void TellRooms(const std::string& version, RelaySession* only = nullptr);
  void TellNews();

  std::list<Room> rooms_;
  std::vector<RelaySession*> watchers_;
  std::set<std::string> news_;  // versions whose rooms have changed
};

class RelaySession final : public Connection {
 public:
  RelaySession(int socket, Relay& relay) : Connection(socket), relay_(relay) {}
  ~RelaySession() override {
    Leave();
    relay_.TellNews();
  }

 private:
  friend class Relay;
  void Answer(std::string_view& received) override;
  void Answer(int32 kind, std::string_view body);
  void Enter(Relay::Room& room);
  void Leave(bool isOwnWish = true);
  void SendAway(bool isOwnWish = true);
  void Send(std::string frames);
  void Tell(std::string frames);  // what happens in its room; later, while the relay lags
  static void PaceIfAllHave(Relay::Room& room);
  Relay::Room& OwnRoom(bool asHost);  // gives up when this client is in none, or isn't its host

  Relay& relay_;
  std::string version_;
  uint64 role_ = 0;
  Relay::Room* room_ = nullptr;
  uint64 id_ = 0;
  bool isPaced_ = false;
  struct Held {
    int32 pace;
    std::string frames;
  };
  std::deque<Held> held_;
};

}  // namespace local
