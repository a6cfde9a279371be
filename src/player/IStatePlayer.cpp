/*
 * Holds what the hero's states have in common: which event leads to which state, and which presses
 * count at which moment of an action. UpdateStateEvent serves the plain states and
 * BS_UpdateStateEvent those of the changed form; both try their table of changes first, then the
 * windows that the role has open, and last HandleInput. A press that comes while a pursue window
 * is open is remembered in IsPressAttack, and Pursue turns it into the next attack when the
 * animation says so. Enter is what writes CurrentMotionState, so a state that overrides it has to
 * call this one.
 */
#include "player/IStatePlayer.h"

#include <algorithm>

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/physics/CharacterController.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/FSMMotion.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;

namespace {

// Where an event leads.
struct Change {
  StateEventType event;
  const char* state;
  bool withArgs = false;  // those of the event
  bool isForced = false;  // into the present state too
};

// Gives the first match or null. The pointer outlives the list that is passed by value, because a
// list doesn't own its elements: they belong to the constants below.
const Change* Find(std::initializer_list<Change> changes, StateEventType event) {
  auto found = std::find_if(changes.begin(), changes.end(), [=](auto& change) { return change.event == event; });
  return found == changes.end() ? nullptr : found;
}

constexpr bool kWithArgs = true, kForced = true;

// An unforced change into the present state does nothing, so a second faint doesn't start it anew.
// A second hit does: HIT is forced.
const std::initializer_list<Change> kChanges = {
    {STATE_EVENT_ANIMATION_PLAY_END, MotionState::IDLE},
    {FSM_EVENT_DIE, MotionState::DEAD, kWithArgs},
    {FSM_EVENT_GRAB, MotionState::GRAB, kWithArgs},
    {FSM_EVENT_BEGRAB, MotionState::GRAB, kWithArgs},
    {FSM_EVENT_BEBLOCK_ATTACK, MotionState::HIT, kWithArgs},
    {FSM_EVENT_BLOCK_SUCCESS, MotionState::Block, kWithArgs, kForced},
    {FSM_EVENT_RIDING_UP, MotionState::RIDING, kWithArgs},
    {FSM_EVENT_JUMPING_START, MotionState::JUMP, kWithArgs},
    {FSM_EVENT_FAINT, MotionState::FAINT},
    {FSM_EVENT_FROZEN, MotionState::FROZEN},
    {FSM_EVENT_SCENE_INTERACTION, MotionState::SCENE_INTERACTION, kWithArgs, kForced},
    {FSM_BS_START, MotionState::BS_IDLE},
    {FSM_BS, MotionState::BS, kWithArgs, kForced},
    {FSM_EVENT_START_GHOST_GOD_SKILL, MotionState::GHOST_GOD_SKILL, kWithArgs},
    {FSM_EVENT_BREAKUP, MotionState::BREAKUP, kWithArgs},
    {FSM_EVENT_EXHAUSTION, MotionState::STAGGER, kWithArgs},
    {FSM_EVENT_VARIANT_1, MotionState::VARIANT_1, kWithArgs},
    {FSM_EVENT_VARIANT_2, MotionState::VARIANT_2, kWithArgs},
    {FSM_EVENT_CHARGE_FAIL, MotionState::CHARGE_FAIL, kWithArgs},
    {FSM_EVENT_VARIANT_3, MotionState::VARIANT_3, kWithArgs},
    {FSM_EVENT_VARIANT_4, MotionState::VARIANT_4, kWithArgs},
    {FSM_EVENT_SLEEP, MotionState::SLEEP},
    {FSM_EVENT_YOKE_SKILL, MotionState::YOKE_SKILL},
    {FSM_EVENT_CAMP_SELECTING, MotionState::CAMP_SELECTING, kWithArgs},
    {FSM_EVENT_HIT, MotionState::HIT, kWithArgs, kForced},
    {FSM_EVENT_KILLED, MotionState::KILLED, kWithArgs},
    {FSM_EVENT_QTE_START, MotionState::QTE, kWithArgs},
};

// What isn't listed here has no effect on the state by this way. A hit, for one, falls through to
// HandleInput, which ignores it.
const std::initializer_list<Change> kRageChanges = {
    {STATE_EVENT_ANIMATION_PLAY_END, MotionState::BS_IDLE},
    {FSM_EVENT_DIE, MotionState::BS_DEAD, kWithArgs},
    {FSM_EVENT_FAINT, MotionState::BS_FAINT},
    {FSM_EVENT_FROZEN, MotionState::BS_FROZEN},
    {FSM_BS_FINISH, MotionState::IDLE, kWithArgs},
    {FSM_BS, MotionState::BS, kWithArgs},
};

// Presses that count while the skill window is open, and the slot that they are for.
struct SkillPress {
  StateEventType event;
  const char* state;
  UnitSkillSlotType slot;
};
// The slot is handed to the state as its only argument and tells it which skill to play, as SKILL
// stands for more than one of them.
constexpr SkillPress kSkillPresses[] = {
    {STATE_EVENT_NORMAL_SKILL_SLOT4_BUTTON_PRESS, MotionState::Force, UnitSkillSlotType::Force_slot},
    {STATE_EVENT_NORMAL_SKILL_SLOT5_BUTTON_PRESS, MotionState::Force, UnitSkillSlotType::Hammer_switch},
    {STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS, MotionState::SKILL, UnitSkillSlotType::Grab_slot},
    {STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS, MotionState::Block, UnitSkillSlotType::Counteraatack_slot},
    {STATE_EVENT_NORMAL_BS_SKILL_SLOT3_BUTTON_PRESS, MotionState::SKILL, UnitSkillSlotType::Hurt_slot},
};

constexpr int32 kClimbStart = 0;

}  // namespace

