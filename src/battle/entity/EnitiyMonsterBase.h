#pragma once

#include <memory>

#include "battle/entity/EntityAIBase.h"

class ActorMonsterCtrl;
class FSMXMLMotion;
class Routine;
class UnitMonsterInfo;

// Why a monster exists.
enum class MonsterCreateType : int32 {
  Instance,
  Grave,
  LuanRu,
  DefBoss,
  Plunder,
  RingBell,
  AbyssGrave,
  WarriorImage,
  PVPEnemyImage,
  PVPMonster,
  ChaosMonster,
  ChaosNPCMonster
};

// What every monster has: attributes, a state machine, and the facts of its making.
class EnitiyMonsterBase : public EntityAIBase {
 public:
  EnitiyMonsterBase();
  ~EnitiyMonsterBase() override;

  const std::unique_ptr<UnitMonsterInfo> monsterInfo;
  const std::unique_ptr<FSMXMLMotion> fsmMotion;
  std::string CurrentMotionState = "NONE";
  Handle<ActorMonsterCtrl> m_ActorCtrl;  // on the model
  bool isPreload = false;                // loaded ahead, waits to be shown; its mind sleeps
  bool isTaken = false;                  // it will be shown: in a relay room once all have loaded it

  // ---- Facts of its making
  MonsterCreateType monsterCreateType = MonsterCreateType::Instance;
  int32 refreshid = 0;                                   // spawn point
  int32 monsterTag = 0;                                  // foe tag whose icon its bar shows; 0: none
  int32 treasureNum = 0;                                 // found when it dies
  int32 SacrificeSavior = 0;                             // kind of choice that it offers
  Boxed tempInfo;                                        // for who made it
  bool IsNetMonster = false;                             // another client's
  bool isFixedAI = false;                                // an invader with the hero's strength
  bool isRoleMonster = false;                            // the image of a player
  Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes;  // that player

  Handle<UnitBaseInfo> GetUnitInfo() const override;
  bool IsMirror() const override { return IsNetMonster && !IsRobot; }

  // ---- State machine
  virtual void Init();  // starts its mind
  void UseAI(const std::string& aiXML) override;
  void UpdateXMLFSM();  // every frame
  bool IsDefaultState() const override;
  void ChangeState(const std::string& sStateName) override;
  void ChangeDefaultState();
  std::string GetCurAnimName() const;  // of the current state; empty without one
  std::string GetCurStateName() const;
  std::string GetCurStateGroupName() const;
  void SendEvent(StateEventType stateEvent, const Args& args = {}) override;
  void ForceSendEvent(StateEventType stateEvent, const Args& args = {}) override;
  void SetGlobalStrValueBack(const std::string& var, const std::string& val) override;

  // ---- Look
  void PlayAnim(const std::string& name) override;
  Handle<AnimCtrl> CurAnimCtrl() const override;
  void SetAnimSpeed(float speed) override;
  void SetWitchTimeSpeed(float speed) override;
  void SetAbsoluteAnimSpeed(float speed);  // -1: none
  void ChangeMaterial(const Data::Buffer& buff);
  void ResetMaterial(const Data::Buffer& buff);

  // ---- What its gauges tell it
  virtual void SetWeakState(bool weak) {}
  virtual void OnStaggerHandler(int32 lastStatusId, int32 statusId) {}
  virtual void OnStaggerExitHandler(const std::string& animName) {}
};
