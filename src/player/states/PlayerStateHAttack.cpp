/*
 * Plays a hero's heavy attacks as links of a skill chain. Entering asks the chain for a skill,
 * pays its energy and endurance and starts its animation. Events from then on may turn the attack
 * into a charge or a series of further hits, both driven by UpdateState from the steps in
 * chargeAnim and sharing the same timers and step counter. A heavy press still waiting at the end
 * of the animation enters the state again with the next skill. Exit clears steps, timers and
 * flags, so that the next attack starts afresh.
 */
#include "player/states/PlayerStateHAttack.h"

#include "app/GameAppStateManager.h"
#include "battle/DuelMarks.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideFightingManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AboutVFXGhostTrail.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;

namespace {

Handle<FightUICommonPanel> FightPanel() { return GameUIRoots::Get<FightUICommonPanel>(); }
Handle<FightUICommonPanel> PanelOf(const EntityPlayerBase& owner) {  // only the own hero has one
  return IStatePlayer::IsOwnHero(owner) ? FightPanel() : nullptr;
}

Shared<Data::SkillUpgrade> ChosenSkill(const EntityPlayerBase& owner) {
  return DataManager::Instance()->GetSkillUpgrade(owner.ThisSkillId, 1);
}

bool IsHeavyPressWaiting(const EntityPlayerBase& owner) {
  return owner.fsmMotion->presses.GetState() == PreInPutKey::PreKeyState::HAtk;
}

// A reference into the hero, so callers can set the flag through it. The cast throws for an owner
// that is no EntityPlayerMain, which this state therefore requires.
bool& IsDoubleHitting(EntityPlayerBase& owner) { return dynamic_cast<EntityPlayerMain&>(owner).AllowDoubelHit; }

bool& IsCharging(EntityPlayerBase& owner) { return dynamic_cast<EntityPlayerMain&>(owner).AllowChargeStatus; }

// The diagonals on the right count too; any other direction, or none, picks the first animation in
// PlaySkill.
bool IsJoystickRight(const EntityPlayerBase& owner) {
  using DIR = MoveControl::DIR;
  const DIR dir = owner.m_ActorCtrl->_moveCtrl->CurDir();
  return dir == DIR::RIGHT || dir == DIR::RIGHTUP || dir == DIR::RIGHTDOWN;
}

}  // namespace

// A cast to a reference: if another class were registered under HATTACK, this would throw rather
// than return null.
PlayerStateHAttack& PlayerStateHAttack::Of(const EntityPlayerBase& hero) {
  return dynamic_cast<PlayerStateHAttack&>(*hero.fsmMotion->GetState(MotionState::HATTACK));
}

int32 PlayerStateHAttack::NeedEnergy(EntityPlayerBase& owner, const Args& args) {
  auto skill = ChosenSkill(owner);
  return skill ? skill->energy_expend() : 0;
}
bool PlayerStateHAttack::NeedEndurance(EntityPlayerBase& owner, const Args& args) {
  auto skill = ChosenSkill(owner);
  return skill && skill->sp_expend() > 0;
}

// While the chain cools down there would be nothing to play, and so no end to it.
bool PlayerStateHAttack::PreEnter(EntityPlayerBase& owner, const Args& args) {
  auto panel = FightPanel();
  return !panel || IsDoubleHitting(owner) || (panel->testLockSkill && IsOwnHero(owner)) ||
         owner.roleInfo->SkillLinkLogic()->IsReady(owner.ThisStatus);
}

void PlayerStateHAttack::Enter(EntityPlayerBase& owner, const Args& args) {
  // Kept until PlaySkill, which uses it up.
  isAfterRoll_ = TakeRollCombo(owner, owner.HitPoint);
  enteredIn_ = Time::frameCount;
  AttackState::Enter(owner, args);
  owner.SetCrossFadeEnabled(false);
  ForgetPresses();
  // Until this is opened during the attack, a heavy press outside a duel isn't noted down.
  IsPursueAreaOpen = false;
  owner.BInSkillLink = true;
  if (IsOwnHero(owner)) {
    AchievementMangaer::UseOtherAtatac();
    if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) QuestNetInfo::pvPCount.HattackCount++;
  } else {
    ShowMark(owner);
  }
  BattleLogicManager::Instance()->PlayerLockTarget(&owner, 0);
}

