#pragma once
#include "engine/scene/Component.h"

class AdditiveMove;
class AnimCtrl;
class BuffController;
class DissolveCtrl;
class EnitiyMonsterBase;
class MaterialChangeCtrl;
class MonsterHpBarUI;

// Stands on a monster's model, holds the components that move and animate it, and runs its mind.
class ActorMonsterCtrl final : public Component {
 public:
  Handle<EnitiyMonsterBase> m_OwnerEnity;
  Handle<AnimCtrl> m_AnimCtrl;
  Handle<BuffController> buffController;
  Handle<AdditiveMove> additiveMove;
  Handle<MaterialChangeCtrl> materialChangeCtrl;
  Handle<DissolveCtrl> dissolveCtrl;  // absent: it does not dissolve when it dies
  Handle<MonsterHpBarUI> HPBar;       // absent: none is shown

  bool AIEnable = true;  // its mind works

  void SetEntity(Handle<EnitiyMonsterBase> entity) { m_OwnerEnity = entity; }
  void InitCtrl() { NOT_BUILT; }
  void PlaySound(int32 soundID, const std::string& paramName) { NOT_SHOWN; }  // from where it stands
  void AddHPBar() { NOT_SHOWN; }
};
