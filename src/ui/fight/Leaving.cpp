// The battle menu's ways out: city, once more, trial, guild camp; and giving up.
#include "account/QevCollectClient.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "cs/cs_instance.pb.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_instance.pb.h"
#include "data/rows/Levels.h"
#include "engine/scene/Time.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessMgr.h"
#include "features/city/MainCityScreen.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/session/modes/NetworkSoloMgrServer.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/settings/GameSystemSetting.h"
#include "features/trial/TTOBManager.h"
#include "features/versus/PvpResultScreen.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "story/PlotManager.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace Proto::CS;
using namespace fight;

class ChallengeGodOfflineFightingScreen;
class QTEScreenPanel;
class TTOBTempBreakScreen;

namespace {

MultiplayerType RoomMode() {
  auto room = MultiplayManager::Instance()->RoomProperty;
  return room ? static_cast<MultiplayerType>(room->BattleMode) : MultiplayerType::None;
}

void ClickOf(Handle<SceneObject> button) {  // absent: it is not the player who asks
  if (button) Click();
}

bool IsDuelYoung() {
  auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
  return !duel || duel->SecondsFought() < NetworkSoloMgrClient::kEarly;
}

void FinishLevel() {
  ChestInfo::golden = nullptr;  // whoever asks to leave doesn't want it
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelFinish);
}

// He leads a fight of several: it ends with him.
bool LeadsOthers() { return AppGlobal::isServer() && GameNetPortal::Instance()->ConnectPlayerDic.size() > 1; }

// The last wave is beaten: only treasure is left, though somebody may guard it.
bool IsLevelWon() {
  auto battle = BattleSceneManager::Instance();
  auto level = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
  const int32 guards = DataManager::Instance()->GetDefBossInfoByLevelId(Store()->InstEnterId()) ? 1 : 0;
  return level && GameAppStateManager::IsIn(GameAppState::BattlePVE) &&
         DataManager::Instance()->GetCurrentInstType() == IT_General && !Store()->IsChaosInstance &&
         !Heroes::HaveAllFallen() && battle->IsBattleFinish &&
         battle->CurBattleIndex >= static_cast<int32>(BattleIDArr(*level).size()) - guards;
}

// For everybody, if he leads others.
bool MayFinish() { return IsLevelWon() && !AppGlobal::isJustCliect(); }

// What it means to leave now.
const char* Warning() {
  if (LeadsOthers()) return "uiFightLeaveAllSure";
  if (DataManager::Instance()->GetCurrentInstType() == IT_Active) return "uiTTOBGiveUpSure";
  return IsLevelWon() ? "uiFightHostEndsIt" : "uiFightLeaveSure";
}

bool IsForOneTry() {
  auto level = Store()->InstEnterData();
  return level && IsChapterActivity(*level);
}

// Alone, from the beginning, as often as he likes.
bool MayBeginAnew() {
  constexpr InstanceType kNever[] = {IT_Active, IT_Guide, IT_MultiplayerNest, IT_TrialRoom, IT_GuildPlunder};
  return !AppGlobal::isInPvp && !GameAppStateManager::IsIn(GameAppState::BattlePVP) && !IsForOneTry() &&
         !Has(kNever, DataManager::Instance()->GetCurrentInstType());
}

}  // namespace

void FightUICommonPanel::initExitBtn() {
  const MultiplayerType mode = RoomMode();
  if (mode != MultiplayerType::PVP && mode != MultiplayerType::TeamBattle) return;
  control->btnExit->SetActive(false);
  control->btnGiveUp->SetActive(true);
  if (mode == MultiplayerType::PVP) {
    BindClick(control->btnGiveUp, On<&FightUICommonPanel::onClickGiveUp>(this));
    return;
  }
  BindClick(control->btnGiveUp, On<&FightUICommonPanel::onPressOpenExitUI>(this));
  control->btnGiveUp->Find("text")->Get<Label>()->SetText(GetUIText("uiShortcutButton_Menu"));
}

// ---- The menu

void FightUICommonPanel::OpenExitUI() {
  if (IsEntered(kPrologue) || IsEntered(1003)) return;
  isMenuWanted_ = Role().ThisEnduranceSys()->CurStatus() == 3;
  if (!isMenuWanted_) onPressOpenExitUI();
}

void FightUICommonPanel::onPressOpenExitUI() {
  Click();
  if (!IsMenuInReach() || !GameUIRoots::CanEscape || IsBattlePaused()) return;
  if (Hero() && Hero()->roleInfo->IsDie && !AppGlobal::isInPvp) return;  // the result would wait for the menu
  ShowPage(control->goExitPanel);
  if (AppGlobal::isInPvp)  // nothing pauses
    control->goExitPanel->Find("title")->Get<Label>()->SetText(GetUIText("uiShortcutButton_Menu"));
  control->btnAgain->SetActive(MayBeginAnew());  // somebody may have come to help
  if (MayFinish()) control->BackMainCity->GetBelow<Label>(true)->SetText(GetUIText("uiFightTakeHome"));
  const Handle<Toggle> qualities[] = {control->btn_LowQuality, control->btn_MediumQuality, control->btn_HightQuality,
                                      control->btn_UltraQuality};
  const int32 quality = AppGlobal::GameSetting()->GetSetting("setting.graphic_quality");
  if (quality >= 6 && quality <= 9) qualities[quality - 6]->SetValue(true);
}

