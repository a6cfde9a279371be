#pragma once
#include <string>

#include "engine/scene/Component.h"

class AboutVFXGhostTrail;
class AdditiveMove;
class AnimCtrl;
class BuffController;
class DissolveCtrl;
class EnitiyMonsterBase;
class FlyingHurtCtrl;
class MaterialChangeCtrl;
class MonsterHpBarUI;
class MoveControl;
class SoundVolumeManager;

// Stands on a monster's model, holds the components that move and animate it, and runs its mind.
class ActorMonsterCtrl final : public Component {
 public:
  Handle<EnitiyMonsterBase> m_OwnerEnity;
  Handle<MoveControl> _moveCtrl;
  Handle<AnimCtrl> m_AnimCtrl;
  Handle<BuffController> buffController;
  Handle<AdditiveMove> additiveMove;
  Handle<FlyingHurtCtrl> flyingHurtCtrl;
  Handle<MaterialChangeCtrl> materialChangeCtrl;
  Handle<DissolveCtrl> dissolveCtrl;  // absent: it does not dissolve when it dies
  Handle<AboutVFXGhostTrail> AboutVFXGhostTrailCtrl;
  Handle<MonsterHpBarUI> HPBar;  // absent: none is shown

  void SetEntity(Handle<EnitiyMonsterBase> entity) { m_OwnerEnity = entity; }
  void InitCtrl();

  bool AIEnable() const { return _aiEnable; }  // its mind works
  void SetAIEnable(bool enable);               // one that is switched off stands still

  void PlaySound(int32 soundID, const std::string& paramName);  // from where it stands
  void AddHPBar();

  void Update() override;
  void OnDestroy() override;

 private:
  void OnStateUpdate(std::string state, float time);

  bool _aiEnable = true;
  Handle<SoundVolumeManager> soundPoint_;
};
