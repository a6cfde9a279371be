/*
 * Plays a hero from a list of rules that LoadXML reads. Each frame Update drops a target that has
 * gone, waits out the start delay, finds a new target during a fight and notes whether the hero's
 * motion state has changed; then it runs the rules for that state and those for ANY. The rules see
 * the fight through the getters and act through ExcuteStateEvent and UpdateExcute. Steer decides
 * where he walks from nextSearchPoint_, enermy and pauseMove_, which the road, the fight and two
 * routines change. Nothing happens until player is set and StartAI has been called.
 */
#include "player/auto/PlayerAIeditor.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/HitAreas.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/TransformExtension.h"
#include "core/Xml.h"
#include "core/ex/Parse.h"
#include "data/DataFiles.h"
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
#include "player/QTEManager.h"
#include "player/moves/ClimbingManager.h"
#include "player/moves/MoveControl.h"
#include "player/states/AttackStates.h"
#include "player/states/PlayerStateHAttack.h"
#include "player/states/RageStates.h"
#include "player/states/SkillStates.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;

Handle<PlayerAIeditor> PlayerAIeditor::Create(const std::string& name) {
  return SceneObject::Create(name)->Add<PlayerAIeditor>();
}

void PlayerAIeditor::Start() {
  LastStateType = PlayerStateType::NONE;
  IsJoystickEnable = true;
  IsInClimbingArea = ClimbingManager::Instance()->IsInClimingArea;  // he may stand there already
  IsInQTEArea = QTEManager::Instance()->IsOffered();
  IsInSceneInteracArea = SceneInteractionManager::Instance()->IsNear();
  roadPoints_ = XoqComplexLevelConfig::Instance()->GetPlayerAIRoad();
  // Without a player by now the index stays 0, and he begins at the road's first point.
  if (player) nextSearchPointIdx_ = PointAhead(player->GetPos());
}

// Whoever begins to play by himself in the middle of a level doesn't go back to its beginning.
size_t PlayerAIeditor::PointAhead(Vector3 from) const {
  auto distance = [&](size_t point, Vector3 place) { return Vector3::Distance(roadPoints_[point]->Position(), place); };
  constexpr float kSamePlace = 1;
  size_t nearest = 0;  // the last one there: levels put points that are done with on later ones
  // The margin counts from the point chosen last, so it can add up: distances of 5, 5.9 and 6.8
  // lead to the third point, while 5, 5.5 and 9 lead to the second. An empty road gives 0, which
  // SearchNextRoad takes as its end.
  for (size_t i = 1; i < roadPoints_.size(); i++)
    if (distance(i, from) < distance(nearest, from) + kSamePlace) nearest = i;
  const size_t next = nearest + 1;
  // He has passed the nearest point if he is closer to the next one than that point is. With
  // points at 0 and 10 on a line, at 3 he has 7 left, less than 10, and goes to the next; at -3 he
  // has 13 left and goes to the nearest first.
  const bool hasPassed =
      next < roadPoints_.size() && distance(next, from) < distance(next, roadPoints_[nearest]->Position());
  return hasPassed ? next : nearest;
}

void PlayerAIeditor::LoadXML(const std::string& path) {
  Console::Info("The editor loads " + path);
  // The old rules' objects hang below this one, where SaveXML collects them, so they must be gone
  // before new ones are read. If the file has no fitting root, no rules are left.
  TransformExtension::DestroyImmediateAllChild(object);
  aiItems_.clear();
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  const XmlNode root = document.Root("PlayerAIEditor");
  if (!root) return;
  // A file without the attribute leaves StartDelay as it was.
  if (const auto delay = root.Attribute("StartDelay", ""); !delay.empty()) StartDelay = Ex::ParseFloat(delay);
  for (auto& node : root.Children()) {
    auto item = PlayerAIeditorItem::Read(node, object);
    item->Init(this);
    item->object->SetActive(false);
    // The order in the file is the order in which Update runs the rules within a frame.
    aiItems_.push_back(item);
  }
}

