// What the events of actions do that hold for a while.
#include "battle/StateEventType.h"
#include "battle/action/ActionEventHandler.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/ModelParts.h"
#include "battle/action/NormalEventData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "fx/MaterialChangeCtrl.h"
#include "player/ActorCtrl.h"
#include "player/QTEManager.h"

namespace {

using Area = ActionNormalAreaEventData;
using Name = AreaEventNameType;
using Owner = const Handle<EntityBase>&;
using Step = void (*)(Owner owner, Area& event);

int32 Strict(const std::string& text) {
  const auto number = ParseNumber<int32>(text);
  if (!number) Give("parameter of an action's event: \"" + text + "\"");
  return *number;
}

Handle<EntityPlayerMain> Hero(Owner owner) { return owner.As<EntityPlayerMain>(); }
Handle<EntityMonsterNormal> Monster(Owner owner) { return owner.As<EntityMonsterNormal>(); }
UnitBaseInfo& Unit(Owner owner) { return *owner->GetUnitInfo(); }
Ptr<BattleLogicManager> Battle() { return BattleLogicManager::Instance(); }
Handle<AdditiveMove> MoveOf(Owner owner) {
  if (auto player = owner.As<EntityPlayerBase>()) return player->m_ActorCtrl->additiveMove;
  if (auto monster = owner.As<EnitiyMonsterBase>()) return monster->m_ActorCtrl->additiveMove;
  return nullptr;
}

void Nothing(Owner, Area&) {}

template <bool UnitBaseInfo::*Flag, bool value>
void Set(Owner owner, Area&) {
  Unit(owner).*Flag = value;
}
template <bool UnitBaseInfo::*Flag, bool value>
void SetOfPlayer(Owner owner, Area&) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).*Flag = value;
}

// --- moves ---

void Rotate(Owner owner, Area& event) {
  Battle()->updateDirection(owner->LockTarget(), owner, Ex::ParseFloat(event.param) * Unit(owner).buffRotateSpeed);
}
void Steer(Owner owner, Area& event) {
  if (auto hero = Hero(owner)) Battle()->UpdateJoystic(hero, Ex::ParseFloat(event.param));
}

void StartMove(Owner owner, Area& event) {
  const auto parts = Split(event.param, ',');
  if (auto move = MoveOf(owner))
    move->StartMove(Ex::ParseFloat(parts[0]), Ex::ParseFloat(event.anotherParam), parts.size() > 1, event.canforceStop,
                    event.canforceStop ? event.stopDis : 0);
}
void EndMove(Owner owner, Area&) {
  if (auto move = MoveOf(owner)) move->EndMove();
}

void StartDistanceMove(Owner owner, Area& event) {
  if (!Hero(owner) && !owner.As<EnitiyMonsterBase>()) return;
  const float length = event.entityGO->Get<Animator>()->Current().length;
  MoveOf(owner)->StartDistanceMove(Ex::ParseFloat(event.anotherParam), Ex::ParseFloat(event.param),
                                   (event.endNormalTime - event.startNormalTime) * length, event.canforceStop,
                                   event.stopDis, true);
}
void EndDistanceMove(Owner owner, Area&) {
  if (Hero(owner) || owner.As<EnitiyMonsterBase>()) MoveOf(owner)->EndTowardsMove();
}

float Progress(const Area& event) {
  const float span = event.endNormalTime - event.startNormalTime;
  return span > 0 ? (event.CurNormalLizedTime - event.startNormalTime) / span : 1;
}
// To where the lock target can be struck from, if it is one that can be grabbed.
void StartMoveToEnemy(Owner owner, Area& event) {
  if (!Hero(owner)) return;
  Vector3 forward = event.entityGO->Forward();
  float distance = 0;
  const auto target = Monster(owner->LockTarget());
  if (target && target->monsterInfo->grabType == UnitGrabType{}) {
    auto point = target->m_EntityGo->FindBelow(owner->HitPoint);
    if (!point) point = target->GetBip001Pos();
    const Vector3 aim = point->Position();
    distance = Vector3::Distance(aim, owner->GetPos() + owner->GetForward() * 4);
    forward = (aim - owner->GetPos()).Normalized();
    forward.y = 0;
  }
  MoveOf(owner)->StartTowardsMove(forward, distance);
}
void MoveToEnemy(Owner owner, Area& event) {
  if (Hero(owner)) MoveOf(owner)->UpdateTowardsMove(Progress(event));
}

