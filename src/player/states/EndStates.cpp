/*
 * Plays the end of a fight for a hero: death, revival, the finishing blow on an enemy and victory.
 * Process starts the animation, and events decide what follows. Death waits for the reborn event,
 * revival goes back to idle once its animation has ended, and victory passes into a second
 * animation. The finishing blow finds its animation in the data by number.
 */
#include "player/states/EndStates.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_role_killed_action.pb.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"

using enum StateEventType;

// ---- Death and revival

void PlayerStateDead::Enter(EntityPlayerBase& owner, const Args& args) {
  BattleSceneManager::Instance()->ReleaseWaterRipper(&owner);
  owner.m_ActorCtrl->buffController->FinishAllBuffers();
  IStatePlayer::Enter(owner, args);
  // Held for the own hero alone, from here until Exit gives it up.
  joystick_ = IsOwnHero(owner);
  if (IsOwnHero(owner)) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Player_Dead, 0);
}

void PlayerStateDead::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, "die");
}

void PlayerStateDead::Exit(EntityPlayerBase& owner, const Args& args) { joystick_ = false; }

// No event goes on to the base class, so nothing but the reborn event moves a dead hero on.
bool PlayerStateDead::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_EVENT_REBORN) owner.ChangeMotionState(MotionState::RE_BORN);
  return true;
}

void PlayerStateReborn::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  PlayAnim(owner, "reborn");
}

bool PlayerStateReborn::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event != STATE_EVENT_ANIMATION_PLAY_END) return true;
  owner.ChangeMotionState(MotionState::IDLE);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Player_Reborn, 0);
  return true;
}

// ---- Execution

void PlayerStateKilled::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  AnimCtrl::isCrossFadeEnableGlobal = false;
  owner.SetCrossFadeEnabled(false);
}

void PlayerStateKilled::Process(EntityPlayerBase& owner, const Args& args) {
  const int32 index = args.empty() ? 1 : args[0].Or(1);
  const auto rows = DataManager::Instance()->GetRoleKilledAction(owner.roleInfo->property_id);
  // Searched from the back: if two rows share an id, the later one wins.
  auto row = std::find_if(rows.rbegin(), rows.rend(), [=](auto& row) { return row->id() == index; });
  if (row != rows.rend()) return PlayAnim(owner, (*row)->action());

  constexpr auto kChannel = LoggerChannel::FIGHTING_CHANNEL;
  // Asked for 3 where the data has 1 and 2, it logs those two, then the missing 3, and plays
  // nothing.
  for (auto& known : rows) Logger::Error(kChannel, "Known death action ", known->id(), ": ", known->action());
  Logger::Error(kChannel, "There is no death action ", index);
}

// ---- Victory

void PlayerStateSuccess::Enter(EntityPlayerBase& owner, const Args& args) {
  owner.SetCrossFadeEnabled(false);
  IStatePlayer::Enter(owner, args);
}

void PlayerStateSuccess::Process(EntityPlayerBase& owner, const Args& args) {
  MoveByAnimation(owner);
  if (auto hero = dynamic_cast<EntityPlayerMain*>(&owner)) hero->ResetPartAnim();
  PlayAnim(owner, "win");
}

// The winning pose starts without a cross-fade, but the idle after it may blend in. Later ends of
// an animation start "winidle" again.
bool PlayerStateSuccess::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event != STATE_EVENT_ANIMATION_PLAY_END) return true;
  owner.SetCrossFadeEnabled(true);
  PlayAnim(owner, "winidle");
  return true;
}
