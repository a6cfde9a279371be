/*
 * Plays the hero from a table of rules kept in XML. Once a frame Update settles on an enemy, reads
 * which state the hero is in, then runs the rules for that state together with those marked ANY.
 * The rules look at the world through the getters here and act through ExcuteStateEvent and
 * UpdateExcute, which turn their wishes into events, skill calls and stick movements. A state
 * asked for this way shows up as CurrentStateType when a later Update polls it. Nothing runs until
 * LoadXML has filled the table and StartAI has switched it on.
 */
#include "player/PlayerAIeditor.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/Xml.h"
#include "core/common/DataFiles.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "engine/files/Files.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Joystick.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "player/ActorCtrl.h"
#include "player/BSSkillUseCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/MoveControl.h"
#include "player/states/AttackStates.h"
#include "player/states/PlayerStateHAttack.h"
#include "player/states/RageStates.h"
#include "player/states/SkillStates.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using State = PlayerStateType;

// ---- Its file

static Conditions ReadConditions(const XmlNode& element) {
  // Takes the children whatever their elements are called, so one reader serves both
  // nextStateCondition and compareCondition.
  Conditions conditions;
  for (auto& node : element.Children())
    conditions.push_back({node.Attribute("name", ""), CommonUtil::Parse<CompareType>(node.Attribute("compareType", "")),
                          CommonUtil::Parse<CompareMethodType>(node.Attribute("methodType", "")),
                          node.Attribute("compareValue", "")});
  return conditions;
}

// The old rules go first, so a file without the PlayerAIEditor root leaves the hero with no rules.
// StartDelay keeps its earlier value when the attribute is absent or empty.
void PlayerAIeditor::LoadXML(const std::string& path) {
  Console::Error("LoadXml: " + path);
  aiItems.clear();
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  auto root = document.Root("PlayerAIEditor");
  if (!root) return;
  if (auto delay = root.Attribute("StartDelay", ""); !delay.empty()) StartDelay = Ex::ParseFloat(delay);
  for (auto& state : root.Children()) {
    auto& item = aiItems.emplace_back();
    item.state = CommonUtil::Parse<State>(state.Attribute("state", ""));
    for (auto& node : state.Children("nextEnterState"))
      item.nextEnterState.push_back({CommonUtil::Parse<State>(node.Attribute("state", "")), ReadConditions(node)});
    // A missing excuteMaxTimes becomes -1, which means no limit. The 0 after it is the running
    // count, which SaveXML leaves out.
    for (auto& node : state.Children("excuteItem"))
      item.excuteItems.push_back({CommonUtil::Parse<PlayerExcuteType>(node.Attribute("excuteType", "")),
                                  node.Attribute("param", ""), Ex::ParseInt(node.Attribute("excuteMaxTimes", "-1")), 0,
                                  ReadConditions(node)});
  }
}

static void Write(XmlNode parent, const char* name, const Conditions& conditions) {
  for (auto& condition : conditions)
    parent.Add(name)
        .Set("name", condition.name)
        .Set("compareType", NameOf(condition.compareType))
        .Set("methodType", NameOf(condition.methodType))
        .Set("compareValue", condition.compareValue);
}

// LoadXML looks up nextEnterState and excuteItem by name, so these must match. It takes the root's
// children unasked, so stateItem could be called something else.
void PlayerAIeditor::SaveXML(const std::string& path) {
  XmlDocument document;
  auto root = document.AddRoot("PlayerAIEditor");
  root.Set("StartDelay", ToText(StartDelay));
  for (auto& item : aiItems) {
    auto state = root.Add("stateItem");
    state.Set("state", NameOf(item.state));
    for (auto& next : item.nextEnterState)
      Write(state.Add("nextEnterState").Set("state", NameOf(next.state)), "nextStateCondition",
            next.nextStateCondition);
    for (auto& todo : item.excuteItems)
      Write(state.Add("excuteItem")
                .Set("excuteType", NameOf(todo.excuteType))
                .Set("param", todo.param)
                .Set("excuteMaxTimes", ToText(todo.excuteMaxTimes)),
            "compareCondition", todo.compareConditions);
  }
  ReplaceFile(path, document.ToText());
}

// ---- Life

void PlayerAIeditor::Start() {
  LastStateType = State::NONE;
  IsJoystickEnable = true;
  roadPoints = XoqComplexLevelConfig::Instance()->GetPlayerAIRoad();
}

