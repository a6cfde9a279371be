#pragma once
#include <string>

#include "Forward.h"
#include "net/relay/RelayBehaviour.h"

// How far a member is on the way into a battle.
enum class NetUserProgress : int32 {
  IntoRoom,
  InfoSync,
  Ready,
  StartInstance,
  LoadSceneComplete,  // has its scene
  LoadModeManger,     // has the mode's manager
  LoadingAllReady     // can begin
};

// How a member leaves the room.
enum class Leaving : int32 { Dropped, HostGaveUp, GaveUp, SentAway };  // a team battle; by the host

// A line of the room's chat.
struct NetworkChatMessage {
  uint64 clientId = 0;
  uint64 UID = 0;
  std::string name;
  int32 roleId = 0;  // job
  int32 skillType = 0;
  int32 level = 0, topLevel = 0;
  int32 camp = 0;
  std::string chatMessage;
  void Fields(FieldList& f) {
    f("clientId", clientId)("UID", UID)("name", name)("roleId", roleId)("skillType", skillType)("level", level);
    f("topLevel", topLevel)("camp", camp)("chatMessage", chatMessage);
  }
};

// What everybody in a relay room knows of one member.
class NetworkUserData final : public RelayBehaviour {
 public:
  // Each client fills these from the member's role record.
  Shared<Proto::CS::OtherRoleInfoRes> mOtherRoleInfoRes;  // the whole; absent until it has come
  int32 RoleId = 0;                                       // job
  std::string UserName;
  int32 UserLevel = 0;
  int32 UserTopLevel = 0;
  int32 JobId = 0;  // skill type within the job
  uint64 UID = 0;
  int32 Camp = 0;
  int32 DifficultyMode = 0;
  int32 FightForce = 0;
  Handle<RelayObject> NetworkRole;  // the member's hero in a battle

  RelayValue<bool> IsReady{this, RelayRight::Owner};
  RelayValue<int32> RoomPosition{this};
  RelayValue<int32> SelectLevelId{this};                     // the host's choice
  RelayValue<std::string> roleInfo{this};                    // OtherRoleInfoRes as bytes: what the server says of him
  RelayValue<int32> SelectDiffId{this}, SelectRankId{this};  // of a ranked instance
  RelayValue<bool> IsContaminate{this, RelayRight::Owner};   // came into a ranked instance to disturb, not to help
  RelayValue<Leaving> DisconnectType{this, RelayRight::Owner};
  RelayValue<NetUserProgress> ProgressStatus{this};
  RelayList<NetworkChatMessage> ChatMessage{this};  // of the room: the host's
  RelayList<std::string> AIRoleInfoList{this};      // its robots, each an OtherRoleInfoRes: the host's
  RelayValue<std::string> VoiceKey{this};           // to the room where the members talk: the host's
};