// Nobody is beaten while he looks into another program. Who lets his hero fight by himself may do so.
void FightUICommonPanel::OnFocus(bool gained) {
  if (opensMenu_) control->StopRoutine(opensMenu_);
  if (gained || AppGlobal::isInPvp || AppGlobal::iAutoFightStage != 0) return;
  opensMenu_ = StartRoutine(OpenMenuOnceLoaded());
}
Routine FightUICommonPanel::OpenMenuOnceLoaded() {
  while (LoadingPanel::IsLoading) AWAIT(NextFrame());
  if (!AppGlobal::isInPvp) OpenExitUI();
}

// The fight stands as long as one of the menu's pages is shown; in a room the others fight on.
void FightUICommonPanel::ShowPage(Handle<SceneObject> page) {
  menu_ = menuTime_ = page && !AppGlobal::isInPvp;
  for (auto& other : {control->goExitPanel, control->goHelpPanel, control->goKeyBoardPanel})
    other->SetActive(other == page);
}

// Whoever stops early in a duel gets another warning and counts as having given up.
void FightUICommonPanel::onClickGiveUp() {
  Click();
  const bool isEarly = IsDuelYoung();
  const char* warning = isEarly ? "UIPVPMatchingWarning_01" : "UIPVPMatchingWarning_02";
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"), kWarningTag + GetUIText(warning), PopDlgStyle::PS_YESNO,
                            Action<>(this,
                                     [this, isEarly] {
                                       // Who has thought about it for long hears what it means now.
                                       isEarly == IsDuelYoung() ? GiveUp(isEarly) : onClickGiveUp();
                                     }),
                            nullptr);
}

void FightUICommonPanel::GiveUp(bool isEarly) {
  auto duel = RelaySceneClient::Instance;
  if (!AppGlobal::isInPvp || !duel) return onToExitBattle(nullptr);
  if (MultiplayManager::Instance()->CheckRoomIsInStatus(TeamRoomStatus::Finish))  // the server took no result
    return PvpResultScreen::BackToCity(false);
  duel->netServer.As<NetworkSoloMgrServer>()->PVPPlayerDead(true, isEarly);
}

// The fight may end behind the question.
void FightUICommonPanel::Ask(const char* question, Action<> yes) {
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", question, PopDlgStyle::PS_YESNO, Action<>(this, [=, this] {
                                          if (mPanelRoot->ActiveSelf()) yes();
                                        }));
}

// ---- To the city

void FightUICommonPanel::onToExitBattle(Handle<SceneObject> go) {
  if (go && GameAppStateManager::IsIn(GameAppState::BattlePVP) &&
      AppGlobal::isInPvp) {  // his opponent has a right to the result
    ShowPage(nullptr);
    return onClickGiveUp();
  }
  ClickOf(go);
  if (go && !MayFinish()) return Ask(Warning(), {this, [this] { onToExitBattle(nullptr); }});
  ShowPage(nullptr);
  if (go) return FinishLevel();
  control->goExitPanelRoot->SetActive(false);
  SoundManager::StopAllBGM();
  PlotManager::ClearCommonPlot();
  RememberPlace();
  BattleSceneManager::Instance()->OnExitBattle();
}

// Notes what the city opens when the hero comes back.
void FightUICommonPanel::RememberPlace() {
  auto store = Store();
  int32& world = GameAppStateManager::Instance()->backToWorld;
  auto go = [&](int32 back, int32 instance) {
    world = back;
    store->ShowCurInstance = instance;
  };
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) return go(0, 0);
  auto row = DataManager::Instance()->GetInstById(store->InstEnterId(), -1);
  if (!row) return;
  const int32 type = row->chapter_type();
  QevCollectClient::ExitLevel(row->id(), store->InstanceSpaceId, store->LevelDif(), type);
  if (IsForOneTry()) return go(0, 0);
  switch (type) {
    case IT_General: return BattleSceneManager::Instance()->instanceRank ? go(0, 0) : go(row->chapter_id(), row->id());
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_SoulOfSecrtArea:
    case IT_MultiplayerNest: return go(type, row->id());
    case IT_EndlessCloister: return go(type, EndlessCloisterFloor::curSelectedFloorNo);
    case IT_COG_Offline:
    case IT_COG_Quick: return go(type, store->COGCurrentInstanceId);
  }
}

// ---- Once more