// Update counts the delay down, and the frame that brings it to zero still does nothing. With a
// StartDelay of 0.5 and frames of 0.25 s, two frames pass in waiting and the third runs the rules.
void PlayerAIeditor::StartAI(bool delay) {
  isExcute = true;
  _currentPastTime = delay ? StartDelay : 0;
}
void PlayerAIeditor::EndAI() {
  isExcute = false;
  _currentPastTime = 0;
}
// Asks the battle itself instead of using the argument. A fight drops the road point so that
// MoveOn heads for the enemy, but nextSearchPointIdx stays, and SearchNextRoad can resume from it.
void PlayerAIeditor::SetIsFighting(bool) {
  if (IsFighting()) nextSearchPoint = nullptr;
}

void PlayerAIeditor::Update() {
  if (isInMovieStory) return ClearNextRoadPoint();
  if (!isExcute || !player || !player->m_ActorCtrl || player->m_ActorCtrl->m_AnimCtrl->IsPause()) return;
  // FindEnemy keeps an enemy that still has its m_EntityGo, so a dead one must be let go here
  // before another can be chosen.
  if (enermy && enermy->GetUnitInfo()->IsDie) enermy = nullptr;
  if (_currentPastTime > 0) {
    _currentPastTime -= Time::deltaTime;
    return;
  }
  // In this order the conditions see this frame's enemy and state. If a rule makes the hero change
  // state, the rules of the new one wait until FollowState has noticed it in a later frame.
  FindEnemy();
  FollowState();
  for (auto& item : aiItems)
    if (item.state == State::ANY || item.state == CurrentStateType) item.ItemUpdate(*this);
}

void PlayerAIeditor::FindEnemy() {
  constexpr float kEverywhere = 10000;
  if (!IsFighting()) {
    enermy = nullptr;
  } else if ((!enermy || !enermy->m_EntityGo) && player->m_EntityGo) {
    if (auto found = BattleLogicManager::Instance()->SearchTarget(player, false, kEverywhere, true))
      enermy = found->entity;
  }
}

// Compares with the last state seen, so two actions that map to the same one, such as a throw
// straight after another, count as a single stay with no reset between them.
void PlayerAIeditor::FollowState() {
  const State now = GetState(player);
  if (now == CurrentStateType) {
    CurrentStatePastTime += Time::deltaTime;
    return;
  }
  // This must be set before the loop, which looks for the state just left. Going from IDLE to
  // WALKING resets the IDLE rules and also the ANY rules, which thus start over at each change.
  LastStateType = CurrentStateType;
  CurrentStatePastTime = 0;
  for (auto& item : aiItems)
    if (item.state == LastStateType || item.state == State::ANY) item.ResetLastState();
  CurrentStateType = now;
}

// ---- What its rules look at

State PlayerAIeditor::GetState(Handle<EntityPlayerMain> hero) {
  // The classes are tested before the names because one class can stand for several states. ANY is
  // the answer for no hero and for whatever has no state of its own, and then Update runs just the
  // ANY rules.
  if (!hero) return State::ANY;
  const std::string& name = hero->CurrentMotionState;
  auto state = hero->fsmMotion->GetState(name);
  if (auto* attack = dynamic_cast<PlayerStateLAttack*>(state.Get()))
    return attack->IsEndLAttackState() ? State::LIGHT_ATTACK_END : State::LIGHT_ATTACK;
  if (auto* attack = dynamic_cast<PlayerStateHAttack*>(state.Get()))
    return attack->hattackState() == PlayerStateHAttack::HAttackState::Attack03 ? State::HEAVY_ATTACK_END
                                                                                : State::HEAVY_ATTACK;
  if (auto* skill = dynamic_cast<PlayerStateSkill*>(state.Get()); skill && name == MotionState::SKILL) {
    switch (skill->SlotType) {
      case UnitSkillSlotType::Grab_slot: return State::SKILL_THROW;
      case UnitSkillSlotType::Counteraatack_slot: return State::SKILL_BLOCK;
      case UnitSkillSlotType::Hurt_slot: return State::SKILL_HURT;
      default: return State::ANY;
    }
  }
  if (auto* skill = dynamic_cast<PlayerStateBSSkill*>(state.Get())) {
    static constexpr State kSkills[] = {State::BS_SKILL_1, State::BS_SKILL_2, State::BS_SKILL_3};
    // As size_t a negative number would become huge, so one comparison covers both ends: 1 gives
    // BS_SKILL_2, while 3 or -1 gives ANY.
    const auto number = static_cast<size_t>(skill->SkillState());
    return number < std::size(kSkills) ? kSkills[number] : State::ANY;
  }
  static const Map<std::string, State> kStates = {{MotionState::IDLE, State::IDLE},
                                                  {MotionState::WALKING, State::WALKING},
                                                  {MotionState::BS, State::BS},
                                                  {MotionState::BS_ATTACK, State::BS_ATTACK},
                                                  {MotionState::BS_IDLE, State::BS_IDLE},
                                                  {MotionState::BS_WALK, State::BS_WALK},
                                                  {MotionState::HIT, State::HURT},
                                                  {MotionState::ROLL, State::DODGE},
                                                  {MotionState::CLIMB, State::CLIMBING_STATUS},
                                                  {MotionState::RIDING, State::RIDING},
                                                  {MotionState::RECOVERY_MAX, State::RECOVERY_MAX}};
  return kStates.Or(name, State::ANY);
}

