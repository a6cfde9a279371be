/*
 * Turns requests to act into events for a hero's state machine, once cool-down, present movement
 * and cost allow them. Start reads the lengths and costs from the tables, and Update lets the
 * cool-downs run. Most skills are only asked for here: their cool-down begins when StartSkill,
 * StartRoll or one of the other Start methods reports that the action plays, so a request that the
 * state machine ignores costs no waiting. The senior dodge, the ghost god skill and the refill
 * begin theirs with the request. The entity has to be set before anything is requested, as Role()
 * reads through it.
 */
#include "battle/skill/SkillUseCtrl.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "core/Logger.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/session/NetPlayerManager.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/states/PlayerStateRoll.h"
#include "player/states/SkillStates.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;
using enum UnitSkillSlotType;

namespace {

// Compared with squared lengths, so the reach is 8 units.
constexpr float kKillReach = 64;  // squared

void Warn(const char* what) { Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, what); }

// The slot's number is the index, so the names have to stay in the order of UnitSkillSlotType,
// just as the entries of slots_ do.
const char* NameOfSlot(UnitSkillSlotType slot) {
  static constexpr const char* names[] = {
      "", "PlaySkillGrab", "PlaySkillBlock", "PlaySkillHurt", "PlaySkillForce", "PlaySkillHammer2"};
  return names[static_cast<size_t>(slot)];
}

// Null when the state under that name is of another type. The callers use the result unchecked, so
// name and type have to belong together.
template <class State>
State* StateOf(const EntityPlayerMain& hero, const char* name) {
  return dynamic_cast<State*>(hero.fsmMotion->GetState(name).Get());
}

}  // namespace

// Null when no entity is set or it isn't a player. Update checks for that; the requests rely on a
// hero being there.
Handle<EntityPlayerMain> SkillUseCtrl::Player() const { return _entity.As<EntityPlayerMain>(); }
UnitRoleInfo& SkillUseCtrl::Role() const { return *Player()->roleInfo; }
bool SkillUseCtrl::IsOwnHero() const { return _entity == AppGlobal::m_MainPlayer; }

void SkillUseCtrl::Start() {
  auto data = DataManager::Instance();
  // The table gives milliseconds, and whole numbers are divided here, so a dodge cools down for
  // whole seconds.
  dodge_.full =
      static_cast<float>(CommonUtil::Parse<int32>(data->GetGlobalValue(GlobalType::DODGE_COLDTIME, "")) / 1000);
  // A slot without a skill keeps the defaults of slots_, but IsReady refuses it anyway.
  for (auto slot : {Hurt_slot, Grab_slot, Counteraatack_slot, Force_slot, Hammer_switch}) {
    auto skill = Role().GetCurSkill(slot);
    if (!skill) continue;
    Of(slot).full = static_cast<float>(skill->cd()) / 1000;
    Of(slot).mp = static_cast<float>(skill->mp_use());
  }
  // The skill at the first position sets the one cool-down that the skills of every position
  // share.
  if (auto skill = Role().GetGhostGodSkill(Proto::Com::GGQ_PosOne))
    ghostGod_.full = static_cast<float>(skill->cd()) / 1000;
  // This value is in seconds already. When it is missing, the 5 s of refill_ stay.
  if (const std::string refill = data->GetGlobalValue(GlobalType::HP_MAX_CD, ""); !refill.empty())
    refill_.full = static_cast<float>(Ex::ParseInt(refill));
}

void SkillUseCtrl::Update() {
  auto hero = Player();
  // While the hero's animation is paused, his cool-downs pause too.
  if (!hero || hero->m_ActorCtrl->m_AnimCtrl->IsPause()) return;
  const float seconds = Time::deltaTime;
  for (auto& slot : slots_) slot.Run(seconds);
  for (auto* other : {&dodge_, &seniorDodge_, &refill_}) other->Run(seconds);
  // PlayGhostGodSkill fills this cool-down at once, but it runs only outside that state, so the
  // wait in effect counts from the skill's end.
  if (hero->CurrentMotionState != MotionState::GHOST_GOD_SKILL) ghostGod_.Run(seconds);
}

// ---- What speaks against a skill

bool SkillUseCtrl::IsReady(UnitSkillSlotType slot) const {
  if (!Role().GetCurSkill(slot)) return false;  // he would stand there for ever
  if (Of(slot).left <= 0) return true;
  Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, NameOfSlot(slot), " in CD");
  return false;
}

