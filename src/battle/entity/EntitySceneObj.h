#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class AnimCtrl;
class UnitSceneObjInfo;
struct XoqSceneObjData;

// Something in a level that can be broken. It belongs to the scene and stays there.
class EntitySceneObj : public EntityBase {
 public:
  EntitySceneObj();
  ~EntitySceneObj() override;

  const std::unique_ptr<UnitSceneObjInfo> sceneObjInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void CreateWithData(const XoqSceneObjData& objData);
  virtual void DirectDie();  // breaks at once

  void BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                int32 reduceByEmission, bool isGrabSkill) override;
  void DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker, int32 direcHurtType) override;
  void BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) override;
  void UpdateAnimEvent(const std::string& actionName, float normalTime) override;
  void ResetAnimEvent(const std::string& actionName) override;
  void OnLeaveWorld() override;

 private:
  void Adopt(Handle<SceneObject> object);
  void PlayHit();
  void Break();

  Handle<AnimCtrl> animCtrl_;
  std::vector<std::string> animationStates_;  // the last one is that of breaking
};
