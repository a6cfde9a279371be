#pragma once
#include <optional>
#include <string>

#include "engine/scene/Maths.h"
#include "lang/Boxed.h"
#include "net/relay/RelayBehaviour.h"

class EntityBase;
class EntityPlayerMain;
class NetworkRoleData;
enum class StateEventType : int32;
enum class TrapType : int32;
struct SummonedMonster;

// Of an event's arguments the others get the first, if it is a number, a text or a truth value.
struct SentArgument {
  std::optional<int32> number = {};
  std::optional<std::string> text = {};
  std::optional<std::string> movement = {};  // behind the text: how a parried blow throws him back
  std::optional<bool> flag = {};

  static std::optional<SentArgument> Of(const Args& args);  // absent: not for others
  Args ToArgs() const;
  void Fields(FieldList& f) { f("number", number)("text", text)("movement", movement)("flag", flag); }
};

// A hero or a monster that each member of a room has, and how they name it to one another; 0: others don't have it.
uint64 FighterId(Handle<EntityBase> fighter);
Handle<EntityBase> FighterOf(const RelayManager& room, uint64 id);

// Tells everybody in a battle between members what happens to a hero. It goes to the host, and from there to all
// copies of the hero; the one that its player has is skipped where it has done it already.
class NetworkRoleServer final : public RelayBehaviour {
 public:
  Handle<NetworkRoleData> RoleData;

  Handle<EntityPlayerMain> EntityPlayer() const { return mEntityPlayer; }  // this client's copy; absent until made
  void SetEntityPlayer(Handle<EntityPlayerMain> hero);
  void LetGo() { mEntityPlayer = nullptr; }  // he stays in the battle when this goes
  bool IsDead() const;

  void JXSendEventparams(StateEventType stateEvent, const Args& args);
  void JXForceChangeMotionState(const std::string& mstate, const Args& args);
  void TellMovement(const std::string& animation);  // has begun
  void AwaitEnd();                                  // this copy's is over, and soon so is his own game's
  void JXSendSetThisSkilServerRpc(int32 skillId, int32 status);
  void JXSendOnUseSoulcoreInlaySkillServerRpc(int32 linkIndex, int32 skillIndex);
  void SwitchWeaponRole3ActualModelServerRpc(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                             int32 statusId, int32 nxtStatusId, bool forceStatus);
  void UpdateBlendTreeParameterServerRpc(Vector2 speed, std::optional<float> forwardSpeed);
  void UpdateHpServerRpc(float per);  // heals between two fights: up to 1 a share of the maximum
  void SendMessageToOtherServerRpc(int32 msgtype, const std::string& sendname, const std::string& content);
  void JXSendRespawnPvpServerRpc(float per);  // anybody, for the dead: with this share of its HP
  void ShowRevivalClientRpc();                // by an affix, in the moment of his fall
  void ShowCriticalClientRpc(int32 hurt);     // the dice for it are the host's
  // By a blow of his. Both gauges are his own game's.
  void HasBrokenClientRpc(int32 energy, int32 endurance);
  void JXSendSetBreakActioClientRpc(int32 brokeID, const std::string& brokenAnim, float animSpe);
  void JXCreateEntryMonsterServerRpc(const SummonedMonster& monster);
  void RunIntoServerRpc(TrapType trap, int32 hurt);
  bool HoldForAll(Handle<EntityBase> holder);  // at the host: he hangs in its grip
  void RideServerRpc(uint64 monster);          // which reels; the first who asks gets on its back

  void Awake() override;
  void OnNetworkSpawn() override;
  void OnNetworkDespawn() override;
  void LateUpdate() override;
  void Calls(RelayCalls& calls) override;

 private:
  bool Decides() const;  // what becomes of a press: in a duel the host, or else the player's own game
  void TellGauge();
  void TellForm();
  bool IsEcho(StateEventType stateEvent) const;  // the player's copy has run it before
  bool IsReady(int32 yoke);                      // host: to help again

  void SendEventServerRpc(StateEventType stateEvent, const SentArgument& argument);
  void SendEventClientRpc(StateEventType stateEvent, const SentArgument& argument);
  void ForceChangeMotionStateServerRpc(const std::string& mstate, const SentArgument& argument);
  void ForceChangeMotionStateClientRpc(const std::string& mstate, const SentArgument& argument);
  void ShowMovementServerRpc(const std::string& state, const SentArgument& argument, const std::string& animation);
  void ShowMovementClientRpc(const std::string& state, const SentArgument& argument, const std::string& animation);
  void JXSendSetThisSkilClientRpc(int32 skillId, int32 status);
  void JXSendOnUseSoulcoreInlaySkillClientRpc(int32 linkIndex, int32 skillIndex);
  void SwitchWeaponRole3ActualModelClientRpc(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                             int32 statusId, int32 nxtStatusId, bool forceStatus);
  void UpdateBlendTreeParameterClientRpc(Vector2 speed, std::optional<float> forwardSpeed);
  void SendMessageToOtherClientRpc(int32 msgtype, const std::string& sendname, const std::string& content);
  void JXSendRespawnPvpClientRpc(float per);
  void RunIntoClientRpc(TrapType trap, int32 hurt);
  void HoldClientRpc(uint64 holder);
  void RideClientRpc(uint64 monster);

  Handle<EntityPlayerMain> mEntityPlayer;
  int32 brokenIn_ = -1;            // frame
  bool isAsTold_ = false;          // the movement that this copy shows
  double restsAt_ = 0;             // s, when the line hangs; 0: it hasn't ended
  Map<int32, double> yokesReady_;  // when the next use is due, by yoke
};
