/*
 * Runs the hero's other form: the change into it and back, then rest, attacks, skills, death and
 * helplessness within it. PlayerStateBS leads through the change: the end of an animation calls
 * the BSController or moves on to the next state, while FSM_BS_START and FSM_BS_FINISH bring the
 * second half. Rest, attacks and skills pass events through BS_UpdateStateEvent before they act on
 * them. PlayerStateBSRest and PlayerStateBSHelpless each serve two states and tell them apart by
 * name.
 */
#include "player/states/RageStates.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Scenes.h"
#include "player/BSController.h"
#include "player/MotionState.h"

using enum StateEventType;

namespace {

bool IsMonsterTest() { return Scenes::Active().name == "MonsterTest"; }  // its models have other animations

void MoveHero(EntityPlayerBase& owner, void (*move)(EntityPlayerBase&)) {
  if (dynamic_cast<EntityPlayerMain*>(&owner)) move(owner);
}

bool PressSkill(EntityPlayerBase& owner, StateEventType event) {
  // The events of the three slots have to follow one another: the second slot gives 1, which
  // PlayerStateBSSkill gets as its argument.
  const int32 skill = static_cast<int32>(event) - static_cast<int32>(STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS);
  if (skill < 0 || skill > 2) return false;
  owner.ChangeMotionState(MotionState::BS_SKILL, {skill});
  return true;
}

}  // namespace

// ---- There and back

void PlayerStateBS::Process(EntityPlayerBase& owner, const Args& args) {
  MoveHero(owner, MoveByAnimation);
  // Without an argument the step and its animation stay as they are.
  if (args.empty()) return;
  state_ = args[0].Or(BSState::RoleToRage);
  switch (state_) {
    case BSState::RoleToRage:
      if (owner.BSController) owner.BSController->BeginBS();
      return PlayAnim(owner, "appear_role");
    case BSState::RageAppear: return PlayAnim(owner, IsMonsterTest() ? "attack01" : "appear_rage");
    case BSState::RoleAppear: return PlayAnim(owner, "disappear_role");
    case BSState::RageToRole:
      owner.BSController->isEnding = true;
      if (owner.BSController->IsInBS()) return PlayAnim(owner, IsMonsterTest() ? "attack01" : "disappear_rage");
      // The models have not been changed yet: nothing comes of it.
      PlayAnim(owner, "disappear_role");
      // Set so that the end of this animation leads to Rest and not to EndBS.
      state_ = BSState::RoleAppear;
      owner.BSController->ResetBSBool();
  }
}

// Events from the BS family choose the step, and the end of its animation carries it out:
// RoleToRage calls StartBS, RageToRole calls EndBS, RoleAppear comes to rest. After RageAppear he
// goes to BS_DEAD if he died during the change.
bool PlayerStateBS::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_BS_START) {
    if (owner.BSController) owner.BSController->NetStartBS();
    Process(owner, {BSState::RageAppear});
  }
  if (event == FSM_BS_FINISH) {
    if (owner.BSController) owner.BSController->NetEndBS();
    Process(owner, {BSState::RoleAppear});
  }
  if (event == FSM_BS) Process(owner, args);
  // Without a BSController the end of an animation changes nothing here.
  if (event != STATE_EVENT_ANIMATION_PLAY_END || !owner.BSController) return true;
  if (owner.IsMirror() && owner.roleInfo->IsDie && state_ != BSState::RageAppear)
    state_ = BSState::RoleAppear;  // the dead tell others nothing: their copies fall without the rest
  switch (state_) {
    case BSState::RoleToRage: owner.BSController->StartBS(); break;
    case BSState::RageToRole: owner.BSController->EndBS(); break;
    case BSState::RoleAppear: Rest(owner); break;
    case BSState::RageAppear:
      owner.ChangeMotionState(owner.roleInfo->IsDie ? MotionState::BS_DEAD : MotionState::BS_IDLE);
      break;
  }
  return true;
}

// ---- At rest

void PlayerStateBSRest::Enter(EntityPlayerBase& owner, const Args& args) {
  // This runs on each return from BS_WALK too, so NetStartBS gets called repeatedly within one
  // change.
  if (name == MotionState::BS_IDLE && owner.BSController) owner.BSController->NetStartBS();
  IStatePlayer::Enter(owner, args);
}

void PlayerStateBSRest::Process(EntityPlayerBase& owner, const Args& args) {
  const bool isIdle = name == MotionState::BS_IDLE;
  if (!isIdle) MoveHero(owner, MoveByAnimation);
  PlayAnim(owner, isIdle ? "standby" : "walk");
}