// Tells the panel whether a skill can be paid for. It asks for endurance as well, which CheckCost
// doesn't, and it neither logs nor shows anything, as it is asked every frame.
bool SkillUseCtrl::CanPay(UnitSkillSlotType slot) const {
  return Role().GetCurSkill(slot) && Of(slot).mp <= static_cast<float>(Role().mp) &&
         Role().EnduranceLogic()->CurEndurance() > 0;
}

// Who is out of breath is refused, and told so, where the movement would begin.
bool SkillUseCtrl::CheckCost(UnitSkillSlotType slot) const {
  if (Of(slot).mp <= static_cast<float>(Role().mp)) return true;
  Warn("mp is not enough");
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && IsOwnHero()) panel->OnMpNotEnough();
  return false;
}

// CheckCost comes last because it may tell the player that mp is short. He should see that only
// when nothing else stood in the way.
bool SkillUseCtrl::CanUse(UnitSkillSlotType slot, const char* busyState) const {
  return IsReady(slot) && Player()->CurrentMotionState != busyState && CheckCost(slot);
}

void SkillUseCtrl::LockTarget() const {
  auto fight = BattleLogicManager::Instance();
  if (fight->AttackLatelyEntity())
    fight->BattleLockTarget(_entity, 0, 0);
  else
    fight->PlayerLockTarget(_entity, 0);
}

// ---- Requests

void SkillUseCtrl::PlayLightAttack() { Strike(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS); }
void SkillUseCtrl::PlayHeavyAttack() {
  // Power is only looked at here, not used up. With less than 100 nothing happens, not even a
  // warning.
  if (Role().Power() >= 100) Strike(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
}
void SkillUseCtrl::PlayLongttack() { Strike(STATE_EVENT_LONG_ATTACK_BUTTON_PRESS); }
void SkillUseCtrl::PlayHLongttack() { Strike(STATE_EVENT_HEAVY_LONG_ATTACK_BUTTON_PRESS); }

// Amid another movement the blow has to wait, and turns him as it begins.
void SkillUseCtrl::Strike(StateEventType event) const {
  const auto& state = Player()->CurrentMotionState;
  // In a synchronised fight the target is locked whatever he is doing; otherwise only when he
  // stands or walks.
  if (NetPlayerManager::IsSync || state == MotionState::IDLE || state == MotionState::WALKING) LockTarget();
  _entity->SendEvent(event);
}

void SkillUseCtrl::PlaySkillHurt() {
  if (!CanUse(Hurt_slot, MotionState::SKILL)) return;
  if (NetPlayerManager::IsSync) LockTarget();
  _entity->SendEvent(STATE_EVENT_NORMAL_BS_SKILL_SLOT3_BUTTON_PRESS);
}
void SkillUseCtrl::PlaySkillGrab() {
  if (!CanUse(Grab_slot, MotionState::SKILL)) return;
  if (NetPlayerManager::IsSync) LockTarget();
  _entity->SendEvent(STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS);
}
void SkillUseCtrl::PlaySkillForce() {
  if (CanUse(Force_slot, MotionState::Force)) _entity->SendEvent(STATE_EVENT_NORMAL_SKILL_SLOT4_BUTTON_PRESS);
}
void SkillUseCtrl::PlaySkillHammer2() {
  // Special_hammer_state lets the blow through without a look at cool-down, movement or mp.
  if (Role().Special_hammer_state || CanUse(Hammer_switch, MotionState::Hammer2))
    _entity->SendEvent(STATE_EVENT_NORMAL_SKILL_SLOT5_BUTTON_PRESS);
}

// A counter costs nothing more than the block did.
void SkillUseCtrl::PlaySkillBlock() {
  // The state isn't compared with Block here, since a counter is asked for while he still blocks.
  // The cool-down holds for counters too.
  if (!IsReady(Counteraatack_slot)) return;
  auto* block = StateOf<PlayerStateBlock>(*Player(), MotionState::Block);
  const bool isCounter =
      PlayerStateBlock::ProCounterattackOpen() && block->CounterState() != PlayerStateBlock::UnitCounterState::None;
  if (isCounter || CheckCost(Counteraatack_slot)) _entity->SendEvent(STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS);
}

void SkillUseCtrl::PlayDodge() {
  // A reference, so that the change below reaches the role itself.
  bool& canHitDodge = Role().CanHitDodge;
  if (canHitDodge && Player()->CurrentMotionState == MotionState::HIT) {
    PlayHitDodge();
  } else {
    // Any dodge outside the HIT state gives up the chance of a hit dodge, even if the normal dodge
    // is then refused by its cool-down.
    canHitDodge = false;
    PlayNormalDodge();
  }
}

void SkillUseCtrl::PlayNormalDodge() {
  // Normal and hit dodges share dodge_. It isn't begun here but in StartRoll, once he really
  // rolls.
  if (dodge_.left > 0) return Warn("PlayNormalDodge in CD");
  _entity->SendEvent(FSM_EVENT_NORMAL_DODGE);
}

void SkillUseCtrl::PlayHitDodge() {
  if (dodge_.left > 0) return Warn("PlayHitDodge in CD");
  // PlayDodge has asked this already, but the method can also be called directly.
  if (!Role().CanHitDodge) return;
  _entity->SendEvent(FSM_EVENT_HIT_DODGE, {1});
}

// Tasks of the day count in the story only.
static void RecordTask(DailyTaskType ofToday, AddupTaskType ever) {
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_General)
    DailyTaskManager::Instance()->Record(ofToday, 1, false);
  AddupTaskManager::Instance()->Record(ever, 1, false);
}

