#pragma once
#include <string>
#include <vector>

#include "features/session/RelaySceneClient.h"

// Every member's side of a team battle.
class NetworkTeamBattleClient final : public RelaySceneClient {
 public:
  Handle<EntityPlayerMain> FollowPlayer;  // whom the camera follows once the own hero is out

  int32 BattlePlayerCount() const { return static_cast<int32>(battlePlayers.size()); }  // who is still in the fight
  int32 BattleSeconds() const;  // without the time for which his menu has held the fight
  bool HasBegun() const { return state_ == State::Started; }
  std::vector<uint64> AIPlayerRoles() const;  // robots
  void BindNetPlayerEnduranceView();          // the others' bars on the combat panel

  struct PlayerDamageRank {
    uint64 roleId = 0;
    std::string name, level;  // as it is shown
    int32 damage = 0;
  };
  static std::vector<PlayerDamageRank> GetPlayerDamageSource();  // of members: who has done most comes first
  std::vector<PlayerDamageRank> gonePlayers;                     // what those had done who have left the room
  static int32 GetPlayerSource(int32 seconds);                   // the player's score for a win

  void RemovePlayerFromBattleScene(uint64 clientId);  // his hero is dead
  void PlayerLeaves(const NetworkUserData& player);
  void ChangeNextBattlePlayerCamera();

  void OnNetworkSpawn() override;
  void CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) override;
  void ClientReady() override;
  void SendMessageToOther(int32 msgtype, const std::string& sendname, const std::string& content) override;
  void ClientDestroy(uint64 clientId) override;

  // What the host says
  void StartBattle();
  void FinishBattle(bool isWon, int32 instanceId, int32 battleTime);
  void QuitMidway();
  void Quit();  // the own player does

 private:
  Routine LoadMangerMessageIE();
  void LoadComplete(uint64 clientId, Handle<EntityPlayerMain> hero);
  void SendReadyToServer();
  void SetPlayerTransfor();
  Routine Begin(bool isAlone);
  void TimeBattleDelaySelfStart();
  Routine ChangeCamera(Handle<EntityPlayerMain> hero);

  std::vector<uint64> battlePlayers;  // whose heroes are in the fight, in the order in which they came
  std::vector<uint64> loadedPlayers;  // whose heroes have come
  uint64 followedPlayer = 0;
  double begin_ = 0;             // ticks
  bool clientReadyFlag = false;  // the level has all it needs
  enum class State { Loading, Waiting, Started } state_ = State::Loading;
};