void PlayerStateHAttack::ShowMark(const EntityPlayerBase& owner) {
  // The mark of another hero shows at most once in 1.5 s, however fast the attacks follow each
  // other: after one at 10.0 s the next can come at 11.5 s. The time outlasts Exit, so it spans
  // several entries.
  if (Time::time < nextMarkTime_) return;
  nextMarkTime_ = Time::time + 1.5f;
  DuelMarks::Show(owner, DuelMarks::kHeavyAttack);
}

void PlayerStateHAttack::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  hattackState_ = static_cast<HAttackState>(args.empty() ? 0 : args[0].Or(0));
  // During a series of hits DoubleHit plays the animations, so no new skill is triggered or paid
  // for.
  if (!IsDoubleHitting(owner)) TriggerSkill(owner);
}

void PlayerStateHAttack::TriggerSkill(EntityPlayerBase& owner) {
  auto panel = FightPanel();
  if (!panel) return;
  UnitRoleInfo& role = *owner.roleInfo;
  // A skill locked for testing in the panel replaces the chain, but only for the own hero.
  const TriggeredSkill triggered = panel->testLockSkill && IsOwnHero(owner)
                                       ? *panel->testLockSkill
                                       : role.SkillLinkLogic()->TriggerSkill(owner.ThisStatus);
  if (!triggered.isAllowed) return;
  if (IsOwnHero(owner)) {
    // UpdateState uses this later to move the panel on to the next skill.
    triggered_ = triggered;
    // Must come before ChosenSkill, which reads this id: otherwise cost, animation and toughness
    // would be those of another skill.
    owner.ThisSkillId = triggered.skill;  // not every press has come from the panel, which chooses it
  }
  auto skill = ChosenSkill(owner);
  role.EnergyLogic()->UseEnergy(static_cast<float>(skill->energy_expend()));
  PayEndurance(dynamic_cast<EntityPlayerMain&>(owner).RoleEnduranceView, static_cast<float>(skill->sp_expend()));
  PlaySkill(owner, *skill);
  role.ToughLogic()->SetSkillToughness(static_cast<float>(skill->toughness_skill()));
  if (auto trail = owner.m_ActorCtrl->AboutVFXGhostTrailCtrl) trail->GetskinnedMesh("", "1,0.5,0.5,10");
}

void PlayerStateHAttack::PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) {
  constexpr int32 kHasTwoSides = 2;
  // Light presses can't break in until the substate has become ACCESSINPUT_FIN.
  mSubState = SubStateActionEventType::SUBSTATE_ACTION_EVENT_INPUT_IGNORE;
  UseAttackSpeed(owner, skill);
  // Read and cleared in one step, so that the roll animation replaces that of one skill only.
  if (std::exchange(isAfterRoll_, false)) {
    PlayAnim(owner, "Roll_HAttack01");
  } else {
    const auto actions = ActionsOf(owner, skill);
    const bool hasSides = skill.special_type() == kHasTwoSides;
    // The flag serves as index: with two animations and the stick at RIGHTUP it is 1, with the
    // stick straight up 0. A missing or empty second animation falls back to the first.
    const bool isRight = hasSides && actions.size() > 1 && !actions[1].empty() && IsJoystickRight(owner);
    PlayAnim(owner, actions[isRight]);
    if (hasSides) dynamic_cast<EntityPlayerMain&>(owner).AllownAzimuth = false;
  }
  if (!IsOwnHero(owner)) return;
  AchievementMangaer::UseHeavyAtk();
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Heavy);
}

void PlayerStateHAttack::Exit(EntityPlayerBase& owner, const Args& args) {
  AttackState::Exit(owner, args);
  owner.BInSkillLink = false;
  // Must run before the flags and timers are cleared, as it also takes the count of hits off the
  // panel.
  if (IsDoubleHitting(owner)) EndDoubleHit(owner);
  IsCharging(owner) = false;
  Reset();
  chargeAnim.clear();
  ReleaseCoolDown(owner);
}

