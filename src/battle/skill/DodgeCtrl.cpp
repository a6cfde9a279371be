/*
 * Turns dodge calls into state machine events for the entity, with a cooldown each for the hit
 * dodge and the senior dodge that Update counts down.
 */
#include "battle/skill/DodgeCtrl.h"

#include "battle/StateEventType.h"
#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/scene/Time.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"

static constexpr float kHitDodge = 4, kSeniorDodge = 7;  // s

void DodgeCtrl::Update() {
  // Stops at zero, which is what the checks take as ready.
  for (float* left : {&_curHitDodgeTime, &_curSeniorDodgeTime}) *left = std::max(0.0f, *left - Time::deltaTime);
}

// There is no way back to the normal dodge: while CanHitDodge is set and the hit dodge cools down,
// this does nothing but warn.
void DodgeCtrl::PlayDodge() { _entity->GetUnitInfo()->CanHitDodge ? PlayHitDodge() : PlayNormalDodge(); }

void DodgeCtrl::PlayNormalDodge() { _entity->SendEvent(StateEventType::FSM_EVENT_NORMAL_DODGE); }

void DodgeCtrl::PlayHitDodge() {
  if (_curHitDodgeTime > 0) return Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "PlayHitDodge in CD");
  if (!_entity->GetUnitInfo()->CanHitDodge) return Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Can't hitdodge");
  _curHitDodgeTime = kHitDodge;
  _entity->SendEvent(StateEventType::FSM_EVENT_HIT_DODGE);
}

void DodgeCtrl::PlaySeniorDodge() {
  if (!CanPlaySeniorDodge()) return Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "PlaySeniorDodge in CD");
  if (!_entity->GetUnitInfo()->IsInSeniorDodgeArea)
    return Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Can't PlaySeniorDodge");
  // The cooldown starts only after both checks, so a refused try costs nothing.
  _curSeniorDodgeTime = kSeniorDodge;
  _entity->SendEvent(StateEventType::FSM_EVENT_SENIOR_DODGE);
  // The daily task counts only in this instance type, the running total below in every one.
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_General)
    DailyTaskManager::Instance()->Record(DailyTaskType::SENIOR_DODGE, 1, false);
  AddupTaskManager::Instance()->Record(AddupTaskType::SENIOR_DODGE, 1, false);
}