void StartNavMeshMove(Owner owner, Area& event) {
  if (Monster(owner))
    MoveOf(owner)->NavMeshAgentMove(Ex::ParseFloat(event.param), Ex::ParseFloat(event.anotherParam), event.canforceStop,
                                    event.stopDis);
}
void EndNavMeshMove(Owner owner, Area&) {
  if (Monster(owner)) MoveOf(owner)->EndMove();
}

void TurnForward(Owner owner, Area& event) {
  if (event.param.empty()) return;
  const float angle = Ex::ParseFloat(event.param);
  if (auto hero = Hero(owner))
    hero->m_EntityGo->Rotate({0, angle, 0});
  else if (Monster(owner))
    Unit(owner).offsetAngle = angle;
}
void ResetForward(Owner owner, Area&) {
  if (Monster(owner)) Unit(owner).offsetAngle = 0;
}

template <bool ignore>
void IgnoreBodies(Owner, Area&) {
  Physics::IgnoreLayerCollision(TagManager::MonsterLayer, TagManager::heroLayer, ignore);
}

// --- follow-up attacks ---

template <StateEventType event>
void Send(Owner owner, Area&) {
  owner->SendEvent(event);
}
void PursueLight(Owner owner, Area& event) {
  owner->SendEvent(StateEventType::STATE_PURSUE_ATTACK_ACTION_START, {"LAttack," + event.param});
}
void PursueHeavy(Owner owner, Area& event) {
  owner->SendEvent(StateEventType::STATE_PURSUE_ATTACK_ACTION_START, {"HAttack," + event.param});
}
template <bool allow>
void AllowBreak(Owner owner, Area&) {
  owner->AllowBreak = allow;
}

// --- aiming at it ---

std::string CatchTimer(Owner owner) { return "SetMonsterEmissionLockState" + std::to_string(Unit(owner).FightObjId); }

void EscapeEmissions(Owner owner, Area&) {
  TimerBehaviour::Instance()->RemoveTimer(CatchTimer(owner));
  owner->canBeCatchByEmission = false;
}
void MeetEmissions(Owner owner, Area&) {
  TimerBehaviour::Instance()->StartTimer(
      0.2f, 0, 0, nullptr, Action<>(owner, [owner] { owner->canBeCatchByEmission = true; }), true, CatchTimer(owner));
}

// --- looks and attributes ---

void ChangeMaterial(Owner owner, Area& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->m_ActorCtrl->materialChangeCtrl->ChangeMaterial(Strict(event.param), -1);
}
void ResetMaterial(Owner owner, Area& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->m_ActorCtrl->materialChangeCtrl->ResetMaterial(Strict(event.param));
}
void ChangeMaterialType(Owner owner, Area& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->m_ActorCtrl->materialChangeCtrl->ChangeMaterialByType(
        static_cast<MaterialChangeType>(Strict(event.param)));
}
void ResetMaterialType(Owner owner, Area& event) {
  if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->m_ActorCtrl->materialChangeCtrl->ResetMaterialByType(static_cast<MaterialChangeType>(Strict(event.param)));
}

// "1" shows them for that time, "-1" hides them.
void StartShowingParts(Owner owner, Area& event) {
  if (event.anotherParam != "1" && event.anotherParam != "-1") Console::Error("HIDE_ENTITY_OBJ is misconfigured");
  ShowModelParts(owner, event.param, event.anotherParam == "1");
}
void EndShowingParts(Owner owner, Area& event) { ShowModelParts(owner, event.param, event.anotherParam != "1"); }

void SetToughness(Owner owner, Area& event) {
  Unit(owner).ToughLogic()->SetSkillToughness(static_cast<float>(Strict(event.param)));
}
void ResetToughness(Owner owner, Area&) { Unit(owner).ToughLogic()->SetSkillToughness(0); }

