/*
 * Holds the events of an entity's actions and drives those of the present one. Reset makes the
 * next Update choose the list by the action's name; later Updates ignore the name, so a change of
 * action needs a Reset first. End resets the chosen list and lets go of it. GetHurtIds reads the
 * same events without playing them.
 */
#include "battle/action/RoleActionData.h"

#include <algorithm>

#include "battle/action/AttackEventData.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "engine/animation/Animator.h"
#include "fx/materials/DissolveCtrl.h"

// Update writes the acting entity into each event, so two entities must not share them: lists and
// events are made anew. entity, entityGO, currentLevel and the playing state keep their defaults
// in the copy.
RoleActionData RoleActionData::Clone() const {
  RoleActionData copy;
  copy.beHittedRadius = beHittedRadius;
  copy.virtualPointsData = virtualPointsData;
  copy.getHitAreasData = getHitAreasData;
  copy.colliderAreaData = colliderAreaData;
  copy.preloadEffectids = preloadEffectids;
  for (auto& [action, events] : ActionEvents) {
    auto own = MakeShared<ActionEventList>();
    own->reserve(events->size());
    for (auto& event : *events) own->push_back(event->Clone());
    copy.ActionEvents[action] = own;
  }
  return copy;
}

static void ResetAll(const Shared<ActionEventList>& events) {
  if (!events) return;
  for (size_t i = 0; i < events->size(); i++) Guard("reset of an action's event", [&] { (*events)[i]->reset(); });
}

void RoleActionData::Reset(const std::string& actionName) {
  isChange = false;
  ResetAll(ActionEvents.Or(actionName));
}

// aedbs is emptied before the first reset runs, so a nested End finds nothing. isChange stays as
// it is, so after an Update nothing plays until a Reset.
void RoleActionData::End() { ResetAll(std::exchange(aedbs, nullptr)); }

void RoleActionData::Update(const std::string& actionName, float normalTime) {
  if (!isChange) {
    isChange = true;
    aedbs = ActionEvents.Or(actionName);
    MonsterDie(actionName);
  }
  if (!aedbs) return;
  // An event may add others, start another action or end whoever acts.
  const auto events = aedbs;
  const auto who = entity;
  const auto model = entityGO;
  // By index and with a fresh size, as an added event may move the list's storage; it then gets
  // its first update in this same pass.
  for (size_t i = 0; i < events->size(); i++) {
    const auto event = (*events)[i];
    event->entity = who;
    event->entityGO = model;
    Guard("event of an action", [&] { event->update(normalTime); });
  }
}

static bool IsDeath(const std::string& actionName) {
  return std::ranges::any_of(std::initializer_list<const char*>{"die", "dead", "death"},
                             [&](const char* word) { return actionName.find(word) != std::string::npos; });
}

void RoleActionData::MonsterDie(const std::string& actionName) {
  const auto monster = entity.As<EntityMonsterNormal>();
  if (!monster) return;
  const bool isDeath = IsDeath(actionName);
  if (!isDeath && !monster->monsterInfo->IsDie) return;
  if (!monster->m_ActorCtrl || !monster->m_ActorCtrl->dissolveCtrl) return;
  const auto dissolve = monster->m_ActorCtrl->dissolveCtrl;
  // An animation of dying sets the pace; a monster already dead in another animation dissolves in
  // 2 seconds.
  dissolve->SetDissolveTotalTime(isDeath ? GetLengthByName(actionName) : 2);
  dissolve->bStart = true;
}

float RoleActionData::GetLengthByName(const std::string& name) const {
  const auto animator = entity->m_EntityGo ? entity->m_EntityGo->Get<Animator>() : nullptr;
  if (!animator) return 2;
  const auto state = animator->Current();
  // The length counts only while the animator is in the named state, and 2 is the least: 3.5 s
  // stay 3.5, 1.2 s become 2.
  return state.IsName(name) ? std::max(state.length, 2.0f) : 2;
}

void RoleActionData::LoadActionItem(const std::string& actionName, const std::string& fileName,
                                    const std::string& path) {
  XoqActionEventManager::LoadActionItemData(fileName, path);
  auto& events = ActionEvents[actionName];
  if (!events) events = MakeShared<ActionEventList>();
  // Adds copies at each call: the same file twice for one action doubles its events.
  XoqActionEventManager::GetActionItemData(fileName, *events);
}

std::vector<int32> RoleActionData::GetHurtIds(const std::string& eventItemName) const {
  std::vector<int32> ids;
  for (auto& name : Split(eventItemName, ','))
    for (int32 id : getEachHurtIds(name)) ids.push_back(id);
  return ids;
}

std::vector<int32> RoleActionData::getEachHurtIds(const std::string& eachEventItemName) const {
  const auto events = ActionEvents.Or(eachEventItemName);
  if (!events) return {};
  std::vector<const ActionAttackEventData*> attacks;
  for (auto& event : *events)
    if (auto* attack = dynamic_cast<const ActionAttackEventData*>(event.Get())) attacks.push_back(attack);
  // Stable, so attacks with equal starts keep the order of the list. Starts 0.5 and 0.2 with ids 7
  // and 9 give 9, 7.
  std::ranges::stable_sort(attacks, {}, &ActionAttackEventData::startNormalTime);
  std::vector<int32> ids;
  for (auto* attack : attacks) ids.push_back(attack->hurtID);
  return ids;
}
