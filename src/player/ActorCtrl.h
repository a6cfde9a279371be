#pragma once
#include "engine/scene/Component.h"

class AboutVFXGhostTrail;
class AdditiveMove;
class AnimCtrl;
class BSSkillUseCtrl;
class BuffController;
class EntityBase;
class EntityPlayerBase;
class FemaleSkillUseCtrl;
class MaterialChangeCtrl;
class MoveControl;
class RootMotioinHandler;
class SkillUseCtrl;

// Stands on a hero's model and holds the components that move, animate and equip it.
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
  Handle<MaterialChangeCtrl> materialChangeCtrl;
  Handle<RootMotioinHandler> mRootMotionCtrl;
  Handle<AboutVFXGhostTrail> AboutVFXGhostTrailCtrl;

  void SetEntity(Handle<EntityBase> entity);  // heroes only
  void InitCtrl() { NOT_BUILT; }
  void InitSkillPerformanceCtrl() { NOT_BUILT; }  // only what plays animations
};
