/*
 * Applies what the server says about a shared space to the entities in this client's world.
 * Entering raises IsSync and leaving lowers it; most handlers do nothing, or look up no entity,
 * while it is down. A message names its entity by fight id, GetEntityBaseByID finds it, and the
 * handler passes the values on to its mover, state machine or unit info. Positions and angles
 * arrive as whole hundredths. An id that isn't known here is skipped, as entities may come and go
 * while messages are under way.
 */
#include "features/session/NetPlayerManager.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "lang/Statics.h"
#include "net/send/Spaces.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/ServerAngle.h"
#include "player/ServerPoint.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/MoveControl.h"
#include "player/states/HurtStates.h"
#include "ui/bars/HudTextManager.h"

using namespace Proto::CS;

void NetPlayerManager::C2SEnterWorld(SpaceType st, bool _netSimulator) {
  CurrentSpaceType = st;
  AtReset([] { IsSync = false; });
  // Raised before the request goes out, so that nothing sent in answer is dropped.
  IsSync = true;
  CClientSendMessage::SendWorldEnterReq(st, _netSimulator);
}

void NetPlayerManager::C2SLeaveWorld(bool _netSimulator) {
  // Lowered first: moves and hits that still arrive after this are ignored.
  IsSync = false;
  CClientSendMessage::SendWorldExitReq(_netSimulator);
}

namespace {

ServerPoint PointOf(const Point& point) { return {point.x(), point.y(), point.z()}; }
// Takes x and z from the server but keeps the entity's present height, turned into hundredths: a y
// of 1.25 becomes 125.
ServerPoint AtOwnHeight(const EntityBase& entity, const Point& point) {
  return {point.x(), ToInt(entity.GetPos().y * 100), point.z()};
}

// What moves it. Only heroes and monsters with a model move.
Handle<MoveControl> MoverOf(Handle<EntityBase> entity) {
  // An empty entity or one without its controller gives null, so callers may pass on a failed
  // lookup and check only the mover.
  if (auto hero = entity.As<EntityPlayerMain>()) return hero->m_ActorCtrl ? hero->m_ActorCtrl->_moveCtrl : nullptr;
  auto monster = entity.As<EntityMonsterNormal>();
  return monster && monster->m_ActorCtrl ? monster->m_ActorCtrl->_moveCtrl : nullptr;
}

void SetHealth(UnitBaseInfo& unit, int32 hp, int32 most) {
  unit.SetHp(hp);
  // The hp field of the base layer holds the maximum here, not the present value: 300 of 1000 puts
  // 300 into the unit and 1000 into this field.
  unit.RoleNetInfo().mutable_base_layer()->set_hp(most);
}

}  // namespace

Handle<EntityBase> NetPlayerManager::GetEntityBaseByID(uint64 nFightID) {
  // Walks the whole list and passes over empty entries and entities that have no unit info yet.
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList)
    if (entity && entity->GetUnitInfo() && entity->GetUnitInfo()->FightObjId == nFightID) return entity;
  return nullptr;
}

// ---- Moves

void NetPlayerManager::S2CPlayerMove(Shared<MoveRly> message) {
  auto mover = IsSync ? MoverOf(GetEntityBaseByID(message->role_id())) : nullptr;
  // A way without points gives the mover nothing to follow.
  if (!mover || message->way().empty()) return;
  std::vector<ServerPoint> way;
  for (auto& point : message->way()) way.push_back(PointOf(point));
  mover->ServerMove(way);
}

void NetPlayerManager::S2CPlayerMoveStop(Shared<MoveStopRly> message) {
  auto entity = IsSync ? GetEntityBaseByID(message->role_id()) : nullptr;
  auto mover = MoverOf(entity);
  if (!mover) return;
  const Vector3 degrees = PointOf(message->angle()).OnyraPosition();  // also in hundredths
  // The angle is left on the mover before the stop is handed over, so it is there when the stop
  // runs. An angle of 9000 comes in as 90 degrees.
  mover->lastNetPlayerSyncMoveStopAngle = ServerAngle(Quaternion::Euler(degrees.x, degrees.y, degrees.z)).angle;
  mover->ServerMoveStop(AtOwnHeight(*entity, message->point()), static_cast<eSYNC_MOVESTOPTYPE>(message->stoptype()));
}