void SkillUseCtrl::PlaySeniorDodge(int32 dogeType) {
  if (seniorDodge_.left > 0) return Warn("PlaySeniorDodge in CD");
  if (!Role().IsInSeniorDodgeArea) return;
  // Begins with the request, which blocks a second one before the roll has started. StartRoll then
  // fills it again.
  seniorDodge_.Begin();
  _entity->SendEvent(FSM_EVENT_SENIOR_DODGE, {dogeType});
  if (IsOwnHero()) RecordTask(DailyTaskType::SENIOR_DODGE, AddupTaskType::SENIOR_DODGE);
}

void SkillUseCtrl::PlayGhostGodSkill(Proto::Com::GhostGodPos pos) {
  // Comes before the checks, so the time scale is reset even when the skill is refused.
  AppGlobal::ResetTimerScale();
  if (ghostGod_.left > 0 || Player()->CurrentMotionState == MotionState::GHOST_GOD_SKILL) return;
  if (!Role().GetGhostGodSkill(pos)) return;
  ghostGod_.Begin();
  _entity->SendEvent(FSM_EVENT_START_GHOST_GOD_SKILL, {pos});
  if (IsOwnHero()) RecordTask(DailyTaskType::GHOST, AddupTaskType::GHOST);
}

// ---- Executions

std::vector<Handle<EntityBase>> SkillUseCtrl::WeakMonsters() const {
  // A list of its own, so that the removal doesn't touch the one that the battle logic keeps.
  auto weak = BattleLogicManager::Instance()->GetEnermy(_entity);
  std::erase_if(weak, [](auto& entity) {
    auto monster = entity.template As<EntityMonsterNormal>();
    return !monster || !monster->monsterInfo->IsWeak();
  });
  return weak;
}

void SkillUseCtrl::PlayKill() {
  if (!Role().IsInKillArea) return;
  const Vector3 here = _entity->GetPos();
  // Height doesn't count for the order, but it does for the reach below. A monster 5 away and 7
  // higher comes early in the list, yet 25 + 49 = 74 is beyond 64, and the next one is tried.
  auto distance = [here](const Handle<EntityBase>& entity) {
    const Vector3 way = entity->GetPos() - here;
    return way.x * way.x + way.z * way.z;
  };
  auto weak = WeakMonsters();
  Sort(weak, [&](auto& a, auto& b) { return distance(a) < distance(b); });
  for (auto& monster : weak) {
    if ((monster->m_EntityGo->Position() - _entity->m_EntityGo->Position()).SqrLength() >= kKillReach) continue;
    // One request executes one monster at most.
    monster->BeKilled(_entity);
    return;
  }
}

// Tells whether there is anyone to execute. It stops at the first that fits and needs no order,
// which suits a question asked every frame.
bool SkillUseCtrl::HasCanKillEnermy() const {
  if (BattleSceneManager::Instance()->IsBattleFinish) return false;
  const Vector3 here = _entity->m_EntityGo->Position();
  for (auto& entity : BattleLogicManager::Instance()->enimyEntities) {
    auto monster = entity.As<EntityMonsterNormal>();
    if (monster && monster->monsterInfo->IsWeak() && !monster->monsterInfo->IsDie &&
        (monster->m_EntityGo->Position() - here).SqrLength() <= kKillReach)
      return true;
  }
  return false;
}

// ---- Healing

