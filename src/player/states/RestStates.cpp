/*
 * Runs a hero's standing and walking and the short movement between the two. Enter notes which
 * motion state is being left, and Process plays the fitting transition if the model has one, or
 * else starts the idle or walk at once. While a transition runs, UpdateState asks the animator how
 * far it is and then starts the idle or walk. The joystick switches between the two states, and
 * events that the base class lets through are offered to StartAnything.
 */
#include "player/states/RestStates.h"

#include <optional>

#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/DataManager.h"
#include "data/data_role_SPState_info.pb.h"
#include "engine/animation/Animator.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/MotionState.h"
#include "xml_data/data_animator_transitions_data.pb.h"

using enum StateEventType;

namespace {

// Null for a player that is no EntityPlayerMain, so callers test it before use.
const EntityPlayerMain* Main(const EntityPlayerBase& owner) { return dynamic_cast<const EntityPlayerMain*>(&owner); }

Handle<Animator> AnimatorOf(const EntityPlayerBase& owner) { return owner.m_ActorCtrl->object->Get<Animator>(); }

std::string WalkAnimOf(const EntityPlayerBase& owner, int32 stance) {
  const UnitRoleInfo& role = *owner.roleInfo;
  auto row = DataManager::Instance()->GetRoleSPStateInfo(role.property_id, stance, role.JobSign);
  // A stance without a row gives an empty name, which is not the same as the nullopt of
  // WalkAnimOfStance.
  return row ? row->walkanim() : "";
}

// Of the stance that the endurance bar shows; nothing without a bar.
std::optional<std::string> WalkAnimOfStance(const EntityPlayerBase& owner) {
  auto hero = Main(owner);
  if (!hero || !hero->RoleEnduranceView) return std::nullopt;
  return WalkAnimOf(owner, hero->RoleEnduranceView->EnduranceLogic->CurStatus());
}

}  // namespace

// ---- Both

void RestState::Enter(EntityPlayerBase& owner, const Args& args) {
  // At this moment it still names the state being left; PlayTransition compares it later.
  lastMotionState_ = owner.CurrentMotionState;
  IStatePlayer::Enter(owner, args);
}

bool RestState::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // False from the base class means that this event may start nothing new. The caller gets true
  // either way.
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;
  StartAnything(owner, event, args);
  return true;
}

// Heroes that keep facing whom they have locked on step without it.
bool RestState::PlayTransition(EntityPlayerBase& owner, const char* from, const char* suffix) {
  auto hero = Main(owner);
  if (lastMotionState_ != from || (hero && hero->UseLockCamera)) return false;
  // The name is the walk plus a suffix, so "walk" and "_end" give "walk_end".
  walkAnim_ = WalkAnim(owner);
  transition_ = walkAnim_ + suffix;
  auto animator = AnimatorOf(owner);
  // A model without this movement is no error: false tells Process to start the idle or walk
  // itself.
  if (!animator || !animator->HasState(transition_)) return false;
  PlayAnim(owner, transition_);
  return true;
}

bool RestState::HasPlayed(const EntityPlayerBase& owner, float share) const {
  auto animator = AnimatorOf(owner);
  // During a blend the animator may still report the clip being left, so its progress says nothing
  // yet.
  if (animator->IsInTransition()) return false;
  const AnimatorStateInfo shown = animator->Current();
  // The name is checked too, or the progress of some other clip would end the transition.
  return shown.IsName(transition_) && shown.normalizedTime > share;
}

// ---- Idle

void PlayerStateIdle::Enter(EntityPlayerBase& owner, const Args& args) {
  // PlayerStateJump turns this global switch off in the air; standing turns it on again.
  AnimCtrl::isCrossFadeEnableGlobal = true;
  owner.SetCrossFadeEnabled(args.empty() || args[0].Or(true));
  RestState::Enter(owner, args);
  owner.roleInfo->MoveSpeedScale3 = 0;
  owner.roleInfo->IsBlocking = false;  // its action may have been cut short
  if (auto hero = Main(owner); hero && hero->m_EntityGoTemp) hero->m_EntityGoTemp->SetActive(true);
}

void PlayerStateIdle::Process(EntityPlayerBase& owner, const Args& args) {
  isPlayPreIdle_ = PlayTransition(owner, MotionState::WALKING, "_end");
  isHeld_ = !isPlayPreIdle_ && Main(owner) && owner.m_ActorCtrl->m_AnimCtrl->IsPause();
  if (!isPlayPreIdle_) owner.PlayIdle();
}

void PlayerStateIdle::UpdateState(EntityPlayerBase& owner) {
  // The exchange clears the mark as it reads it, so the idle is asked for again just once.
  if (std::exchange(isHeld_, false)) owner.PlayIdle();
  if (!isPlayPreIdle_ || !HasPlayed(owner, 0.999f)) return;
  isPlayPreIdle_ = false;
  owner.PlayIdle();
}

bool PlayerStateIdle::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_EVENT_JOYSTICKMOVE) owner.ChangeMotionState(MotionState::WALKING);
  return RestState::UpdateStateEvent(owner, event, args);
}

std::string PlayerStateIdle::WalkAnim(const EntityPlayerBase& owner) const {
  // "walk" stands in only for a hero without an endurance bar.
  return WalkAnimOfStance(owner).value_or("walk");
}

// ---- Walking

void PlayerStateWalking::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  RestState::Enter(owner, args);
}

void PlayerStateWalking::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  isPlayPreWalk_ = PlayTransition(owner, MotionState::IDLE, "_pre");
  if (!isPlayPreWalk_) return owner.PlayWalk();
  auto over = owner.m_ActorCtrl->m_AnimCtrl->getTransitionData(transition_, walkAnim_);
  // Without data for this pair the walk begins near the end of the clip. With an exit time of 0.8
  // it begins once more than 80 percent has played.
  exitTime_ = over ? over->exittime() : 0.99f;
}

void PlayerStateWalking::UpdateState(EntityPlayerBase& owner) {
  if (!isPlayPreWalk_ || !HasPlayed(owner, exitTime_)) return;
  isPlayPreWalk_ = false;
  owner.PlayWalk();
}

bool PlayerStateWalking::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == STATE_EVENT_ANIMATION_PLAY_END && isPlayPreWalk_) return true;  // it walks on
  if (event == FSM_EVENT_JOYSTICKEND) owner.ChangeMotionState(MotionState::IDLE);
  return RestState::UpdateStateEvent(owner, event, args);
}

std::string PlayerStateWalking::WalkAnim(const EntityPlayerBase& owner) const {
  if (auto anim = WalkAnimOfStance(owner)) return *anim;
  // Without an endurance bar the city uses stance 0. Elsewhere the name is empty, the transition
  // is then just "_pre", and a model that lacks it walks at once.
  return GameAppStateManager::IsIn(GameAppState::MainCity) ? WalkAnimOf(owner, 0) : "";
}
