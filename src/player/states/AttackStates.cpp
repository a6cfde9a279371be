/*
 * Runs the hero's light and long attacks as states that leave the combo to the comboController.
 * Process asks it for an attack by trigger, and PlaySkill plays the animation of a skill. During a
 * light attack bAttackBtnPressed keeps a press until mSubState opens a window or the animation
 * ends; a long attack instead lets one more press lead to its second action. Exit undoes the
 * attack speed that PlaySkill may have switched on, so it doesn't reach the next state.
 */
#include "player/states/AttackStates.h"

#include "app/GameAppStateManager.h"
#include "battle/DuelMarks.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/guide/GuideFightingManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"

using enum StateEventType;

namespace {

// The cost checks and Process share this, so that the price asked is that of the attack made. No
// argument or 0 gives LongAttack, 1 gives HLongAttack.
ComboTriggerType LongTrigger(const Args& args) {
  return !args.empty() && args[0].Or(0) != 0 ? ComboTriggerType::HLongAttack : ComboTriggerType::LongAttack;
}

}  // namespace

// ---- What all attacks share

void AttackState::Exit(EntityPlayerBase& owner, const Args& args) {
  owner.m_ActorCtrl->m_AnimCtrl->SetUseEntrySpeedControl(false);
  if (auto move = owner.m_ActorCtrl->additiveMove) move->EndTowardsMove();  // a step up to the foe
}

void AttackState::UseAttackSpeed(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) {
  owner.m_ActorCtrl->m_AnimCtrl->SetUseEntrySpeedControl(skill.use_attack_speed());
}

bool AttackState::TakeRollCombo(EntityPlayerBase& owner, const std::string& bone) {
  if (!owner.roleInfo->RollCombo || !owner.IsTwoBladeWeapon()) return false;
  // Used up even if there is no target; with a weapon other than two blades it stays set.
  owner.roleInfo->RollCombo = false;
  auto target = owner.LockTarget();
  // Still true: without a target he just doesn't turn, but the light attack plays its roll form.
  if (!target || !target->m_EntityGo) return true;
  auto point = target->m_EntityGo->FindBelow(bone);
  if (!point) point = target->m_EntityGo->FindBelow(EntityBase::BIP_POINT);
  if (point) owner.SetLookAt(point->Position());
  return true;
}

std::vector<std::string> AttackState::ActionsOf(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) {
  return Split(owner.roleInfo->ActionsOf(skill), ',');
}

// ---- Light

int32 PlayerStateLAttack::NeedEnergy(EntityPlayerBase& owner, const Args& args) {
  return owner.fsmMotion->comboController.GetEnergyNeeded(owner, ComboTriggerType::LAttack);
}
bool PlayerStateLAttack::NeedEndurance(EntityPlayerBase& owner, const Args& args) {
  return owner.fsmMotion->comboController.NeedEndurance(owner, ComboTriggerType::LAttack);
}

void PlayerStateLAttack::Enter(EntityPlayerBase& owner, const Args& args) {
  isAfterRoll_ = TakeRollCombo(owner, EntityBase::BIP_POINT);
  AttackState::Enter(owner, args);
  owner.SetCrossFadeEnabled(false);
  ForgetPresses();
  IsPursueAreaOpen = false;
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP) && IsOwnHero(owner)) QuestNetInfo::pvPCount.LattackCount++;
}

void PlayerStateLAttack::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  lAttackState_ = static_cast<LAttackState>(args.empty() ? 0 : args[0].Or(0));
  owner.fsmMotion->comboController.DoComboAttack(owner, ComboTriggerType::LAttack);
}

void PlayerStateLAttack::PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) {
  // A press during this phase isn't lost: UpdateState leaves bAttackBtnPressed alone until a
  // window opens.
  mSubState = SubStateActionEventType::SUBSTATE_ACTION_EVENT_INPUT_IGNORE;
  UseAttackSpeed(owner, skill);
  // The exchange clears the flag, so only the first blow after the roll has this animation, and
  // the next ones in the same state play their own.
  PlayAnim(owner, std::exchange(isAfterRoll_, false) ? "Roll_LAttack01" : owner.roleInfo->ActionsOf(skill));
  if (!IsOwnHero(owner)) return;
  AchievementMangaer::UseLightAtack();
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Combo1Step1);
}

