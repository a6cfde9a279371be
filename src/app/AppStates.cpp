#include "account/AccountSystem.h"
#include "account/QevApplication.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/Presets.h"
#include "app/loading/SceneTranistion.h"
#include "app/patch/PatchManager.h"
#include "app/patch/PatchPanel.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/scene/SceneEventHandler.h"
#include "com/com_social.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetPlayerManager.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/settings/GameSystemSetting.h"
#include "features/trial/TTOBManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/LooseWindows.h"
#include "ui/PageTurn.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"

class FightUICommonPanel;
class LevelSelectPanel;
class LoadingPanel;
class MainCityScreen;
class NoticeMessageScreen;
class PopDialogScreen;
class PvpResultScreen;
namespace QevSDK {
class QevLoginScreen;
}

using Bus = MessageDispatcher<MsgConst>;
using enum GameAppState;

static bool IsFight(GameAppState state) {
  return (state >= BattlePVE && state <= BattleCOG) || state == BattleCOGOffline;
}

void GameAppStateManager::Init() {
  if (SceneTranistor) return;
  SceneTranistor = SceneObject::Create("SceneTranistor", object);
  mSceneTranistion = SceneTranistor->Add<SceneTranistion>();
  SetEnableCheckNoInput(true);
}

void GameAppStateManager::ChangeGameState(GameAppState state) {
  if (!CanbeEnterGameState(state)) return;
  Init();
  if (state != BattleCOGOffline) Guard("the role's own equipment", &AppGlobal::COGQuickReset);
  Guard("leaving a state", [&] { LeaveLastGameState(); });
  mCurrSubWorkState = GameAppSubWorkState::Prepare;
  mLastGameAppState = mCurrentGameAppState;
  mCurrentGameAppState = state;
  Console::Info("State " + NameOf(state));
  KeepPicture();  // the loading screen comes a frame later
  Guard("entering a state", [&] { EnterCurrentGameState(); });
  OnGameFightStateChange(state);
}

void GameAppStateManager::ChangeGameStateDelay(GameAppState state, float delay) {
  constexpr float kCovered = 0.15f;  // s: the loading screen is there by then, and the sign of a wait isn't yet
  KeepPicture(delay);                // the page that led there may have closed: what lies behind would flash up
  // Who presses again and again would ask for the same level once more, and begin it twice.
  UINetWaitting::WaitForSeconds(
      "GameAppStateManager.ChangeLater", delay + kCovered, [](int32) {}, true);
  StartRoutine(ChangeLater(state, delay));
}
Routine GameAppStateManager::ChangeLater(GameAppState state, float delay) {
  const bool wasOut = IsIn(ReLogin);
  AWAIT(Seconds(delay));
  if (IsIn(ReLogin) && !wasOut) co_return;  // he has logged out just before it
  ChangeGameState(state);
}
void GameAppStateManager::GoToCity() {
  AppGlobal::nLevelID = AppGlobal::MainCityId();
  // A scene for testers has lent its hero: who goes on from there chooses his own first.
  const bool isNobodys = AppGlobal::IsTestScene && !CClientSendMessage::GameLogicProcessLayer()->IsConnected();
  Instance()->ChangeGameStateDelay(isNobodys ? ReLogin : MainCity, 0.01f);
}

bool GameAppStateManager::CanbeEnterGameState(GameAppState state) {
  if (state != GuildMySpace3D) return true;
  auto social = Store()->RoleSocialInfo;
  if (social && social->guild_id() != 0) return true;
  Tip("youhavenoguild");
  return false;
}

// The frame rate sinks outside of fights.
void GameAppStateManager::OnGameFightStateChange(GameAppState state) {
  if (IsFight(state) == fightState) return;
  fightState = IsFight(state);
  AppGlobal::GameSetting()->SetStaticTargetFrameRate(staticFrameAction::NoFight, !fightState);
  QevCollectClient::SceneDuration(fightState ? SceneDurationQevType::BattleLevel : SceneDurationQevType::None);
}

// ---- Leaving

// Closes what is still open of a city or a fight once the loading screen covers it; most has closed by itself before.
static void CloseOnceCovered() {
  HideLooseWindows();                  // somebody else may have begun the fight while he was buying
  GameUIRoots::CloseUIPostAction([] {  // also what an answer has opened in the last moment, or what still loads
    for (auto& row : ScreenRow::All()) {
      const bool stays = row.name == ScreenRow::Of<PopDialogScreen>().name ||
                         row.name == ScreenRow::Of<NoticeMessageScreen>().name ||
                         row.name == ScreenRow::Of<LoadingPanel>().name;
      if (!stays) Guard("close of a page", [&] { GameUIRoots::CloseUI(row.name); });
    }
    // Bags and shops have said that he is back in the camp.
    if (IsFight(GameAppStateManager::GetCurrentWorldState()))
      QevCollectClient::SceneDuration(SceneDurationQevType::BattleLevel);
  });
}