void PlayerAIeditor::SaveXML(const std::string& path) {
  XmlDocument document;
  XmlNode root = document.AddRoot("PlayerAIEditor").Set("StartDelay", ToText(StartDelay));
  // Rules are taken from the objects below this one and not from aiItems_, so those added there
  // since loading are written too.
  for (auto& item : object->GetAllBelow<PlayerAIeditorItem>(true)) item->Write(root);
  ReplaceFile(CommonVariable::PERSISTENT_DATA_PATH() + path, document.ToText());
}

void PlayerAIeditor::StartAI(bool delay) {
  isExcute_ = true;
  countdown_ = delay ? StartDelay : 0;
}
// The target, the road point and the last state stay, and a later StartAI goes on from them.
void PlayerAIeditor::EndAI() {
  isExcute_ = false;
  countdown_ = 0;
}
// The argument isn't read: the battle manager's own answer counts. Without a road point Steer
// turns to the target, and as the index is kept, the road goes on from there after the fight.
void PlayerAIeditor::SetIsFighting(bool) {
  if (IsFighting()) ClearNextRoadPoint();
}

// ---- Every frame

void PlayerAIeditor::Update() {
  if (isInMovieStory) return ClearNextRoadPoint();
  if (!isExcute_ || !player || !player->m_ActorCtrl) return;
  auto animation = player->m_ActorCtrl->m_AnimCtrl;
  if (animation && animation->IsPause()) return;
  // Whom somebody rides has left the fight, too, and lives on.
  auto& fighters = BattleLogicManager::Instance()->battleEntities;
  // This comes before the countdown, so a target that goes during the delay is dropped at once.
  if (enermy && (enermy->GetUnitInfo()->IsDie || std::ranges::find(fighters, enermy) == fighters.end()))
    enermy = nullptr;
  // The frame that brings the countdown to zero still returns: 0.5 s with frames of 0.25 s skips
  // two frames, and the rules run in the third. Changes of state go unnoticed meanwhile.
  if (countdown_ > 0) {
    countdown_ -= Time::deltaTime;
    return;
  }
  // A target is kept until it dies, leaves the fight, loses its object or is given up by a rule; a
  // nearer one doesn't replace it here.
  if (!IsFighting())
    enermy = nullptr;
  else if (!enermy || !enermy->m_EntityGo)
    FindEnermy(10000, true);
  if (const auto now = GetState(player); now == CurrentStateType)
    CurrentStatePastTime += Time::deltaTime;
  else
    ChangeState(now);
  // A rule mustn't lead to LoadXML from here, since that clears the list this loop walks through.
  for (auto& item : aiItems_)
    if (item->data.state == PlayerStateType::ANY || item->data.state == CurrentStateType) item->ItemUpdate();
}

void PlayerAIeditor::FindEnermy(float scope, bool withoutObjects) {
  if (!player->m_EntityGo) return;
  // If nothing is found, the old target stays.
  if (auto found = BattleLogicManager::Instance()->SearchTarget(player, false, scope, withoutObjects))
    enermy = found->entity;
}

// Resets the rules of the state that ends, and those for ANY at each change. While they reset,
// CurrentStateType still names the old state, but the time in it is already 0.
void PlayerAIeditor::ChangeState(PlayerStateType now) {
  LastStateType = CurrentStateType;
  CurrentStatePastTime = 0;
  for (auto& item : aiItems_)
    if (item->data.state == PlayerStateType::ANY || item->data.state == LastStateType) item->ResetLastState();
  CurrentStateType = now;
}

// ---- What the rules see

