/*
 * Runs the states in which a hero is struck, broken, staggered, helpless or freshly healed. Hits
 * and breaks take their animations from one table, whose row depends on the role, its endurance
 * status, the kind of hit and whether it is in the air. A hit leaves its kind in the owner's
 * sharedData4FSM when it ends; a break or stagger after it reads that to find its own animation
 * and clears it on the way out. The helpless states keep nearly all events from the base class and
 * wait for the one that ends them.
 */
#include "player/states/HurtStates.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/DataManager.h"
#include "data/data_role_hurt_anim.pb.h"
#include "engine/scene/Time.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"

using enum StateEventType;

namespace {

constexpr const char* kHelpless = "cantmove";

// A missing argument, or one that is no text, gives an empty string, so callers needn't check the
// count first.
std::string TextAt(const Args& args, size_t index) {
  return index < args.size() ? args[index].Or(std::string()) : std::string();
}

// Hits name their kind by number or by name.
UnitHurtType HurtTypeOf(const Boxed& value, const char* complaint) {
  // The typed value is tried first, then the text as the name of an enum value. If both fail, the
  // hit still counts, as CommonStand, and the log shows the text.
  if (auto type = value.As<UnitHurtType>()) return *type;
  const std::string name = value.Or(std::string());
  if (auto type = ParseEnum<UnitHurtType>(name)) return *type;
  Console::Error(complaint + name);
  return UnitHurtType::CommonStand;
}

Ptr<Data::RoleHurtAnim> HurtRow(const EntityPlayerBase& owner, UnitHurtType type) {
  UnitRoleInfo& role = *owner.roleInfo;
  return DataManager::Instance()->GetRoleHurtAnim(role.property_id, role.ThisEnduranceSys()->CurStatus(),
                                                  static_cast<int32>(type), role.IsInAir, role.JobSign);
}

// The animation of a hero who is hit so. Empty: there is none.
std::string HurtAnim(const EntityPlayerBase& owner, UnitHurtType type) {
  // The two bounds of the enum are no kinds of hit, so the table isn't asked for them.
  if (type == UnitHurtType::Min || type == UnitHurtType::Max) return "";
  auto row = HurtRow(owner, type);
  return row ? row->hurt_anim() : "";
}

bool IsHeroInDuel(const EntityPlayerBase& owner) {
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) && IStatePlayer::IsOwnHero(owner);
}

}  // namespace

// ---- Hit

// The hit before decides whether the hero can be hit now.
bool PlayerStateHit::PreEnter(EntityPlayerBase& owner, const Args& args) {
  if (hurtType_ == UnitHurtType::Min || hurtType_ == UnitHurtType::Max) return false;
  auto row = HurtRow(owner, hurtType_);
  // A missing row lets the hit in; only a row that exists and names no animation keeps it out.
  // Process deals with a hit that turns out to have nothing to play.
  return !row || !row->hurt_anim().empty();
}

void PlayerStateHit::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  // Without arguments the kind of the previous hit stays in force.
  if (args.size() > 0) hurtType_ = HurtTypeOf(args[0], "A hit has an unknown kind: ");
  if (args.size() > 1) {
    // What the second argument means depends on the first: after BEBLOCK it is the name of an
    // animation, after any other kind it is the kind of flight.
    if (hurtType_ == UnitHurtType::BEBLOCK)
      beBlockAnim_ = TextAt(args, 1);
    else
      hurtFlyType_ = HurtTypeOf(args[1], "A hit has an unknown kind of flight: ");
  }
  IStatePlayer::Enter(owner, args);
  if (IsOwnHero(owner))
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::ChangeCameraChangeTime, {});
}

void PlayerStateHit::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  if (!PlayHit(owner)) owner.ExitHurtStatus(0);  // no animation would end it
}

bool PlayerStateHit::PlayHit(EntityPlayerBase& owner) {
  // The animation of a blocked attack goes before the table, which is asked only when none was
  // given.
  const std::string anim = beBlockAnim_.empty() ? HurtAnim(owner, hurtType_) : beBlockAnim_;
  if (!anim.empty()) PlayAnim(owner, anim);
  return !anim.empty();
}

void PlayerStateHit::Exit(EntityPlayerBase& owner, const Args& args) {
  // Left for the state that follows: PlayerStateBreakup looks up its row by this kind. The block
  // animation is dropped, or it would hide that of the next hit, while hurtType_ stays for
  // PreEnter to judge by.
  owner.sharedData4FSM = MakeShared<FSMData>(FSMData{hurtType_, hurtFlyType_});
  beBlockAnim_.clear();
}

