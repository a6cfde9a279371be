#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Dodges of a fighter that has no skill controls: the normal one, the one out of a hit, and the perfect one.
class DodgeCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  void PlayDodge();  // one of the next two
  void PlayNormalDodge();
  void PlayHitDodge();
  void PlaySeniorDodge();
  bool CanPlaySeniorDodge() const { return _curSeniorDodgeTime <= 0; }

  void Update() override;

 private:
  Handle<EntityBase> _entity;
  float _curHitDodgeTime = 0, _curSeniorDodgeTime = 0;  // s until the next one
};
