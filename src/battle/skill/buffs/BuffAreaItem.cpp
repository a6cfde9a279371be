/*
 * Runs a zone that adds a buff's value to the fighters standing in it. InitBuffArea stores the
 * data, picks the fighters once and places the object; whoever joins the battle later isn't taken
 * in. Update then makes passes over that fixed list, with Holds testing the fighters' hit spheres,
 * until time or passes run out.
 */
#include "battle/skill/buffs/BuffAreaItem.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"

void BuffAreaItem::InitBuffArea(const BuffAreaItemData& data, Handle<EntityBase> entity) {
  data_ = data;
  entity_ = entity;
  isStart_ = true;
  ChooseFighters();
  // With nobody chosen the area isn't placed, and the next unpaused Update closes it.
  if (!entityList_.empty()) Place();
}

// A harmful buff takes hold of fighters of other camps, a good one of those of the own.
void BuffAreaItem::ChooseFighters() {
  auto buff = DataManager::Instance()->GetBuffer(data_.buffID, 1);
  if (!buff) return;
  const UnitBaseInfo& owner = *entity_->GetUnitInfo();
  for (auto& fighter : BattleLogicManager::Instance()->battleEntities) {
    if (buff->effnum() != 0 && static_cast<int32>(entityList_.size()) >= buff->effnum()) return;
    const bool isOwner = fighter == entity_;
    if (isOwner && data_.onlyAddSelf) return entityList_.push_back(fighter);
    const UnitBaseInfo& other = *fighter->GetUnitInfo();
    if (other.Kyv2NewCamp == Data::Camp{} || (isOwner && data_.friendEXSelf)) continue;
    if (buff->buff_type() == (AreFriends(other, owner) ? 1 : 0)) entityList_.push_back(fighter);
  }
}

void BuffAreaItem::Place() {
  Handle<SceneObject> followed = data_.parent;
  if (!followed && !data_.parentTransformName.empty() && entity_->m_EntityGo) {
    const std::string& name = data_.parentTransformName;
    // Looked up from the root of the scene first, so "Gate/Top" becomes "/Gate/Top"; failing that,
    // the owner's model is asked.
    followed = CommonUtil::Find(name.starts_with('/') ? name : "/" + name);
    if (!followed) followed = BattleLogicManager::GetTarget(entity_->m_EntityGo, name);
  }
  if (!followed) return object->SetPosition(data_.centerPos);
  object->SetParent(followed);
  object->SetPosition(followed->TransformPoint(data_.centerPos));
}

void BuffAreaItem::CloseArea() {
  isStart_ = false;
  Destroy(object);
}

void BuffAreaItem::Update() {
  if (!isStart_ || !entity_ || AreStatesPaused()) return;
  // Checked before a pass, so a duration or triggerTimes of 0 closes the area without giving
  // anything.
  if (entityList_.empty() || currentTime_ >= data_.duration || passCount_ >= data_.triggerTimes)
    return entity_->GetUnitInfo()->CloseBuffArea(object->name, this);
  // Passes are due at multiples of the interval, from 0 on: with 1 s and three triggers at 0, 1
  // and 2 s. A pass counts even if nobody stands in the area. A long frame makes one pass, and
  // those it missed follow in later frames.
  if (currentTime_ >= data_.triggerInterval * static_cast<float>(passCount_)) {
    passCount_++;
    for (auto& fighter : entityList_) {
      if (!fighter || !Holds(*fighter)) continue;
      // Set before the buff is added, since Wound and Launch take the attacker from there.
      if (auto hero = fighter.As<EntityPlayerMain>())
        hero->m_ActorCtrl->buffController->enemy = entity_;
      else if (auto monster = fighter.As<EntityMonsterNormal>())
        monster->m_ActorCtrl->buffController->enemy = entity_;
      fighter->GetUnitInfo()->AddBuffValue(data_.buffID, data_.buffValue, data_.ismechanism_buff);
    }
  }
  currentTime_ += Time::deltaTime;
}

bool BuffAreaItem::Holds(const EntityBase& fighter) const {
  const Vector3 center = object->Position(), half = data_.area * 0.5f;
  return std::ranges::any_of(fighter.GetHitAreaDatas, [&](const SphereData& sphere) {
    if (!sphere.parent) return false;
    const Vector3 way = sphere.CurPos() - center;
    if (data_.areaType == 0) return way.Length() <= data_.raidu + sphere.radius;
    // The point of the box nearest to the sphere's centre, along the world's axes. In a box 4
    // wide, a centre at x 2.3 is clamped to 2; the gap of 0.3 lies within a radius of 0.5, so the
    // fighter counts as inside.
    const Vector3 nearest = {std::clamp(way.x, -half.x, half.x), std::clamp(way.y, -half.y, half.y),
                             std::clamp(way.z, -half.z, half.z)};
    return (way - nearest).Length() <= sphere.radius;
  });
}