// ---- States

static const char* StateName(int32 number) {
  using namespace MotionState;
  // The place in this list is the number in the message: 0 is NONE, 3 is DEAD, 6 is HIT. A name
  // put in between would shift all that follow, so the order must stay that of the sender.
  static constexpr const char* kNames[] = {
      NONE,    IDLE,        WALKING, DEAD,     LATTACK, HATTACK,           HIT,         ROLL,
      KILLED,  QTE,         CLIMB,   JUMP,     RIDING,  SUCCESS,           BS_SKILL,    BS_IDLE,
      BS_WALK, BS_ATTACK,   BS_DEAD, BS_FAINT, FAINT,   SCENE_INTERACTION, FROZEN,      BS_FROZEN,
      BS,      PROVOCATION, RE_BORN, DANCE,    SKILL,   GHOST_GOD_SKILL,   RECOVERY_MAX};
  return number >= 0 && number < ToInt(std::size(kNames)) ? kNames[number] : NONE;
}

static void ChangeHero(EntityPlayerMain& hero, const StateRly& state) {
  // Place and direction are taken over in any case, also when the state itself is left alone
  // below.
  hero.SetPosition(PointOf(state.target_point()));
  hero.SetFaceDir(ServerAngle(state.angle()));
  const auto& params = state.exc_param();
  // The third parameter is the kind of hit, hence the check for more than two. Forcing the same
  // hit again would start it from the beginning.
  if (hero.CurrentMotionState == MotionState::HIT && params.size() > 2) {
    auto* hit = dynamic_cast<PlayerStateHit*>(hero.fsmMotion->GetState(MotionState::HIT).Get());
    if (hit && static_cast<int32>(hit->CurrentHitState()) == params[2]) return;  // the same hit plays already
  }
  hero.ForceChangeMotionState(StateName(state.state_id()), Args(params.begin(), params.end()));
}

void NetPlayerManager::S2CPlayerState(Shared<StateRly> message) {
  auto entity = IsSync ? GetEntityBaseByID(message->role_id()) : nullptr;
  // Only mirrors follow the server's states; an entity that isn't one keeps its own.
  if (!entity || !entity->IsMirror()) return;
  if (auto hero = entity.As<EntityPlayerMain>()) return ChangeHero(*hero, *message);
  if (!entity.As<EntityMonsterNormal>()) return;
  // Unlike a hero, a monster keeps its own height, and it gets the bare state number as an event
  // instead of a named state.
  entity->SetPosition(AtOwnHeight(*entity, message->target_point()));
  entity->SetFaceDir(ServerAngle(message->angle()));
  entity->SendEvent(StateEventType::FSM_EVENT_ACTION_SEND_STATE, {message->state_id()});
}

void NetPlayerManager::S2CRobotChange(Shared<RobotChangeRly> message) {
  if (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_EntityGo) return;
  const std::string rules = DataManager::Instance()->GetGlobalValue(GlobalType::AUTO_AI, "");
  for (uint64 id : message->role_ids()) {
    auto entity = BattleLogicManager::Instance()->GetEntityByUID(id);
    if (!entity) continue;
    entity->SetIsRobot(message->add_flag(), {rules});
    auto hero = entity.As<EntityPlayerMain>();
    // Asked after the flag has been set, so the AI starts only for heroes that are robots now, and
    // not when the message takes the flag away.
    if (!hero || !hero->IsRobot) continue;
    hero->playerAI->StartAI(false);
    hero->playerAI->SetIsFighting(true);
  }
}

// ---- Health

