#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class AnimCtrl;

// The model of a treasure chest. It stays for the level.
class EntityChestObj final : public EntityBase {
 public:
  EntityChestObj();
  ~EntityChestObj() override;

  const std::unique_ptr<UnitBaseInfo> roleInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void Creat(int32 id, Ptr<Data::Collection> chest);  // with the model of a role resource
  static Handle<SceneObject> Place(Handle<SceneObject> asset, const Data::Collection& chest);
  void UpdateAnimEvent(const std::string& actionName, float normalTime) override;
  void ResetAnimEvent(const std::string& actionName) override;

 private:
  void onCollectionLoaded(Ptr<Data::Collection> chest, Handle<SceneObject> model);
  void InitData();

  Ptr<Data::RoleResource> chestResource_;
  Handle<AnimCtrl> animCtrl_;
};
