#pragma once
#include "engine/scene/Component.h"

class AboutVFXGhostTrail;
class ActorPropChangedCtrl;
class AdditiveMove;
class AnimCtrl;
class BSSkillUseCtrl;
class BuffController;
class EntityBase;
class EntityPlayerBase;
class FemaleSkillUseCtrl;
class FlyingHurtCtrl;
class MaterialChangeCtrl;
class MoveControl;
class RootMotioinHandler;
class SkillUseCtrl;
class WalkInWaterControl;

// Stands on a hero's model, holds the components that move, animate and equip it, and keeps the hero going.
class ActorCtrl final : public Component {
 public:
  Handle<EntityPlayerBase> m_OwnerEnity;
  Handle<AnimCtrl> m_AnimCtrl;
  Handle<MoveControl> _moveCtrl;
  Handle<SkillUseCtrl> skillUseCtrl;
  Handle<BSSkillUseCtrl> bsSkillUseCtrl;
  Handle<FemaleSkillUseCtrl> femaleSkillUseCtrl;
  Handle<BuffController> buffController;
  Handle<AdditiveMove> additiveMove;
  Handle<FlyingHurtCtrl> flyingHurtCtrl;
  Handle<ActorPropChangedCtrl> propChangedCtrl;
  Handle<WalkInWaterControl> walkInWaterCtrl;
  Handle<MaterialChangeCtrl> materialChangeCtrl;
  Handle<RootMotioinHandler> mRootMotionCtrl;  // from the hero
  Handle<AboutVFXGhostTrail> AboutVFXGhostTrailCtrl;

  void SetEntity(Handle<EntityBase> entity);  // heroes only
  void InitCtrl();
  void InitSkillPerformanceCtrl();  // only what plays animations

  const Map<int32, Action<>>& KeyActionMap();  // of the transformed hero

  void Update() override;
  void OnCollisionEnter(Handle<Collider> other) override;
  void OnDestroy() override;

 private:
  void RegisterEvent();
  void OnStateReset(std::string state);
  void OnStateUpdate(std::string state, float time);

  Map<int32, Action<>> keyActionMap_;
};