bool PlayerStateHit::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  switch (event) {
    case STATE_EVENT_ANIMATION_PLAY_END:
    case FSM_EVENT_VARIANT_1:
    case FSM_EVENT_VARIANT_2:
    case FSM_EVENT_VARIANT_3:
    case FSM_EVENT_VARIANT_4: return false;
    case STATE_EVENT_NORMAL_SKILL_SLOT5_BUTTON_PRESS:
      owner.ChangeMotionState(MotionState::SKILL, {UnitSkillSlotType::Hammer_switch});
      break;
    case FSM_EVENT_HIT: {
      const auto type = args.empty() ? std::nullopt : args[0].As<UnitHurtType>();
      // In the air only the two falling hits replace the present one, without leaving the state.
      // An argument of another type gives no value, which equals neither of them, so the type can
      // be read safely below.
      if (!owner.roleInfo->IsInAir || (type != UnitHurtType::SkillFallHit && type != UnitHurtType::CommonFallHit))
        break;
      hurtType_ = *type;
      beBlockAnim_.clear();  // what threw him back before
      PlayHit(owner);
      return false;
    }
    default: break;
  }
  // The dodge needs the consent of the base class: if that returns false, no roll follows.
  if (IStatePlayer::UpdateStateEvent(owner, event, args) && event == FSM_EVENT_HIT_DODGE)
    owner.ChangeMotionState(MotionState::ROLL, {RollState::HIT});
  return true;
}

// ---- Broken and staggered

void PlayerStateBreakup::Process(EntityPlayerBase& owner, const Args& args) {
  // A hit left behind goes before the argument. If the table has no row for it, nothing is played,
  // even if an argument names an animation.
  if (auto hit = owner.sharedData4FSM) {
    if (auto row = HurtRow(owner, hit->SharedData0.Or(UnitHurtType::Min))) PlayAnim(owner, AnimOf(*row));
  } else if (!args.empty()) {
    PlayAnim(owner, TextAt(args, 0));
  } else {
    Console::Error("A hurt state has too few parameters");
  }
}

// Whatever ends it: who is broken can neither strike nor be thrown back.
void PlayerStateBreakup::Exit(EntityPlayerBase& owner, const Args& args) {
  // Otherwise a later break without a hit before it would take this old one instead of its
  // argument.
  owner.sharedData4FSM = nullptr;
  owner.roleInfo->BreakLogic()->ResetBrokenAnimStatus();
}

// Stagger shares the lookup in Process and differs only in the column it reads.
std::string PlayerStateBreakup::AnimOf(const Data::RoleHurtAnim& row) const { return row.be_broken_anim(); }
std::string PlayerStateStagger::AnimOf(const Data::RoleHurtAnim& row) const { return row.stagger_anim(); }

void PlayerStateStagger::Enter(EntityPlayerBase& owner, const Args& args) {
  PlayerStateBreakup::Enter(owner, args);
  // Only the own hero in a duel is marked as weak, and Exit takes the mark away under the same
  // condition.
  if (IsHeroInDuel(owner)) owner.roleInfo->SetWeakState(true);
}

void PlayerStateStagger::Exit(EntityPlayerBase& owner, const Args& args) {
  PlayerStateBreakup::Exit(owner, args);
  owner.SetAbsoluteAnimSpeed(-1);  // that of a break
  if (!IsHeroInDuel(owner)) return;
  owner.roleInfo->SetWeakState(false);
  owner.SetAnimSpeed(1);
}

void PlayerStateChargeFail::Process(EntityPlayerBase& owner, const Args& args) {
  if (!args.empty()) PlayAnim(owner, TextAt(args, 0));
}

// ---- Helpless. Nothing but death and the end of it gets through.

void PlayerStateFaint::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, kHelpless);
}

// The base class sees none of these events, so presses and hits have no effect until the faint is
// over or the hero dies.
bool PlayerStateFaint::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_EVENT_DIE) owner.ChangeMotionState(MotionState::DEAD);
  if (event == FSM_EVENT_FAINT_FINISH) owner.ChangeMotionState(MotionState::IDLE);
  return true;
}

void PlayerStateFrozen::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  // Exit puts the grab type back with InitGrabType, so the ban lasts just as long as the ice.
  owner.roleInfo->grabType = UnitGrabType::UnGrabable;
  since_ = Time::time;
}

void PlayerStateFrozen::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, kHelpless);
}

void PlayerStateFrozen::Exit(EntityPlayerBase& owner, const Args& args) { owner.roleInfo->InitGrabType(); }

bool PlayerStateFrozen::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_EVENT_DIE) owner.ChangeMotionState(MotionState::DEAD);
  if (event == FSM_EVENT_FROZEN_FINISH) owner.ChangeMotionState(MotionState::IDLE);
  // Amid a spirit's blows nobody freezes, and who is frozen can't call his: it was called before this reached him.
  constexpr float kOnTheWay = 0.5f;  // s: as long as the call may take, in a duel to the host and back
  // Frozen at 10.0 s, a call at 10.4 s still goes to the base class; from 10.5 s on it is
  // swallowed.
  if (event == FSM_EVENT_START_GHOST_GOD_SKILL && Time::time < since_ + kOnTheWay)
    return IStatePlayer::UpdateStateEvent(owner, event, args);
  return true;
}

void PlayerStateProvocation::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, "action01");
}

bool PlayerStateProvocation::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // The taunt can't be cut short from here: every event but the end of its animation is dropped.
  if (event == STATE_EVENT_ANIMATION_PLAY_END) Rest(owner);
  return true;
}

// ---- Healed

void PlayerStateRecoveryMax::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
}

void PlayerStateRecoveryMax::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  // It plays no animation and so has no end to wait for; idle is asked for straight away.
  owner.ChangeMotionState(MotionState::IDLE);
}