static void HitMonster(EntityMonsterNormal& monster, const FightInfo& hit) {
  auto attacker = NetPlayerManager::GetEntityBaseByID(hit.attacker()).As<EntityPlayerMain>();
  // The combo grows only if the view reports true and the attacker is a hero that isn't a mirror.
  if (monster.NormalHurtView(hit.critical(), hit.hpchange(), HurtType{1}, false, attacker)) {
    if (attacker && !attacker->IsMirror()) attacker->roleInfo->SetComboNumber(attacker->roleInfo->ComboNumber() + 1);
  }
  SetHealth(*monster.monsterInfo, hit.curhp(), hit.maxhp());
  if (!hit.isdead()) return;
  // Marked dead and stopped before the event, so that whatever reacts to it finds a monster that
  // is dead and stands still.
  monster.monsterInfo->IsDie = true;
  if (auto mover = MoverOf(&monster)) mover->StopMove(eSYNC_MOVESTOPTYPE::NormalStop, true);
  monster.SendEvent(StateEventType::FSM_EVENT_DIE);
}

void NetPlayerManager::S2CPlayerHit(Shared<HitEvent> message) {
  if (!IsSync) return;
  for (auto& hit : message->hittargets()) {
    auto target = GetEntityBaseByID(hit.target());
    // Comes before the check for zero: a scene object takes over its health, and may die, even if
    // the message gives no change. For all others such an entry is passed over whole.
    if (auto thing = target.As<EntitySceneObj>()) {
      thing->sceneObjInfo->SetHp(hit.curhp());
      if (hit.isdead()) thing->DirectDie();
    } else if (hit.hpchange() == 0) {
      continue;
    } else if (auto monster = target.As<EntityMonsterNormal>()) {
      HitMonster(*monster, hit);
    } else if (auto hero = target.As<EntityPlayerMain>()) {
      hero->NormalHurtView(hit.critical(), hit.hpchange());
      SetHealth(*hero->roleInfo, hit.curhp(), hit.maxhp());
      if (hit.isdead()) hero->SendEvent(StateEventType::FSM_EVENT_DIE);
    }
  }
}

void NetPlayerManager::S2CPlayerReborn(Shared<RebornTrap> message) {
  auto hero = IsSync ? GetEntityBaseByID(message->role_id()).As<EntityPlayerMain>() : nullptr;
  if (!hero) return;
  hero->SetPosition(PointOf(message->targetpoint()).OnyraPosition(), Vector3::forward);
  // Reset before the message goes out, so that listeners get a hero who is ready again.
  hero->ResetEntity();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_PlayerReborn, 0, hero);
}

void NetPlayerManager::S2CPropertyChange(Shared<PropertyChangeRly> message) {
  // Doesn't ask for IsSync: health and mana are taken over outside a shared space as well.
  auto entity = GetEntityBaseByID(message->role_id());
  if (!entity) return Console::Error("Can't find the entity " + std::to_string(message->role_id()));
  UnitBaseInfo& unit = *entity->GetUnitInfo();
  SetHealth(unit, message->curhp(), message->hpmax());
  unit.mp = message->curmp();
  unit.mpMax = message->mpmax();
  // A loss arrives as a negative number and is shown as a positive one: -50 floats up as 50.
  if (message->change_type() == PropertyMinusHpBuff)
    HudTextManager::Instance()->AddBeiDongHud(entity->m_EntityGo, -message->hpchange());
}

void NetPlayerManager::S2CBattleHpmpTrap(Shared<SpaceBattleHpMpTrap> message) {
  if (!IsSync) return;
  for (auto& state : message->battle_hpmps()) {
    auto hero = AppGlobal::ActiveGameWrold->GetEntityBaseByID(state.role_id());
    if (!hero) continue;
    // Only the present values are set; the maximums stay as they were.
    hero->roleInfo->SetHp(state.cur_hp());
    hero->roleInfo->mp = state.cur_mp();
  }
}

void NetPlayerManager::S2CHPMax(Shared<HPMaxTrap> trap) {
  // Outside a shared space the id isn't looked at and the main player is meant.
  auto hero = IsSync ? GetEntityBaseByID(trap->role_id()).As<EntityPlayerMain>() : AppGlobal::m_MainPlayer;
  if (hero) hero->m_ActorCtrl->skillUseCtrl->HPMax();
}
