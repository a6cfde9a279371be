/*
 * Carries out the events of actions by handing them to the battle logic, to the effect, sound,
 * camera and quick-time managers, or by changing the acting entity itself. Events that belong to a
 * fight pass through IsInFight first, which also guards against an entity that is gone. An attack
 * comes as a start, updates and an end or a reset; the start stores its target in the event data,
 * so that the end reaches the same one. Speed and motion scale are likewise set by one call and
 * put back by another.
 */
#include "battle/action/ActionEventHandler.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "battle/StateEventType.h"
#include "battle/action/AttackEventData.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/PlayEventData.h"
#include "battle/action/QTEEventData.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/QTEManager.h"
#include "player/moves/RootMotioinHandler.h"

static Ptr<BattleLogicManager> Battle() { return BattleLogicManager::Instance(); }

// False without an entity, so after a true the caller may use data.entity. An entity that is no
// EntityPlayerMain, such as a monster, counts as in the fight.
bool ActionEventHandler::IsInFight(const ActionEventDataBase& data) {
  if (!data.entity) return false;
  const auto hero = data.entity.As<EntityPlayerMain>();
  return !hero || !hero->isSkillPerformance;
}

void ActionEventHandler::Update() { XoqEmissionManager::Instance()->Update(Time::deltaTime, Time::unscaledDeltaTime); }

// --- messages to state machines ---

void ActionEventHandler::PlayNormalEvent(const ActionNormalEventData& data) {
  if (!IsInFight(data)) return;
  switch (data.eventName) {
    case EventNameType::INPUT_WAIT: data.entity->SendEvent(StateEventType::STATE_ACTION_EVENT_WAITINPUT_START); break;
    case EventNameType::INPUT_IMM:
      data.entity->SendEvent(StateEventType::STATE_ACTION_EVENT_WAITINPUT_IMME, {"LAttack"});
      break;
    case EventNameType::INPUT_FINISH:
      data.entity->SendEvent(StateEventType::STATE_ACTION_EVENT_WAITINPUT_FINISH);
      break;
    case EventNameType::INPUT_LIGHT: data.entity->SendEvent(StateEventType::STATE_ACTION_EVENT_WAITINPUT_LIGHT); break;
    case EventNameType::DESTROY_FROM_WROLD: AppGlobal::ActiveGameWrold->RemoveEntity(data.entity); break;
    // Other names need nothing done here and are passed over.
    default: break;
  }
}

void ActionEventHandler::FSMSendMessage(const ActionFSMEventData& data) {
  if (!IsInFight(data)) return;
  Battle()->SendStateEvent(data.param, data.deltaPos, data.entity, data.radius, data.messageType, data.messageTarget,
                           data.excuteType, data.anotherParam, data.parentTransFormName);
}

// --- attacks ---

// During some attacks nothing turns hits away from attacker and target.
static void SetHitReturn(const ActionAttackAreaEventData& data, bool canHitReturn) {
  // The list holds copies of the handles, but the flag lands on the units behind them. An empty
  // target is passed over, and then only the attacker is marked.
  for (auto& entity : {data.entity, data.hitReturnTarget})
    if (entity) entity->GetUnitInfo()->CanHitReturn = canHitReturn;
}

void ActionEventHandler::StartPlayAttackAreaEvent(ActionAttackAreaEventData& data) {
  if (!IsInFight(data)) return;
  if (data.isHitReturn) {
    // A target that is already locked stays; the nearest hero is taken only where there is none.
    if (!data.entity->LockTarget()) data.entity->SetLockTarget(Heroes::Nearest(*data.entity));
    // Kept in the event, because the lock may move to somebody else before the attack ends, and
    // the flag has to be taken from the entity that got it.
    data.hitReturnTarget = data.entity->LockTarget();
    SetHitReturn(data, true);
  }
  Battle()->StartAttack(data.entity, data);
}
void ActionEventHandler::PlayAttackAreaEvent(ActionAttackAreaEventData& data) {
  if (IsInFight(data)) Battle()->UpdateAttack(data);
}
void ActionEventHandler::EndPlayAttackAreaEvent(ActionAttackAreaEventData& data) {
  if (!IsInFight(data)) return;
  if (data.isHitReturn) SetHitReturn(data, false);
  Battle()->EndAttack(data.entity);
}
// Whoever is interrupted leaves the hits of others alone: often it is one of several who are struck at once.
void ActionEventHandler::ResetPlayAttackAreaEvent(ActionAttackAreaEventData& data) {
  // The base class calls OnEnd only once the time is greater than endNormalTime, so an event that
  // ends at 1 may be reset without having had it. With an end of 1 the reset therefore does the
  // full end; with 0.8 it goes on to the shorter way below.
  if (data.endNormalTime >= 1) return EndPlayAttackAreaEvent(data);  // it may have gone on to its end
  if (!IsInFight(data)) return;
  if (data.isHitReturn) SetHitReturn(data, false);
  // Drops the attacker's own points only; EndAttack isn't called on this way.
  data.entity->ClearAttackAreaPoints();
}

