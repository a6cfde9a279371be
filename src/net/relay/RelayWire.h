#pragma once
#include <string>
#include <vector>

#include "net/relay/RelayBehaviour.h"
#include "net/relay/RelayManager.h"

// What members and the relay service tell each other: frames of type 0 with a record in each. The service knows rooms
// and members; what these tell one another it only hands on.
namespace relay {

enum Kind : int32 {
  Enter = 1,      // Member: Greeting
  Watch,          //
  Create,         // RelayRoom
  Join,           // RelayRoom, its name
  SetProperties,  // RelayRoom, its properties
  Remove,         // Peer: out of the room
  Send,           // Peer and bytes
  Pace,           // answered once all of the room have sent it: then everything sent before has arrived

  Rooms = 100,  // Service: RoomList
  Joined,       // Peer: the own id
  Refused,      // or sent away, or the room has ended
  Came,         // Peer, to the host
  Left,         // Peer, to the host
  Changed,      // RelayRoom, its changed properties
  Bytes,        // Peer and bytes
  Paced         //
};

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

void PutFrame(std::string& out, Kind kind, std::string_view body = {});
template <class T>
void PutFrame(std::string& out, Kind kind, const T& record) {
  std::string body;
  Put(body, record);
  PutFrame(out, kind, std::string_view(body));
}

}  // namespace relay