void AddBuffOrEntry(Owner owner, Area& event) {
  if (event.anotherParam == "2") Unit(owner).EntryControl()->AddEntry(Ex::ParseInt(event.param), false);
  if (event.anotherParam != "1") return;
  const auto parts = Split(event.param, ',');
  if (parts.size() > 1) Unit(owner).AddBuffValue(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]), false);
}
void RemoveBuffOrEntry(Owner owner, Area& event) {
  if (event.anotherParam == "2") Unit(owner).EntryControl()->RemoveEntry(Ex::ParseInt(event.param));
  if (event.anotherParam != "1") return;
  const auto parts = Split(event.param, ',');
  if (parts.size() > 1) Unit(owner).ReduceBuffValue(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
}

void StartCamera(Owner owner, Area&) { QTEManager::Instance()->StartActionCamera(owner); }
void EndCamera(Owner, Area&) { QTEManager::Instance()->FinshActionCamera(); }

struct Behaviour {
  Name name;
  Step start = Nothing, update = Nothing, end = Nothing, reset = Nothing;
};

using U = UnitBaseInfo;
using S = StateEventType;
template <bool U::*Flag>
constexpr Behaviour Holding(Name name) {
  return {name, Set<Flag, true>, Nothing, Set<Flag, false>, Set<Flag, false>};
}
template <bool U::*Flag>
constexpr Behaviour HoldingForPlayers(Name name) {
  return {name, SetOfPlayer<Flag, true>, Nothing, SetOfPlayer<Flag, false>, SetOfPlayer<Flag, false>};
}

constexpr Behaviour kEvents[] = {
    Holding<&U::IsInSkillArea>(Name::SKILL_AREA),
    Holding<&U::IsInAttackArea>(Name::ATTACK_AREA),
    Holding<&U::isHarmLessHit>(Name::HARMLESS_HIT),
    Holding<&U::IsInKillArea>(Name::KILL_AREA),
    Holding<&U::IsInBackEmission>(Name::BACKFIRE_AREA),
    HoldingForPlayers<&U::Special_hammer_state>(Name::CHANGE_HAMMER2_STATE),
    HoldingForPlayers<&U::LockRotation>(Name::LockRotation),
    {Name::ROTATE, Nothing, Rotate},
    {Name::ACTION_CAMERA_AREA, StartCamera, Nothing, EndCamera, EndCamera},
    {Name::JOYSTIC_AREA, Steer, Steer},
    {Name::MOVING_AREA, StartMove, Nothing, EndMove, EndMove},
    {Name::MOVING_DISTANCE_AREA, StartDistanceMove, Nothing, EndDistanceMove, EndDistanceMove},
    {Name::MOVING_TOWARDS_ENEMY_AREA, StartMoveToEnemy, MoveToEnemy, EndDistanceMove},
    {Name::NavMeshMove, StartNavMeshMove, Nothing, EndNavMeshMove, EndNavMeshMove},
    {Name::ChangePlayerForward, TurnForward, Nothing, Nothing, ResetForward},
    {Name::ChangeHeroMonsterLayer, IgnoreBodies<true>, Nothing, IgnoreBodies<false>, IgnoreBodies<false>},
    {Name::PURSUE_ATTACK_AREA, Send<S::STATE_PURSUE_ATTACK_AREA_START>, Nothing, Send<S::STATE_PURSUE_ATTACK_AREA_END>,
     Send<S::STATE_PURSUE_ATTACK_AREA_END>},
    {Name::PURSUE_ATTACK_START, PursueLight, PursueLight},
    {Name::PURSUE_ATTACK_HEAVY_START, AllowBreak<true>, PursueHeavy, AllowBreak<false>},
    {Name::CHANGE_MATERIAL, Nothing, ChangeMaterial, ResetMaterial, ResetMaterial},
    {Name::CHANGE_MATERIA_TYPE, Nothing, ChangeMaterialType, ResetMaterialType, ResetMaterialType},
    {Name::SetMonsterEmissionLockState, EscapeEmissions, Nothing, Nothing, MeetEmissions},
    {Name::HIDE_ENTITY_OBJ, StartShowingParts, Nothing, EndShowingParts, EndShowingParts},
    {Name::SET_TOUGHNESS, SetToughness, Nothing, ResetToughness, ResetToughness},
    {Name::AddBuffOrEntry, AddBuffOrEntry, Nothing, Nothing, RemoveBuffOrEntry},

    // Some files name these; they have never done anything.
    {Name::NONE},
    {Name::CHANGE_LOCKPOS},
    {Name::ReturnSkill},
    {Name::HideHpbar},
};

const Behaviour* Find(Name name) {
  for (auto& event : kEvents)
    if (event.name == name) return &event;
  return nullptr;
}

}  // namespace

void ActionEventHandler::StartNormalAreaEvent(ActionNormalAreaEventData& data) {
  if (!IsInFight(data)) return;
  const Behaviour* behaviour = Find(data.eventName);
  if (!behaviour) NOT_BUILT;
  behaviour->start(data.entity, data);
}

void ActionEventHandler::UpdateNormalAreaEvent(ActionNormalAreaEventData& data) {
  if (!IsInFight(data) || Unit(data.entity).IsDie) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->update(data.entity, data);
}

void ActionEventHandler::EndNormalAreaEvent(ActionNormalAreaEventData& data) {
  if (!IsInFight(data)) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->end(data.entity, data);
}

void ActionEventHandler::ResetNormalAreaEvent(ActionNormalAreaEventData& data) {
  if (!IsInFight(data)) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->reset(data.entity, data);
}
