/*
 * Carries out commands that a state gives its own monster by name. SendSelfEvent finds the name in
 * kEvents, checks the length of the list and calls the function in that row, whose arguments start
 * at index 2. Some functions work on the entity and what belongs to it, others call managers that
 * the whole game shares. A name that isn't in the table does nothing and leaves no trace in the
 * log.
 */
#include "battle/mind/SelfEvents.h"

#include "battle/ShakeManager.h"
#include "battle/StateEventType.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/MonsterRoad.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "fx/EffectManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"

namespace {

using Params = std::vector<std::string>;

constexpr auto kChannel = LoggerChannel::MONSTER_FSM_CHANNEL;

// at throws std::out_of_range when the parameter is missing, which covers rows that ask for no
// minimum but still read arguments.
int32 Int(const Params& params, size_t at) { return Ex::ParseInt(params.at(at)); }
float Number(const Params& params, size_t at) { return Ex::ParseFloat(params.at(at)); }

// Only monsters with a model move this way.
Handle<AdditiveMove> MoveOf(EntityAIBase& entity) {
  // The cast gives null for other kinds of entities, so callers have to test the result.
  auto monster = dynamic_cast<EnitiyMonsterBase*>(&entity);
  return monster && monster->m_ActorCtrl ? monster->m_ActorCtrl->additiveMove : nullptr;
}

void RotateOffset(EntityAIBase& entity, const Params& params) {
  const auto angle = ParseNumber<float>(params[2]);
  if (!angle) Give("no angle: " + params[2]);
  const auto unit = entity.GetUnitInfo();
  // Both get the same angle, so no difference between the old and the new offset remains.
  unit->offsetAngle = unit->OldOffSetAngle = *angle;
}

void MoveToTarget(EntityAIBase& entity, const Params& params) {
  auto move = MoveOf(entity);
  if (!move) return;
  // Only the first point of the group counts; an empty group starts no move.
  const auto points = MonsterRoad::Points(Int(params, 2));
  if (!points.empty()) move->MoveToTarget(points[0]->Position(), Number(params, 3));
}

void AddBuff(EntityAIBase& entity, const Params& params) {
  const int32 buff = Int(params, 2);
  // Looked up before anything is given, so an unknown id ends in the log and the unit stays as it
  // was.
  if (!DataManager::Instance()->GetBuffer(buff, 1))
    return Logger::Error(kChannel, "ADD_SELF_BUFF: there is no buff ", buff);
  entity.GetUnitInfo()->AddBuffValue(buff, Int(params, 3), false);
}

// The lock is cleared before the event goes out, so whatever reacts to it finds none. Removing the
// timer keeps it from firing later for a lock that is already gone.
void CloseForceLock(EntityAIBase& entity) {
  entity.forceLockEntity = nullptr;
  entity.SendEvent(StateEventType::FSM_EVENT_FORCELOCK, {""});
  TimerBehaviour::Instance()->RemoveTimer(entity.ForceLockTimer());
}

struct SelfEvent {
  const char* name;
  // Counts the whole list, with the two leading entries: 4 means that params[2] and params[3]
  // exist and may be read with plain brackets.
  size_t minParams;  // with fewer it is only an error in the log
  void (*run)(EntityAIBase& entity, const Params& params);
};
constexpr SelfEvent kEvents[] = {
    {"FREE_CAMERA_ROTATE", 4,
     [](auto&, auto& params) {
       XoqEventManager::SendToLevel("FreeCameraEvents", XoqTriggerActionType::Lock_Target, {params[2], params[3]});
     }},
    {"ROTATE_ANGLE_OFFSET", 3, RotateOffset},
    {"START_MOVE", 4,
     [](auto& entity, auto& params) {
       // The first value is read as a whole number and then made a float; the second is read as a
       // float.
       if (auto move = MoveOf(entity))
         move->StartMove(static_cast<float>(Int(params, 2)), Number(params, 3), false, false, 0);
     }},
    {"END_MOVE", 0,
     [](auto& entity, auto&) {
       if (auto move = MoveOf(entity)) move->EndMove();
     }},
    {"LOAD_ACTION_ITEM", 0,
     [](auto& entity, auto& params) {
       // This row asks for no minimum, so at(3) has to come before params[2]: its check covers
       // both. A file "boss" leads to "/data/xml/ActionDatas/boss.xml".
       const std::string& file = params.at(3);
       entity.GetUnitInfo()->actionData()->LoadActionItem(params[2], file, "/data/xml/ActionDatas/" + file + ".xml");
     }},
    {"ROTATE_SELF", 0,
     [](auto& entity, auto& params) {
       // A turn by this angle around the second axis, added to where the monster already faces.
       entity.m_EntityGo->Rotate({0, Number(params, 2), 0});
     }},
    {"SELECT_TARGET", 0, [](auto& entity, auto&) { BattleLogicManager::Instance()->SelectPlayer(&entity); }},
    {"CLEAR_SELF_SELECT", 0, [](auto& entity, auto&) { entity.attractionPlayers.clear(); }},
    {"KILL_MONSTER", 0, [](auto&, auto& params) { BattleLogicManager::Instance()->KillMonster(Int(params, 2)); }},
    {"ADD_SELF_BUFF", 0, AddBuff},
    {"WORLDBOSS_ATTACK", 0, [](auto&, auto& params) { WorldBossManager::Instance()->BossAttack(Int(params, 2) == 1); }},
    {"MOVE_TO_TARGET", 0, MoveToTarget},
    {"PLAY_SHAKE", 0, [](auto&, auto& params) { ShakeManager::Shake(params.at(2), 0); }},
    {"PLAY_CAMERA_EFFECT", 0,
     [](auto&, auto& params) {
       // Other numbers are accepted and do nothing.
       if (Int(params, 2) == 1) EffectManager::Instance()->PlayCameraBroken();
     }},
    {"CLOSE_FORCE_LOCK", 0, [](auto& entity, auto&) { CloseForceLock(entity); }},
};

}  // namespace

void SendSelfEvent(EntityAIBase& entity, const Params& params) {
  for (auto& event : kEvents) {
    // The name itself is required: at(1) throws when the list ends before it.
    if (params.at(1) != event.name) continue;
    if (params.size() >= event.minParams) return event.run(entity, params);
    return Logger::Error(kChannel, std::string(event.name) + " needs more parameters: ", event.minParams);
  }
}