void SkillUseCtrl::HPMax() {
  if (refill_.left > 0) return;
  Role().HPMPMax();
  EffectManager::Instance()->PlayEffect(_entity, "HP_Max_eff", {}, 4);
  // Begins at once, so that asking again can't refill him a second time before the cool-down is
  // over.
  refill_.Begin();
  _entity->SendEvent(FSM_EVENT_RECOVERY_MAX);
}

void SkillUseCtrl::RecoverHp(float recoverPercent) { Role().RecoverHP(recoverPercent, nullptr); }

// ---- Cool-downs

void SkillUseCtrl::StartSkill() {
  // The state tells which skill plays, so this has to be called while he is still in it. Force and
  // hammer have methods of their own.
  const std::string& state = Player()->CurrentMotionState;
  if (state == MotionState::SKILL) {
    const auto slot = StateOf<PlayerStateSkill>(*Player(), MotionState::SKILL)->SlotType;
    if (slot == Grab_slot || slot == Hurt_slot) Of(slot).Begin();
  } else if (state == MotionState::Block && !PlayerStateBlock::ProCounterattackOpen()) {
    StartSkillBlockCD();
  }
}

void SkillUseCtrl::StartSkillBlockCD() {
  // During the fighting lesson the block cools down only once the panel has B_ShowBtn set.
  auto lesson = GameUIRoots::Get<GuideFightingPanel>();
  if (!lesson || lesson->B_ShowBtn) Of(Counteraatack_slot).Begin();
}

void SkillUseCtrl::StartRoll() {
  // Called for any other movement, this does nothing; the cast below needs the roll state.
  if (Player()->CurrentMotionState != MotionState::ROLL) return;
  switch (StateOf<PlayerStateRoll>(*Player(), MotionState::ROLL)->CurRollState()) {
    case RollState::NORMAL:
    case RollState::HIT:
      dodge_.Begin();
      Role().EntryControl()->OnUseDoge();  // others' too: the host takes the life that it costs
      if (IsOwnHero()) QuestNetInfo::dodgeCount++;
      break;
    case RollState::SENIOR: seniorDodge_.Begin(); break;
    case RollState::LIMIT: break;
  }
}

void SkillUseCtrl::StartSkillForceCD() { Of(Force_slot).Begin(); }
void SkillUseCtrl::StartSkillHammerCD() { Of(Hammer_switch).Begin(); }
void SkillUseCtrl::ResetSkillHammerCD() {
  auto& role = Role();
  // Has to be asked before left is cleared: a reset counts as an extra attack only when there was
  // nothing to reset. Comparing with exactly 0 works because Run stops there.
  if (Of(Hammer_switch).left == 0) role.SetProHammerAttackCount(role.ProHammerAttackCount() + 1);
  Of(Hammer_switch).left = 0;
}

void SkillUseCtrl::Reset() {
  ClearHurtCD();
  ClearBlockCD();
  ClearGrabCD();
  ClearGOGCD();
  ClearHPMaxCD();
  ClearForceCD();
}

bool SkillUseCtrl::IsSkillUnLock(int32 sid) { return DataManager::Instance()->IsSkillOpen(sid); }

// Above one second it shows whole seconds, below that tenths, both rounded up: 2.3 becomes 3 and
// 0.42 becomes 0.5. Rounding up keeps a cool-down that still runs from showing as 0.
std::string SkillUseCtrl::GetCurCD(float seconds) {
  if (seconds > 1) return std::to_string(ToInt(std::ceil(seconds)));
  return seconds > 0 ? ToText(std::ceil(seconds * 10) / 10) : "";
}

// ---- Keys

const Map<int32, Action<>>& SkillUseCtrl::KeyActionMap() {
  // Filled at the first call. The actions are bound to this component, so nobody may call them
  // after it is gone.
  if (keyActionMap_.empty()) {
    keyActionMap_['l'] = On<&SkillUseCtrl::PlayDodge>(this);
    keyActionMap_['j'] = On<&SkillUseCtrl::PlayLightAttack>(this);
    keyActionMap_['k'] = On<&SkillUseCtrl::PlayHeavyAttack>(this);
  }
  return keyActionMap_;
}
const Map<int32, Action<>>& SkillUseCtrl::KeySkillActionMap() {
  // Filled at the first call, like the map above. Force and hammer have no key here.
  if (keySkillActionMap_.empty()) {
    keySkillActionMap_['u'] = On<&SkillUseCtrl::PlaySkillHurt>(this);
    keySkillActionMap_['i'] = On<&SkillUseCtrl::PlaySkillBlock>(this);
    keySkillActionMap_['o'] = On<&SkillUseCtrl::PlaySkillGrab>(this);
  }
  return keySkillActionMap_;
}
