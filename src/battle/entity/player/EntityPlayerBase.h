#pragma once

#include <memory>
#include <string>

#include "Forward.h"
#include "battle/entity/EntityBase.h"

class ActorCtrl;
class BSController;
class BSFemaleController;
class FSMMotion;
class PlayerAIeditor;
class UnitRoleInfo;
struct FSMData;
struct LoadFashionInfo;

// What every hero has.
class EntityPlayerBase : public EntityBase {
 public:
  EntityPlayerBase();
  ~EntityPlayerBase() override;

  const std::unique_ptr<UnitRoleInfo> roleInfo;  // there from the start, before any model
  const std::unique_ptr<FSMMotion> fsmMotion;
  std::string CurrentMotionState;  // name of the player state; each writes its own when it is entered
  Shared<FSMData> sharedData4FSM;  // what one state leaves for the next
  int32 ThisSkillId = 0;           // the skill in use
  int32 ThisStatus = 0;            // and its status
  Handle<ActorCtrl> m_ActorCtrl;   // on the model
  Handle<::BSController> BSController;
  Handle<BSFemaleController> BSFController;
  Handle<PlayerAIeditor> playerAI;  // while it plays by itself

  bool bIsNetPlayer = false;       // another player's
  bool bIsPVEArenaPlayer = false;  // the opponent of the endless cloister
  bool IsSelfEntity() const { return !bIsNetPlayer && !bIsPVEArenaPlayer; }
  bool IsMirror() const override { return bIsNetPlayer && !IsRobot; }

  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void OnLeaveWorld() override;

  virtual void Update();  // every frame, unless its animation is paused
  virtual bool ChangeMotionState(const std::string& newState, const Args& args = {});
  virtual bool ForceChangeMotionState(const std::string& newState, const Args& args = {});
  virtual void ResetStatus() {}
  virtual void SetThisSkill(int32 skillId, int32 status);
  virtual void CreateActualModel(int32 rid, int32 jobSign, Shared<LoadFashionInfo> fashionInfo) {}
  virtual void CreateRemotePlayerModel(Shared<Proto::CS::SpaceRoleInfo> sri, int32 rid, int32 jobSign) {}
  virtual void PlayIdle() {}
  virtual void PlayWalk() {}

  void ApplyRootMotion(bool apply);      // of the animator: off, whatever is asked
  void ApplyRootMotionCtrl(bool apply);  // by the root bone
  void SetAnimSpeed(float speed) override;
  void SetAbsoluteAnimSpeed(float speed);  // -1: none
  bool CrossFadeEnabled() const;
  void SetCrossFadeEnabled(bool enabled);
  bool IsTwoBladeWeapon() const;

  void TakeBreakReward();  // energy, endurance and health for breaking another

  void UpdatePositionInfo();  // for the server, before it is told of the hero
};