void GameAppStateManager::LeaveFight() {
  if (auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>()) level->Leave();
  if (auto events = XoqEventManager::Instance()) events->Clear();  // its next battle would begin in the next level
  GameUIRoots::Close<FightUICommonPanel>();                        // its menu would lead out once more
  CloseOnceCovered();  // he may have opened his bag beside the result, just before "Again" had its answer
  if (!ActiveGameWorld) return;
  ActiveGameWorld->ClearCurrentWorld();
  SoundManager::RemoveSoundEventListener();
  ResourceManager::Instance()->Clear();
}

void GameAppStateManager::LeaveLastGameState() {
  AppGlobal::IsCheckFightingArea = false;
  ActiveGameWorld = AppGlobal::ActiveGameWrold;
  AppGlobal::Clear();
  if (auto roots = GameUIRoots::Instance; roots && roots->itemTipsRoot)  // a host may begin while others read
    TransformExtension::DestroyAllChild(roots->itemTipsRoot);
  SoundManager::SetSoundListenerPoint();
  SoundManager::StopAllBGM();
  PlotManager::ClearCommonPlot();  // whoever speaks stays here

  auto closeCity = [] {
    GameUIRoots::Close<MainCityScreen>();
    GameUIRoots::CloseUIPostAction([] { GameUIRoots::Close<LevelSelectPanel>(); });
    CloseOnceCovered();
    MultiplayManager::Instance()->ClearUI();
    ResourceManager::Instance()->Clear();
    AppGlobal::GameSetting()->ResetQualityShadowSetting();
  };
  switch (mCurrentGameAppState) {
    case ReLogin: BroadcastManager::Instance()->ShowBroadcast(true); [[fallthrough]];
    case Login:
      GameUIRoots::Close<QevSDK::QevLoginScreen>();
      GameUIRoots::Instance->mainCamera->Get<Camera>()->clearFlags = Camera::ClearFlags::Depth;
      ResourceManager::Instance()->Clear();
      break;
    case SelectRole:
    case CreateRole: ResourceManager::Instance()->Clear(); break;
    case MainCity:
      NetPlayerManager::Instance()->C2SLeaveWorld(true);
      if (ActiveGameWorld) ActiveGameWorld->ClearCurrentWorld();
      closeCity();
      QevCollectClient::SceneDuration(SceneDurationQevType::None);
      break;
    case Map3D: GameUIRoots::CloseUI("$WorldMapScreen/WorldMapScreen.prefab"); break;
    case BattlePVE:
      LeaveFight();
      AppGlobal::m_MainPlayer = nullptr;
      BattleLogicManager::Instance()->ClearMonsterAIEvent(-1);
      AppGlobal::GameSetting()->ReturnShaderLod();
      break;
    case BattlePVP:
      LeaveFight();
      GameNetPortal::Instance()->StopConnection(false);
      GameUIRoots::CloseUIPostAction([] { GameUIRoots::Close<PvpResultScreen>(); });
      QuestNetInfo::pvPCount = {};
      break;
    case BattleCOG:
      NetPlayerManager::Instance()->C2SLeaveWorld(false);
      LeaveFight();
      break;
    case GuildMySpace3D:
      NetPlayerManager::Instance()->C2SLeaveWorld(true);
      LeaveFight();
      break;
    case BattleGVG:
    case WorldBoss:
    case BattleCOGOffline: LeaveFight(); break;
    case GuildCamp:
      AppGlobal::ActiveGameWrold->RemoveGuildEntity();
      MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Guild_RefreshMemberStatus);
      NetPlayerManager::Instance()->C2SLeaveWorld(true);
      if (ActiveGameWorld) ActiveGameWorld->ClearCurrentWorld();
      closeCity();
      break;
    default: break;
  }
}

// ---- Entering

void GameAppStateManager::GoTo(SceneDestination destination) {
  Preferences::Save();           // a game that is ended from outside keeps what was noted so far
  DestroyNow(mSceneTranistion);  // whoever goes elsewhere on the way doesn't arrive
  mSceneTranistion = SceneTranistor->Add<SceneTranistion>();
  mSceneTranistion->StartTransition(destination, nullptr, TransitionType::Auto);
}

