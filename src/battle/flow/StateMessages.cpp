// What fighters' state machines tell each other, and what monsters ask about the whole fight.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/action/FSMMessage.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/SpawnAreas.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/auto/PlayerAIeditor.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

using Entities = BattleLogicManager::Entities;

// Callers pass these as plain numbers, so the order must stay: 0 is Enemies, 3 is Companions.
enum ReceiveType : int32 { Enemies, Friends, All, Companions };

void Tell(EntityBase& entity, const std::string& message) {
  entity.SendEvent(StateEventType::FSM_EVENT_ACTION_SEND_STATE, {message});
}

// A plain message carries param and ignores the event. For an AI event, param is the list of
// arguments, so "a,b" gives two; fighters that are not monsters ignore it silently.
void Deliver(Handle<EntityBase> entity, FSMExcuteType kind, const std::string& param, const std::string& event) {
  if (kind == FSMExcuteType::MESSAGE) return Tell(*entity, param);
  auto monster = entity.As<EnitiyMonsterBase>();
  if (kind != FSMExcuteType::EXCUTE_AI_STATE_EVENT || !monster) return;
  if (!DataManager::Instance()->mXmlFSMData()->mFsmEvents.Run(event, monster, Split(param, ',')))
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "No state listens to the event ", event);
}

// One that plays by itself reacts as well.
Handle<PlayerAIeditor> MindOfPlayer(Handle<EntityBase> entity) {
  auto player = entity.As<EntityPlayerBase>();
  return player ? player->playerAI : nullptr;
}

bool StandsIn(const SpawnAreas& areas, const EntityBase& entity) {
  if (entity.m_EntityGo) return areas.Hold(entity.m_EntityGo->Position());
  Console::Error("A fighter in the list is gone");
  return false;
}

bool Receives(int32 receiveType, Handle<EntityBase> entity) {
  switch (receiveType) {
    case Enemies: return entity->GetUnitInfo()->camp == UnitCamp::ENERMY;
    case Friends: return entity->GetUnitInfo()->camp == UnitCamp::FRIENDLY;
    case All: return true;
    case Companions: return static_cast<bool>(entity.As<EntityPlayerNPC>());
    default: return false;
  }
}

// FRIENDLY leaves out the sender, while ENERMY takes everybody of a different camp, neutral ones
// too. Other targets reach all, the sender included.
bool IsMeant(FSMMessageTarget target, const EntityBase& sender, const EntityBase& entity) {
  switch (target) {
    case FSMMessageTarget::SELF: return &entity == &sender;
    case FSMMessageTarget::FRIENDLY: return &entity != &sender && CampOf(entity) == CampOf(sender);
    case FSMMessageTarget::ENERMY: return CampOf(entity) != CampOf(sender);
    default: return true;
  }
}

// The later of two at the same distance.
Handle<EntityBase> Nearest(const Entities& entities, Handle<SceneObject> sender) {
  Handle<EntityBase> nearest;
  // Compared with squared distances, so somebody more than about 46340 units away is not found.
  // The entities must have their objects, which the caller makes sure of.
  float best = 2147483648.0f;
  for (auto& entity : entities) {
    if (entity->m_EntityGo == sender) continue;
    const float distance = (entity->m_EntityGo->Position() - sender->Position()).SqrLength();
    if (distance > best) continue;
    best = distance;
    nearest = entity;
  }
  return nearest;
}

}  // namespace

// ---- To spawn areas. Receivers may leave the fight on the way: walk over a copy.

void BattleLogicManager::SendStateEvent(const std::string& param, int32 refreshID, int32 receiveType) {
  const SpawnAreas areas(refreshID);
  if (areas.IsEmpty()) return;
  // Remembered for monsters that arrive later, see CheckMonsterAIEvent. There is one message per
  // battle: a newer one replaces it, and one to a group without points is not kept.
  monsterAIEvent_[BattleSceneManager::Instance()->CurBattleIndex] = {param, refreshID, receiveType};
  // Companions are looked for among everybody in the world, the others only among the fighters.
  const Entities receivers = receiveType == Companions ? AppGlobal::ActiveGameWrold->m_EntityList : battleEntities;
  for (auto& entity : receivers) {
    if (!entity || !Receives(receiveType, entity) || !StandsIn(areas, *entity)) continue;
    Tell(*entity, param);
    if (param == "stear") entity->mGlobalStrValue[EntityAIBase::Fight] = "2";
  }
}

// Repeats the battle's last message to a monster that stands in its area now. Messages to All or
// to Companions are not repeated.
void BattleLogicManager::CheckMonsterAIEvent(Handle<EnitiyMonsterBase> monster, int32 battleIndex) {
  auto* message = monsterAIEvent_.Find(battleIndex);
  if (!message || (message->receiveType != Enemies && message->receiveType != Friends)) return;
  if (StandsIn(SpawnAreas(message->refreshID), *monster)) Tell(*monster, message->text);
}

void BattleLogicManager::ClearMonsterAIEvent(int32 battleIndex) {
  if (battleIndex == -1)
    monsterAIEvent_.clear();
  else
    monsterAIEvent_.erase(battleIndex);
}