PlayerStateType PlayerAIeditor::GetState(Handle<EntityPlayerMain> hero) {
  using enum PlayerStateType;
  if (!hero) return ANY;
  const std::string& name = hero->CurrentMotionState;
  // The state's class is asked first, since attacks and skills differ by what the state object
  // holds; a null state fails each cast and is looked up by its name below.
  const IStatePlayer* state = hero->fsmMotion->GetState(name).Get();
  if (auto attack = dynamic_cast<const PlayerStateLAttack*>(state))
    return attack->IsEndLAttackState() ? LIGHT_ATTACK_END : LIGHT_ATTACK;
  if (auto attack = dynamic_cast<const PlayerStateHAttack*>(state))
    return attack->hattackState() == PlayerStateHAttack::HAttackState::Attack03 ? HEAVY_ATTACK_END : HEAVY_ATTACK;
  if (auto skill = dynamic_cast<const PlayerStateSkill*>(state)) switch (skill->SlotType) {
      case UnitSkillSlotType::Grab_slot: return SKILL_THROW;
      case UnitSkillSlotType::Counteraatack_slot: return SKILL_BLOCK;
      case UnitSkillSlotType::Hurt_slot: return SKILL_HURT;
      default: return ANY;
    }
  if (auto skill = dynamic_cast<const PlayerStateBSSkill*>(state)) switch (skill->SkillState()) {
      case PlayerStateBSSkill::BSSkillState::SKILL01: return BS_SKILL_1;
      case PlayerStateBSSkill::BSSkillState::SKILL02: return BS_SKILL_2;
      case PlayerStateBSSkill::BSSkillState::SKILL03: return BS_SKILL_3;
    }
  static const Map<std::string, PlayerStateType> others = {{MotionState::IDLE, IDLE},
                                                           {MotionState::WALKING, WALKING},
                                                           {MotionState::BS, BS},
                                                           {MotionState::BS_ATTACK, BS_ATTACK},
                                                           {MotionState::BS_IDLE, BS_IDLE},
                                                           {MotionState::BS_WALK, BS_WALK},
                                                           {MotionState::HIT, HURT},
                                                           {MotionState::ROLL, DODGE},
                                                           {MotionState::CLIMB, CLIMBING_STATUS},
                                                           {MotionState::RIDING, RIDING},
                                                           {MotionState::RECOVERY_MAX, RECOVERY_MAX}};
  const auto* known = others.Find(name);
  // States without an entry give ANY, so just the rules for ANY run in them. Two such states in a
  // row look like one, and CurrentStatePastTime runs on through both.
  return known ? *known : ANY;
}

PlayerStateType PlayerAIeditor::GetEnermyState() const {
  auto hero = enermy.As<EntityPlayerMain>();
  // Monsters give ANY, as states are read from heroes alone.
  return hero ? GetState(hero) : PlayerStateType::ANY;
}

bool PlayerAIeditor::IsFighting() const { return BattleLogicManager::Instance()->HaveMonsterInFight(); }
// No target reads 0, the same as one without health.
int32 PlayerAIeditor::EnermyHP() const { return enermy ? enermy->GetUnitInfo()->Hp() : 0; }

float PlayerAIeditor::GetEnermyDistance() const {
  if (!player || !player->m_EntityGo || !enermy) return -10000;
  const Vector3 from = player->m_EntityGo->Position();
  // Distances are capped at 100, which is also the answer if no hit area has a parent. Areas 8 m
  // away with radius 1 and 12 m away with radius 3 give min(7, 9) = 7; within an area the result
  // is negative.
  float distance = 100;
  for (auto& sphere : enermy->GetHitAreaDatas) {
    if (!sphere.parent) continue;
    distance = std::min(distance, (sphere.CurPos() - from).Flat().Length() - sphere.radius);
  }
  return distance;
}

float PlayerAIeditor::GetNextSearchPointDistance() const {
  // 0 also means that there is no point; IsNextRoadNull tells the two apart.
  return nextSearchPoint_ ? (nextSearchPoint_->Position() - player->GetPos()).Flat().Length() : 0;
}

// What stands in a hero's way, from a little above the floor.
static std::vector<RaycastHit> InTheWay(const EntityBase& hero, Vector3 direction, float length) {
  // This takes each hit and not just the first, as something else may stand before the wall that a
  // caller looks for.
  return Physics::RaycastAll({hero.m_EntityGo->Position() + Vector3::up * 0.5f, direction}, length);
}

