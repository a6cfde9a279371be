#include "player/moves/JumpingManager.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"

void JumpingManager::EnterJumpingStartArea(const std::vector<std::string>& params) {
  if (params.size() > 1) actions = Split(params[1], ',');
  auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(params.at(0)));
  if (points.empty())
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There are no points to jump to: " + params[0]);
  isAtStart_ = true;
  StopRoutine(leap_);
  leap_ = StartRoutine(StartJump(points[0]->Forward(), points[0]->localScale.z));
}

static bool WalksTo(const EntityPlayerMain& hero, Vector3 direction) {
  const bool isWalking =
      hero.CurrentMotionState == MotionState::WALKING || hero.CurrentMotionState == MotionState::BS_WALK;
  return isWalking && Vector3::Dot(hero.m_EntityGo->Forward(), direction) > 0;
}

// Who changes, draws another weapon, can't move or is talked to doesn't listen.
static bool Listens(const EntityPlayerMain& hero) {
  const std::string& state = hero.CurrentMotionState;
  return InputManager::JoyStickEnable && !state.starts_with(MotionState::BS) && state != MotionState::SwitchWeapon &&
         state != MotionState::FROZEN && state != MotionState::FAINT && state != MotionState::GRAB;
}

// In its own form again. Whom only a blow has carried there leaps once he walks on.
Routine JumpingManager::StartJump(Vector3 direction, float distance) {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero->IsRobot && hero->m_ActorCtrl->m_AnimCtrl->BInAtkStatus())
    AWAIT(Until([this, hero, direction] { return !hero || !isAtStart_ || WalksTo(*hero, direction); }));
  if (!hero || !isAtStart_) co_return;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBS, 0, hero);
  hero->m_EntityGo->SetForward(direction);
  JumpDistance = distance;
  while (true) {
    AWAIT(Until([hero] { return !hero || Listens(*hero); }));
    if (!hero || !isAtStart_ || hero->roleInfo->IsDie)
      co_return;                              // neither the dead nor whom somebody has carried away
    hero->m_EntityGo->SetForward(direction);  // who runs on has turned since
    XoqEventManager::Instance()->SendEvent("HeroEvents", XoqTriggerActionType::HeroEnterJumpingStatus, {});
    hero->SendEvent(StateEventType::FSM_EVENT_JUMPING_START);
    AWAIT(Until([hero] { return !hero || hero->CurrentMotionState != MotionState::JUMP; }));
  }  // until he is off: a talk may have cut in
}

void JumpingManager::EnterJumpingEndArea() {
  AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_JUMPING_END);
}
