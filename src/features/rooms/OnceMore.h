#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

struct CustomRoomProperty;
struct RelayRoom;

// Who has fought in a room can meet there once more, though the room has ended with its fight: its host makes the same
// one again and asks the others. They look for it, and ask him when it isn't there yet.
class OnceMore {
 public:
  static Ptr<OnceMore> Instance() { return Singleton<OnceMore>::Instance(); }

  void Remember();          // the fight of the present room begins
  bool IsPossible() const;  // others were there, or robots
  void MeetInCity();        // once it has loaded
  void MeetInTrial();       // in its lobby
  void Meet();              // the player is there
  void ComeIntoLobby();     // of the trial: perhaps to meet
  void ComeHome();          // the city has loaded, and the room is left: somebody may have asked meanwhile
  void StopWaiting();       // for the host
  void BeginOther();        // a room or a fight; unless it is the host's, he hears that he isn't awaited any more

  static bool IsAtResult();  // of such a fight: now everybody leaves

  enum class Invited { AsUsual, Known, Comes };  // Known: there is nothing to ask him; Comes: he has said yes before
  Invited Hear(const Proto::CS::RoomSingleInviteRes& invitation);
  void HearNo(const std::string& name);  // somebody who was asked doesn't come

 private:
  bool IsHost() const;
  bool IsTrial() const;
  void OpenRoom();
  void LookForRoom(const Map<std::string, RelayRoom>& rooms);

  Shared<CustomRoomProperty> room_;  // of the last fight
  std::vector<uint64> others_;       // roles
  std::vector<Shared<Proto::CS::OtherRoleInfoRes>> robots_;
  bool isOnTheWay_ = false;                                    // to the city, and from there to the room
  double askedAt_ = -1000;                                     // s, when the host has been asked for it
  std::string waiting_;                                        // what is announced meanwhile
  std::vector<Shared<Proto::CS::RoomSingleInviteRes>> later_;  // what has come on the way home, one of each player
  double heardAt_ = 0;                                         // the last of them
};