void IStatePlayer::Enter(EntityPlayerBase& owner, const Args& args) {
  // Cleared only on coming from another state. One that is forced into itself keeps its press, so
  // whoever uses the press up has to clear it himself, as Pursue does.
  if (owner.CurrentMotionState != name) IsPressAttack.clear();  // of the last time
  owner.CurrentMotionState = name;
  // Only who walks or rolls gets out between foes: blows would carry him into the one whom he strikes.
  if (auto body = owner.m_EntityGo ? owner.m_EntityGo->Get<CharacterController>() : Handle<CharacterController>())
    body->slips = name == MotionState::WALKING || name == MotionState::BS_WALK || name == MotionState::ROLL;
}

void IStatePlayer::ForgetPresses() {
  bAttackBtnPressed = false;
  IsPressAttack.clear();
}

// The qualified name picks the base class's version even where the owner's class has its own.
// Pursue depends on the difference.
bool IStatePlayer::Force(EntityPlayerBase& owner, const std::string& state, const Args& args) {
  return owner.EntityPlayerBase::ForceChangeMotionState(state, args);
}

// For the end of an action: a hero who died during it must not stand up again.
void IStatePlayer::Rest(EntityPlayerBase& owner, const Args& args) {
  owner.ChangeMotionState(owner.roleInfo->IsDie ? MotionState::DEAD : MotionState::IDLE, args);
}

bool IStatePlayer::IsOwnHero(const EntityPlayerBase& owner) { return &owner == AppGlobal::m_MainPlayer.Get(); }

void IStatePlayer::PlayAnim(EntityPlayerBase& owner, const std::string& animName) {
  owner.m_ActorCtrl->m_AnimCtrl->Play(animName);
  auto hero = dynamic_cast<EntityPlayerMain*>(&owner);
  // The animation plays here in any case; it is told to others only for a hero with a network
  // role.
  if (hero && hero->m_NetworkRoleServer) hero->m_NetworkRoleServer->TellMovement(animName);
}

void IStatePlayer::MoveByAnimation(EntityPlayerBase& owner) {
  owner.ApplyRootMotionCtrl(false);
  owner.ApplyRootMotion(true);
}

bool IStatePlayer::StartLightAttack(EntityPlayerBase& owner) { return Force(owner, MotionState::LATTACK, {0, 0}); }

// The cool-down begins only once the state has been entered, so a refused attack costs none.
// Whether the attack is ready isn't asked here; that is up to the caller.
bool IStatePlayer::StartLongAttack(EntityPlayerBase& owner, bool isHeavy) {
  if (!Force(owner, MotionState::LongAttack, {isHeavy ? 1 : 0})) return false;
  if (auto skills = owner.m_ActorCtrl->femaleSkillUseCtrl) skills->StartSkill(kLongAttack);
  return true;
}

static void Apply(const Change& change, EntityPlayerBase& owner, const Args& args) {
  // Both branches give a temporary, a copy or an empty one, which the reference keeps alive until
  // the function ends.
  const Args& given = change.withArgs ? args : Args();
  if (change.isForced)
    IStatePlayer::Force(owner, change.state, given);
  else
    owner.ChangeMotionState(change.state, given);
}

