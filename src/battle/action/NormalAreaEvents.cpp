// What the events of actions do that hold for a while.
#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/action/ActionEventHandler.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/NormalEvents.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/data_monster_property.pb.h"
#include "data/data_skill_combo.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "features/chapters/InvadeEffectCtrl.h"
#include "fx/AboutVFXGhostTrail.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/ComboController.h"
#include "player/QTEManager.h"
#include "player/moves/ClimbingManager.h"
#include "player/moves/JumpingManager.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace NormalEvents;

namespace {

using Area = ActionNormalAreaEventData;
using Name = AreaEventNameType;
using Step = void (*)(Owner owner, Area& event);

// Players and monsters keep their mover on their controllers. Any other entity gives null, so a
// caller has to test the result or check the kind of owner first.
Handle<AdditiveMove> MoveOf(Owner owner) {
  if (auto player = owner.As<EntityPlayerBase>()) return player->m_ActorCtrl->additiveMove;
  if (auto monster = owner.As<EnitiyMonsterBase>()) return monster->m_ActorCtrl->additiveMove;
  return nullptr;
}

// Fills a phase in which an event has no work, so that the handler can call a step without testing
// it for null.
void Nothing(Owner, Area&) {}

// Flag and value are template arguments because a Step is a plain function pointer and can't carry
// data of its own; Send, AllowBreak and ShowSickle are built the same way.
template <bool UnitBaseInfo::*Flag, bool value>
void SetOfPlayer(Owner owner, Area&) {
  if (owner.As<EntityPlayerBase>()) Unit(owner).*Flag = value;
}

// --- moves ---

void Rotate(Owner owner, Area& event) {
  // The buff factor is read on each update, so a buff gained during the event changes the turn
  // from then on.
  Battle()->updateDirection(owner->LockTarget(), owner, Ex::ParseFloat(event.param) * Unit(owner).buffRotateSpeed);
}
void Steer(Owner owner, Area& event) {
  if (auto hero = Hero(owner)) Battle()->UpdateJoystic(hero, Ex::ParseFloat(event.param));
}

void StartMove(Owner owner, Area& event) {
  const std::string_view param = event.param;
  // Only the presence of a comma counts, not what follows it: "5,1" and "5,0" both move at 5 with
  // the check of the way ahead, "5" moves without it. With no comma, substr takes the whole text.
  const size_t comma = param.find(',');
  if (auto move = MoveOf(owner))
    move->StartMove(Ex::ParseFloat(param.substr(0, comma)), Ex::ParseFloat(event.anotherParam), comma != param.npos,
                    event.canforceStop, event.canforceStop ? event.stopDis : 0);
}
void EndMove(Owner owner, Area&) {
  if (auto move = MoveOf(owner)) move->EndMove();
}

void StartDistanceMove(Owner owner, Area& event) {
  // MoveOf gives null for other kinds of entity, and its result is used untested below.
  if (!Hero(owner) && !owner.As<EnitiyMonsterBase>()) return;
  // The event's span is a share of the animation, so its length turns it into seconds: 0.2 to 0.7
  // of a 2 s animation makes 0.5 * 2 = 1 s. The length is that of the animation current at this
  // moment.
  const float length = event.entityGO->Get<Animator>()->Current().length;
  MoveOf(owner)->StartDistanceMove(Ex::ParseFloat(event.anotherParam), Ex::ParseFloat(event.param),
                                   (event.endNormalTime - event.startNormalTime) * length, event.canforceStop,
                                   event.stopDis, true);
}
void EndDistanceMove(Owner owner, Area&) {
  if (Hero(owner) || owner.As<EnitiyMonsterBase>()) MoveOf(owner)->EndTowardsMove();
}

float Progress(const Area& event) {
  // Gives 0 at the start of the event and 1 at its end: between 0.2 and 0.6, time 0.3 makes 0.1 /
  // 0.4 = 0.25. An event without a span counts as done at once, which also avoids a division by
  // zero. The result is not clamped.
  const float span = event.endNormalTime - event.startNormalTime;
  return span > 0 ? (event.CurNormalLizedTime - event.startNormalTime) / span : 1;
}
struct Way {
  Vector3 direction;
  float distance = 0;
};
// -2 a jump, -1 the end of a climb, 0 before whom it aims at, others a group of spawn points.
Way WayTo(int32 goal, const EntityBase& owner, Vector3 forward) {
  constexpr float kBeforeAim = 1.4f;
  if (goal == -2) return {forward, JumpingManager::Instance()->JumpDistance};
  if (goal == -1) return {forward, ClimbingManager::ClimendDistance};
  Vector3 aim;
  if (goal == 0) {
    const auto foe = Heroes::AimOf(owner);
    aim = foe->GetPos();
    // The distance is measured to a point 1.4 units in front of the foe's face, while the
    // direction leads to the foe himself. With a foe 10 units away who looks straight at the
    // owner, the way is 8.6 long.
    const Vector3 before = aim + foe->GetForward() * kBeforeAim;
    return {(aim - owner.GetPos()).Normalized(), Vector3::Distance(owner.GetPos(), before)};
  }
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(goal);
  // An empty group still gives a way, but one of no length, so the move starts and leads nowhere.
  if (places.empty()) return {forward, 0};
  // Of a group with several places only the first one counts.
  aim = places[0]->Position();
  return {(aim - owner.GetPos()).Normalized(), Vector3::Distance(owner.GetPos(), aim)};
}
void StartMoveTowards(Owner owner, Area& event) {
  // A param that isn't a number starts nothing. MoveTowards repeats both tests, because there is
  // no move of this event to update when either of them fails.
  const auto goal = ParseNumber<int32>(event.param);
  if (!goal || (!Hero(owner) && !Monster(owner))) return;
  // Direction and distance are settled here once. The updates only say how far the event has got,
  // so a foe who walks away in the meantime isn't followed.
  const Way way = WayTo(*goal, *owner, event.entityGO->Forward());
  MoveOf(owner)->StartTowardsMove(way.direction, way.distance);
}
void MoveTowards(Owner owner, Area& event) {
  if (ParseNumber<int32>(event.param) && (Hero(owner) || Monster(owner)))
    MoveOf(owner)->UpdateTowardsMove(Progress(event));
}

// Moves the hero to where the lock target can be struck from, if it is one that can be grabbed.
void StartMoveToEnemy(Owner owner, Area& event) {
  if (!Hero(owner)) return;
  // Without a fitting target these two values stand, and the hero gets a move of no length.
  Vector3 forward = event.entityGO->Forward();
  float distance = 0;
  const auto target = Monster(owner->LockTarget());
  if (target && target->monsterInfo->grabType == UnitGrabType{}) {
    auto point = target->m_EntityGo->FindBelow(owner->HitPoint);
    // A model that lacks the point named by the hero's HitPoint is aimed at by its Bip001 instead.
    if (!point) point = target->GetBip001Pos();
    const Vector3 aim = point->Position();
    // Measured from 4 units ahead of the hero, so that he stops short of the point: one straight
    // ahead at 10 units makes a way of 6.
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
  if (!Monster(owner)) return;
  // The unit keeps this turn speed for the length of the chase. EndNavMeshMove sets it to 0, and
  // the table uses that for both end and reset, so it is also cleared when the action is left
  // early.
  Unit(owner).RotateSpeed = Ex::ParseFloat(event.anotherParam);
  // Without a forced stop the chase goes up to 1 unit from the target.
  MoveOf(owner)->Chase(Ex::ParseFloat(event.param), event.canforceStop ? event.stopDis : 1);
}
void EndNavMeshMove(Owner owner, Area&) {
  if (!Monster(owner)) return;
  Unit(owner).RotateSpeed = 0;
  MoveOf(owner)->EndMove();
}

void TurnForward(Owner owner, Area& event) {
  if (event.param.empty()) return;
  const float angle = Ex::ParseFloat(event.param);
  // A hero is turned once, by this angle on top of where he looks, and nothing turns him back. A
  // monster gets an offset instead, which ResetForward clears. As the table has no end step for
  // this event, the offset outlasts the event's span and goes only with the reset.
  if (auto hero = Hero(owner))
    hero->m_EntityGo->Rotate({0, angle, 0});
  else if (Monster(owner))
    Unit(owner).offsetAngle = angle;
}
void ResetForward(Owner owner, Area&) {
  if (Monster(owner)) Unit(owner).offsetAngle = 0;
}

// A monster goes through its target and the nearest hero, a player's target through that player.
void IgnoreTarget(Owner owner, Area& event) {
  const Handle<EntityBase> through = owner.As<EntityPlayerBase>() ? owner : Heroes::Nearest(*owner);
  auto hero = through ? through->m_EntityGo->Get<CharacterController>() : nullptr;
  auto target = owner->LockTarget() ? owner->LockTarget()->m_EntityGo : nullptr;
  // Switches off collisions between all colliders of the model and one other collider, and notes
  // each pair in the event, because MeetTarget can restore only what it finds there. An absent
  // other, such as that of a hero without a CharacterController, is passed over, and so is a
  // collider paired with itself.
  auto each = [&event](Handle<SceneObject> model, Handle<Collider> other) {
    for (auto& collider : model->GetAllBelow<Collider>()) {
      if (!other || collider == other) continue;
      Physics::IgnoreCollision(collider, other, true);
      event.ignored.emplace_back(collider, other);
    }
  };
  if (Monster(owner)) {
    // A lock target that is a monster is passed through with all its colliders; of a hero only the
    // CharacterController is taken, in the call after this.
    if (target && Monster(owner->LockTarget()))
      for (auto& other : target->GetAllBelow<Collider>()) each(owner->m_EntityGo, other);
    each(owner->m_EntityGo, hero);
  } else if (owner.As<EntityPlayerBase>() && target) {
    each(target, hero);
  }
}

void MeetTarget(Owner, Area& event) {
  // The list is emptied before it is walked, so a reset after an end finds nothing left to
  // restore. Pairs of which one side no longer exists are skipped.
  for (auto& [one, other] : std::exchange(event.ignored, {}))
    if (one && other) Physics::IgnoreCollision(one, other, false);
}

void TurnInPlaceOfMoving(Owner owner, Area& event) {
  auto player = owner.As<EntityPlayerBase>();
  if (!player) return;
  player->m_ActorCtrl->_moveCtrl->changeMoveToRotate = true;
  // An empty param leaves the turn speed as it is; MoveAgain sets it to 20 in either case.
  if (!event.param.empty()) player->m_ActorCtrl->_moveCtrl->tempRotateSpd = Ex::ParseFloat(event.param);
}
void MoveAgain(Owner owner, Area&) {
  auto player = owner.As<EntityPlayerBase>();
  if (!player) return;
  player->m_ActorCtrl->_moveCtrl->changeMoveToRotate = false;
  player->m_ActorCtrl->_moveCtrl->tempRotateSpd = 20;
}

// Start and end both come through here, so that the switch and the speed scale change together;
// the end puts the scale to 0.
void SteerSkill(Owner owner, bool isOn, float speed) {
  auto hero = Hero(owner);
  if (!hero) return;
  hero->m_ActorCtrl->_moveCtrl->JoystickSkillMoveOpen = isOn;
  hero->roleInfo->MoveSpeedScale3 = speed;
}
void StartSteering(Owner owner, Area& event) { SteerSkill(owner, true, Ex::ParseFloat(event.param)); }
void EndSteering(Owner owner, Area&) { SteerSkill(owner, false, 0); }

// --- follow-up attacks ---

template <StateEventType event>
void Send(Owner owner, Area&) {
  owner->SendEvent(event);
}
// A param of "12" is sent as "LAttack,12". The table uses this for start and update alike, so the
// message is repeated as long as the event lasts.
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
void EndPursueHeavy(Owner owner, Area& event) {
  // Breaking off is forbidden before the last message goes out. An action that is left takes
  // AllowBreak<false> instead and sends nothing more.
  owner->AllowBreak = false;
  PursueHeavy(owner, event);  // pressed in the last frame
}

// --- aiming at it ---

std::string CatchTimer(Owner owner) { return "SetMonsterEmissionLockState" + std::to_string(Unit(owner).FightObjId); }

void EscapeEmissions(Owner owner, Area&) {
  // A timer still waiting from an action before this one would make the owner catchable again in
  // the middle of the event.
  TimerBehaviour::Instance()->RemoveTimer(CatchTimer(owner));
  owner->canBeCatchByEmission = false;
}
void MeetEmissions(Owner owner, Area&) {
  // The delay bridges actions that follow each other: an EscapeEmissions within 0.2 s removes the
  // timer by its name, and the owner stays out of reach without a gap. The name carries the unit's
  // FightObjId, so units don't cancel each other's timers.
  TimerBehaviour::After(0.2f, Action<>(owner, [owner] { owner->canBeCatchByEmission = true; }), true,
                        CatchTimer(owner));
}

// Nobody can lock on to it for a while; whoever has is given a free camera.
void RefuseLock(Owner owner, Area&) {
  // Set ahead of the tests below, so that the ban also holds without a fight panel or when
  // somebody else is locked on to.
  owner->canBeLock = false;
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel || Battle()->NowLockTarget() != owner) return;
  // Noted only if the lock really was on this owner; RestoreLock takes it as the sign that there
  // is a lock to bring back.
  Battle()->oldLockEntity = owner;
  panel->ReturnToFree();
}
// The end of the event only lifts the ban; the lock itself and its camera come back with
// RestoreLock, at the reset.
void AllowLock(Owner owner, Area&) { owner->canBeLock = true; }
void RestoreLock(Owner owner, Area&) {
  owner->canBeLock = true;
  auto monster = Monster(owner);
  // The ban is lifted for any owner, but a lock is brought back only if one was given up and the
  // owner is a monster that isn't on the friendly side.
  if (!Battle()->oldLockEntity || !monster || Unit(owner).Kyv2NewCamp == Data::CampFRIENDLY) return;
  Battle()->SetLockIndex();
  const std::string& own = monster->monsterInfo->monsterProperty->lockcamera_name();
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ResumeStart,
                               {own.empty() ? "New XoqVirtualLockCamera" : own, "1"});
}