// Start, update and end each ask for the entity anew, since it can leave between two steps.
void ActionEventHandler::StartAttackSphere(const ActionAttackSphereData& data) {
  if (IsInFight(data)) Battle()->StartSphereAttack(data);
}
void ActionEventHandler::UpdateAttackSphere(const ActionAttackSphereData& data) {
  if (IsInFight(data)) Battle()->UpdateSphereAttack(data);
}
void ActionEventHandler::EndAttackSphere(const ActionAttackSphereData& data) {
  if (IsInFight(data)) Battle()->EndSphereAttack(data);
}

void ActionEventHandler::StartAttackLine(const ActionAttackLineData& data) {
  if (IsInFight(data)) Battle()->StartLineAttack(data);
}
void ActionEventHandler::UpdateAttackLine(const ActionAttackLineData& data) {
  if (IsInFight(data)) Battle()->UpdateLineAttack(data);
}
void ActionEventHandler::EndAttackLine(const ActionAttackLineData& data) {
  if (IsInFight(data)) Battle()->EndLineAttack(data);
}

// --- what is seen and heard ---

void ActionEventHandler::PlayEffectEvent(Shared<ActionPlayEffectEventData> data) {
  if (!data->entity) return;
  // The callback holds the shared data, so the event outlives its action if the effect takes
  // longer to come. The entity is asked for again inside, as it may have left by then.
  EffectManager::Instance()->CreateEffect(data, [data](Handle<EffectPrefabCtrl> effect) {
    if (data->entity) data->entity->AddEffect(effect);
  });
}
// Goes by the name, since the handle that the callback receives isn't kept in the event.
void ActionEventHandler::DestroyEffect(const ActionPlayEffectEventData& data) {
  if (data.entity) data.entity->RemoveEffect(data.effectName);
}

void ActionEventHandler::PlayPlaySoundEvent(const ActionPlaySoundEventData& data) {
  // The order of the cases counts. A monster has to come first, or one with a sound name would be
  // taken by the second case and not use its own controller. The main player, and a hero who only
  // performs a skill, fall through to the last two, where an empty name means that the ID is used.
  if (auto monster = data.entity.As<EntityMonsterNormal>())
    monster->m_ActorCtrl->PlaySound(data.soundID, data.soundParamName);
  else if (IsInFight(data) && data.entity != AppGlobal::m_MainPlayer && !data.soundName.empty())
    SoundManager::PlaySoundAt(data.entity->m_EntityGo, data.soundName);  // another player is heard where he stands
  else if (data.soundName.empty())
    SoundManager::PlaySoundWithParam(data.soundID, data.soundParamName);
  else
    SoundManager::PlaySoundWithParam(data.soundName, data.soundParamName);
}

void ActionEventHandler::PlayPlayHeroCameraEvent(const ActionPlayHeroCameraEventData& data) {
  // Actions of monsters and other players leave the camera alone.
  if (!IsInFight(data) || data.entity != AppGlobal::m_MainPlayer) return;
  if (!BattleSceneManager::Instance()->IsHeroCameraEnable) return;
  Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "The hero's camera plays " + data.heroCameraName);
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::HeroAnim_Start,
                               {data.heroCameraName, data.anotherParam});
}

