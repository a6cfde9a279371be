#pragma once
#include "battle/action/NormalEventData.h"
#include "engine/scene/Component.h"

class EntityBase;

// A short-lived zone around a fighter that throws back whoever comes into it.
class HitReleEntity final : public Component {
 public:
  static void Create(Handle<EntityBase> owner, const ReleEntityData& data);

  void Update() override;
  void OnTriggerStay(Handle<Collider> other) override;

 private:
  Handle<EntityBase> owner_;
  Data::Camp camp_{};                       // seen from the owner: enemies, friends, or everybody
  float distance_ = 0, seconds_ = 0;        // of the throw
  float left_ = 0;                          // s of its life
};