State PlayerAIeditor::GetEnermyState() const {
  auto hero = enermy.As<EntityPlayerMain>();
  return hero ? GetState(hero) : State::ANY;
}

bool PlayerAIeditor::IsFighting() { return BattleLogicManager::Instance()->HaveMonsterInFight(); }

int32 PlayerAIeditor::EnermyHP() const { return enermy ? enermy->GetUnitInfo()->Hp() : 0; }

static float LevelDistance(Vector3 from, Vector3 to) {
  // Height is left out: from (0, 0, 0) to (3, 5, 4) is 5.
  to.y = from.y;
  return Vector3::Distance(from, to);
}

float PlayerAIeditor::GetEnermyDistance() const {
  if (!player || !player->m_EntityGo || !enermy) return -10000;
  // The search starts at 100, which is also the ceiling: an enemy 150 away reads as 100. A centre
  // 5 away with a radius of 1.5 gives 3.5, and standing inside an area gives a negative number.
  float distance = 100;
  const Vector3 place = player->m_EntityGo->Position();
  for (auto& area : enermy->GetHitAreaDatas)
    if (area.parent) distance = std::min(distance, LevelDistance(place, area.CurPos()) - area.radius);
  return distance;
}

// The result is 0 both without a point and right on it; IsNextRoadNull tells the two apart.
float PlayerAIeditor::GetNextSearchPointDistance() const {
  return nextSearchPoint ? LevelDistance(player->m_EntityGo->Position(), nextSearchPoint->Position()) : 0;
}

static std::vector<std::string> TagsBefore(Vector3 from, Vector3 way, float length) {
  std::vector<std::string> tags;
  for (auto& hit : Physics::RaycastAll({from + Vector3::up * 0.5f, way.Normalized()}, length))
    tags.push_back(hit.collider->object->tag);
  return tags;
}

bool PlayerAIeditor::CanWalkToEnermy() const {
  if (!IsFighting() || !enermy || !enermy->m_EntityGo) return true;
  if (auto monster = enermy.As<EntityMonsterNormal>(); monster && monster->monsterInfo->IsBoss()) return true;
  // The ray is as long as the gap between the two, so a wall behind the enemy doesn't count.
  const Vector3 from = player->m_EntityGo->Position(), way = enermy->m_EntityGo->Position() - from;
  return std::ranges::none_of(TagsBefore(from, way, way.Length()),
                              [](auto& tag) { return tag == TagManager::AirWall || tag == "Wall"; });
}

std::vector<std::string> PlayerAIeditor::GetForwardTarget() const {
  return TagsBefore(player->m_EntityGo->Position(), player->m_EntityGo->Forward(), 1);
}

// ---- Another state

void PlayerAIeditor::ExcuteStateEvent(State state) {
  if (!player) return;
  auto skills = player->m_ActorCtrl->skillUseCtrl;
  auto rage = player->m_ActorCtrl->bsSkillUseCtrl;
  switch (state) {
    case State::IDLE: return player->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
    case State::WALKING:
      // Setting off may change the target, even with an enemy already chosen. If none is found
      // within 50, the old one stays.
      if (auto found = BattleLogicManager::Instance()->SearchTarget(player, false, 50, false)) enermy = found->entity;
      if (!pauseMove) player->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
      return;
    case State::LIGHT_ATTACK: return AttackLightly();
    case State::HEAVY_ATTACK: return skills->PlayHeavyAttack();
    case State::SKILL_THROW: return skills->PlaySkillGrab();
    case State::SKILL_BLOCK: return skills->PlaySkillBlock();
    case State::SKILL_HURT: return skills->PlaySkillHurt();
    case State::BS: return MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, player);
    case State::BS_ATTACK: return rage->PlayLightAttack();
    case State::BS_SKILL_1: return rage->PlaySkill1();
    case State::BS_SKILL_2: return rage->PlaySkill2();
    case State::BS_SKILL_3: return rage->PlaySkill3();
    case State::BS_WALK: return player->SendEvent(StateEventType::FSM_EVENT_JOYSTICKMOVE);
    case State::RECOVERY_MAX: return player->SendEvent(StateEventType::FSM_EVENT_RECOVERY_MAX);
    default: return;
  }
}

