#pragma once
#include <string>
#include <vector>

#include "net/relay/RelayBehaviour.h"
#include "net/relay/RelayManager.h"

// What members and the relay service tell each other: frames of type 0 with a record in each. The service knows rooms
// and members; what these tell one another it only hands on.
namespace relay {

enum Kind : int32 {
  Enter = 1,      // Member: Greeting, and its proof
  Watch,          //
  Create,         // RelayRoom
  Join,           // RelayRoom, its name, and the password
  SetProperties,  // RelayRoom, its properties
  Remove,         // Peer: out of the room
  Send,           // Peer and bytes
  Pace,           // answered once all of the room have sent it: then everything sent before has arrived
  Fight,          // in a duel: it begins for him, and leaving it is a defeat
  Try,            // RelayRoom, its name, and a password for it

  Rooms = 100,  // Service: RoomList, and their hosts' roles
  Joined,       // Peer: the own id
  Refused,      // or sent away, or the room has ended
  Came,         // Peer and his role, to the host
  Left,         // Peer, to the host
  Changed,      // RelayRoom, its changed properties
  Bytes,        // Peer and bytes
  Paced,        //
  Build,        // Peer: RoomBuild() of the service; to everybody who enters
  Tried         // Peer: a PasswordFit
};

// The nickname is a role. Whose proof doesn't fit is nobody, and meets only his like.
struct Greeting {
  std::string version, nickname;
  void Fields(FieldList& f) { f("version", version)("nickname", nickname); }
};
struct Peer {
  uint64 id = 0;
  std::string bytes;
  void Fields(FieldList& f) { f("id", id)("bytes", bytes); }
};
struct RoomList {
  std::vector<RelayRoom> rooms;
  void Fields(FieldList& f) { f("rooms", rooms); }
};

template <class T>
void Put(std::string& out, const T& value) {
  Write(out, TypeOf<T>(), &value);
}
template <class T>
T Take(std::string_view& bytes) {  // damaged ones are given up
  T value{};
  if (!Read(bytes, TypeOf<T>(), &value)) Give("damaged relay message");
  return value;
}

// Only who has logged in with the role can give it, and nobody learns his token from it.
std::string ProofOf(const std::string& nickname, const std::string& token);

void PutFrame(std::string& out, Kind kind, std::string_view body = {});
template <class T>
void PutFrame(std::string& out, Kind kind, const T& record) {
  std::string body;
  Put(body, record);
  PutFrame(out, kind, std::string_view(body));
}

}  // namespace relay
