/*
 * Drives the battle from the scene: it subscribes to battle and interface messages, advances the
 * logic manager once a frame, and passes the main player on to it. Start has to run before
 * messages arrive here; OnDestroy leaves the level and undoes an unfinished jump, and ClearData
 * empties the records of monsters and foes.
 */
#include "battle/flow/BattleSceneManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/scene/SceneEventHandler.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "engine/scene/Time.h"
#include "level/XoqComplexLevelConfig.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Bus = MessageDispatcher<MsgConst>;

void BattleSceneManager::Start() {
  IsHeroCameraEnable = true;
  Bus::AddListener(MsgConst::Msg_MonsterDie, On<&BattleSceneManager::OnMonsterDieHandler>(this));
  Bus::AddListener(MsgConst::Msg_FromActionEditor, On<&BattleSceneManager::OnDemoBossAppear>(this));
  Bus::AddListener(MsgConst::Msg_StartBattle, On<&BattleSceneManager::OnStartBattleHandler>(this));
  Bus::AddListener(MsgConst::Msg_FinishBattle, On<&BattleSceneManager::OnFinishBattleHandler>(this));
  Bus::AddListener(MsgConst::Msg_CampMonsterDie, On<&BattleSceneManager::OnCampMonsterDie>(this));
  Bus::AddListener(MsgConst::Msg_FoeFinishDrop, On<&BattleSceneManager::OnFoeFinishDropHandler>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Guild_Plunder, On<&BattleSceneManager::HandleMsgPlunder>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::OtherRole_Info, On<&BattleSceneManager::HandleOtherRoleInfo>(this));
}

void BattleSceneManager::OnDestroy() {
  // Other kinds of level give an empty handle here and are not told to leave.
  if (auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>()) level->Leave();
  // Reset ahead of CheckGravity, so that the check already runs with status 0.
  currentStatus_ = 0;  // whoever leaves in the middle of a jump
  CheckGravity();
  AppGlobal::IsCheckFightingArea = false;
}

void BattleSceneManager::ClearData() {
  BehaviorSingleton::ClearData();
  IsHeroCameraEnable = true;
  dieMonster_.clear();
  foeDic.clear();
  enemyList.clear();
}

void BattleSceneManager::Update() {
  CheckIfAlone();
  // In long frames all of them: the last of a crowd would be hurt long after the blow.
  do BattleLogicManager::Instance()->UpdateHurts();
  while (Time::deltaTime > Time::fixedDeltaTime && BattleLogicManager::Instance()->DoHurtsWait());
  // Moves the start of the boss fight forward by the frame's length, so two seconds of pause shift
  // it by two seconds and aren't counted.
  if (AreMonstersPaused()) BattleLogicManager::Instance()->BossTimeDel(Time::deltaTime);
  BattleLogicManager::Instance()->UpdateBattleInfo();
  DataManager::Instance()->mXmlFSMData()->mFsmEvents.CheckResetGlobalTimerVal();
  UpdateFOV();
}

bool BattleSceneManager::CheckFightEntiy() { return BattleLogicManager::Instance()->CheckFightEntiy(); }

void BattleSceneManager::CheckFriendState() {
  BattleLogicManager::Instance()->CheckFriendState(AppGlobal::m_MainPlayer);
}

Routine BattleSceneManager::CheckFriendEntryPos() {
  // The player is read after the wait, so it is the one present in the next frame.
  AWAIT(NextFrame());
  BattleLogicManager::Instance()->PosFriendEntry(AppGlobal::m_MainPlayer);
}

// ---- What battles do to the hero

void BattleSceneManager::OnStartBattleHandler() {
  // Start and ClearData leave the hero camera on; from here the stored setting applies, and the
  // end of the battle doesn't change it back.
  IsHeroCameraEnable = isHeroCameraEnable_;
  if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->SetIsFighting(true);
}
void BattleSceneManager::OnFinishBattleHandler() {
  if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->SetIsFighting(false);
}
void BattleSceneManager::OnCampMonsterDie(const Message<MsgConst>& message) {
  // A message without a camp is taken as CampNONE, so units of the real camps treat the death as
  // that of a stranger.
  BattleLogicManager::Instance()->OnCampMonsterDie(message.data.Or(Data::CampNONE));
}
