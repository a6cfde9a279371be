#pragma once
#include <string>

#include "engine/scene/Component.h"

struct SummonedMonster;

// Carries what happens to a monster of a relay room from the host to everybody else.
class NetworkMonsterServer final : public Component {
 public:
  static void Summon(const SummonedMonster& monster);  // the host makes one for everybody

  void Show() { NOT_BUILT; }  // the host makes it visible everywhere
  void SetEntryId(const SummonedMonster& monster) { NOT_BUILT; }
  void JXCreateEntryMonsterServerRpc(const SummonedMonster& monster) { NOT_BUILT; }
  void ChangeState(const std::string& name) { NOT_BUILT; }  // of its mind
  void PlayeAnim(const std::string& name) { NOT_BUILT; }
  void Spawn(uint64 cliendId) { NOT_BUILT; }  // for every client; owned by this one
};