void GameAppStateManager::EnterCurrentGameState() {
  if (IsFight(mCurrentGameAppState) || IsIn(ReLogin)) {  // they begin without questions
    OnceMore::Instance()->BeginOther();
    GameUIRoots::ClearQueuePopDiag();
    GameUIRoots::ResetPopDiaglog();  // unanswered: others may have led him there
  }
  switch (mCurrentGameAppState) {
    case Patch:
      PatchManager::Instance()->Init();
      StartRoutine(UpdatePatchProcess());
      break;
    case AppDataInit: StartRoutine(UpdateInitDataProcess()); break;
    case ShowLogo:
      Bus::AddListener(MsgConst::Msg_GoToLogin, On<&GameAppStateManager::OnMsg_GoToLogin>(this));
      Bus::AddListener(MsgConst::Msg_GoMainCity, On<&GameAppStateManager::OnMsgGoMainCity>(this));
      OnMsg_ShowLogo();
      break;
    case SelectRole: GoTo(SceneDestination::SelectRole); break;
    case CreateRole:
      Bus::AddListener(MsgConst::Msg_ServerLoginEnterEcho, On<&GameAppStateManager::OnMsgLoginEnterEcho>(this));
      break;
    case StoryLevel: GoTo(SceneDestination::StoryLevel); break;
    case Login: GoTo(SceneDestination::Login); break;
    case ReLogin:
      QuestNetInfo::SendDeeds();  // the next hero has done nothing of it
      QuestNetInfo::SendTTOBPass();
      UINetWaitting::RemoveAll();  // the login page needn't hear of them
      // He may have been thrown out in the middle of a trial or of a room, which don't go on with the next hero.
      TTOBManager::Instance()->SetRuning(false);
      if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
      Bus::AddListener(MsgConst::Msg_GoToLogin, On<&GameAppStateManager::OnMsg_GoToLogin>(this));
      Bus::AddListener(MsgConst::Msg_GoMainCity, On<&GameAppStateManager::OnMsgGoMainCity>(this));
      GoTo(SceneDestination::ReLogin);
      BroadcastManager::Instance()->ShowBroadcast(false);
      TittleBar::ClearTittleBar();
      Store()->CacheClear();
      AppGlobal::CleanData();
      break;
    case MainCity: {
      QevPlayerPrefs::Instance()->SetString("ACC_NAME", AppGlobal::AccName);
      auto room = MultiplayManager::Instance()->RoomProperty;
      if (AppGlobal::isInPvp && room && MultiplayerType{room->BattleMode} == MultiplayerType::InstanceRank)
        GameNetPortal::Instance()->StopConnection(false);
      AppGlobal::nLevelID = AppGlobal::MainCityId();  // a fight on its way may have named its own
      GoTo(SceneDestination::TileWorld);
      AppGlobal::PortalDummyDestPos.clear();
      AppGlobal::isEnterBossBattle(true);
      Store()->LevelRank = 0;
      AppGlobal::IsInstanceRankHelper = NetworkInstanceRankClient::isFloorGuest = false;
      constexpr auto kTrialRoom = Proto::CS::InstanceType{19};
      if (DataManager::Instance()->GetCurrentInstType() == kTrialRoom) AppGlobal::TrialRoomReset();
      Store()->SetInstEnterId(0);
      break;
    }
    case Map3D: GoTo(SceneDestination::TileWorldToMap); break;
    case BattlePVE:
      Bus::AddListener(MsgConst::Msg_LevelStart, On<&GameAppStateManager::OnMsg_LevelStart>(this));
      GoTo(SceneDestination::TileWorldToBattlePVE);
      break;
    case BattlePVP: GoTo(SceneDestination::TileWorldToBattlePVP); break;
    case BattleGVG: GoTo(SceneDestination::TileWorldToBattlePVE); break;
    case WorldBoss: GoTo(SceneDestination::TileWorldToWorldBoss); break;
    case BattleCOG: GoTo(SceneDestination::TileWorldToBattleCOG); break;
    case GuildMySpace3D: GoTo(SceneDestination::GuildMySpace); break;
    case BattleCOGOffline: GoTo(SceneDestination::TileWorldToBattleCOGOffline); break;
    case GuildCamp:
      GoTo(SceneDestination::GuildCampSpace);
      Store()->SetInstEnterId(0);
      break;
    default: break;
  }
}

void GameAppStateManager::OnMsg_ShowLogo() {
  if (auto root = CommonUtil::Find("UI Root")) {
    auto panel = root->Get<PatchPanel>();
    (panel ? panel : root->Add<PatchPanel>())->FadeOut();
  }
  Bus::SendMessage(MsgConst::Msg_GoToLogin, 0);
}

void GameAppStateManager::OnMsg_GoToLogin() {
  Bus::RemoveListener(MsgConst::Msg_GoToLogin, On<&GameAppStateManager::OnMsg_GoToLogin>(this));
  ChangeGameState(Login);
}

void GameAppStateManager::OnMsgGoMainCity() {
  Bus::RemoveListener(MsgConst::Msg_GoMainCity, On<&GameAppStateManager::OnMsgGoMainCity>(this));
  // It goes on from a scene without a picture: nobody is to see that.
  auto go = [] { QevApplication::LoadLevel("movie_cg"); };
  if (GameUIRoots::GetUI(ScreenRow::Of<LoadingPanel>().name)) return go();  // it would run nothing any more
  GameUIRoots::Open<LoadingPanel>({.post = go});
}

void GameAppStateManager::OnMsgLoginEnterEcho(const Message<MsgConst>& message) {
  if (*message.data.As<int32>() != 0) return;  // it has failed: another one may still succeed
  Bus::RemoveListener(MsgConst::Msg_ServerLoginEnterEcho, On<&GameAppStateManager::OnMsgLoginEnterEcho>(this));
  constexpr int32 kSkipIntro = 3;  // fingers on the screen
  if (Input::TouchCount() != kSkipIntro) return Bus::SendMessage(MsgConst::Msg_GoMainCity, 0);
  GoToCity();
}

void GameAppStateManager::OnMsg_LevelStart() {
  isLevelStart = true;
  Bus::RemoveListener(MsgConst::Msg_LevelStart, On<&GameAppStateManager::OnMsg_LevelStart>(this));
}
