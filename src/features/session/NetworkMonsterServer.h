#pragma once
#include <string>

#include "engine/scene/Component.h"

class EntityMonsterNormal;
struct SummonedMonster;

// What a monster is, for clients that make it anew.
struct NetworkMonsterId {
  int32 groupId = 0, monsterId = 0, refreshGroup = 0;
  bool bloodEnable = false;
  int32 fourattribute = 0;
  int32 createType = 0;
  int32 SacrificeSavior = 0;
  int32 feature = 0;
};

// Carries what happens to a monster of a relay room from the host to everybody else.
class NetworkMonsterServer final : public Component {
 public:
  static void Make(const NetworkMonsterId& monster) { NOT_BUILT; }  // the host makes one for everybody
  bool IsOwner() const { NOT_BUILT; }                               // this client drives it
  int32 NetworkObjectId() const { NOT_BUILT; }
  static void Summon(const SummonedMonster& monster);  // the host makes one for everybody

  int32 EntityMonsterShowCount = 0;

  void SetEntityPlayer(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }  // whom it speaks for
  void SetEntityId(const NetworkMonsterId& id) { NOT_BUILT; }               // from which the others make it
  void Spawn() { NOT_BUILT; }                                               // for every client
  void ShowServerElseServerRpc() { NOT_BUILT; }                             // the others see it from now on
  void RoleHpValueChanged(int32 before, int32 hp) { NOT_BUILT; }            // what the host says; 0 kills it
  void Show() { NOT_BUILT; }                                                // the host makes it visible everywhere
  void SetEntryId(const SummonedMonster& monster) { NOT_BUILT; }
  void JXCreateEntryMonsterServerRpc(const SummonedMonster& monster) { NOT_BUILT; }
  void ChangeState(const std::string& name) { NOT_BUILT; }  // of its mind
  void PlayeAnim(const std::string& name) { NOT_BUILT; }
  void Spawn(uint64 cliendId) { NOT_BUILT; }  // for every client; owned by this one
};
