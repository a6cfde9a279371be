#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Tells others when the health of its fighter has changed, at most once a frame. The latest listener is called first.
class ActorPropChangedCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  Handle<EntityBase> GetEntity() const { return entity_; }
  void AddHpChangedListener(Action<> listener);
  void RemoveHpChangedListener(const Action<>& listener) { std::erase(listeners_, listener); }

  void Update() override;

 private:
  Handle<EntityBase> entity_;
  std::vector<Action<>> listeners_;
  int32 lastHPValue_ = 0;
};
