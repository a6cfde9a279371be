#pragma once
#include <optional>

#include "features/session/RelaySceneServer.h"
#include "lang/Map.h"

// The trial of the brave, played by two: what happens to one happens to both. Calls marked "host" are nothing from
// anybody else.
class NetworkTTOBMgrServer final : public RelaySceneServer {
 public:
  // ---- The start
  void PlayerLoadFinishServerRpc();  // a member has one more of the heroes
  void PlayerLoadFinishClientRpc();
  void OpenUIFightUIHandServerRpc();  // a member's combat panel is open
  void StartFightCamMoveClientRpc();

  // ---- A layer
  void LayerLoadedServerRpc();                                // a member sees it; then its battle may start
  bool BattleComes(int32 place) override;                     // the host's draw counts for everybody
  void BattleStartServerRpc(int32 battleInfoID, int32 seed);  // host
  void BattleStartClientRpc(int32 battleInfoID, int32 seed);  // everybody draws the bosses from the seed
  void TTOBBossDropCountServerRpc();                          // the last boss has died for a member
  void TTOBBossDropCountClientRpc();
  void MonsterAllDieServerRpc(float X, float Y, float Z);  // host
  void TTOBLeaveReqClientRpc(float X, float Y, float Z);

  // ---- Between them
  void TTOB_ShowStoreDoorsServerRpc(int32 num);  // host
  void TTOB_ShowStoreDoorsClientRpc(int32 num);
  void StartCheckDoorServerRpc(int32 LevelConfID, int32 boosCount);  // host; once he has fallen, his partner
  void StartCheckDoorClientRpc(int32 LevelConfID, int32 boosCount);
  // The affixes of the buffs that the caller has bought, on every member's copy of his hero.
  void TTOBSyncBuffServerRpc(int32 _entryId, int32 tEntryVal);
  void TTOBSyncBuffClientRpc(uint64 uid, int32 _entryId, int32 tEntryVal);
  void TTOBRemoveBuffServerRpc();
  void TTOBRemoveBuffClientRpc(uint64 uid);

  // ---- The end
  bool OwnHeroFell() override;
  bool OwnPlayerLeaves() override;
  void MemberFallenServerRpc();  // whoever stands fights on; nobody does: it is lost
  void AllHaveFallenClientRpc();
  void TTOBHostDieServerRpc();  // host: he gives up, and it is lost for everybody
  void TTOBHostDieClientRpc();
  void TTOBSyncBackWorldServerRpc();  // host: he goes on another time, without the others
  void TTOBSyncBackWorldClientRpc();

  void OnNetworkSpawn() override;
  void Calls(RelayCalls& calls) override;

 private:
  // What every member reports before all go on. Who leaves isn't waited for.
  enum class Step { Heroes, FightPanel, Layer, BossDrop };
  void Report(Step step);
  bool HasReported(uint64 member, Step step);
  void CheckReports();
  Routine WaitForAll(Step step);
  void MemberLeaves();
  void CheckFallen();
  void GoOn(Step step);
  void SpawnHeroes() override;
  Map<Step, Map<uint64, size_t>> reports_;
  Map<Step, int32> rounds_;                             // how often all have
  bool isLayerLoaded_ = false;                          // by all
  std::optional<std::pair<int32, int32>> waitsForAll_;  // the battle that is to start, and its seed
};
