/*
 * Leads the hero onto a wall of the level and off its top. The start area makes him listen for the
 * interaction key; the key starts a routine that waits until he stands or walks, puts him at the
 * nearest foot point and sends the climbing event. The end area lifts him to the top and sends the
 * closing event. IsInClimingArea keeps the listener added once per stay, and IsInClimbingStatus
 * tells a departure onto the wall from one on foot.
 */
#include "player/moves/ClimbingManager.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/auto/PlayerAIeditor.h"

using Bus = MessageDispatcher<MsgConst>;

void ClimbingManager::EnterClimbingStartArea(int32 refreshID) {
  // A second entry before he has left changes nothing: the listener isn't added twice, and the
  // first group stays.
  if (std::exchange(IsInClimingArea, true)) return;
  startAreaGroupID = refreshID;
  IsInClimbingStatus = false;
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "EnterClimbingStartArea ", refreshID);
  Bus::AddListener(MsgConst::Msg_StartInterac, On<&ClimbingManager::_MsgStartClimb>(this));
  Offer();
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->playerAI) hero->playerAI->IsInClimbingArea = true;
}

void ClimbingManager::Offer() {
  auto hero = AppGlobal::m_MainPlayer;
  const bool climbs = hero && hero->CurrentMotionState == MotionState::CLIMB;  // his body enters once more
  const bool isDead = hero && hero->roleInfo->IsDie;                           // as it does when he falls off the wall
  if (IsInClimingArea && !climbs && !isDead) Bus::SendMessage(MsgConst::Msg_EnterInteracArea, 0);
}

void ClimbingManager::LeaveClimbingStartArea() {
  if (!std::exchange(IsInClimingArea, false)) return;
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->playerAI) hero->playerAI->IsInClimbingArea = false;
  Bus::RemoveListener(MsgConst::Msg_StartInterac, On<&ClimbingManager::_MsgStartClimb>(this));
  Bus::SendMessage(IsInClimbingStatus ? MsgConst::Msg_StartInterac_HideUI : MsgConst::Msg_ExitInteracArea, 0);
}

void ClimbingManager::_MsgStartClimb() {
  if (QTEManager::Instance()->IsOffered()) return;  // the same key grips the foe who reels here
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  EnterClimbingStatus();
}

void ClimbingManager::EnterClimbingStatus() {
  Bus::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
  StartRoutine(_PRE_startClimb());
}

// Neither the dead nor whom a roll or a foe has carried away meanwhile.
Routine ClimbingManager::_PRE_startClimb() {
  auto hero = AppGlobal::m_MainPlayer;
  auto is = [hero](const char* state) { return hero->CurrentMotionState == state; };
  // Waits out other states frame by frame. Two presses may leave two of these routines waiting:
  // the first to go on clears IsInClimingArea, and the second then ends at the check below the
  // loop.
  while (hero && !is(MotionState::IDLE) && !is(MotionState::WALKING)) {
    if (hero->roleInfo->IsDie || is(MotionState::CLIMB)) co_return;
    AWAIT(NextFrame());
  }
  if (!hero || !IsInClimingArea) co_return;
  // Must be set before the area is left, which otherwise sends Msg_ExitInteracArea instead of
  // Msg_StartInterac_HideUI.
  IsInClimbingStatus = true;
  LeaveClimbingStartArea();
  // The group number outlives the leaving of the area. Without points he climbs from where he
  // stands.
  if (auto foot = GetNearestTransform(XoqComplexLevelConfig::Instance()->GetGroupPosByID(startAreaGroupID))) {
    hero->m_EntityGo->SetPosition(foot->Position());
    hero->m_EntityGo->SetForward(foot->Forward());
  }
  XoqEventManager::SendToLevel("HeroEvents", XoqTriggerActionType::HeroEnterClimingStatus);
  hero->SendEvent(StateEventType::FSM_EVENT_CLIMBING_START);
}

Handle<SceneObject> ClimbingManager::GetNearestTransform(const std::vector<Handle<SceneObject>>& points) {
  const Vector3 here = AppGlobal::m_MainPlayer->m_EntityGo->Position();
  // Squared lengths order the points as the lengths would. An empty list yields its end, hence
  // null.
  auto nearest = std::min_element(points.begin(), points.end(), [here](auto& a, auto& b) {
    return (a->Position() - here).SqrLength() < (b->Position() - here).SqrLength();
  });
  return nearest == points.end() ? nullptr : *nearest;
}

// How far below the top the animation begins that carries him over it.
float ClimbingManager::GetClimbHeightDelta() {
  switch (AppGlobal::m_MainPlayer->roleInfo->property_id) {
    case 1001: return -2.3f;
    case 1002: return -2.1f;
    default: return 0;
  }
}

// A talk or a film has taken him off the wall. Nobody has told that his body on it has gone.
void ClimbingManager::LeaveWall() {
  // Cleared first, so that the leaving, if the area is still set, sends Msg_ExitInteracArea.
  IsInClimbingStatus = false;
  LeaveClimbingStartArea();
}

void ClimbingManager::EnterClimbingEndArea(const std::vector<std::string>& params) {
  if (!params.empty()) LeaveClimbingStatus(Ex::ParseInt(params[0]));
}

void ClimbingManager::LeaveClimbingStatus(int32 refreshGroupID) {
  IsInClimbingStatus = false;
  auto hero = AppGlobal::m_MainPlayer;
  // Only his height changes: with the top at 10 and property_id 1001 he is put at 7.7. An empty
  // group leaves him where he is, and the events below still go out.
  if (auto top = XoqComplexLevelConfig::Instance()->GetGroupPosByID(refreshGroupID); !top.empty()) {
    Vector3 place = hero->m_EntityGo->Position();
    place.y = top[0]->Position().y + GetClimbHeightDelta();
    hero->m_EntityGo->SetPosition(place);
  }
  hero->SendEvent(StateEventType::FSM_EVENT_CLIMBING_END);
  Bus::SendMessage(MsgConst::Msg_EndQTE, 0);
  Bus::SendMessage(MsgConst::Msg_EndClimb, 0);
}
