/*
 * Plays the hero's dodge, takes endurance for it and decides when a further press rolls again.
 * Enter reads costs and animations of the job into rolls_; Process picks the animation by camera
 * and joystick and starts the roll. While it runs, events open and close window_, which tells
 * UpdateStateEvent whether a normal press is kept in normalRollPressed_ or acted on at once.
 * UpdateState lets a kept press go as soon as the window allows. Special rolls go through PlayRoll
 * and restart the animation without leaving the state.
 */
#include "player/states/PlayerStateRoll.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_rollstate.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/input/Input.h"
#include "features/guide/GuideFightingManager.h"
#include "features/quests/QuestNetInfo.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"

using enum StateEventType;

// The first argument serves as an index into rolls_. Without one it counts as 0, the normal roll;
// an index past the end, or a negative one, which the cast makes huge, costs nothing. Costs come
// from the last LoadRolls and are 0 before it.
int32 PlayerStateRoll::NeedEnergy(EntityPlayerBase& owner, const Args& args) {
  const auto kind = args.empty() ? 0 : static_cast<size_t>(args[0].Or(0));
  return kind < rolls_.size() ? ToInt(rolls_[kind].energy) : 0;
}

void PlayerStateRoll::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  // Window and press may be left over from the roll before, which a further roll can cut off.
  window_ = Window::Closed;
  normalRollPressed_ = false;
  rollState_ = args.empty() ? RollState::NORMAL : args[0].Or(RollState::NORMAL);
  if (rollState_ == RollState::HIT) rollState_ = RollState::NORMAL;
  LoadRolls(owner);
  if (!IsOwnHero(owner)) return;
  GuideFightingManager::Instance()->CheckGuideFightingStage(GuideFightEnum::Stage_Dodge);
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) QuestNetInfo::pvPCount.dodgeCount++;
}

// The first row of a job ends with one digit, the others with two.
void PlayerStateRoll::LoadRolls(EntityPlayerBase& owner) {
  auto data = DataManager::Instance();
  const int32 job = data->GetJobChangeByIDJOB(owner.roleInfo->property_id, owner.roleInfo->JobSign)->other_job_id();
  for (int32 i = 0; i < 5; i++) {
    // For job 12 the rows are 121, 1202, 1203, 1204 and 1205, in the order of Kind.
    auto skill = data->GetSkillUpgradeOrigin(i == 0 ? job * 10 + 1 : job * 100 + i + 1);
    // A kind without a row keeps what it had: its default name, or the values of an earlier load.
    if (!skill) continue;
    owner.m_ActorCtrl->m_AnimCtrl->SetUseEntrySpeedControl(skill->use_attack_speed());
    rolls_[static_cast<size_t>(i)] = {skill->actions(), static_cast<float>(skill->sp_expend()),
                                      static_cast<float>(skill->energy_expend())};
  }
}

// Besides choosing the animation it may turn the hero and set rollState_ back to NORMAL, so it
// should run once for each roll.
std::string PlayerStateRoll::Direction(EntityPlayerBase& owner) {
  using DIR = MoveControl::DIR;
  auto row = DataManager::Instance()->GetRoleRollState(
      owner.roleInfo->property_id, owner.roleInfo->ThisEnduranceSys()->CurStatus(), owner.roleInfo->JobSign);
  if (!row) return rolls_[Normal].actions;
  auto& move = *owner.m_ActorCtrl->_moveCtrl;
  const bool isMoving = move.moveType != MoveControl::MoveType::Stop;
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  if (hero && hero->UseLockCamera) {
    if (!isMoving) return row->rollanimname();
    if (!owner.IsMirror()) move.SetRoleDirection();  // all of them lead ahead
    switch (move.CurDir()) {
      case DIR::NONE: return row->rollanimname();
      case DIR::LEFT: return row->lrollanimname();
      case DIR::UP: return row->urollanimname();
      case DIR::RIGHT: return row->rrollanimname();
      case DIR::DOWN: return row->drollanimname();
      case DIR::LEFTUP: return row->lurollanimname();
      case DIR::LEFTDOWN: return row->ldrollanimname();
      case DIR::RIGHTUP: return row->rurollanimname();
      case DIR::RIGHTDOWN: return row->rdrollanimname();
    }
  }
  const bool isKeyHeld = Input::GetKey('w') || Input::GetKey('a') || Input::GetKey('s') || Input::GetKey('d');
  // Without the locked camera there is just one directed roll: he is turned first and then rolls
  // ahead. A click alone isn't enough; he must also move, hold a key or be a mirror, else the
  // plain roll below is played.
  if (move.IsClicked() && (isMoving || owner.IsMirror() || isKeyHeld)) {
    if (!owner.IsMirror()) move.SetRoleDirection();  // others look where their own camera does
    return row->urollanimname();
  }
  rollState_ = RollState::NORMAL;
  return row->rollanimname();
}