// Of the main player or a monster; others keep their speed.
static void SetOwnSpeed(Handle<EntityBase> entity, float speed) {
  if (auto hero = entity.As<EntityPlayerMain>())
    hero->m_ActorCtrl->m_AnimCtrl->SetSpeed(speed);
  else if (auto monster = entity.As<EntityMonsterNormal>())
    monster->m_ActorCtrl->m_AnimCtrl->SetSpeed(speed);
}
void ActionEventHandler::PlayPlaySpeedEvent(const ActionPlaySpeedEventData& data) {
  if (!data.entity) return;
  // SELF touches one animation; another type changes the timer scale that AppGlobal holds for the
  // game.
  if (data.speedType == ActionSpeedType::SELF)
    SetOwnSpeed(data.entity, data.speed);
  else
    AppGlobal::SetTimerScale(data.speed);
}
// Chooses by the same speedType as the start, so the event must not change it in between. The
// entity's own speed goes back to 1, whatever it was before.
void ActionEventHandler::ResetSpeed(const ActionPlaySpeedEventData& data) {
  if (!data.entity) return;
  if (data.speedType == ActionSpeedType::SELF)
    SetOwnSpeed(data.entity, 1);
  else
    AppGlobal::ResetTimerScale();
}

// Only an EntityPlayerMain has its root motion scaled; for others nothing happens.
static void SetScale(Handle<EntityBase> entity, float scale) {
  if (auto hero = entity.As<EntityPlayerMain>()) hero->m_ActorCtrl->mRootMotionCtrl->motionScale = scale;
}
void ActionEventHandler::SetMotionScale(const ActionSetMotionScaleEventData& data) {
  SetScale(data.entity, data.scale);
}
void ActionEventHandler::ResetMotionScale(const ActionSetMotionScaleEventData& data) { SetScale(data.entity, 1); }

void ActionEventHandler::UpdateMoveEvent(const ActionMoveEventData& data) {
  if (!data.entity.As<EntityPlayerBase>() && !data.entity.As<EnitiyMonsterBase>()) return;
  // Both bounds count as inside. Beyond them the part would leave 0 to 1, and the speed would run
  // past its two key values.
  if (data.CurNormalLizedTime < data.startNormalTime || data.CurNormalLizedTime > data.endNormalTime) return;
  const float span = data.endNormalTime - data.startNormalTime;
  // From 0.2 to 0.6, a time of 0.3 gives a part of 0.25, and key speeds of 2 and 6 then give 3. If
  // start and end are equal, the part is 1, so the end speed holds and nothing is divided by zero.
  const float part = span > 0 ? (data.CurNormalLizedTime - data.startNormalTime) / span : 1;
  float speed = data.startKeySpeed + part * (data.endKeySpeed - data.startKeySpeed);
  // Whoever is frozen in the air, or slow, doesn't rise meanwhile.
  if (auto monster = data.entity.As<EnitiyMonsterBase>()) speed *= monster->m_EntityGo->Get<Animator>()->speed;
  data.entity->MoveTransform({0, speed, 0});
}

// --- quick-time events ---

void ActionEventHandler::CheckQTEAreaEvent(const ActionCheckQTEAreaEventData& data) {
  if (!data.entity) return;
  QTEManager::Instance()->CheckQTEArea(data.entity, data.deltaPos, data.radius, Ex::ParseInt(data.anotherParam));
}
// The quick-time calls come in pairs: entering takes the event, leaving takes nothing, so
// QTEManager itself has to know what is running.
void ActionEventHandler::StartQuickHitQTEEvent(const ActionQuickHitQTEEventData& data) {
  QTEManager::Instance()->EnterActionQuickHitQTE(data);
}
void ActionEventHandler::EndQuickHitQTEEvent() { QTEManager::Instance()->ExitActionQuickHit(); }
void ActionEventHandler::StartSeriesHitQTEEvent(const ActionSeriesHitQTEEventData& data) {
  QTEManager::Instance()->EnterActionSeriesHitQTE(data);
}
void ActionEventHandler::EndSeriesHitQTEEvent() { QTEManager::Instance()->ExitActionSeriesHit(); }
void ActionEventHandler::StartSliderQTEEvent(const ActionSliderQTEEventData& data) {
  QTEManager::Instance()->EnterActionSlierQTE(data);
}
void ActionEventHandler::EndSliderQTEEvent() { QTEManager::Instance()->ExitActionSlider(); }
