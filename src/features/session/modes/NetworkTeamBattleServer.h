#pragma once
#include "features/session/RelaySceneClient.h"

// The host's side of a team battle.
class NetworkTeamBattleServer final : public RelaySceneServer {
 public:
  void TeamBattleStartClientRpc();
  void MonsterPreloadFinishClientRpc() override;

  bool OwnHeroFell() override;
  bool OwnSideWon() override;
  bool OwnPlayerLeaves() override;
  void MultiplayerRoleDeadServerRpc();  // the caller's hero
  void MultiplayerRoleDeadClientRpc(uint64 clientId);
  void BattleSuccessServerRpc(int32 instanceId);  // owner
  void BattleSuccessClientRpc(int32 instanceId, int32 battleTime);
  void BattleFailedClientRpc(int32 battleTime);
  void SendMidwayQuitGameClientRpc();  // the host gives up, for all

  void Calls(RelayCalls& calls) override;

 private:
  void SpawnHeroes() override;  // and robots on free seats
  void Begin() override { TeamBattleStartClientRpc(); }
};