// For some seconds a hit taken makes the long attack another skill.
void ArmBreakSkill(Owner owner, Area&) {
  if (auto hero = Hero(owner)) hero->roleInfo->openSpecialBreakSkill = true;
}
void DisarmBreakSkill(Owner owner, Area&) {
  if (auto hero = Hero(owner)) hero->roleInfo->openSpecialBreakSkill = false;
}
void SwitchBreakSkill(Owner owner, Area& event) {
  auto hero = Hero(owner);
  // Asked on each update while the event lasts; the flag is cleared below, so that one hit doesn't
  // switch the skill again on the next update.
  if (!hero || !hero->roleInfo->ChangeBreakSkill) return;
  const std::string timer = ComboController::BreakSkillTimer(*hero->roleInfo);
  // An earlier timer has to be out of the way before the new skill is set, since its end would put
  // SpecialBreakSkill back to 0 too soon.
  TimerBehaviour::Instance()->EndTimer(timer);
  const int32 skill = Ex::ParseInt(event.param);
  // The icon belongs to the main player alone; for other heroes the panel stays null and the skill
  // is switched without it.
  auto panel = hero == AppGlobal::m_MainPlayer ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
  if (panel) panel->ChangeBreakIcon(skill);
  hero->roleInfo->SpecialBreakSkill = skill;
  hero->roleInfo->ChangeBreakSkill = false;
  const auto end = [hero, panel] {
    hero->roleInfo->SpecialBreakSkill = 0;
    // Looked up when the time is over rather than now, so the icon shows the long attack that is
    // the usual one by then.
    auto usual = hero->roleInfo->GetCurComboSkill(ComboTriggerType::LongAttack, 100);
    if (panel && usual) panel->ChangeBreakIcon(usual->skill_id());
  };
  // The time is read as a whole number of seconds.
  TimerBehaviour::After(static_cast<float>(Ex::ParseInt(event.anotherParam)), Action<>(hero, end), true, timer);
}

