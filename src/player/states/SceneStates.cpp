/*
 * Carries out what heroes do besides fighting: actions with things of the scene, sleep at the
 * tree, dances, the camp ritual and jumps. Enter prepares a state's fields, Process starts its
 * first animation, and the end of an animation, reported to UpdateStateEvent, usually brings the
 * next. The ritual and the jump also count time in UpdateState, so that they don't depend on
 * animations alone. Sleep, dance and jump don't pass events on to the base class, so nothing but
 * the events they name moves them on. Dance and jump give back in Exit the root motion, gravity
 * and floor check they took in Enter.
 */
#include "player/states/SceneStates.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/guide/CampSelectMgr.h"
#include "fx/AnimCtrl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/JumpingManager.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"

class PlotDialogScreen;

using enum StateEventType;
using enum UnitSkillSlotType;

// ---- With things of the scene

void PlayerStateSceneInteraction::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  actions_.clear();
  index_ = 0;
  // Copied, because the later names are needed in UpdateStateEvent, which gets other arguments.
  for (auto& name : args) actions_.push_back(name.Or(std::string()));
}

void PlayerStateSceneInteraction::Process(EntityPlayerBase& owner, const Args& args) {
  if (!dynamic_cast<EntityPlayerMain*>(&owner)) return;
  MoveByAnimation(owner);
  if (!actions_.empty()) PlayAnim(owner, actions_[0]);
}

bool PlayerStateSceneInteraction::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == STATE_EVENT_ANIMATION_PLAY_END) {
    // With two actions the first end raises the index to 1 and plays the second; the next end
    // raises it to 2 and falls through. Ends in between stay hidden from the base class.
    if (++index_ < actions_.size()) {
      PlayAnim(owner, actions_[index_]);
      return false;
    }
    // Reached once the list is used up, or at the first end if it was empty. The event then goes
    // on to the base class.
    SceneInteractionManager::Instance()->FinishAnimPlay();
  }
  return IStatePlayer::UpdateStateEvent(owner, event, args);
}

// ---- At the tree

static void PlayTree(const char* state) {
  // Outside the city there may be no controller or tree; then nothing is played.
  auto city = MainCityTimeLineCtrl::Instance;
  if (city && city->tree) city->tree->Play(state);
}

void PlayerStateSleepTree::Enter(EntityPlayerBase& owner, const Args& args) {
  AnimCtrl::isCrossFadeEnableGlobal = true;
  owner.SetCrossFadeEnabled(true);
  IStatePlayer::Enter(owner, args);
  MoveControl::sleepCanEnd = false;
  constexpr Vector3 kPlace{-1.514f, -6.82432f, 0.65f};
  // Half a turn about the vertical axis turns forward, (0, 0, 1), into (0, 0, -1), so he faces
  // along negative z.
  AppGlobal::m_MainPlayer->SetPosition(kPlace, Quaternion::Euler(0, 180, 0) * Vector3::forward);
}

void PlayerStateSleepTree::Process(EntityPlayerBase& owner, const Args& args) {
  PlayAnim(*AppGlobal::m_MainPlayer, "npcbaobao_2");
  PlayTree("treeidel");
}

void PlayerStateSleepTree::Exit(EntityPlayerBase& owner, const Args& args) {
  // Comes before the early return, so the tree goes back to its idle however he leaves.
  PlayTree("item01_Hugtree_idel");
  if (owner.m_ActorCtrl->_moveCtrl->IsClicked()) return;  // he goes on: to look back would spin him round
  auto city = MainCityTimeLineCtrl::Instance;
  const bool sees = city && city->tree && city->tree->object->ActiveInHierarchy();  // it may not have grown yet
  // He doesn't turn to the tree while a plot dialog is open.
  if (sees && !GameUIRoots::GetUI("$PlotDialogScreen/PlotBaseDialogScreen.prefab"))
    owner.SetLookAt(city->tree->object->Position());
}

bool PlayerStateSleepTree::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  // No other event is acted on or passed to the base class, so a pressed attack or skill starts
  // nothing from here.
  if (event == FSM_EVENT_SLEEP) owner.ForceChangeMotionState(MotionState::SLEEP);
  return true;
}

// ---- Dancing

