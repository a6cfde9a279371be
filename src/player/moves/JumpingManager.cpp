#include "player/moves/JumpingManager.h"

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/MotionState.h"

void JumpingManager::EnterJumpingStartArea(const std::vector<std::string>& params) {
  if (params.size() > 1) actions = Split(params[1], ',');
  auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(params.at(0)));
  if (points.empty())
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There are no points to jump to: " + params[0]);
  auto hero = AppGlobal::m_MainPlayer;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBS, 0, hero);
  hero->m_EntityGo->SetForward(points[0]->Forward());
  JumpDistance = points[0]->localScale.z;
  StartRoutine(StartJump(points[0]->Forward()));
}

// In its own form again: who changes, or draws another weapon, doesn't listen.
Routine JumpingManager::StartJump(Vector3 direction) {
  AWAIT(Until([] {
    auto hero = AppGlobal::m_MainPlayer;
    return !hero || !(hero->CurrentMotionState.starts_with(MotionState::BS) ||
                      hero->CurrentMotionState == MotionState::SwitchWeapon);
  }));
  if (!AppGlobal::m_MainPlayer) co_return;
  AppGlobal::m_MainPlayer->m_EntityGo->SetForward(direction);  // who runs on has turned since
  XoqEventManager::Instance()->SendEvent("HeroEvents", XoqTriggerActionType::HeroEnterJumpingStatus, {});
  AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_JUMPING_START);
}

void JumpingManager::EnterJumpingEndArea() {
  AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_JUMPING_END);
}
