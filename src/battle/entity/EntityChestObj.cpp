/*
 * Loads the model of a chest, puts a copy of it at a random place of its group and starts its
 * animation. Creat comes first; its load callback places the model, sets up the unit data and only
 * then hands the chest to ChestInfo. From there on the animation callbacks drive the action data
 * held by roleInfo.
 */
#include "battle/entity/EntityChestObj.h"

#include "battle/action/RoleActionData.h"
#include "battle/flow/ChestInfo.h"
#include "battle/unit/UnitBaseInfo.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/data_collection.pb.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/Random.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexLevelConfig.h"

EntityChestObj::EntityChestObj() : roleInfo(std::make_unique<UnitBaseInfo>()) { roleInfo->owner = this; }
// Defined here, where UnitBaseInfo is complete: the header only declares it, and unique_ptr can't
// destroy an incomplete type.
EntityChestObj::~EntityChestObj() = default;

Handle<UnitBaseInfo> EntityChestObj::GetUnitInfo() const { return roleInfo.get(); }

void EntityChestObj::Creat(int32 id, Ptr<Data::Collection> chest) {
  chestResource_ = DataManager::Instance()->GetRoleResource(id, -1);
  if (!chestResource_) return;
  ResourceManager::Instance()->LoadResource(chestResource_->prefab(),
                                            {this, [this, chest](Shared<ResLoadParams>, Handle<Object> loaded) {
                                               onCollectionLoaded(chest, loaded.As<SceneObject>());
                                             }});
}

Handle<SceneObject> EntityChestObj::Place(Handle<SceneObject> asset, const Data::Collection& chest) {
  auto object = asset->Copy();
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(chest.collectionpos());
  if (places.empty()) {
    // A group without places puts the chest at the origin, facing as the asset does.
    object->SetPosition(Vector3::zero);
  } else {
    // The upper bound has to be exclusive for the index to fit: three places give 0, 1 or 2.
    auto place = places[static_cast<size_t>(Random::Range(0, static_cast<int32>(places.size())))];
    object->SetPosition(place->Position());
    object->SetForward(place->Forward());
  }
  return object;
}

void EntityChestObj::onCollectionLoaded(Ptr<Data::Collection> chest, Handle<SceneObject> model) {
  if (!model) return;
  m_EntityGo = Place(model, *chest);
  InitData();
  if (auto info = m_EntityGo->Get<ChestInfo>()) info->InitChest(chest, animCtrl_);
}

void EntityChestObj::InitData() {
  roleInfo->init(chestResource_->id());
  roleInfo->roleResource = chestResource_;
  // The action data must exist before the callbacks below are added, since both use it without a
  // check.
  roleInfo->CreateActionData(chestResource_->action_xml(), this);
  animCtrl_ = m_EntityGo->GetOrAdd<AnimCtrl>();
  animCtrl_->InitCtrl(this);
  animCtrl_->mecanimStateUpdate.Add(On<&EntityChestObj::UpdateAnimEvent>(this));
  animCtrl_->mecanimStateReset.Add(On<&EntityChestObj::ResetAnimEvent>(this));
  animCtrl_->Play("init");
}

void EntityChestObj::UpdateAnimEvent(const std::string& actionName, float normalTime) {
  roleInfo->actionData()->Update(actionName, normalTime);
}
void EntityChestObj::ResetAnimEvent(const std::string& actionName) { roleInfo->actionData()->Reset(actionName); }
