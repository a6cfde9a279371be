#pragma once

#include <memory>

#include "battle/entity/EntityAIBase.h"

class FSMXMLMotion;
class NpcCtrl;
class UnitNpcInfo;

// Somebody in the city who doesn't fight.
class EntityPlayerNPC final : public EntityAIBase {
 public:
  EntityPlayerNPC();
  ~EntityPlayerNPC() override;

  std::unique_ptr<UnitNpcInfo> NpcInfo;  // once it has been made
  const std::unique_ptr<FSMXMLMotion> fsmMotion;
  Handle<NpcCtrl> CurNpcCtrl;  // on the model
  Handle<UnitBaseInfo> GetUnitInfo() const override;

  void CreateActualModel(int32 rid);  // its model comes later
  void setPosition(Handle<SceneObject> place);
  void Update();  // every frame
  void OnLeaveWorld() override;

  void SendEvent(StateEventType event, const Args& args = {}) override;
  void PlayAnim(const std::string& name) override;
  Handle<AnimCtrl> CurAnimCtrl() const override;
  void UseAI(const std::string& aiXML) override;
  bool IsDefaultState() const override;
  void ChangeState(const std::string& name) override;
  std::string GetCurStateName() const;
  std::string GetCurStateGroupName() const;

 private:
  void OnModelLoad(Handle<SceneObject> model);
  void LoadShadow();
  void ShowSoulCore();  // of the one whose fate the last level has decided
  void OnRoleSwitchJob();

  Handle<SceneObject> curPosition_;
};