void FightUICommonPanel::onFightAgain() {
  Click();
  if (!IsLevelWon()) return Ask("uiFightAgainSure", On<&FightUICommonPanel::BeginAnew>(this));
  ShowPage(nullptr);
  FinishLevel();  // the result offers it again
}

void FightUICommonPanel::BeginAnew() {
  ShowPage(nullptr);
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_General:
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_EndlessCloister:
    case IT_Guide:
    case IT_SoulOfSecrtArea:
      fightAgainGeneral();
      EndlessMgr::StartBattle();
      return;
    case IT_COG_Offline: return fightAgainGeneral();
    case IT_COG_Quick: return fightAgainCOGQuick();
    default: return;
  }
}

void FightUICommonPanel::fightAgainGeneral() {
  AppGlobal::isEnterBossBattle(true);
  SoundManager::StopAllBGM();
  if (AppGlobal::isInPvp && MultiplayManager::Instance()->SelectMode == MultiplayerType::InstanceRank)
    GameNetPortal::Instance()->StopConnection(false);
  BattleSceneManager::Instance()->OnInstanceTryAgain();
  PlotManager::ClearCommonPlot();
}

void FightUICommonPanel::fightAgainCOGQuick() {
  PlotManager::ClearCommonPlot();
  SoundManager::StopAllBGM();
  CClientSendMessage::SendCOGOfflineLeave([] { Store()->COGQuickAgain(); });
  GameUIRoots::Close<QTEScreenPanel>();
  GameUIRoots::Close<ChallengeGodOfflineFightingScreen>();
  OnClose();
}

// ---- Out of the trial

void FightUICommonPanel::OnBackWorld(Handle<SceneObject> go) {
  ClickOf(go);
  if (go && LeadsOthers())
    return GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiFightLeaveAllSure", PopDlgStyle::PS_YESNO,
                                                 Action<>(this, [this] { OnBackWorld(nullptr); }));
  if (AppGlobal::isInPvp) {
    if (!AppGlobal::isServer()) return;  // the host decides
    RelaySceneClient::Instance->netServer.As<NetworkTTOBMgrServer>()->TTOBSyncBackWorldServerRpc();
  }
  GameUIRoots::Open<TTOBTempBreakScreen>();  // first, or the fight would run on while it loads
  ShowPage(nullptr);
}

void FightUICommonPanel::BackWorld(bool byHost) {
  GameUIRoots::RemoveUIs();
  TTOBManager::Instance()->TTOBQuit();
  AppGlobal::nLevelID = AppGlobal::MainCityId();
  GameAppStateManager::Instance()->backToWorld = 0;
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::MainCity, 0.01f);
  if (AppGlobal::isJustCliect()) {
    GameNetPortal::Instance()->StopConnection(false);
    if (byHost) Tip("UITips_DestroyRoom");
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
  auto store = Store();
  QevCollectClient::RushGameEndSummary(store->TTOBDiff, 2, AppGlobal::isInPvp ? 2 : 1,
                                       ToInt(GameUIRoots::Instance->playtime), AppGlobal::isServer(),
                                       std::max(store->TheTrialOfBraveOrderID() - 1, 0));
}

// ---- Out of a plundered camp: what has been taken is shown first

void FightUICommonPanel::OnBtnBackGuildCamp(Handle<SceneObject> go) {
  ClickOf(go);
  ShowPage(nullptr);
  control->goExitPanelRoot->SetActive(false);
  auto scene = BattleSceneManager::Instance();
  if (SceneDropingManager::Instance()->guildPlunderDropList.empty()) {
    SoundManager::StopAllBGM();
    scene->OnExitBattle();
    PlotManager::ClearCommonPlot();
  } else {
    if (scene->guildPlunderFinishCoro) scene->StopRoutine(scene->guildPlunderFinishCoro);
    FinishLevel();
  }
}

// ---- At once

void FightUICommonPanel::onFastPass() {
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) || GameAppStateManager::IsIn(GameAppState::BattleCOG))
    return BattleSceneManager::Instance()->FinishBattleWithSendEvent(nullptr, -1);
  AppGlobal::ResetTimerScale();
  FinishLevel();
  PlotManager::ClearPlot();
  BattleLogicManager::Instance()->AllDie();
}

void FightUICommonPanel::HandlerSpaceInstanceEnterRes() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

bool FightUICommonPanel::IsWithOthers() {
  return TTOBManager::Instance()->bRuning || GameAppStateManager::IsIn(GameAppState::BattlePVP) ||
         DataManager::Instance()->GetCurrentInstType() == IT_MultiplayerNest ||
         (AppGlobal::isInPvp && RoomMode() == MultiplayerType::InstanceRank);
}

void FightUICommonPanel::DoNotPopVersionActivityAfterMultiPlayerGames() {
  if (IsWithOthers()) MainCityScreen::backToSelectLevel = true;
}
