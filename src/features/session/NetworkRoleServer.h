#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "lang/Boxed.h"

class EntityPlayerMain;
enum class StateEventType : int32;
struct SummonedMonster;

// Carries what happens to a hero to the other members of a relay room. It goes to the host, which tells everybody.
class NetworkRoleServer final : public Component {
 public:
  Handle<EntityPlayerMain> mEntityPlayer;

  uint64 OwnerClientId() const { NOT_BUILT; }  // who plays the hero
  bool IsOwner() const { NOT_BUILT; }          // this client does
  void SetRoleWeakState(bool weak) { NOT_BUILT; }

  void JXSendEventparams(StateEventType stateEvent, const Args& args) { NOT_BUILT; }
  void JXForceChangeMotionState(const std::string& state, const Args& args) { NOT_BUILT; }
  void JXSendSetThisSkilServerRpc(int32 skillId, int32 status) { NOT_BUILT; }
  void JXSendSetBreakActionServerRpc(int32 brokeID, const std::string& brokenAnim, float animSpe) { NOT_BUILT; }
  void JXSendOnUseSoulcoreInlaySkillServerRpc(int32 link, int32 position) { NOT_BUILT; }
  void JXSendRespawnPvpServerRpc(float per) { NOT_BUILT; }
  void JXCreateEntryMonsterServerRpc(const SummonedMonster& monster) { NOT_BUILT; }
  void UpdateBlendTreeParameterServerRpc(float x, float z, bool hasForward, float forward) { NOT_BUILT; }
  void SwitchWeaponRole3ActualModelServerRpc(const std::string& change, const std::string& Weaponinfo) { NOT_BUILT; }
};
