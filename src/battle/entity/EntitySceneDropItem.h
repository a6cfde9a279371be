#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class EntityPlayerMain;
class UnitSceneDropItemInfo;

// An item on the ground. The hero picks it up by coming near; after a while it flies to the hero by itself.
class EntitySceneDropItem final : public EntityBase {
 public:
  // Lies at a place, at the hero's height, and sees to its own end.
  static Handle<EntitySceneDropItem> Create(int32 uid, int32 mount, Vector3 pos, bool isEquip);
  EntitySceneDropItem();
  ~EntitySceneDropItem() override;

  const std::unique_ptr<UnitSceneDropItemInfo> sceneItemInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void Create(int32 uid, int32 mount, bool isequip);
  void SetPosition(Vector3 pos);
  void Update(Handle<EntityPlayerMain> hero);  // every frame
  void Die(bool isTimeout);
  void DieTimeout() { Die(true); }
  void OnLeaveWorld() override;

 private:
  void OnModelLoad(Handle<SceneObject> model);
  std::vector<std::string> Sounds() const;  // of coming, of going

  float currentPastTime_ = 0;  // s on the ground, up to its safe time
  Vector3 initPosition_;
  std::string timer_;
};