// --- looks and attributes ---

Handle<AboutVFXGhostTrail> TrailOf(Owner owner) {
  if (auto player = owner.As<EntityPlayerBase>()) return player->m_ActorCtrl->AboutVFXGhostTrailCtrl;
  auto monster = Monster(owner);
  return monster ? monster->m_ActorCtrl->AboutVFXGhostTrailCtrl : nullptr;
}
void LeaveTrail(Owner owner, Area& event) {
  if (auto trail = TrailOf(owner); trail && !event.param.empty())
    trail->GetskinnedMesh(event.anotherParam, event.param);
}
void EndTrail(Owner owner, Area&) {
  if (auto trail = TrailOf(owner)) trail->ResetskinnedMesh();
}
void TintInvader(Owner owner, Area& event) {
  auto monster = owner.As<EnitiyMonsterBase>();
  // The percent handed over is a share from 0 to 1, as Progress gives it.
  if (auto tint = monster ? monster->m_ActorCtrl->Get<InvadeEffectCtrl>() : nullptr)
    tint->UpdateRenderByTypeAndPercent(event.param, Progress(event));
}
template <bool isShown>
void ShowSickle(Owner owner, Area& event) {
  for (auto& part : Split(event.param, ',')) {
    auto node = BattleLogicManager::GetTarget(owner->m_EntityGo, part);
    // Showing may touch the root, hiding may not: a part that resolves to the root would otherwise
    // switch off the whole model.
    if (node && (isShown || node != owner->m_EntityGo)) node->SetActive(isShown);
  }
}

