#pragma once
#include "net/relay/RelayBehaviour.h"

// The host's side of the manager of a battle between members; each mode has its own.
class RelaySceneServer : public RelayBehaviour {
 public:
  RelayValue<int32> ServerTopLevel{this};   // of the host
  RelayValue<int32> EntryRandomSeed{this};  // from which everybody draws the monsters' affixes

  void ClientLoadMangerServerRpc();    // a member has this object; once all have, the heroes come
  void ClientLoadAllReadyServerRpc();  // a member can begin; once all can, it does
  virtual void MonsterPreloadFinishClientRpc();

  // ---- What a level asks its room. False: it goes on as for one who plays alone.
  virtual bool BattleComes(int32) { return false; }  // the next one, by its number
  virtual bool OwnHeroFell() { return false; }
  virtual bool OwnSideWon() { return false; }
  virtual bool OwnPlayerLeaves();  // the others hear that he has had enough, and hasn't lost his line

  void FadeInServerRpc(int32 num);
  void FadeInClientRpc(int32 num);
  void FadeOutServerRpc();
  void FadeOutClientRpc();
  void BattleFinishServerRpc(int32 id);
  virtual void BattleFinishClientRpc(int32 id);

  void Calls(RelayCalls& calls) override;  // derived classes call it first

 protected:
  // The hero of the member who has called is dead, as the host sees it.
  bool IsSendersHeroDead() const;

 private:
  virtual void SpawnHeroes();
  virtual void Begin() {}
};