// False means that the event has been dealt with here, even if the change of state was then
// refused; true leaves it to the calling state to do more with it. The order decides when several
// things fit: table, dodge, pursuit, skills, and the light attack last.
bool IStatePlayer::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  const UnitRoleInfo& role = *owner.roleInfo;
  // The hero has let somebody go, which interrupts nothing. If he was held himself, his state has taken this already.
  if (event == FSM_EVENT_BEGRAB && !args.empty() && args[0].Or(std::string()) == "UNGRAB") return true;
  // Comes before the windows, since death, hits and the like must get through whichever of them is
  // open.
  if (auto* change = Find(kChanges, event)) {
    Apply(*change, owner, args);
    return false;
  }
  if (event == FSM_EVENT_CLIMBING_START) {
    owner.ChangeMotionState(MotionState::CLIMB, {kClimbStart});
    return false;
  }
  if (event == FSM_EVENT_RECOVERY_MAX && role.IsInRecoveryMaxArea) owner.ChangeMotionState(MotionState::RECOVERY_MAX);

  // With the window closed the dodge falls through to the end and gives true.
  if (role.IsInNormalDodgeArea && (event == FSM_EVENT_NORMAL_DODGE || event == FSM_EVENT_LIMIT_DODGE)) {
    owner.ChangeMotionState(MotionState::ROLL, event == FSM_EVENT_LIMIT_DODGE ? Args{RollState::LIMIT} : Args());
    return false;
  }

  const bool isLight = event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS;
  const bool isHeavy = event == STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS;
  // The window is opened and closed before the press is looked at. The first press in it wins:
  // light and then heavy leaves the light one, until Pursue uses it or another state is entered.
  if (event == STATE_PURSUE_ATTACK_AREA_START) IsPursueAreaOpen = true;
  if (event == STATE_PURSUE_ATTACK_AREA_END) IsPursueAreaOpen = false;
  if ((isLight || isHeavy) && IsPursueAreaOpen && IsPressAttack.empty()) IsPressAttack = isLight ? LAtk : HAtk;
  // Sent by the animation at the point where a follow-up may begin, with the attack that it
  // accepts as its argument.
  if (event == STATE_PURSUE_ATTACK_ACTION_START) {
    Pursue(owner, args);
    return false;
  }

  // The weapon skills pass on the arguments of the event, which carry the skill's id; the presses
  // below replace them with their slot.
  if (role.IsInSkillArea) {
    if (event == STATE_EVENT_Female_SKILL_SLOT1_BUTTON_PRESS) {
      owner.ChangeMotionState(MotionState::SKILL, args);
      return false;
    }
    for (auto& press : kSkillPresses) {
      if (press.event != event) continue;
      owner.ChangeMotionState(press.state, {press.slot});
      return false;
    }
  }
  // Only a light press starts an attack from this window. A heavy one goes on to HandleInput and
  // gives true, so a state can treat it in its own way.
  if (isLight && role.IsInAttackArea) {
    StartLightAttack(owner);
    return false;
  }
  HandleInput(event);
  return true;
}

// For states that any action may interrupt: unlike UpdateStateEvent it asks for no open window.
// Events that it doesn't know are dropped without a word.
void IStatePlayer::StartAnything(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  using enum UnitSkillSlotType;
  switch (event) {
    case STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS: StartLightAttack(owner); break;
    case STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS: owner.ChangeMotionState(MotionState::HATTACK, args); break;
    case STATE_EVENT_LONG_ATTACK_BUTTON_PRESS: StartLongAttack(owner, false); break;
    case STATE_EVENT_HEAVY_LONG_ATTACK_BUTTON_PRESS: StartLongAttack(owner, true); break;
    case STATE_EVENT_NORMAL_SKILL_SLOT4_BUTTON_PRESS: owner.ChangeMotionState(MotionState::Force, {Force_slot}); break;
    case STATE_EVENT_NORMAL_SKILL_SLOT5_BUTTON_PRESS:
      owner.ChangeMotionState(MotionState::SKILL, {Hammer_switch});
      break;
    case STATE_EVENT_Female_SKILL_SLOT1_BUTTON_PRESS: owner.ChangeMotionState(MotionState::SKILL, args); break;
    case STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS:
      owner.ChangeMotionState(MotionState::SwitchWeapon, args);
      break;
    case STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS:
      owner.ChangeMotionState(MotionState::SKILL, {Grab_slot});
      break;
    case STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS:
      owner.ChangeMotionState(MotionState::Block, {Counteraatack_slot});
      break;
    case STATE_EVENT_NORMAL_BS_SKILL_SLOT3_BUTTON_PRESS:
      owner.ChangeMotionState(MotionState::SKILL, {Hurt_slot});
      break;
    case FSM_EVENT_NORMAL_DODGE:
    case FSM_EVENT_HIT_DODGE:  // in his own game the hit goes on
      owner.ChangeMotionState(MotionState::ROLL);
      break;
    case FSM_EVENT_LIMIT_DODGE: owner.ChangeMotionState(MotionState::ROLL, {RollState::LIMIT}); break;
    case FSM_EVENT_RECOVERY_MAX: owner.ChangeMotionState(MotionState::RECOVERY_MAX); break;
    default: break;
  }
}

