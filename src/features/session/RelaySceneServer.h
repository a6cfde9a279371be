#pragma once
#include "net/relay/RelayBehaviour.h"

enum class NetUserProgress : int32;

// The host's side of the manager of a battle between members; each mode has its own. A class that overrides a call
// starts with the base's: if (SentToHost<&RelaySceneServer::ClientLoadMangerServerRpc>(roleId, clientId)) return;
class RelaySceneServer : public RelayBehaviour {
 public:
  int32 readyClientCount = 0;
  RelayValue<int32> ServerTopLevel{this};  // of the host

  virtual void ClientLoadMangerServerRpc(uint64 roleId, uint64 clientId);    // a member has this object
  virtual void ClientLoadAllReadyServerRpc(uint64 roleId, uint64 clientId);  // a member can begin
  virtual void MonsterPreloadFinishClientRpc();

  void ChangeUserProgress(uint64 clientId, NetUserProgress progress);
  bool CheckNetUserProgress(NetUserProgress progress) const;  // everybody has come this far

  void FadeInServerRpc(int32 num);
  void FadeInClientRpc(int32 num);
  void FadeOutServerRpc();
  void FadeOutClientRpc();
  void BattleFinishServerRpc(int32 id);
  void BattleFinishClientRpc(int32 id);

  void Calls(RelayCalls& calls) override;  // derived classes call it first
};
