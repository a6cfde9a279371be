#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/loading/LoadingPanel.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "engine/ui/EventCamera.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/city/MainCityScreen.h"
#include "features/handbook/HandbookMusicPanel.h"
#include "features/session/NetPlayerManager.h"
#include "features/trial/TTOBManager.h"
#include "features/versus/PVPServManager.h"
#include "fx/post/Distortion.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/TeamBattle.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/LooseWindows.h"

class COGMainScreen;
class ChallengeGodFightingScreen;
class ChallengeGodOfflineFightingScreen;
class DailyLevelScreen;
class EndlessCloisterFightScreen;
class EndlessCloisterScreen;
class FightUICommonPanel;
class InstanceEntranceScreen;
class PVPFightScreen;
class QTEScreenPanel;
class TTOBFightUIScreen;
class TeamBattleInstanceResultScreen;
class WorldBossFighttingScreen;

using Bus = MessageDispatcher<MsgConst>;

// Whatever its steps come to, the caller lifts the loading screen.
void GameAppStateManager::OnSceneLoadOK() {
  Guard("a loaded scene", [this] {
    ActiveGameWorld = AppGlobal::ActiveGameWrold;
    bool isComplete = true;
    switch (mCurrentGameAppState) {
      case GameAppState::MainCity: OnCityLoaded(); break;
      case GameAppState::BattlePVE: isComplete = OnBattleLoaded(); break;
      case GameAppState::BattlePVP:
        GameUIRoots::Open<FightUICommonPanel>();
        SoundManager::Instance()->ResetSettingVolume();
        PlaySceneSounds();
        Distortion::Init();
        if (AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer->roleInfo->EntryControl()->OnEnterPVEScene();
        break;
      case GameAppState::BattleGVG:
        PlaySceneSounds();
        ActiveGameWorld->ShowShadow(false);
        break;
      case GameAppState::WorldBoss:
        ActiveGameWorld->ShowShadow(false);
        WorldBossManager::Instance()->EnterWorldEnd();
        if (Store()->WorldBossInfo) GameUIRoots::Open<WorldBossFighttingScreen>();
        SoundManager::AddSoundEventListener();
        break;
      case GameAppState::BattleCOG: OnChallengeLoaded(); break;
      case GameAppState::BattleCOGOffline:
        PlaySceneSounds();
        GameUIRoots::Open<ChallengeGodOfflineFightingScreen>();
        Distortion::Init();
        break;
      case GameAppState::GuildCamp: OnCampLoaded(); break;
      default: break;
    }
    if (!isComplete) return;

    if (mCurrentGameAppState == GameAppState::MainCity || mCurrentGameAppState == GameAppState::BattlePVE)
      SoundManager::AddSoundListenerToHero();
    else if (auto camera = AppGlobal::MainCamera())
      SoundManager::AddSoundListener(camera);
    else
      SoundManager::SetSoundListenerPoint();
    SoundManager::PlayAll3DSound();
  });
}

void GameAppStateManager::PlaySceneSounds() {
  SoundManager::PlaySceneAuido(AppGlobal::nLevelID);
  SoundManager::AddSoundEventListener();
}

void GameAppStateManager::OnCityLoaded() {
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  NetPlayerManager::Instance()->C2SEnterWorld(Proto::CS::SpaceTypeGeneral, true);
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
  GameUIRoots::Close<TTOBFightUIScreen>();
  GameUIRoots::Close<PVPFightScreen>();
  GameUIRoots::Close<EndlessCloisterFightScreen>();
  BlankWhitePanel::FadeOut();  // the hero has left while all was white
  TimerBehaviour::Instance()->RemoveTimer("WitchTime");
  AppGlobal::SetTimerScale(1);
  SoundManager::Instance()->ResetSettingVolume();
  HandbookMusicPanel::PlayCityMusic();
  auto store = Store();
  store->IsChaosInstance = store->IsChaosNPCBoss = false;
  TimerBehaviour::isPause = false;
  mcs = GameUIRoots::Open<MainCityScreen>({.post = On<&GameAppStateManager::WaitMainCityLoadSuccess>(this)})
            .As<MainCityScreen>();
  GameUIRoots::Instance->uiCamera->allowMultiTouch = false;
  HideLooseWindows();
}

// False for a level that nothing leads, or nobody any more.
bool GameAppStateManager::OnBattleLoaded() {
  const auto type = DataManager::Instance()->GetCurrentInstType();
  if (type == Proto::CS::IT_MultiplayerNest && !AppGlobal::isInPvp) {  // its host has gone meanwhile
    GameUIRoots::Open<TeamBattleInstanceResultScreen>();
    return false;
  }
  if (type == Proto::CS::IT_Active)
    TTOBManager::Instance()->InitData();
  else if (type != Proto::CS::IT_Tower) {
    GameUIRoots::Open<FightUICommonPanel>({.post = [this] {
      Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
      if (std::exchange(isLevelStart, false)) Bus::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
    }});
    if (type == Proto::CS::IT_EndlessCloister) GameUIRoots::Open<EndlessCloisterFightScreen>();
  }
  SoundManager::Instance()->ResetSettingVolume();
  PlaySceneSounds();
  Distortion::Init();
  Bus::SendMessage(MsgConst::Msg_StartLevel, 0, 0);
  AppGlobal::m_MainPlayer->roleInfo->EntryControl()->OnEnterPVEScene();
  auto logic = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  if (!logic) return false;
  logic->levelStart();
  if (Store()->InstEnterId() == kPrologue && Store()->LevelDif() == 1) QevCollectClient::Enter1001();
  return true;
}

void GameAppStateManager::OnChallengeLoaded() {
  ActiveGameWorld->ShowShadow(false);
  GameUIRoots::Open<ChallengeGodFightingScreen>();
  auto store = Store();
  PVPServManager::Instance()->Begin(store->PVPServerIP, store->PVPServerPort, [this](int32 rc) {
    if (rc != 0)
      return GameUIRoots::ShowDefDialog(GetUIText("uiGodChallengeNetworkError"),
                                        [] { BattleSceneManager::Instance()->OnExitBattle(); });
    NetPlayerManager::Instance()->C2SEnterWorld(Proto::CS::SpaceTypeChallengeOfGod, true);
    PlaySceneSounds();
  });
}

void GameAppStateManager::OnCampLoaded() {
  NetPlayerManager::Instance()->C2SEnterWorld(Proto::CS::SpaceTypeGeneral, true);
  SoundManager::Instance()->ResetSettingVolume();
  SoundManager::PlaySceneAuido(AppGlobal::nLevelID);
  TimerBehaviour::isPause = false;
  mcs = GameUIRoots::Open<MainCityScreen>().As<MainCityScreen>();
  GameUIRoots::Instance->uiCamera->allowMultiTouch = false;
}

// The player goes on where the fight was entered from; screens that read backToWorld themselves clear it.
void GameAppStateManager::WaitMainCityLoadSuccess() {
  if (backToWorld < 1) return;
  MainCityScreen::backToSelectLevel = true;
  const int32 from = backToWorld;
  switch (from) {
    case 4:
    case 5:
    case 15: GameUIRoots::Open<DailyLevelScreen>(); break;
    case 8: GameUIRoots::Open<EndlessCloisterScreen>(); return;
    case 9: GameUIRoots::Open<InstanceEntranceScreen>(); break;
    case 13:
    case 14: GameUIRoots::Open<COGMainScreen>(); return;
    case 17: CClientSendMessage::SendTeamBattleInstanceListReq(); break;
    default:
      CommonUtil::Find("EventTrigger")->Get<SceneEventTrigger>()->onInteractEvent();
      if (from != 1) return;
  }
  backToWorld = 0;
}

void GameAppStateManager::RemoveLoadingMask() { StartRoutine(WaitLoadingFinish(0)); }
void GameAppStateManager::RemoveLoadingMaskWait() { StartRoutine(WaitLoadingFinish(3)); }

Routine GameAppStateManager::WaitLoadingFinish(float time) {
  if (time != 0) AWAIT(Seconds(time));
  AWAIT(EndOfFrame());
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_FixCameraPos);
  if (auto loading = GameUIRoots::Get<LoadingPanel>()) loading->FadeOut();
}
