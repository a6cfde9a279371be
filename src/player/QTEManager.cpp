/*
 * Runs two kinds of quick-time events. Beside a weakened monster an area opens, Msg_StartInterac
 * starts a routine that waits until the hero is free, and then he rides the monster or StartQTE
 * takes over camera, stick and display until FinishQTE gives them back. Prompts for swipes and
 * actions slow time, listen for success or failure and tell the hero the result. The flags for
 * area, swipe and action pair the adding and removing of listeners, and camera_.IsOn() keeps a
 * second monster or attack from cutting in.
 */
#include "player/QTEManager.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/action/QTEEventData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleServer.h"
#include "player/MotionState.h"
#include "player/QTEScreenPanel.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "player/moves/RidingManager.h"
#include "player/moves/RootControl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;
using enum MsgConst;

static Handle<PlayerAIeditor> HeroAI() { return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->playerAI : nullptr; }

// ---- The area around a monster

void QTEManager::CheckQTEArea(Handle<EntityBase> monster, Vector3 deltaPos, float radius, int32 fov) {
  if (camera_.IsOn()) return;  // with another one
  auto reeling = monster.As<EntityMonsterNormal>();
  // The area stays with the monster that opened it while that one lives. Otherwise two weak
  // monsters, each calling this with its own distance, would open and close it by turns.
  if (_isInQTEArea && reeling != _monster && _monster && !_monster->monsterInfo->IsDie) return;  // he is beside it
  _qteFOV = fov > 0 ? static_cast<float>(fov) : 45;
  _monster = reeling;
  const bool stopsTime = !_monster->monsterInfo->IsRidingStage();
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return;
  const bool isFree = !hero->roleInfo->IsDie && hero->CurrentMotionState != MotionState::RIDING &&
                      !(stopsTime && HasCompany());  // time goes on for whoever fights beside him
  if (isFree && Vector3::Distance(hero->GetPos(), monster->GetPos() + deltaPos) <= radius)
    enterQTEArea();
  else
    exitQTEArea();
}

void QTEManager::enterQTEArea() {
  // CheckQTEArea calls this again while he stays near. The flag lets the first call through, so
  // the listener is added once for each opening.
  if (std::exchange(_isInQTEArea, true)) return;
  Bus::AddListener(Msg_StartInterac, On<&QTEManager::_MsgStartQTE>(this));
  Offer();
  if (auto ai = HeroAI()) ai->IsInQTEArea = true;
}

void QTEManager::Offer() {
  if (_isInQTEArea) Bus::SendMessage(Msg_EnterInteracArea, 0);
}

void QTEManager::exitQTEArea() {
  if (!std::exchange(_isInQTEArea, false)) return;
  if (auto ai = HeroAI()) ai->IsInQTEArea = false;
  Bus::RemoveListener(Msg_StartInterac, On<&QTEManager::_MsgStartQTE>(this));
  const bool isRiding = AppGlobal::m_MainPlayer && AppGlobal::m_MainPlayer->CurrentMotionState == MotionState::RIDING;
  // By now the interaction itself may be running, as _PRE_startQTE closes the area half a second
  // after it begins. The prompt is then hidden with the message that _MsgStartQTE also sends, not
  // with the one for walking away.
  if (camera_.IsOn() || isRiding) return Bus::SendMessage(Msg_StartInterac_HideUI, 0);
  Bus::SendMessage(Msg_ExitInteracArea, 0);
}

Routine QTEManager::_exitQTEArea() {
  AWAIT(Seconds(0.5f));
  exitQTEArea();
}

void QTEManager::LateUpdate() {
  if (!_monster || _monster->monsterInfo->IsDie) exitQTEArea();  // what dies while it reels no longer says so itself
  camera_.LateUpdate();
}

void QTEManager::LeaveWeak() { StartRoutine(_exitQTEArea()); }

// ---- With a monster

void QTEManager::_MsgStartQTE() {
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  // Removed at the first press, so that a second one can't start another routine while this one
  // waits.
  Bus::RemoveListener(Msg_StartInterac, On<&QTEManager::_MsgStartQTE>(this));
  auto hero = AppGlobal::m_MainPlayer;
  Bus::SendMessage(Msg_EndBS, 0, hero);
  Bus::SendMessage(Msg_StartInterac_HideUI, 0);
  if (hero->roleInfo->WeaponId != 0) hero->ChangeMotionState(MotionState::SwitchWeapon, {0});
  reach_ = StartRoutine(_PRE_startQTE(_monster->monsterInfo->IsRidingStage()));
}