// Leaves chargeAnim alone, because StartCharge calls this and then reads its first step from
// there. Only Exit drops the steps.
void PlayerStateHAttack::Reset() {
  duration_ = delay_ = curDelay_ = 0;
  curSkillCount_ = 0;
  enterDoubleHit_ = false;
  loopAction_ = successAction_ = failAction_ = "";
}

void PlayerStateHAttack::UpdateState(EntityPlayerBase& owner) {
  if (IsDoubleHitting(owner)) return DoubleHit(owner);
  if (IsCharging(owner)) return Charge(owner);
  auto panel = PanelOf(owner);
  // Taking the flag away makes this happen once per triggered skill. While the hero charges or
  // hits again, the returns above put it off.
  if (panel && std::exchange(triggered_.isAllowed, false))
    panel->SwitchLinkSkill(triggered_.linkGroup, triggered_.nextSkill, triggered_.nextPos);
}

bool PlayerStateHAttack::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // If nothing follows, the event goes on to the base class like any other.
  if (event == STATE_EVENT_ANIMATION_PLAY_END && GoOn(owner)) return true;
  // The movement before it ends with the next frame. Until then it would let a light blow cut in, as who holds it does.
  if (event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS && enteredIn_ == Time::frameCount) return true;
  if (event == PRE_EVENT_HEAVY_ATTACK) {
    if (!GameAppStateManager::IsIn(GameAppState::BattlePVP)) {
      // Only the first press is kept, and only while the pursuit is open.
      if (IsPursueAreaOpen && IsPressAttack.empty()) IsPressAttack = HAtk;
    } else if (owner.IsMirror()) {  // his own game says when the next one begins
      ForgetPresses();
    }
    return true;
  }
  // If the base class returns false, none of the cases below run; the caller gets true either way.
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;
  switch (event) {
    case STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS:
      if (mSubState == SubStateActionEventType::SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN)
        owner.ChangeMotionState(MotionState::LATTACK);
      break;
    case STATE_EVENT_LONG_ATTACK_BUTTON_PRESS: StartLongAttack(owner, false); break;
    case STATE_CHARGE_START:
      if (!args.empty()) StartCharge(owner, args[0].Or(std::string()));
      break;
    case STATE_CHARGE_END: EndCharge(owner); break;
    case STATE_DOUBLEHIT_START: StartDoubleHit(owner); break;
    case STATE_DOUBLEHIT_RUNING: QueueHit(owner); break;
    case STATE_DOUBLEHIT_END: EndDoubleHit(owner); break;
    default: break;
  }
  return true;
}

bool PlayerStateHAttack::GoOn(EntityPlayerBase& owner) {
  if (!IsHeavyPressWaiting(owner)) return false;
  owner.fsmMotion->presses.PushPreKey();
  auto panel = PanelOf(owner);
  // The order counts: the panel must have moved on to the next skill before the state is entered
  // again. Without a panel, as for any hero but the own one, this gives false.
  return panel && panel->ChangeNextLinkSkill() && owner.ForceChangeMotionState(MotionState::HATTACK);
}

// ---- Charging

void PlayerStateHAttack::StartCharge(EntityPlayerBase& owner, const std::string& param) {
  const auto parts = Split(param, ',');
  // Has to come first, since it wipes the very fields that are filled next. With "0.5,fail" the
  // first step begins after 0.5 s, and "fail" is played if the charge ends before that.
  Reset();
  delay_ = Ex::ParseFloat(parts[0]);
  if (parts.size() > 1) failAction_ = parts[1];
  LoadChargeStep();
  IsCharging(owner) = true;
}

bool PlayerStateHAttack::LoadChargeStep() {
  const auto step = static_cast<size_t>(curSkillCount_);
  if (step >= chargeAnim.size()) return false;
  const auto parts = Split(chargeAnim[step], ',');
  // A step with fewer than three parts ends the charge like the end of the list. The fields keep
  // the values of the step before, so EndCharge still finds its success animation.
  if (parts.size() < 3) return false;
  duration_ = Ex::ParseFloat(parts[0]);
  loopAction_ = parts[1];
  successAction_ = parts[2];
  return true;
}