bool IStatePlayer::BS_UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // Has to come before the change: as long as the form goes on and isn't ending, FSMMotion turns
  // the IDLE from the table back into BS_IDLE.
  if (event == FSM_BS_FINISH && owner.BSController) owner.BSController->NetEndBS();
  if (auto* change = Find(kRageChanges, event)) {
    Apply(*change, owner, args);
    return false;
  }
  // Counts on the three slot events having consecutive numbers. Slot 1 gives 0 and slot 3 gives 2;
  // any other event lands outside 0 to 2 and is passed over.
  const int32 skill = static_cast<int32>(event) - static_cast<int32>(STATE_EVENT_NORMAL_BS_SKILL_SLOT1_BUTTON_PRESS);
  if (owner.roleInfo->IsInSkillArea && skill >= 0 && skill <= 2) {
    owner.ChangeMotionState(MotionState::BS_SKILL, {skill});
    return false;
  }
  if (owner.roleInfo->IsInAttackArea && event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS) {
    owner.ChangeMotionState(MotionState::BS_ATTACK);
    return false;
  }
  HandleInput(event);
  return true;
}

// Follows the input stages that the animation announces. It changes only the fields of this state
// and never the state of the hero.
void IStatePlayer::HandleInput(StateEventType event) {
  using enum SubStateActionEventType;
  switch (event) {
    case STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS:
    case STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS:
      // A press that comes too early sets this to false, and so also wipes out one that had
      // counted. The comparison goes by the order of the enum, which therefore matters.
      bAttackBtnPressed = mSubState >= SUBSTATE_ACTION_EVENT_ACCESSINPUT_WAIT;
      break;
    case STATE_ACTION_EVENT_WAITINPUT_START: mSubState = SUBSTATE_ACTION_EVENT_ACCESSINPUT_WAIT; break;
    case STATE_ACTION_EVENT_WAITINPUT_IMME: mSubState = SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME; break;
    case STATE_ACTION_EVENT_WAITINPUT_FINISH: mSubState = SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN; break;
    default: break;
  }
}

// The action goes on with the attack that was pressed for, if it is the one that it accepts. Heavy presses that wait
// are known to the player's own game only: others are told what comes of them. One that its chain can't play any more
// doesn't keep a light one from coming.
void IStatePlayer::Pursue(EntityPlayerBase& owner, const Args& args) {
  const auto accepted = args.empty() ? nullptr : args[0].As<std::string>();
  if (!accepted) Give("a pursue action without its attack");
  auto& keys = owner.fsmMotion->presses;
  // A heavy press waiting in the queue takes the place of a light one that was remembered only if
  // the skill link is ready. If nothing or a heavy one was remembered, it counts without that
  // question.
  const bool isOwnPress = IsHeavyAttack() && keys.GetState() == PreInPutKey::PreKeyState::HAtk &&
                          (IsPressAttack != LAtk || owner.roleInfo->SkillLinkLogic()->IsReady(owner.ThisStatus));
  if (isOwnPress) IsPressAttack = HAtk;
  // Only the part before the first comma is compared: "a,b" accepts a. Without a comma find gives
  // npos and the whole text is taken. If it doesn't match, the press stays remembered for a later
  // pursue action.
  if (std::string_view(*accepted).substr(0, accepted->find(',')) != IsPressAttack) return;
  // Reached with nothing pressed only if the accepted part is empty as well, since the two have
  // just been found equal.
  if (IsPressAttack.empty()) Give("Error: Config is Error");
  const bool isHeavy = IsPressAttack == HAtk;
  // Cleared before the change, as an attack that is forced into itself would keep the press and
  // use it a second time. isHeavy has to be read before this.
  IsPressAttack.clear();
  if (isOwnPress) keys.PushPreKey();
  auto panel = isHeavy && IsHeavyAttack() && IsOwnHero(owner) ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
  // If the panel has no next link, the pursuit ends here, with the press already used up.
  if (panel && !panel->ChangeNextLinkSkill()) return;
  const char* attack = isHeavy ? MotionState::HATTACK : MotionState::LATTACK;
  // A press from the own queue goes through the owner's own version of the change, the rest
  // through that of the base class.
  isOwnPress ? owner.ForceChangeMotionState(attack) : Force(owner, attack);
}