bool PlayerAIeditor::CanWalkToEnermy() const {
  if (!IsFighting() || !enermy || !enermy->m_EntityGo) return true;
  auto monster = enermy.As<EntityMonsterNormal>();
  // A boss counts as within reach whatever stands between.
  if (monster && monster->monsterInfo->IsBoss()) return true;
  const Vector3 way = enermy->m_EntityGo->Position() - player->m_EntityGo->Position();
  // The ray ends at the target, so walls behind it don't matter.
  return std::ranges::none_of(InTheWay(*player, way.Normalized(), way.Length()), [](const RaycastHit& hit) {
    const std::string& tag = hit.collider->object->tag;
    return tag == TagManager::AirWall || tag == TagManager::Wall;
  });
}

std::vector<std::string> PlayerAIeditor::GetForwardTarget() const {
  std::vector<std::string> tags;
  for (auto& hit : InTheWay(*player, player->m_EntityGo->Forward(), 1)) tags.push_back(hit.collider->object->tag);
  return tags;
}

// ---- What they do

void PlayerAIeditor::ExcuteStateEvent(PlayerStateType state) {
  // This just asks: CurrentStateType follows when a later Update sees that the hero has really
  // changed his state. States without a case, such as DODGE and HURT, do nothing.
  if (!player) return;
  auto& skills = player->m_ActorCtrl->skillUseCtrl;
  auto& rage = player->m_ActorCtrl->bsSkillUseCtrl;
  switch (state) {
    using enum PlayerStateType;
    case IDLE: player->SendEvent(FSM_EVENT_JOYSTICKEND); return;
    case WALKING:
      // This also finds targets outside a fight, but the next Update drops those again.
      FindEnermy(50, false);
      if (!pauseMove_) player->SendEvent(FSM_EVENT_JOYSTICKMOVE);
      return;
    case BS_WALK: player->SendEvent(FSM_EVENT_JOYSTICKMOVE); return;
    case RECOVERY_MAX: player->SendEvent(FSM_EVENT_RECOVERY_MAX); return;
    case LIGHT_ATTACK: return LightAttack();
    case HEAVY_ATTACK: return skills->PlayHeavyAttack();
    case SKILL_THROW: return skills->PlaySkillGrab();
    case SKILL_BLOCK: return skills->PlaySkillBlock();
    case SKILL_HURT: return skills->PlaySkillHurt();
    case BS: return MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, player);
    case BS_ATTACK: return rage->PlayLightAttack();
    case BS_SKILL_1: return rage->PlaySkill1();
    case BS_SKILL_2: return rage->PlaySkill2();
    case BS_SKILL_3: return rage->PlaySkill3();
    default: return;
  }
}

// The chain of skills while it can be used, and plain blows while it cools down. Only the own hero has chains, and they
// are of his own weapon.
void PlayerAIeditor::LightAttack() {
  // Other heroes, and the own one with a WeaponId other than 0, strike plain blows.
  if (player != AppGlobal::m_MainPlayer || player->roleInfo->WeaponId != 0)
    return player->m_ActorCtrl->bsSkillUseCtrl->PlayLightAttack();
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel || player->BInSkillLink) return;
  auto chains = player->roleInfo->SkillLinkLogic();
  auto* chain = chains ? chains->SLData.Find(panel->ThisGroupId) : nullptr;
  // A group without a chain of its own goes to the panel as well; only a chain that is cooling
  // leads to a plain blow.
  chain && chain->IsCooling() ? player->m_ActorCtrl->bsSkillUseCtrl->PlayLightAttack() : panel->TriggerLinkSkill();
}

void PlayerAIeditor::UpdateExcute(const PlayerExcuteItemData& data) {
  switch (data.excuteType) {
    using enum PlayerExcuteType;
    case JOYSTICK_MOVE: return Steer(Ex::ParseFloat(data.param));
    case SEARCH_NEXTROAD: return SearchNextRoad();
    case RESET_NEXTROAD: return ClearNextRoadPoint();
    case START_INTERAC: return player->StartInterac();
    case START_QTE_SLIDER: return player->AISuccessSliderQTE();
    // Climbing goes around Steer, so neither a pause nor IsJoystickEnable holds it back.
    case CLIMB_UP: return Push({0, 1});
    // The next Update in a fight searches again, and may find the same one.
    case RESEARCH_ENERMY: enermy = nullptr; return;
  }
}