bool PlayerStateBSRest::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // A false from BS_UpdateStateEvent or a skill just begun ends the handling, so that no second
  // change of state follows from the same event.
  if (!BS_UpdateStateEvent(owner, event, args) || PressSkill(owner, event)) return true;
  const bool isIdle = name == MotionState::BS_IDLE;
  if (event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS) owner.ChangeMotionState(MotionState::BS_ATTACK);
  if (event == FSM_EVENT_JOYSTICKMOVE && isIdle) owner.ChangeMotionState(MotionState::BS_WALK);
  if (event == FSM_EVENT_JOYSTICKEND && !isIdle) owner.ChangeMotionState(MotionState::BS_IDLE);
  return true;
}

// ---- Attacks

void PlayerStateBSAttack::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  // Comes after the base class's Enter. A press and an open input time left from before would
  // otherwise start another step at once.
  mSubState = SubStateActionEventType::SUBSTATE_ACTION_EVENT_INPUT_IGNORE;
  bAttackBtnPressed = false;
}

void PlayerStateBSAttack::Process(EntityPlayerBase& owner, const Args& args) {
  MoveHero(owner, MoveByAnimation);
  // Only a mirror takes its step from the argument; other heroes begin the chain at 0.
  step_ = !args.empty() && owner.IsMirror() ? args[0].Or(0) : 0;
  PlayStep(owner);
}

void PlayerStateBSAttack::PlayStep(EntityPlayerBase& owner) {
  static constexpr const char* kActions[] = {"attack01", "attack02", "attack03"};
  // The clamp keeps an argument outside 0 to 2 within the array: 5 plays attack03.
  PlayAnim(owner, kActions[IsMonsterTest() ? 0 : std::clamp(step_, 0, 2)]);
}

void PlayerStateBSAttack::UpdateState(EntityPlayerBase& owner) {
  using enum SubStateActionEventType;
  if (!bAttackBtnPressed) return;
  if (mSubState != SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN && mSubState != SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME) return;
  bAttackBtnPressed = false;
  // Reading mSubState also closes it, so one press makes one step. On FIN the chain starts anew at
  // 0. On IMME step 1 becomes 2, while after step 2 the press is spent without effect.
  const bool isNew =
      std::exchange(mSubState, SUBSTATE_ACTION_EVENT_INPUT_IGNORE) == SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN;
  if (!isNew && step_ == 2) return;
  step_ = isNew ? 0 : step_ + 1;
  PlayStep(owner);
}

bool PlayerStateBSAttack::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (!BS_UpdateStateEvent(owner, event, args)) return false;
  PressSkill(owner, event);
  return true;
}

void PlayerStateBSSkill::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
  // An argument is required; PressSkill passes 0 to 2.
  skillState_ = args.at(0).Or(BSSkillState::SKILL01);
}

void PlayerStateBSSkill::Process(EntityPlayerBase& owner, const Args& args) {
  // skillState_ counts from 0: the value 1 plays skill02, or attack03 in the test scene.
  const int32 skill = static_cast<int32>(skillState_) + 1;
  MoveHero(owner, MoveByAnimation);
  PlayAnim(owner, IsMonsterTest() ? "attack0" + std::to_string(skill + 1) : "skill0" + std::to_string(skill));
}

bool PlayerStateBSSkill::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  return BS_UpdateStateEvent(owner, event, args);
}

// ---- Helpless

void PlayerStateBSDead::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  joystick_ = IsOwnHero(owner);
  if (IsOwnHero(owner)) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Player_Dead, 0);
}

void PlayerStateBSDead::Process(EntityPlayerBase& owner, const Args& args) {
  MoveHero(owner, MoveByAnimation);
  PlayAnim(owner, "die");
}

void PlayerStateBSDead::Exit(EntityPlayerBase&, const Args&) { joystick_ = false; }

// While he is dead only FSM_EVENT_REBORN has an effect. The message goes out before the change to
// RE_BORN, and it carries the owner so that receivers know whose form is meant.
bool PlayerStateBSDead::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event != FSM_EVENT_REBORN) return true;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBSImmediately, 0, Handle<EntityPlayerBase>(&owner));
  owner.ChangeMotionState(MotionState::RE_BORN);
  return true;
}

void PlayerStateBSHelpless::Process(EntityPlayerBase& owner, const Args& args) {
  MoveHero(owner, MoveByAnimation);
  PlayAnim(owner, "cantmove");
}

bool PlayerStateBSHelpless::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Each kind is ended by its own event: FSM_EVENT_FROZEN_FINISH doesn't free a hero who has
  // fainted.
  const bool isFaint = name == MotionState::BS_FAINT;
  if (event == FSM_EVENT_DIE) owner.ChangeMotionState(MotionState::DEAD);
  if (event == (isFaint ? FSM_EVENT_FAINT_FINISH : FSM_EVENT_FROZEN_FINISH))
    owner.ChangeMotionState(MotionState::BS_IDLE);
  if (event == FSM_BS && owner.BSController) owner.BSController->EndBS();  // without a movement
  // Losing the form doesn't free him: he goes on in the ordinary state of the same kind.
  if (event == FSM_BS_FINISH) owner.ChangeMotionState(isFaint ? MotionState::FAINT : MotionState::FROZEN);
  return true;
}
