#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class AnimCtrl;

// What a treasure chest of an instance holds, and where it may stand.
struct ChestParam {
  Ptr<Data::Collection> collection;
  std::vector<Shared<Proto::Com::InstanceDropItem>> dropItems;
};

// The model of a treasure chest. It stays for the level.
class EntityChestObj final : public EntityBase {
 public:
  EntityChestObj();
  ~EntityChestObj() override;

  const std::unique_ptr<UnitBaseInfo> roleInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void Creat(int32 id, ChestParam param);  // with the model of a role resource
  void UpdateAnimEvent(const std::string& actionName, float normalTime) override;
  void ResetAnimEvent(const std::string& actionName) override;

 private:
  void onCollectionLoaded(const ChestParam& param, Handle<SceneObject> model);
  void InitData();

  Ptr<Data::RoleResource> chestResource_;
  Handle<AnimCtrl> animCtrl_;
};