// Walks to the road point if there is one, else to the target, else straight ahead. The angle
// turns that way about the vertical axis: 0 goes there, 180 goes directly away.
void PlayerAIeditor::Steer(float angle) {
  // A target ends a pause at once, while the routine that began it still runs to its end.
  if (enermy) pauseMove_ = false;
  if (!IsJoystickEnable || pauseMove_) return;
  Vector3 way = player->m_EntityGo->Forward();
  if (nextSearchPoint_)
    way = nextSearchPoint_->Position() - player->GetPos();
  else if (enermy && enermy->m_EntityGo)
    way = enermy->m_EntityGo->Position() - player->GetPos();
  way = Quaternion::Euler(0, angle, 0) * way.Normalized();
  if (nextSearchPoint_ && IsHeldUp()) return void(StartRoutine(AwaitWay()));
  Push({way.x, way.z});
}

// He runs against a way that the level opens in a moment, like a gate, and doesn't get along it either.
bool PlayerAIeditor::IsHeldUp() {
  constexpr float kSlow = 0.3f, kMoment = 0.2f;  // m/s, s
  const Vector3 place = player->GetPos();
  // At 0.02 s a frame, less than 6 mm counts as standing. Call this once a frame: a second call
  // finds him where he was and adds the frame's time again.
  const bool stands = Vector3::Distance(std::exchange(lastPlace_, place), place) < kSlow * Time::deltaTime;
  heldUp_ = stands ? heldUp_ + Time::deltaTime : 0;
  // The ray is cast only once he has stood long enough, and other walls than AirWall don't make
  // him wait.
  return heldUp_ > kMoment && Has(GetForwardTarget(), TagManager::AirWall);
}

Routine PlayerAIeditor::AwaitWay() {
  constexpr float kPatience = 4;  // s
  pauseMove_ = true;
  // Starting from zero gives him another moment of running before he can be held up again.
  heldUp_ = 0;
  player->SendEvent(FSM_EVENT_JOYSTICKEND);
  // After the wall has gone or 4 s have passed he runs on in either case.
  for (const double end = Time::time + kPatience; Time::time < end && Has(GetForwardTarget(), TagManager::AirWall);)
    AWAIT(NextFrame());
  pauseMove_ = false;
}

void PlayerAIeditor::Push(Vector2 axis) { player->m_ActorCtrl->_moveCtrl->HandleOn_JoystickMoveAuto({axis}); }

// ---- The level's road

void PlayerAIeditor::SearchNextRoad() {
  if (nextSearchPoint_) {
    // With a point set, a call means that he is done with it. Past the last one the index equals
    // the road's size, and later calls return early.
    nextSearchPointIdx_++;
    const bool isEnd = nextSearchPointIdx_ >= roadPoints_.size();
    nextSearchPoint_ = isEnd ? nullptr : roadPoints_[nextSearchPointIdx_];
    if (isEnd) player->m_ActorCtrl->_moveCtrl->NavMeshStop(false);
    StartRoutine(PauseMopve());
    return;
  }
  if (nextSearchPointIdx_ >= roadPoints_.size()) return;
  auto isNear = [&](Handle<SceneObject> point) { return point && (point->Position() - player->GetPos()).Length() < 2; };
  // After a break he may already stand at the point he was going to, and then takes the next. On a
  // road of three, index 1 within 2 m becomes 2, but index 2 stays, as the last point isn't
  // skipped.
  if (nextSearchPointIdx_ + 1 < roadPoints_.size() && isNear(roadPoints_[nextSearchPointIdx_])) nextSearchPointIdx_++;
  nextSearchPoint_ = roadPoints_[nextSearchPointIdx_];
}

// It stands for a moment at each point.
Routine PlayerAIeditor::PauseMopve() {
  // Pauses don't add up: during one, also that of AwaitWay, this does nothing.
  if (pauseMove_) co_return;
  pauseMove_ = true;
  player->SendEvent(FSM_EVENT_JOYSTICKEND);
  AWAIT(Seconds(5));
  pauseMove_ = false;
}