// The chain of skills comes first; a plain attack only while that cools down.
void PlayerAIeditor::AttackLightly() {
  auto hero = AppGlobal::m_MainPlayer;
  if (hero->BInSkillLink) return;
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  panel->TriggerLinkSkill();
  // With no entry for the panel's group, link is null and no plain attack follows.
  auto* link = hero->roleInfo->SkillLinkLogic()->SLData.Find(panel->ThisGroupId);
  if (link && link->BInCD && link->CurCD > 0) player->m_ActorCtrl->bsSkillUseCtrl->PlayLightAttack();
}

// ---- Things to do

void PlayerAIeditor::UpdateExcute(const PlayerExcuteItem& item) {
  // JOYSTICK_MOVE alone reads param, as an angle in degrees. RESEARCH_ENERMY just forgets the
  // enemy, and FindEnemy looks for another at its next turn if the fight is still on.
  switch (item.excuteType) {
    case PlayerExcuteType::JOYSTICK_MOVE: return MoveOn(Ex::ParseFloat(item.param));
    case PlayerExcuteType::SEARCH_NEXTROAD: return SearchNextRoad();
    case PlayerExcuteType::RESET_NEXTROAD: return ClearNextRoadPoint();
    case PlayerExcuteType::START_INTERAC: return player->StartInterac();
    case PlayerExcuteType::START_QTE_SLIDER: return player->AISuccessSliderQTE();
    case PlayerExcuteType::CLIMB_UP: return MoveByStick({0, 1});
    case PlayerExcuteType::RESEARCH_ENERMY: enermy = nullptr; return;
  }
}

void PlayerAIeditor::MoveByStick(Vector2 axis) { player->m_ActorCtrl->_moveCtrl->HandleOn_JoystickMoveAuto({axis}); }

// To the next point of the road, otherwise to the enemy, otherwise straight on.
void PlayerAIeditor::MoveOn(float angle) {
  if (enermy) pauseMove = false;
  if (!IsJoystickEnable || pauseMove) return;
  const Vector3 place = player->m_EntityGo->Position();
  Vector3 way = player->m_EntityGo->Forward();
  if (nextSearchPoint)
    way = (nextSearchPoint->Position() - place).Normalized();
  else if (enermy)
    way = (enermy->m_EntityGo->Position() - place).Normalized();
  // Turns the direction about the vertical axis. An angle of 180 makes him back off: (0, 0, 1)
  // becomes (0, 0, -1), so the stick gets (0, -1). The height is dropped, so a slope shortens the
  // stick: (0, 0.6, 0.8) gives (0, 0.8).
  way = Quaternion::Euler(0, angle, 0) * way;
  MoveByStick({way.x, way.z});
}

void PlayerAIeditor::SearchNextRoad() {
  constexpr float kThere = 2;
  // A point already set is taken as reached without measuring, so the rule's own conditions must
  // see to that. With three points the index goes 0, 1, 2, 3; at 3 no point is left, the walk is
  // stopped and further calls do nothing.
  if (nextSearchPoint) {
    nextSearchPointIdx++;
    nextSearchPoint = nextSearchPointIdx < roadPoints.size() ? roadPoints[nextSearchPointIdx] : nullptr;
    if (!nextSearchPoint) player->m_ActorCtrl->_moveCtrl->NavMeshStop(true);
    StartRoutine(PauseMopve());
  } else if (nextSearchPointIdx < roadPoints.size()) {
    const float distance =
        Vector3::Distance(player->m_EntityGo->Position(), roadPoints[nextSearchPointIdx]->Position());
    // Picks the road up again after ClearNextRoadPoint. At 1.5 from point 1 of three he goes on to
    // point 2, but the last point is not skipped, which keeps the index in range.
    if (distance < kThere && nextSearchPointIdx + 1 < roadPoints.size()) nextSearchPointIdx++;
    nextSearchPoint = roadPoints[nextSearchPointIdx];
  }
}

Routine PlayerAIeditor::PauseMopve() {
  // A call during a running pause ends at once, so pauses don't pile up. MoveOn lifts the pause
  // early when there is an enemy.
  if (pauseMove) co_return;
  pauseMove = true;
  player->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
  AWAIT(Seconds(5));
  pauseMove = false;
}
