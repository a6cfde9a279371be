#pragma once
#include <atomic>
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "localserver/Allowance.h"
#include "net/relay/RelayManager.h"

namespace local {

class RelaySession;

// Who says nothing for longer has gone himself, though it is the other one who ends it.
inline std::atomic<int32> longestSilence = 20;  // s

// One of a room's two members goes, by its own wish or because its line was cut, or the host sends the other away. All
// are named by their roles; 0 is a client whose role isn't proved.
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
    Allowance guesses{20};  // wrong passwords
    std::map<uint64, RelaySession*> members;
    uint64 lastId = 0;
    int32 paces = 0;  // steps that all its members have taken
    std::string Password() const;
  };

  std::function<void(const Parting&)> onParting;
  std::function<void(const RelayRoom& room, uint64 host, uint64 role)> onFight;  // as a member says of himself
  std::function<std::string(uint64 role, const std::string& proof)> accountOf;   // empty: he isn't that role
  uint64 build = 0;            // RoomBuild() of this server
  std::atomic<int32> lag = 0;  // for tests: members in step hear so many paces later what is told in their room
  double TellNews();           // to the lobby, once a second; says when there will be more

 private:
  friend class RelaySession;
  std::string Describe(const std::string& version) const;  // its rooms
  Room* Find(const std::string& version, const std::string& name);
  void EndOldRooms(const std::string& version, const std::string& account, const std::string& name);
  void EndOldSeats(const std::string& version, uint64 role);
  void Part(const Parting& parting) const;

  std::list<Room> rooms_;  // the oldest first
  std::vector<RelaySession*> watchers_;
  std::set<std::string> news_;                // versions whose rooms have changed
  std::map<std::string, Allowance> guesses_;  // wrong passwords, by account: it may have many connections
};

class RelaySession final : public Connection {
 public:
  RelaySession(int socket, Relay& relay) : Connection(socket), relay_(relay) {}
  ~RelaySession() override { Leave(); }
  std::string Owner() const override { return account_; }

 private:
  friend class Relay;
  void Answer(std::string_view& received) override;
  void Answer(int32 kind, std::string_view body);
  bool IsHeard() const override;
  std::string Account() const;  // that his role and his proof are good for
  void Enter(Relay::Room& room);
  void Leave(bool isOwnWish = true);
  void SendAway(bool isOwnWish = true);
  void Send(std::string frames);
  void Tell(std::string frames);  // what happens in its room; later, while the relay lags
  void PartFrom(const RelaySession& other);
  bool Hangs(const RelaySession& other) const;
  static void PaceIfAllHave(Relay::Room& room);
  PasswordFit TryPassword(Relay::Room& room, const std::string& password);
  Relay::Room& OwnRoom(bool asHost);  // gives up when this client is in none, or isn't its host

  Relay& relay_;
  std::string version_, proof_, account_;
  uint64 role_ = 0;
  bool hasNews_ = false;  // of rooms: he hears of them once a second, if he has read the last ones
  double nextNews_ = 0;
  Relay::Room* room_ = nullptr;
  uint64 id_ = 0;
  double askedAt_ = 0;  // since when others speak to him and he says nothing; 0: they don't, or he does
  bool isPaced_ = false;
  bool isSentAway_ = false;  // and he may not know it yet
  struct Held {
    int32 pace;
    std::string frames;
  };
  std::deque<Held> held_;
};

}  // namespace local