void PlayerStateDance::Enter(EntityPlayerBase& owner, const Args& args) {
  IStatePlayer::Enter(owner, args);
  // Off for the whole dance; Exit must turn it on again for the states that follow.
  owner.ApplyRootMotion(false);
}
void PlayerStateDance::Process(EntityPlayerBase& owner, const Args& args) {
  Step(owner, args.empty() ? DANCESTATE::Idle : args[0].Or(DANCESTATE::Idle));
}
void PlayerStateDance::Exit(EntityPlayerBase& owner, const Args& args) { owner.ApplyRootMotion(true); }

void PlayerStateDance::Step(EntityPlayerBase& owner, DANCESTATE state) {
  // The order is that of DANCESTATE: Finish is 2 and plays "dancesuccess". The state can come from
  // an argument, so the index is clamped to the five names.
  static constexpr const char* kActions[] = {"dancestandby", "dance", "dancesuccess", "dancefail", "dancepraise"};
  state_ = state;
  PlayAnim(owner, kActions[std::clamp(static_cast<int32>(state), 0, 4)]);
}

bool PlayerStateDance::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  using enum DANCESTATE;
  switch (event) {
    case FSM_EVENT_DANCE_DANCE: Step(owner, Dancing); break;
    case FSM_EVENT_DANCE_FINISH: Step(owner, Finish); break;
    case FSM_EVENT_DANCE_FAIL: Step(owner, Fail); break;
    case FSM_EVENT_DANCE_CHEER: Step(owner, Cheer); break;
    // A failure lasts for one clip and then the dance goes on, while success and cheering end in
    // the standby.
    case STATE_EVENT_ANIMATION_PLAY_END: Step(owner, state_ == Dancing || state_ == Fail ? Dancing : Idle); break;
    default: break;
  }
  return true;
}

// ---- Joining a camp

void PlayerStateCampSelecting::Enter(EntityPlayerBase& owner, const Args& args) {
  // With fewer than two arguments camp and time keep their values, and Process starts nothing.
  if (args.size() > 1) {
    camp_ = args[0].Or(0);
    time_ = args[1].Or(0.0f);
  }
  IStatePlayer::Enter(owner, args);
  const int32 role = owner.roleInfo->property_id;
  // Zero steps make PlayStep do nothing and UpdateState return at once, since step 0 is already
  // above -1.
  steps_ = role == 1003 || role == 1006 || role == 1009 ? 3 : 0;  // others have no ritual
  step_ = 0;
  past_ = moved_ = 0;
}

void PlayerStateCampSelecting::Process(EntityPlayerBase& owner, const Args& args) {
  if (args.size() < 2) return;
  // The camp's place may be missing from the scene; he then keeps his direction.
  if (auto building = CampSelectMgr::Instance()->GetCampPointPos(camp_)) owner.SetLookAt(building->Position());
  PlayStep(owner);
}

void PlayerStateCampSelecting::PlayStep(EntityPlayerBase& owner) {
  // Steps count from 0 but clips from 1, so step 0 plays "standby_guildopen_01" and step 2 the one
  // ending in 03.
  if (step_ < steps_) PlayAnim(owner, "standby_guildopen_0" + std::to_string(step_ + 1));
}

void PlayerStateCampSelecting::UpdateState(EntityPlayerBase& owner) {
  if (step_ >= steps_ - 1) return;
  past_ += Time::deltaTime;
  if (past_ < time_) return;
  // When the time is up during the first or second step, the last one starts at once and what lies
  // between is skipped. The time runs from Enter, not from the step.
  step_ = steps_ - 1;
  PlayStep(owner);
}

bool PlayerStateCampSelecting::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS) return true;  // nothing would begin the ritual again
  if (event == STATE_EVENT_ANIMATION_PLAY_END) {
    // For a role without a ritual the first animation end already counts as the finish, because 1
    // is not below 0.
    if (++step_ < steps_) {
      PlayStep(owner);
      return false;
    }
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CampSelectingFinish, 0, camp_);
  }
  if (!IStatePlayer::UpdateStateEvent(owner, event, args)) return true;
  constexpr float kToLeave = 0.2f;  // s; it is told in each frame
  if (event == FSM_EVENT_JOYSTICKMOVE) {
    // Adds up the time of all moves and isn't reset when the stick is let go. At 50 frames a
    // second, 0.02 s each, he leaves at about the eleventh event. Unscaled time keeps slow motion
    // from drawing this out.
    if ((moved_ += Time::unscaledDeltaTime) > kToLeave) owner.ChangeMotionState(MotionState::WALKING);
  } else {
    StartAnything(owner, event, args);
  }
  return true;
}

