#include "player/moves/RidingManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/moves/RootControl.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

// He gets down beside it. Where a wall is in the way it steps aside, so that he doesn't end up behind that.
static void MakeRoom(EntityMonsterNormal& monster, Handle<EntityPlayerMain> hero) {
  int32 direc = 1;
  const Vector3 way = monster.m_EntityGo->TransformVector(monster.GetRidingDistance(hero, false, direc));
  auto body = monster.m_EntityGo->Get<CharacterController>();
  if (!body) return;
  body->Move(way);
  body->Move(way * -1);
  // A wall that it touches already doesn't stop it.
  const Vector3 place = monster.GetPos(), knee = place + Vector3::up * 0.5f;
  if (Physics::Linecast(knee, knee + way, TagManager::SolidMask)) monster.m_EntityGo->SetPosition(place - way);
}

// It counts as beaten, and nobody else is offered its back.
static void Tame(EntityMonsterNormal& monster) {
  monster.logicDie();
  QTEManager::Instance()->LeaveWeak();
  auto bar = monster.m_ActorCtrl->HPBar;
  if (!bar) return;
  MonsterHpBarManager::Instance()->CloseHpBar(bar);  // it would hide the hero up there
  Destroy(bar->object);
}

void RidingManager::StartRiding(Handle<EntityMonsterNormal> monster) {
  if (camera_.IsOn()) return;
  _monster = monster;
  Tame(*_monster);
  // Up there he steers by the view, and runs on through foes: locked on one it would whirl.
  auto panel = GameUIRoots::Get<FightUICommonPanel>();  // a lost host closes it
  if (panel && AppGlobal::m_MainPlayer->UseLockCamera) panel->ReturnToFree();
  RidingQTE_Start(true);
  // In a room he has waited for the host's answer, and may have been frozen meanwhile.
  if (AppGlobal::m_MainPlayer->CurrentMotionState != MotionState::RIDING) RidingDownEnd();
}

void RidingManager::WatchRiding(Handle<EntityMonsterNormal> monster, Handle<EntityPlayerMain> rider) {
  Tame(*monster);
  monster->StartRiding(rider);
}

Handle<EntityMonsterNormal> RidingManager::Mount() const {
  auto hero = AppGlobal::m_MainPlayer;
  return !getsDown_ && hero && hero->CurrentMotionState == MotionState::RIDING ? _monster : nullptr;
}

void RidingManager::FinishRiding() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!_monster || !hero || hero->CurrentMotionState != MotionState::RIDING) return;  // he has never been up there
  RootControl::Remove(_monster);
  RootControl::Remove(AppGlobal::m_MainPlayer);
  MakeRoom(*_monster, hero);
  RidingQTE_Start(false);
}

void RidingManager::ThrownOff() {
  if (_monster) EnableBody(*_monster, true);
  EnableBody(*AppGlobal::m_MainPlayer, true);
  _monster = nullptr;
  Bus::SendMessage(MsgConst::Msg_Riding_Down_Finish, 0);
}

void RidingManager::RidingUpEnd() {
  if (!camera_.IsOn()) return;
  RidingQTE_Finish(true);
  RootControl::Create(_monster, 1);  // otherwise it would go through walls
  _monster->EnterRidingFighting(AppGlobal::m_MainPlayer);
}

void RidingManager::RidingDownEnd() {
  if (camera_.IsOn()) RidingQTE_Finish(false);
}

void RidingManager::RidingQTE_Start(bool isUp) {
  auto hero = AppGlobal::m_MainPlayer;
  joystick_ = display_ = true;
  getsDown_ = !isUp;
  camera_.Start(_monster->m_EntityGo, [monster = _monster, isUp](Vector3& position, Vector3& angles) {
    if (monster) monster->GetRidingCameraInit(AppGlobal::m_MainPlayer, isUp, position, angles);
  });
  BattleSceneManager::Instance()->SetCamereFOV(35, true);
  StandTogether(*_monster, *hero, [&](int32& direc) { return _monster->GetRidingDistance(hero, isUp, direc); });
  isUp ? _monster->StartRiding(hero) : _monster->FinishRiding(hero);
}

void RidingManager::RidingQTE_Finish(bool isUp) {
  joystick_ = display_ = false;
  BattleSceneManager::Instance()->SetCamereFOV(60, false);
  if (_monster) EnableBody(*_monster, true);
  if (!isUp) EnableBody(*AppGlobal::m_MainPlayer, true);
  camera_.Stop({"1"});
  Bus::SendMessage(MsgConst::Msg_EndQTE, 0);
  Bus::SendMessage(isUp ? MsgConst::Msg_Riding_Up_Finish : MsgConst::Msg_Riding_Down_Finish, 0);
}