// Unlike SendStateEvent this keeps nothing for latecomers. The attack event is not passed on as a
// message: a timer calls WakeAlly for each receiver instead.
void BattleLogicManager::SendCampStateEvent(const std::string& param, int32 refreshID, Data::Camp receiveType) {
  const SpawnAreas areas(refreshID);
  if (areas.IsEmpty() || receiveType == Data::Camp::CampNONE) return;
  const bool isWakeUp = param == NameOf(StateEventType::FSM_EVENT_ATTACK);
  const Entities receivers = ListOf(receiveType);
  for (auto& entity : receivers) {
    if (!entity || !entity->m_EntityGo || !areas.Hold(entity->m_EntityGo->Position())) continue;
    if (isWakeUp)
      TimerBehaviour::Instance()->StartTimer(0.5f, 0.1f, 1, Action<>(entity, [this, entity] { WakeAlly(entity); }),
                                             nullptr, true, "TimerBehavior");
    else
      Tell(*entity, param);
  }
}

// ---- Around a point

void BattleLogicManager::SendStateEvent(const std::string& param, Vector3 deltaPos, Handle<EntityBase> entity,
                                        float radius, FSMMessageType msType, FSMMessageTarget msTarget,
                                        FSMExcuteType excuteType, const std::string& anotherParam,
                                        const std::string& parentName) {
  const bool isInCity = GameAppStateManager::IsIn(GameAppState::MainCity);
  Entities receivers = isInCity ? AppGlobal::ActiveGameWrold->m_EntityList : battleEntities;
  std::erase_if(receivers, [](auto& one) { return !one || !one->m_EntityGo; });

  // Without a sender there is no center and no camp to compare, so radius, target and nearest are
  // all ignored and everybody gets the message.
  if (entity) {
    const auto root = GetTarget(entity->m_EntityGo, parentName);
    // The offset turns with the root: one that points forward stays in front of the sender
    // whichever way it faces.
    const Vector3 center = root->Position() + root->TransformVector(deltaPos);
    std::erase_if(receivers, [&](auto& one) {
      return (one->m_EntityGo->Position() - center).SqrLength() > radius * radius || !IsMeant(msTarget, *entity, *one);
    });
    // Measured from the sender, not from the shifted center, and the sender is passed over.
    // Together with SELF, nobody is left.
    if (msType == FSMMessageType::NEAREAST) {
      auto nearest = Nearest(receivers, entity->m_EntityGo);
      receivers.clear();
      if (nearest) receivers.push_back(nearest);
    }
  }
  for (auto& one : receivers) {
    // Checked again, as an earlier delivery may have removed this one.
    if (!one || !one->m_EntityGo) continue;
    Deliver(one, excuteType, param, anotherParam);
    if (auto mind = MindOfPlayer(one)) {
      mind->EnermyEvent = param;
      if (!entity) one->mGlobalStrValue[param] = "";
    }
  }
}

// ---- Questions about the fight

int32 BattleLogicManager::CountAllMonstersByStateGroup(const std::string& strStateGroupName,
                                                       Handle<EntityBase> target) const {
  // Each match adds 1. Without a target, all monsters in the state group count, whomever they are
  // after.
  int32 count = 0;
  EachBackwards<EntityMonsterNormal>(battleEntities, [&](auto monster) {
    count += monster->GetCurStateGroupName() == strStateGroupName &&
             (!target || monster->CurrentAttractionPlayer() == target);
  });
  return count;
}

// A given name is judged alone; an empty one is replaced by the current animation of a monster or
// the main player. For others it stays empty, which gives false. Case does not matter: "Attack_01"
// contains "attack".
bool BattleLogicManager::IsInAttack(Handle<EntityBase> entity, std::string animName) {
  if (animName.empty()) {
    Handle<AnimCtrl> animation;
    if (auto monster = entity.As<EntityMonsterNormal>())
      animation = monster->CurAnimCtrl();
    else if (auto hero = entity.As<EntityPlayerMain>())
      animation = hero->m_ActorCtrl->m_AnimCtrl;
    if (animation) animName = animation->NowAnimName();
  }
  animName = Lower(animName);
  for (const char* word : {"attack", "combo", "skill", "mood01"})
    if (animName.find(word) != std::string::npos) return true;
  return false;
}

// The asker is left out, so a monster can learn how many others are attacking.
int32 BattleLogicManager::GetInAtkEnemyCount(Handle<EntityBase> entity) const {
  int32 count = 0;
  EachBackwards<EntityMonsterNormal>(battleEntities,
                                     [&](auto monster) { count += monster != entity && IsInAttack(monster, ""); });
  return count;
}

// One living monster that fits is enough. The ratios are those of the last UpdateBattleInfo, and
// with none the answer is false.
bool BattleLogicManager::CheckRatioResult(const std::string& sOPType, float fValue1, float fValue2) const {
  return std::any_of(monsterHpRatio_.begin(), monsterHpRatio_.end(),
                     [&](float ratio) { return FsmConditions::GetCaseValue(sOPType, ratio, fValue1, fValue2); });
}

void BattleLogicManager::UpdateBattleInfo() {
  // On this early return the old ratios stay, so CheckRatioResult goes on answering from the last
  // fight state that was measured.
  if (!AppGlobal::m_MainPlayer || battleEntities.empty()) return;
  UpdateFarFromPlayerMonsterList();
  monsterHpRatio_.clear();
  for (auto& entity : battleEntities)
    if (auto monster = entity.As<EnitiyMonsterBase>(); monster && !monster->monsterInfo->IsDie)
      monsterHpRatio_.push_back(static_cast<float>(HpPercent(*monster->monsterInfo)));
}
