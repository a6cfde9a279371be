/*
 * Builds a trigger sphere from the data of an event and lets it live for a set time. As long as it
 * stands, a monster or hero inside it, other than the owner, is pushed back through its own
 * AdditiveMove. Create fills in all that Update and OnTriggerStay read, so a zone has to be made
 * through it.
 */
#include "battle/action/HitReleEntity.h"

#include "battle/action/AdditiveMove.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "xml_data/data_XoqEmissionData.pb.h"

void HitReleEntity::Create(Handle<EntityBase> owner, const ReleEntityData& data) {
  const auto anchor = data.ransformName.starts_with("hero")
                          ? BattleLogicManager::GetTarget(owner->m_EntityGo, data.ransformName)
                          : Scenes::Find(data.ransformName);
  if (!anchor) return;
  auto place = SceneObject::Create("Repel", data.followParent ? owner->GetTransform() : nullptr);
  if (data.followParent)
    place->localPosition = data.delPos;
  else
    place->SetPosition(anchor->Position() + data.delPos);
  auto area = place->Add<SphereCollider>();
  area->isTrigger = true;
  area->radius = data.releArea;
  auto zone = place->Add<HitReleEntity>();
  zone->owner_ = owner;
  zone->camp_ = data.camp;
  zone->distance_ = data.releDis;
  zone->seconds_ = data.releTime;
  zone->left_ = data.duration;
}

void HitReleEntity::Update() {
  left_ -= Time::deltaTime;
  if (left_ <= 0) Destroy(object);
}

void HitReleEntity::OnTriggerStay(Handle<Collider> other) {
  if (!owner_ || other->object == owner_->m_EntityGo) return;
  Handle<EntityBase> entity;
  Handle<AdditiveMove> move;
  // Tag and controller both have to fit; anything else in the zone leaves entity and move empty
  // and is passed over below.
  if (auto monster = other->Get<ActorMonsterCtrl>(); monster && other->object->tag == "Monster") {
    entity = monster->m_OwnerEnity;
    move = monster->additiveMove;
  } else if (auto hero = other->Get<ActorCtrl>(); hero && other->object->tag == "hero") {
    entity = hero->m_OwnerEnity;
    move = hero->additiveMove;
  }
  if (!entity || !move) return;
  const bool isFriend = CampOf(*entity) == CampOf(*owner_);
  // Any camp but these two lets everybody through to the throw.
  if ((camp_ == Data::CampENERMY && isFriend) || (camp_ == Data::CampFRIENDLY && !isFriend)) return;
  // 180 degrees is backwards from where the body itself looks, whichever side of it the zone is
  // on.
  move->StartDistanceMove(180, distance_, seconds_, false, 0, false);
}