Routine QTEManager::_PRE_startQTE(bool isRiding) {
  auto hero = AppGlobal::m_MainPlayer;
  // During the wait CheckQTEArea may put another monster in _monster, so this one is held here.
  // Its stage is noted too: if it differs afterwards, the monster has moved on and the chance is
  // gone.
  const auto monster = _monster;
  const int32 stage = monster->monsterInfo->CurHpStage;
  auto isFree = [hero] {  // nor does it begin below a page
    const std::string& state = hero->CurrentMotionState;
    return InputManager::JoyStickEnable && (state == MotionState::IDLE || state == MotionState::WALKING);
  };
  // Waits for two things: a hero idle or walking with the stick enabled, and a WeaponId of 0. If
  // he is free but still armed, the switch is asked for again in each frame.
  while (hero && (!isFree() || hero->roleInfo->WeaponId != 0)) {
    if (isFree()) hero->ChangeMotionState(MotionState::SwitchWeapon, {0});  // he was just drawing it
    AWAIT(NextFrame());
  }
  if (!hero) co_return;
  // It is dead or free again, or he has left it.
  if (!monster || monster->monsterInfo->IsDie || monster->monsterInfo->CurHpStage != stage || !_isInQTEArea) {
    exitQTEArea();
    co_return;
  }
  _monster = monster;  // another may have been looked at since
  RootControl::Remove(hero);
  RootControl::Remove(_monster);
  if (isRiding && AppGlobal::isInPvp)  // a friend may have asked before him
    hero->m_NetworkRoleServer->RideServerRpc(_monster->m_NetworkMonsterServer->NetworkObjectId());
  else if (isRiding)
    RidingManager::Instance()->StartRiding(_monster);
  else
    StartQTE();
  StartRoutine(_exitQTEArea());
  hero->SetModelScaleOne();
}

BoneCamera::SetUp QTEManager::CameraSetUp() const {
  // The monster is captured by value, so the camera stays with this one even if _monster changes.
  // Once it is gone, position and angles are left as they are.
  return [monster = _monster](Vector3& position, Vector3& angles) {
    if (monster) monster->GetQTECameraInit(AppGlobal::m_MainPlayer, position, angles);
  };
}

void QTEManager::StartQTE() {
  auto hero = AppGlobal::m_MainPlayer;
  joystick_ = true;
  // From here camera_.IsOn() is true, which makes CheckQTEArea and StartActionCamera return at
  // once. What is held and set below is given back in FinishQTE.
  camera_.Start(_monster->m_EntityGo, CameraSetUp());
  BattleSceneManager::Instance()->SetCamereFOV(_qteFOV, true);
  StandTogether(*_monster, *hero, [&](int32& direc) { return _monster->GetQTEDistance(hero, direc); });
  _monster->StartQTE(hero);
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->pauseScreenEff(true);
  CustomInputManager::Instance()->isQTE = true;
  display_ = true;
}

void QTEManager::FinishQTE() {
  if (!camera_.IsOn()) return;
  joystick_ = display_ = false;
  BattleSceneManager::Instance()->SetCamereFOV(60, false);
  if (_monster) EnableBody(*_monster, true);
  EnableBody(*AppGlobal::m_MainPlayer, true);
  camera_.Stop({"1"});
  if (_monster) _monster->FinishQTE();
  Bus::SendMessage(Msg_EndQTE, 0);
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->pauseScreenEff(false);
  CustomInputManager::Instance()->isQTE = false;
  CustomInputManager::Instance()->CheckMouse();  // a page may have closed meanwhile
  // Both counts go up by one however the event ended, as no result is passed in here.
  AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::QTENum, 1, true);
  AddupTaskManager::Instance()->Record(AddupTaskType::QTE, 1);
}

void QTEManager::OnDestroy() {
  // The flag lives in another singleton and would stay set if the level ended in the middle of an
  // event. Exists() is asked first so that Instance() isn't called when there is none.
  if (CustomInputManager::Exists()) CustomInputManager::Instance()->isQTE = false;
}

void QTEManager::ActionEnd() { AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_QTE_ACTION_END); }

void QTEManager::EnterNextHPStage(int32 percent, Handle<EntityMonsterNormal> freed) {
  // When another monster frees itself, the hero's own event goes on. FinishQTE runs just for the
  // current one, which nullptr also stands for.
  if (freed && freed != _monster) return freed->EnterNextStage(percent);
  _monster->EnterNextStage(percent);
  FinishQTE();
}

void QTEManager::resumeQTEHP(int32 hppercent, float delay, Handle<EntityMonsterNormal> freed) {
  if (!freed) freed = _monster;
  if (!freed) return;
  if (freed == _monster) exitQTEArea();  // at once: half healed, it would survive his last stroke
  // The handle is tested again when the timer fires, as the monster may be gone after the delay.
  auto heal = [monster = freed, hppercent] {
    if (monster) monster->resumeQTEHP(hppercent);
  };
  TimerBehaviour::After(delay, heal);
}

// ---- Prompts

void QTEManager::TellHero(bool isSuccess) {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return;
  isSuccess ? hero->SuccessQTE() : hero->FailQTE();
}

