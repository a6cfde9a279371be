#pragma once
#include <set>
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/Maths.h"
#include "features/session/RelaySceneServer.h"

class EntityPlayerMain;
class SoulCoreEffCtrl;
enum class MsgConst : int32;

// A ranked instance played together: by a room's members side by side, or by a player whom another has come to help or
// to disturb. The one who disturbs is called contaminated.
class NetworkInstanceRankServer final : public RelaySceneServer {
 public:
  bool IsContaminate = false;                  // somebody has come to disturb
  RelayValue<int32> ConnectPlayerCount{this};  // at the last start; 0 before

  static bool IsShowResult();  // how it ends is known
  bool GetIsHelp() const { return !IsContaminate; }
  Handle<EntityPlayerMain> GetAliveRole() const;  // another member's; absent when all are dead

  // ---- The way in
  void TeamBattleStartServerRpc();
  void SetRoleLockClientRpc();  // friends and foes can be told apart
  void TeamBattleStartClientRpc();
  void MonsterPreloadFinishClientRpc() override;

  // ---- On the way through a level, its next battle begins for all with the first who comes to its place
  bool BattleComes(int32 place) override;
  void BattleStartServerRpc(int32 place);
  void BattleStartClientRpc(int32 place);
  void BattleIsOnClientRpc(int32 place, bool isOver);  // for who has just joined
  void BattleFinishClientRpc(int32 id) override;
  // and so does what its script tells all.
  void LevelMessageServerRpc(const std::string& word);
  void LevelMessageClientRpc(const std::string& word);
  void InvaderComesClientRpc();

  // ---- Deaths
  bool OwnHeroFell() override;
  void MultiplayerRoleDeadServerRpc();
  void MultiplayerRoleDeadClientRpc(uint64 clientId);
  void CheckLevelFinishServerRpc(bool isPlayerDie);  // nobody lives any more

  // ---- How it ends: those for the host are only heard from himself
  bool OwnSideWon() override;
  void RoleHelpServerRpc(bool isWin);
  void RoleHelpClientRpc(bool isWin);
  void RoleDieClientRpc(bool isWin);
  void RoleContaminateServerRpc(bool ContaminateWin);
  void RoleContaminateClientRpc(bool ContaminateWin);
  void BattleFailedClientRpc();

  // ---- The choice between sacrifice and savior, which is the host's
  void DOAEffShowServerRpc(const std::string& _name, Vector3 _position, float _delay);
  void DOAEffShowClientRpc(const std::string& _name, Vector3 _position, float _delay);

  // ---- Who leaves early
  void SendMidwayQuitGameClientRpc();  // the host does, and with him everybody
  void BroadcastPlayerDisconnectClientRpc(uint64 clientId);

  void Awake() override;
  void OnNetworkSpawn() override;
  void Calls(RelayCalls& calls) override;

 private:
  void OpenTheWay();
  static Routine StartNextBattle(Handle<NetworkInstanceRankServer> room, int32 place);
  void HandleBattleStateChange();
  Routine DelayDisconnect();
  static Routine TellWhoChooses(Handle<SoulCoreEffCtrl> core, float delay);
  std::set<uint64> readyMembers_;  // host: since the last start
  int32 nextBattle_ = 0;           // host: the last that somebody has come to
  std::set<std::string> heard_;    // by the level here
};