void PlayerStateRoll::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, Direction(owner));
  if (auto skills = owner.m_ActorCtrl->skillUseCtrl) skills->StartRoll();
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  if (!hero || !hero->RoleEnduranceView) return;
  const EntryAdd less = owner.roleInfo->EntryControl() ? owner.roleInfo->EntryControl()->DodgeSpLess : EntryAdd();
  // With an endurance of 20, a percentAdd of 0.1 and a fixAdd of 3 this makes 20 * 0.9 - 3 = 15.
  // Where the reductions exceed the price, the limit of 0 below keeps a roll from giving endurance
  // back.
  const float cost = rolls_[Normal].endurance * (1 - less.percentAdd) - static_cast<float>(less.fixAdd);
  hero->RoleEnduranceView->TriggerUseEnduranceProactive(std::max(0.0f, cost));
}

void PlayerStateRoll::PlayRoll(EntityPlayerBase& owner, Kind kind) {
  auto names = Split(rolls_[kind].actions, ',');
  // Kept in range on both sides: with the names "a,b" status 2 takes b, and a negative status
  // takes a.
  const auto status = static_cast<size_t>(std::max(0, owner.roleInfo->ThisEnduranceSys()->CurStatus()));
  PlayAnim(owner, names[std::min(status, names.size() - 1)]);
  owner.m_ActorCtrl->skillUseCtrl->StartRoll();
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  if (hero && hero->RoleEnduranceView) hero->RoleEnduranceView->TriggerUseEnduranceProactive(rolls_[kind].endurance);
}

void PlayerStateRoll::Exit(EntityPlayerBase& owner, const Args& args) {
  // LoadRolls sets this from the skill rows; it must not reach into the next state.
  owner.m_ActorCtrl->m_AnimCtrl->SetUseEntrySpeedControl(false);
}

void PlayerStateRoll::UpdateState(EntityPlayerBase& owner) {
  // The window is tested first: while it is Wait, the exchange doesn't run and the press stays
  // kept. Clearing it before Force makes one press give one roll.
  if (window_ == Window::Immediate && std::exchange(normalRollPressed_, false)) Force(owner, MotionState::ROLL);
}

bool PlayerStateRoll::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  const bool isDodge =
      event == FSM_EVENT_NORMAL_DODGE || event == FSM_EVENT_HIT_DODGE || event == FSM_EVENT_LIMIT_DODGE;
  // Dodges of an exhausted hero end here, before the base class sees them. FSM_EVENT_SENIOR_DODGE
  // isn't held back by this.
  if (isDodge && owner.roleInfo->EnduranceLogic()->CurEndurance() <= 0) return true;
  // The next roll goes before a blow: whoever holds the attack button would never get it. The blow follows that one.
  const bool isLight = event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS;
  if (normalRollPressed_ && (isLight || event == STATE_PURSUE_ATTACK_ACTION_START)) {
    // An input noted earlier isn't overwritten.
    if (isLight && IsPressAttack.empty()) IsPressAttack = LAtk;
    return true;
  }
  // What the base class answers with false goes no further here, yet the caller still gets true.
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;

  // With cutlasses a roll can begin anew at any time. Where the next one follows by itself, a press counts once.
  if (isDodge && owner.IsTwoBladeWeapon() && (window_ == Window::Closed || event != FSM_EVENT_NORMAL_DODGE)) {
    // A normal press during Wait or Immediate doesn't come here but is left to the switch below; a
    // hit or limit dodge restarts the roll whatever the window.
    rollState_ = RollState::NORMAL;
    PlayRoll(owner, TwoBlade);
  }
  switch (event) {
    case STATE_EVENT_LONG_ATTACK_BUTTON_PRESS: StartLongAttack(owner, false); break;
    case FSM_EVENT_NORMAL_DODGE:
      // With Immediate the roll starts on this very event; with Wait the press is kept until
      // UpdateState finds the window at Immediate.
      if (window_ == Window::Immediate) Force(owner, MotionState::ROLL);
      if (window_ == Window::Wait) normalRollPressed_ = true;
      break;
    case FSM_EVENT_SENIOR_DODGE:
      rollState_ = RollState::SENIOR;
      PlayRoll(owner, Senior);
      break;
    case STATE_EVENT_NORMAL_ROLL_INPUT_WAIT: window_ = Window::Wait; break;
    case STATE_EVENT_NORMAL_ROLL_INPUT_IMME: window_ = Window::Immediate; break;
    case STATE_EVENT_NORMAL_ROLL_INPUT_FINISH: window_ = Window::Closed; break;
    default: break;
  }
  return true;
}
