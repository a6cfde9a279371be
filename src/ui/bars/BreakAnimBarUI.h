#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;

// The bar over a fighter that has been broken. It ends by itself, and the fighter's helplessness with it.
class BreakAnimBarUI final : public Component {
 public:
  void SetFollowTarget(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity);
  Handle<EntityBase> Fighter() const { return entity_; }
  void Update() override;

 private:
  void End();
  void Follow();

  Handle<SceneObject> target_;
  Handle<EntityBase> entity_;
  Vector3 offset_{0.1f, 2.5f, 0};
  float shownTime_ = 0;  // s
};