void PlayerStateCampSelecting::Exit(EntityPlayerBase& owner, const Args& args) {
  // Sent on each way out, after a completed ritual too; the finish message has gone out before it
  // then.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CampSelectingBreak, 0, camp_);
}

// ---- Jumps

// Gravity is the own hero's. Friends who leap together would stop each other in the air.
static void Fly(const EntityPlayerBase& owner, bool flies) {
  // Gravity status and layer collisions are global, so a friend's jump must not touch them.
  if (!IStatePlayer::IsOwnHero(owner)) return;
  constexpr auto kJump = BattleSceneManager::NoGravityStatus::InJumpStatus;
  // Enter adds the status and Exit removes it; a missing partner would leave the hero without
  // gravity.
  flies ? BattleSceneManager::AddCurrentStatus(kJump) : BattleSceneManager::RemoveCurrentStatus(kJump);
  Physics::IgnoreLayerCollision(TagManager::heroLayer, TagManager::NetHeroLayer, flies);
}

void PlayerStateJump::Enter(EntityPlayerBase& owner, const Args& args) {
  const auto& given = JumpingManager::Instance()->actions;
  // Copies three names at most. A shorter list leaves the remaining phases with the names they
  // had.
  for (size_t i = 0; i < std::min(given.size(), actions_.size()); i++) actions_[i] = given[i];
  owner.SetShadowVisible(false);
  phase_ = Up;
  inAir_ = 0;
  // Exit puts him back to start_. Setting last_ as well keeps the distance there right if he
  // leaves before the first update.
  start_ = last_ = owner.GetPos();
  owner.CheckFloor = false;
  IStatePlayer::Enter(owner, args);
  Fly(owner, true);
}

void PlayerStateJump::Process(EntityPlayerBase& owner, const Args& args) {
  if (dynamic_cast<EntityPlayerMain*>(&owner)) MoveByAnimation(owner);
  PlayAnim(owner, actions_[phase_]);
}

// Nobody hangs there for good: neither the dead nor whom a foe has stopped.
void PlayerStateJump::UpdateState(EntityPlayerBase& owner) {
  constexpr float kLongest = 1;  // s
  last_ = owner.GetPos();
  // The way up doesn't count; the limit of one second is for hanging in the air. A mirror isn't
  // stopped by it.
  if (phase_ == Air) inAir_ += Time::deltaTime;
  if (owner.roleInfo->IsDie)
    owner.ChangeMotionState(MotionState::DEAD);
  else if (inAir_ > kLongest && !owner.IsMirror())
    Rest(owner);
}

bool PlayerStateJump::UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  if (event == FSM_EVENT_JUMPING_END) {
    // Accepted in each phase: if the other side is reached while the first clip still plays, the
    // air phase is left out.
    phase_ = Down;
    owner.CheckFloor = true;
    PlayAnim(owner, actions_[phase_]);
  } else if (event == STATE_EVENT_ANIMATION_PLAY_END && phase_ == Up) {
    // Only the end of the way up leads here. Ends of the air clip are ignored, so he stays in it
    // until the jumping end or the time limit.
    phase_ = Air;
    AnimCtrl::isCrossFadeEnableGlobal = false;
    owner.SetCrossFadeEnabled(false);
    PlayAnim(owner, actions_[phase_]);
  } else if (event == STATE_EVENT_ANIMATION_PLAY_END && phase_ == Down) {
    Rest(owner);
  }
  return true;
}

// Who hasn't come over is back where he leapt from: below him may be nothing. The level may have put him elsewhere.
void PlayerStateJump::Exit(EntityPlayerBase& owner, const Args& args) {
  constexpr float kFrame = 3;  // m, more than he flies in one
  // Compared with the last update: at 30 frames a second 3 m would mean 90 m/s, so something else
  // has moved him and he stays there.
  const bool isElsewhere = Vector3::Distance(last_, owner.GetPos()) > kFrame;
  if (phase_ != Down && !owner.IsMirror() && !isElsewhere) {
    owner.m_EntityGo->SetPosition(start_);
    if (IsOwnHero(owner))  // the camera comes back, too
      XoqEventManager::SendToLevel("HeroEvents", XoqTriggerActionType::HeroEnterJumpingEndArea);
  }
  owner.SetShadowVisible(true);
  // Still off if he was interrupted before coming down, so it is turned on here for each way out.
  owner.CheckFloor = true;
  Fly(owner, false);
  if (IsOwnHero(owner)) Heroes::StepAside();
  if (owner.playerAI) owner.playerAI->ClearNextRoadPoint();
}