void PlayerStateHAttack::Charge(EntityPlayerBase& owner) {
  curDelay_ += Time::deltaTime;
  if (curDelay_ < delay_) return;
  if (!LoadChargeStep()) return owner.SendEvent(STATE_CHARGE_END);
  PlayAnim(owner, loopAction_);
  delay_ = duration_;
  curDelay_ = 0;
  curSkillCount_++;
}

void PlayerStateHAttack::EndCharge(EntityPlayerBase& owner) {
  IsCharging(owner) = false;
  const std::string& end = curSkillCount_ > 0 ? successAction_ : failAction_;
  if (!end.empty()) PlayAnim(owner, end);
}

// ---- Hitting again. Each hit opens the window of the next one.

void PlayerStateHAttack::StartDoubleHit(EntityPlayerBase& owner) {
  if (chargeAnim.empty()) return;
  IsDoubleHitting(owner) = true;
  // The seconds of the first step are the window for the first further hit; its animation waits
  // until that hit is due.
  delay_ = Ex::ParseFloat(Split(chargeAnim[0], ',')[0]);
  dynamic_cast<EntityPlayerMain&>(owner).DoubelHitCD = delay_;
  if (auto panel = PanelOf(owner)) panel->SetSkillCombo(static_cast<int32>(chargeAnim.size()));
}

void PlayerStateHAttack::QueueHit(EntityPlayerBase& owner) {
  // One hit per window: a second press, one after the window has closed or one after the last
  // step, where delay_ is 0, does nothing.
  if (enterDoubleHit_ || delay_ <= 0 || curDelay_ > delay_) return;
  owner.fsmMotion->presses.PushPreKey();
  enterDoubleHit_ = true;
}

void PlayerStateHAttack::DoubleHit(EntityPlayerBase& owner) {
  // Sent as an event rather than called directly; UpdateStateEvent passes it to QueueHit.
  if (IsHeavyPressWaiting(owner)) owner.SendEvent(STATE_DOUBLEHIT_RUNING);
  auto panel = PanelOf(owner);
  // The share of the window that is over, 0.4 after 0.2 s of 0.5 s. It shows as full once a hit is
  // queued or no window is left, which also avoids dividing by zero.
  if (panel) panel->SetSikllComboCD(enterDoubleHit_ || delay_ <= 0 ? 1 : curDelay_ / delay_);
  // A queued hit waits for the end of its window. With "0.5,a" and "0.4,b", a press at 0.2 s plays
  // "a" just after 0.5 s, opens a window of 0.4 s and leaves 1 on the panel. After "b" no window
  // opens.
  if (enterDoubleHit_ && curDelay_ > delay_) {
    const auto hit = static_cast<size_t>(curSkillCount_++);
    if (hit >= chargeAnim.size()) return owner.SendEvent(STATE_DOUBLEHIT_END);
    delay_ = hit + 1 < chargeAnim.size() ? Ex::ParseFloat(Split(chargeAnim[hit + 1], ',')[0]) : 0;
    curDelay_ = 0;
    enterDoubleHit_ = false;
    PlayAnim(owner, Split(chargeAnim[hit], ',').at(1));
    if (panel) panel->SetSkillCombo(static_cast<int32>(chargeAnim.size() - hit - 1));
  }
  curDelay_ += Time::deltaTime;
}

void PlayerStateHAttack::EndDoubleHit(EntityPlayerBase& owner) {
  if (auto panel = PanelOf(owner)) panel->SetSkillCombo(0);
  // With the flag gone, UpdateState returns to its normal path and Process may trigger skills
  // again.
  IsDoubleHitting(owner) = false;
  duration_ = delay_ = curDelay_ = 0;
  curSkillCount_ = 0;
  ReleaseCoolDown(owner);
}

void PlayerStateHAttack::ReleaseCoolDown(EntityPlayerBase& owner) {
  auto panel = PanelOf(owner);
  if (!panel) return;
  // Lifts the special cooldown from the group that the panel shows now. A group without an entry
  // is passed over.
  if (auto* link = owner.roleInfo->SkillLinkLogic()->SLData.Find(panel->ThisGroupId)) link->BeInSpcCD = false;
}
