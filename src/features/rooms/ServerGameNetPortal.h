#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "lang/Action.h"
#include "lang/Map.h"

class RelayManager;
enum class ConnectStatus : int32;
enum class NetUserProgress : int32;

// What a client may say of itself when it connects.
struct ConnectionPayload {
  std::string clientGUID;
  int32 clientScene = -1;
  std::string playerName;
  void Fields(FieldList& f) { f("clientGUID", clientGUID)("clientScene", clientScene)("playerName", playerName); }
};
struct PlayerData {
  std::string m_PlayerName;
  uint64 m_ClientID = 0;
};

// What only the host of a room does: it knows who came, and hears of those who leave.
class ServerGameNetPortal final : public Component {
 public:
  Action<uint64> ClientDisconnectEvent;  // set by who waits for all members

  static inline float patience = 60;  // s, for a member who keeps the others waiting

  // A member says that he has come this far. Once every member has, it goes on; who leaves isn't waited for, nor who
  // keeps the others from a duel or a nest for a minute. A step that he has behind him changes nothing.
  void MemberReaches(uint64 clientId, NetUserProgress progress, Action<> then);

  bool ApprovalCheck(const std::string& connectionData, uint64 clientId);  // may it come in?
  std::optional<PlayerData> GetPlayerData(uint64 clientId) const;
  std::string GetPlayerName(uint64 clientId, int32 playerNum) const;
  void OnClientSceneChanged(uint64 clientId, int32 level) { m_ClientSceneMap[clientId] = level; }
  bool AreAllClientsInServerScene() const;
  Routine WaitToDisconnect(uint64 clientId);  // the last words to it arrive before
  void SendServerToClientConnectResult(uint64 clientId, ConnectStatus status);
  void SendServerToClientSetDisconnectReason(uint64 clientId, ConnectStatus status);
  void Clear();

  void Awake() override;
  void Update() override;

 private:
  void LetIn(uint64 clientId, uint64 role);
  Map<uint64, uint64> knocking_;  // roles, by client
  void GiveSeat(uint64 clientId);
  void ServerStartedHandler();
  void OnClientDisconnect(uint64 clientId);
  void GoOn();

  std::map<NetUserProgress, Action<>> waiting_;  // what follows once all have come there
  double lastStep_ = 0;                          // s

  Handle<RelayManager> relay_;
  Map<std::string, PlayerData> m_ClientData;  // by what a client calls itself, also when it comes again
  Map<uint64, std::string> m_ClientIDToGuid;
  Map<uint64, int32> m_ClientSceneMap;  // levels
};
