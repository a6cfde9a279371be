#pragma once
#include "engine/scene/Component.h"

class AnimCtrl;
class EntityBase;
struct ColliderHit;

enum class FlyHurtType : int32 { NO_HURT, HURT_OTHER, HURT_SELF, HURT_ALL };

// Carries a fighter that has been thrown, until he runs into a wall or another, or has flown long enough.
class FlyingHurtCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  void StartFlying(int32 flyingID);
  void EndFlying();
  void Update() override;

 private:
  struct Obstacle {
    bool isWall = false;
    Handle<EntityBase> entity;
  };
  Obstacle FindObstacle() const;
  void Strike(EntityBase& other);
  void Land(int32 how);  // 0: against something; 1: on his own

  Handle<EntityBase> _entity, attacker_;
  int32 hurtSelfID = 0, hurtOtherID = 0, skillLevel = 1;
  FlyHurtType hurtType = FlyHurtType::HURT_ALL;
  float left_ = 0;  // s
  bool isStart = false;
};