void PlayerStateLAttack::UpdateState(EntityPlayerBase& owner) {
  using enum SubStateActionEventType;
  if (!bAttackBtnPressed) return;
  // In this window the combo goes on inside the state. If no attack comes of it the press is gone,
  // but the window stays open for another.
  if (mSubState == SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME) {
    bAttackBtnPressed = false;
    if (owner.fsmMotion->comboController.DoComboAttack(owner, ComboTriggerType::LAttack))
      mSubState = SUBSTATE_ACTION_EVENT_INPUT_IGNORE;
  } else if (mSubState == SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN) {
    bAttackBtnPressed = false;
    StartLightAttack(owner);
  }
}

// The order of the first tests matters: the press is taken only at the end of the animation, and
// if no attack starts, the event goes on to the base class.
bool PlayerStateLAttack::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Pressed so late that this one was over before the next could follow it.
  if (event == STATE_EVENT_ANIMATION_PLAY_END && std::exchange(bAttackBtnPressed, false) && StartLightAttack(owner))
    return true;
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;
  if (event == STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS) owner.ChangeMotionState(MotionState::HATTACK);
  if (event == STATE_EVENT_LONG_ATTACK_BUTTON_PRESS) StartLongAttack(owner, false);
  if (event == STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS) {  // once this blow is over, and before the next one
    bAttackBtnPressed = false;
    // Relies on the order of the enum values. The light press was dropped first, so that it can't
    // start a blow later on.
    if (mSubState >= SubStateActionEventType::SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME)
      owner.ChangeMotionState(MotionState::SwitchWeapon, args);
  }
  return true;
}

// ---- Long

int32 PlayerStateLongAttack::NeedEnergy(EntityPlayerBase& owner, const Args& args) {
  return owner.fsmMotion->comboController.GetEnergyNeeded(owner, LongTrigger(args));
}
bool PlayerStateLongAttack::NeedEndurance(EntityPlayerBase& owner, const Args& args) {
  return owner.fsmMotion->comboController.NeedEndurance(owner, LongTrigger(args));
}

void PlayerStateLongAttack::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  AttackState::Enter(owner, args);
  isFirstAction_ = true;
  // Other players' heroes only show the mark; the quest counts below are for one's own.
  if (!IsOwnHero(owner)) return DuelMarks::Show(owner, DuelMarks::kLongAttack);
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active)
    QuestNetInfo::TTOBQuestTypeInfo[TTOBQuestType::longAttack]++;
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) QuestNetInfo::pvPCount.LongattackCount++;
}

void PlayerStateLongAttack::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  owner.fsmMotion->comboController.DoComboAttack(owner, LongTrigger(args));
}

void PlayerStateLongAttack::PlaySkill(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) {
  UseAttackSpeed(owner, skill);
  const auto actions = ActionsOf(owner, skill);
  secondAction_ = actions.size() > 1 ? actions[1] : "";
  PlayAnim(owner, actions[0]);
}

bool PlayerStateLongAttack::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  const bool isHeavy = event == STATE_EVENT_HEAVY_LONG_ATTACK_BUTTON_PRESS;
  if (isFirstAction_ && (isHeavy || event == STATE_EVENT_LONG_ATTACK_BUTTON_PRESS)) {
    // One further press is answered for each time the state is entered; later ones go to the base
    // class.
    isFirstAction_ = false;
    // A heavy press starts the second action even if it is running; a normal one leaves it
    // running.
    if (isHeavy || owner.m_ActorCtrl->m_AnimCtrl->NowAnimName() != secondAction_) PlayAnim(owner, secondAction_);
    return true;
  }
  // A dodge breaks the attack off only if the base class lets the event through.
  if (IStatePlayer::UpdateStateEvent(owner, event, args) && event == FSM_EVENT_NORMAL_DODGE)
    Force(owner, MotionState::ROLL);
  return true;
}
