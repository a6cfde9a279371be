/*
 * Puts a pickup on the ground and sees it through to its end. The static Create makes the entity,
 * sets its position while there is no model yet, and has it registered and its model requested;
 * OnModelLoad then shows it and starts the timer that ends its life. Update waits out the safe
 * time and after that measures how near the hero is. Being picked up and timing out both end in
 * Die, where the IsDie flag lets only the first of them through.
 */
#include "battle/entity/EntitySceneDropItem.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneItemManager.h"
#include "battle/unit/UnitSceneDropItemInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "ui/UISuspendTextMgr.h"

EntitySceneDropItem::EntitySceneDropItem() : sceneItemInfo(std::make_unique<UnitSceneDropItemInfo>()) {
  sceneItemInfo->owner = this;
}
EntitySceneDropItem::~EntitySceneDropItem() = default;

Handle<UnitBaseInfo> EntitySceneDropItem::GetUnitInfo() const { return sceneItemInfo.get(); }

Handle<EntitySceneDropItem> EntitySceneDropItem::Create(int32 uid, int32 mount, Vector3 pos, bool isEquip) {
  auto item = AppGlobal::ActiveGameWrold->Make<EntitySceneDropItem>();
  if (AppGlobal::m_MainPlayer) item->SetPosition({pos.x, AppGlobal::m_MainPlayer->GetPos().y, pos.z});
  item->Create(uid, mount, isEquip);
  return item;
}

void EntitySceneDropItem::Create(int32 uid, int32 mount, bool isequip) {
  sceneItemInfo->isEquip = isequip;
  sceneItemInfo->init(uid);
  sceneItemInfo->Mount = mount;
  sceneItemInfo->triggerRadius = 2;
  if (!sceneItemInfo->roleResource) {
    Destroy(Handle<Object>(this));
    return Logger::Error(LoggerChannel::LOADING_CHANNEL, "A drop has no model: ", uid);
  }
  // The counter is shared by all drops, so each timer has a name of its own and Die can remove one
  // drop's timer without touching another's.
  static uint32 number = 0;
  timer_ = "sceneItem" + std::to_string(number++);
  SceneItemManager::Instance()->AddDropEntity(this);
  AppGlobal::ActiveGameWrold->AddEntity(this);
  ResourceManager::Instance()->LoadResource(sceneItemInfo->roleResource->prefab(),
                                            ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                              OnModelLoad(loaded.As<SceneObject>());
                                            }));
}

void EntitySceneDropItem::OnModelLoad(Handle<SceneObject> model) {
  if (!model)
    return Logger::Error(LoggerChannel::LOADING_CHANNEL,
                         "A drop's model can't be loaded: ", sceneItemInfo->roleResource->prefab());
  // The loaded object stays as it is; the drop works on this copy, which OnLeaveWorld destroys.
  // The position was set before there was a model, so it is applied from initPosition_ here.
  m_EntityGo = model->Copy();
  m_EntityGo->SetPosition(initPosition_);
  if (sceneItemInfo->isEquip)
    EffectManager::Instance()->CreateNameEff(m_EntityGo, sceneItemInfo->ItemName(), sceneItemInfo->ItemColor(),
                                             Vector3::up, NameEffType::NameType_Item);
  if (auto sounds = Sounds(); !sounds[0].empty()) SoundManager::PlaySound(Ex::ParseInt(sounds[0]));
  // Gold is picked up without a word, and soon gone.
  const float life = sceneItemInfo->SafeTime + (sceneItemInfo->property_id == kGold ? 0.5f : 3);
  // With a SafeTime of 1 the timer runs for 4 s, or 1.5 s for gold, which leaves roughly 3 s or
  // 0.5 s in which the hero can take the item.
  TimerBehaviour::After(life, On<&EntitySceneDropItem::DieTimeout>(this), true, timer_);
}

std::vector<std::string> EntitySceneDropItem::Sounds() const {
  return Split(sceneItemInfo->roleResource->sound_ids(), ',');
}

void EntitySceneDropItem::SetPosition(Vector3 pos) {
  initPosition_ = pos;
  if (m_EntityGo) m_EntityGo->SetPosition(pos);
}

void EntitySceneDropItem::Update(Handle<EntityPlayerMain> hero) {
  // Until the safe time is over only the clock runs, so a drop that lands at the hero's feet is
  // not taken at once.
  if (currentPastTime_ < sceneItemInfo->SafeTime) {
    currentPastTime_ += Time::deltaTime;
    return;
  }
  if (!hero || !hero->m_EntityGo || !m_EntityGo || sceneItemInfo->IsDie) return;
  if (Vector3::Distance(hero->GetPos(), GetPos()) < sceneItemInfo->triggerRadius) Die(false);
}

void EntitySceneDropItem::Die(bool isTimeout) {
  if (sceneItemInfo->IsDie) return;
  const std::string text =
      GetUIText(sceneItemInfo->ItemName()) + "+ " + GetUIText(std::to_string(sceneItemInfo->Mount));
  const std::string colored = DataManager::GetQualityColorText(sceneItemInfo->ItemQuality(), text);
  // Set before the managers are told, so that a later call from the timer or from Update returns
  // at the top.
  sceneItemInfo->IsDie = true;
  SceneItemManager::Instance()->RemoveDropEntity(this);
  Destroy(Handle<Object>(this), isTimeout ? 3 : 0);  // what flies to the hero needs its launcher
  if (!isTimeout) {
    // On a pickup the timer is still pending and would otherwise call DieTimeout on an entity
    // already handed to Destroy.
    TimerBehaviour::Instance()->RemoveTimer(timer_);
    if (sceneItemInfo->property_id != kGold) UISuspendTextMgr::PushCommonTipText(colored, false);
  } else {
    EmissionManager::Instance()->PlayEmissionGroup(this, AppGlobal::m_MainPlayer, "g_soul_y", colored);
  }
  AppGlobal::ActiveGameWrold->RemoveEntity(this);
}

void EntitySceneDropItem::OnLeaveWorld() {
  if (m_EntityGo) Destroy(m_EntityGo);
  if (auto sounds = Sounds(); sounds.size() >= 2) SoundManager::PlaySound(Ex::ParseInt(sounds[1]));
}
