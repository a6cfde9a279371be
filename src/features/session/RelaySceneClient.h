#pragma once
#include <vector>

#include "Forward.h"
#include "core/time/DateTime.h"
#include "engine/scene/Component.h"
#include "lang/Map.h"

class EntityPlayerMain;
class NetworkRoleServer;
struct WarriorTrialBuffVo;

// What the host of a relay battle says to everybody.
class RelaySceneServer : public Component {
 public:
  int32 ServerTopLevel = 0;  // of the host

  void Spawn() { NOT_BUILT; }  // for everybody in the room
  void BattleFinishServerRpc(int32 battleId) { NOT_BUILT; }
  void TTOBHostDieServerRpc() { NOT_BUILT; }  // the trial ends for everybody

  // In trials: a role's affixes of bought buffs, on every member's copy of its hero.
  void TTOBSyncBuffServerRpc(uint64 role, int32 entry, int32 value) { NOT_BUILT; }
  void TTOBRemoveBuffServerRpc(uint64 role) { NOT_BUILT; }
  void TTOBSyncBackWorldServerRpc() { NOT_BUILT; }  // everybody leaves the trial

  void PVPPlayerDead(Handle<NetworkRoleServer> role, bool gaveUp, bool isEarly) { NOT_BUILT; }  // of a duel
};

// This member's side of a relay battle. Each mode has its own.
class RelaySceneClient : public Component {
 public:
  static inline Handle<RelaySceneClient> Instance;  // absent outside of relay battles

  Handle<RelaySceneServer> netServer;
  Handle<EntityPlayerMain> playerMain;
  std::vector<Handle<EntityPlayerMain>> networkPlayerList;  // the other members'
  std::vector<uint64> AIPlayerRoles() const { return {}; }     // members that AI plays

  // In trials, a run as the host has it, and what each has bought.
  void SetTrialOrder(int32 order) { NOT_BUILT; }
  void ShareTrial(Shared<Proto::CS::EnterWarriorRes> state) { NOT_BUILT; }
  void ShareTrialBuffs(const Map<int32, Shared<WarriorTrialBuffVo>>& buffs) { NOT_BUILT; }

  virtual void BindNetPlayerEnduranceView() { NOT_SHOWN; }  // their bars on the combat panel
};

// Ranked instances.
class NetworkInstanceRankClient final : public RelaySceneClient {};

// Duels.
class NetworkSoloMgrClient final : public RelaySceneClient {
 public:
  DateTime BattleStartTime;
};