void QTEManager::EnterSliderArea(float slowSpeed, QTEIndex direc) {
  // While a swipe is open, a second one is ignored along with its speed and direction.
  if (std::exchange(_isInSliderArea, true)) return;
  AppGlobal::SetTimerScale(slowSpeed);
  Bus::SendMessage(Msg_QTE_Slider_Enter, 0, direc);
  Bus::AddListener(Msg_QTE_Slider_Success, On<&QTEManager::OnHandlerSliderSuccess>(this));
  Bus::AddListener(Msg_QTE_Slider_Fail, On<&QTEManager::OnHandlerSliderFail>(this));
  if (auto ai = HeroAI()) ai->IsInQteSliderArea = true;
}

void QTEManager::ExitSliderArea() { EndSlider(false); }

void QTEManager::EndSlider(bool isSuccess) {
  // Leaving the area after a swipe has been answered comes here a second time. The cleared flag
  // stops it, or the hero would be told of a failure after his success.
  if (!std::exchange(_isInSliderArea, false)) return;
  Bus::RemoveListener(Msg_QTE_Slider_Success, On<&QTEManager::OnHandlerSliderSuccess>(this));
  Bus::RemoveListener(Msg_QTE_Slider_Fail, On<&QTEManager::OnHandlerSliderFail>(this));
  AppGlobal::ResetTimerScale();
  TellHero(isSuccess);
  Bus::SendMessage(Msg_QTE_Slider_Exit, 0);
  if (auto ai = HeroAI()) ai->IsInQteSliderArea = false;
}

// While a swipe is asked for, its speed and result are what counts.
void QTEManager::enterAtionQTE(float slowSpeed) {
  if (_isInSliderArea) return;
  // A further action prompt brings its own speed, so this is set before the check; the listeners
  // are added just the first time.
  AppGlobal::SetTimerScale(slowSpeed);
  if (std::exchange(_isInActionQTE, true)) return;
  Bus::AddListener(Msg_Action_QTE_Success, On<&QTEManager::OnHandlerATionQTESuccess>(this));
  Bus::AddListener(Msg_Acion_QTE_Fail, On<&QTEManager::OnHandlerActionQTEFail>(this));
}

void QTEManager::exitActionQTE(bool isSuccess) {
  // There is no check of the flag here. The callers see to it: the listeners exist only while a
  // prompt is open, and FailActionQTE looks first.
  Bus::RemoveListener(Msg_Action_QTE_Success, On<&QTEManager::OnHandlerATionQTESuccess>(this));
  Bus::RemoveListener(Msg_Acion_QTE_Fail, On<&QTEManager::OnHandlerActionQTEFail>(this));
  AppGlobal::ResetTimerScale();
  _isInActionQTE = false;
  TellHero(isSuccess);
}

bool QTEManager::FailActionQTE() {
  // A prompt already answered isn't failed again when its action is left. True also means that the
  // screen exists, which is why the callers use it without a test of their own.
  if (!_isInActionQTE) return false;
  exitActionQTE(false);
  return GameUIRoots::Get<QTEScreenPanel>() != nullptr;
}

void QTEManager::EnterActionQuickHitQTE(const ActionQuickHitQTEEventData& data) {
  enterAtionQTE(data.timeScale);
  if (auto screen = GameUIRoots::Get<QTEScreenPanel>()) screen->EnterActionQuickHit(data);
}
void QTEManager::EnterActionSeriesHitQTE(const ActionSeriesHitQTEEventData& data) {
  enterAtionQTE(data.timeScale);
  if (auto screen = GameUIRoots::Get<QTEScreenPanel>()) screen->EnterActionSeriesHit(data);
}
void QTEManager::EnterActionSlierQTE(const ActionSliderQTEEventData& data) {
  enterAtionQTE(data.timeScale);
  if (auto screen = GameUIRoots::Get<QTEScreenPanel>()) screen->EnterActionSlier(data);
}
void QTEManager::ExitActionQuickHit() {
  if (FailActionQTE()) GameUIRoots::Get<QTEScreenPanel>()->ExitActionQuickHit();
}
void QTEManager::ExitActionSeriesHit() {
  if (FailActionQTE()) GameUIRoots::Get<QTEScreenPanel>()->ExitActionSeriesHit();
}
void QTEManager::ExitActionSlider() {
  if (FailActionQTE()) GameUIRoots::Get<QTEScreenPanel>()->ExitActionSlier();
}

// ---- The camera of an attack

void QTEManager::StartActionCamera(Handle<EntityBase> entity) {
  if (camera_.IsOn()) return;
  joystick_ = true;
  AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
  camera_.Start(entity->m_EntityGo, CameraSetUp());
  Bus::SendMessage(Msg_StartInterac_HideUI, 0);
}

void QTEManager::FinshActionCamera() {
  // While isQTE is set the camera belongs to the event with the monster, and FinishQTE is what
  // stops it.
  if (!camera_.IsOn() || CustomInputManager::Instance()->isQTE) return;  // with a monster it goes on
  joystick_ = false;
  Bus::SendMessage(Msg_StartInterac_NormalUI, 0);
  camera_.Stop({});
}
