#pragma once

#include "battle/entity/EntityBase.h"
#include "battle/mind/ThreatValue.h"

class AnimCtrl;

// How road points are followed.
enum class eMoveType : int32 { eMoveType_unkown, eMoveType_direct, eMoveType_step };

// An entity with a mind of its own: a state machine from a file, and a memory of who has angered it.
class EntityAIBase : public EntityBase {
 public:
  static constexpr const char* Fight = "zhandou";  // the variable of its fight state

  // ---- Targets
  Map<Handle<EntityBase>, ThreatValue> attractionPlayers;
  Handle<EntityBase> forceLockEntity;  // taken in place of every other choice
  std::string ForceLockTimer();        // the end of that
  Handle<EntityBase> CurrentAttractionPlayer() const { return currentAttractionPlayer_; }
  void SetCurrentAttractionPlayer(Handle<EntityBase> target);
  void SetTempThreat(Handle<EntityBase> entity);

  // ---- Fight state: 0 idle, above 1 fighting
  int32 GetFightState() const;
  bool IsFight() const;

  // ---- State machine
  Handle<SceneObject> m_CurMoveTargetTrans;  // the road point it walks to
  eMoveType m_eMoveType{};
  float fThinkTime = 0;  // s
  virtual void UseAI(const std::string& aiXML) {}
  virtual bool IsDefaultState() const { return false; }
  virtual void ChangeState(const std::string& sStateName) {}
  virtual void PlayAnim(const std::string& name) {}
  virtual Handle<AnimCtrl> CurAnimCtrl() const { return {}; }

 private:
  Handle<EntityBase> currentAttractionPlayer_;
};