// "1" shows them for that time, "-1" hides them.
void StartShowingParts(Owner owner, Area& event) {
  // A wrong value is reported but still carried out: it hides the parts at the start and shows
  // them at the end, just as "-1" does.
  if (event.anotherParam != "1" && event.anotherParam != "-1") Console::Error("HIDE_ENTITY_OBJ is misconfigured");
  BattleSceneManager::Instance()->ShowHideObject(event.param, owner, event.anotherParam == "1");
}
void EndShowingParts(Owner owner, Area& event) {
  BattleSceneManager::Instance()->ShowHideObject(event.param, owner, event.anotherParam != "1");
}

void SetToughness(Owner owner, Area& event) {
  Unit(owner).ToughLogic()->SetSkillToughness(static_cast<float>(Strict(event.param)));
}
void ResetToughness(Owner owner, Area&) { Unit(owner).ToughLogic()->SetSkillToughness(0); }

void AddBuffOrEntry(Owner owner, Area& event) {
  event.isAdded = true;
  // anotherParam chooses what param means: with "2" it is the number of an entry, with "1" a buff
  // written as two numbers, such as "301,5". A buff with only one number is passed over here and
  // in RemoveBuffOrEntry alike.
  if (event.anotherParam == "2") Unit(owner).EntryControl()->AddEntry(Ex::ParseInt(event.param), false);
  if (event.anotherParam != "1") return;
  const auto parts = Split(event.param, ',');
  if (parts.size() > 1) Unit(owner).AddBuffValue(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]), false);
}
void RemoveBuffOrEntry(Owner owner, Area& event) {
  // Taking the mark away along with the test makes a second reset do nothing. Without it, a reset
  // with no start before it could take away a buff or entry that came from somewhere else.
  if (!std::exchange(event.isAdded, false)) return;  // the action was left before
  if (event.anotherParam == "2") Unit(owner).EntryControl()->RemoveEntry(Ex::ParseInt(event.param));
  if (event.anotherParam != "1") return;
  const auto parts = Split(event.param, ',');
  if (parts.size() > 1) Unit(owner).ReduceBuffValue(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
}

// Monsters don't count as another player's, so their actions drive the camera here as the main
// player's do; only the other heroes are kept from it.
bool IsOfOtherPlayer(Owner owner) { return Hero(owner) && owner != AppGlobal::m_MainPlayer; }
void StartCamera(Owner owner, Area&) {
  if (!IsOfOtherPlayer(owner)) QTEManager::Instance()->StartActionCamera(owner);
}
void EndCamera(Owner owner, Area&) {
  if (!IsOfOtherPlayer(owner)) QTEManager::Instance()->FinshActionCamera();
}

// One row of the table: what an event does as it begins, on each update, as its span runs out and
// when its action is left. Where end and reset undo the same thing, the step has to bear being
// called twice.
struct Behaviour {
  Name name;
  Step start = Nothing, update = Nothing, end = Nothing, reset = Nothing;
};

using U = UnitBaseInfo;
using S = StateEventType;
// Keeps a flag of the unit up for the span of an event. The reset lowers it as well, or an action
// left halfway would leave the flag standing.
template <bool U::*Flag>
constexpr Behaviour Holding(Name name) {
  return {name, Set<Flag, true>, Nothing, Set<Flag, false>, Set<Flag, false>};
}
template <bool U::*Flag>
constexpr Behaviour HoldingForPlayers(Name name) {
  return {name, SetOfPlayer<Flag, true>, Nothing, SetOfPlayer<Flag, false>, SetOfPlayer<Flag, false>};
}

// Steps go by position, start, update, end and reset, so a Nothing has to fill the place before a
// later one. A row with a reset but no end, such as AddBuffOrEntry, keeps its effect after the
// event's span until the action is left. Find takes the first row that fits, so a second one with
// the same name would have no effect.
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
    {Name::PURSUE_ATTACK_HEAVY_START, AllowBreak<true>, PursueHeavy, EndPursueHeavy, AllowBreak<false>},
    {Name::CHANGE_MATERIAL, Nothing, ChangeMaterial, ResetMaterial, ResetMaterial},
    {Name::CHANGE_MATERIA_TYPE, Nothing, ChangeMaterialType, ResetMaterialType, ResetMaterialType},
    {Name::SetMonsterEmissionLockState, EscapeEmissions, Nothing, Nothing, MeetEmissions},
    {Name::HIDE_ENTITY_OBJ, StartShowingParts, Nothing, EndShowingParts, EndShowingParts},
    {Name::SET_TOUGHNESS, SetToughness, Nothing, ResetToughness, ResetToughness},
    {Name::AddBuffOrEntry, AddBuffOrEntry, Nothing, Nothing, RemoveBuffOrEntry},

    {Name::MOVING_TOWARDS_AREA, StartMoveTowards, MoveTowards},
    {Name::IGNORE_COLLIDE, IgnoreTarget, Nothing, MeetTarget, MeetTarget},
    {Name::ChangeMoveToRotate, TurnInPlaceOfMoving, Nothing, MoveAgain, MoveAgain},
    {Name::OPEN_JOYSTICK_SKILL_MOVE, StartSteering, Nothing, EndSteering, EndSteering},
    {Name::PAUSE_LOCKCAMERA, PauseLock, Nothing, ResumeLock, ResumeLock},
    {Name::SetMonsterLockState, RefuseLock, Nothing, AllowLock, RestoreLock},
    {Name::ChangeBreakToBlock, ArmBreakSkill, SwitchBreakSkill, Nothing, DisarmBreakSkill},
    {Name::AddVFXShadow, LeaveTrail, Nothing, EndTrail, EndTrail},
    {Name::INVADE_FRENSAL_TRANS, Nothing, TintInvader},
    {Name::DISPLAY_ENTITY_OBJ_SICKLE, ShowSickle<true>, Nothing, ShowSickle<false>, ShowSickle<false>},

    // Some files name these; they have never done anything.
    {Name::NONE},
    {Name::CHANGE_LOCKPOS},
    {Name::ReturnSkill},
    {Name::HideHpbar},
};

// A name without a row gives null, and the four handlers below then pass the event over in
// silence.
const Behaviour* Find(Name name) {
  for (auto& event : kEvents)
    if (event.name == name) return &event;
  return nullptr;
}

}  // namespace

void ActionEventHandler::StartNormalAreaEvent(ActionNormalAreaEventData& data) {
  // Tested before anything else, as the steps use the entity without asking whether it is there.
  if (!IsInFight(data)) return;
  if (const Behaviour* behaviour = Find(data.eventName)) behaviour->start(data.entity, data);
}

void ActionEventHandler::UpdateNormalAreaEvent(ActionNormalAreaEventData& data) {
  // A dead owner gets no more updates, but end and reset below still run for him, so that flags,
  // speeds and ignored collisions are put back.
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
