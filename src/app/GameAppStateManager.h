#pragma once

#include <string>
#include <vector>

#include "app/GameAppState.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Routine.h"
#include "lang/Lang.h"

class GameWorld;
class GatewayServer;
class LogicServer;
class MainCityScreen;
class SceneTranistion;
enum class MsgConst : int32;
enum class SceneDestination : int32;

// Holds the one state of the application and leads every change of it.
class GameAppStateManager final : public BehaviorSingleton<GameAppStateManager> {
 public:
  enum class GameAppSubWorkState : int32 { None = 0, Prepare, Downloading, UnPacking, Done };

  void Awake() override;
  void Start() override { Init(); }
  void Update() override;

  // ---- The state
  static inline GameAppState mCurrentGameAppState = GameAppState::None;
  static inline GameAppState mLastGameAppState = GameAppState::None;
  static GameAppState GetCurrentWorldState() { return mCurrentGameAppState; }
  static bool IsIn(GameAppState state) { return mCurrentGameAppState == state; }
  static GameAppState GetLastWorldState() { return mLastGameAppState; }

  void ChangeGameState(GameAppState state);                    // to the present one too: left and entered again
  void ChangeGameStateDelay(GameAppState state, float delay);  // seconds of game time; later changes don't cancel it
  static void GoToCity();                                      // the same, to the role's main city
  bool CanbeEnterGameState(GameAppState state);
  GameAppSubWorkState mCurrSubWorkState = GameAppSubWorkState::None;
  void SetCurrSubWorkState(GameAppSubWorkState state) { mCurrSubWorkState = state; }
  int32 backToWorld = -1;  // the screen to go on to once the city is there

  Ptr<GameWorld> ActiveGameWorld;
  Handle<SceneObject> SceneTranistor;
  Handle<SceneTranistion> mSceneTranistion;
  Handle<MainCityScreen> mcs;
  bool isLevelStart = false;
  bool fightState = true;

  // ---- Scenes
  void OnSceneLoadOK();  // opens the state's screens
  void RemoveLoadingMask();
  void RemoveLoadingMaskWait();  // 3 s later

  // ---- Loading, from the first frame to AppAllReady
  static inline std::string startError;  // why there can be no game; nothing goes on then
  void SetLoadingProcessHint(const std::string& text);

  // ---- Long time without input: the frame rate sinks
  static constexpr float timePeriod = 30;  // s
  bool EnableCheckNoInput() const { return enableCheckNoInput_; }
  void SetEnableCheckNoInput(bool enable);

  // ---- Background, focus and quit
  bool hasFocus = true;                          // the player looks at the game
  void AddFocusListener(Action<bool> listener);  // true when gained; a listener added twice is called twice
  void RemoveFocusListener(const Action<bool>& listener);
  void AddPauseListener(Action<bool> listener);  // true on the way to the background
  void RemovePauseListener(const Action<bool>& listener);
  void AddQuitListener(Action<> listener);
  void RemoveQuitListener(const Action<>& listener);
  void OnApplicationFocus(bool gained) override;
  void OnApplicationPause(bool toBackground) override;
  void OnApplicationQuit() override;

  // ---- Server links; a callback gets 0 on success, a negative code otherwise
  void ConnectGateway(const std::string& ip, int32 port, Action<int32> callback);
  void ConnectLogicServer(const std::string& ip, int32 port, Action<int32> callback);
  bool IsGateValid() const;
  bool IsGateAway() const;
  bool IsLoginValid() const;
  void ConnectHttpLink(Action<> connectSuccess);
  void ConnectLogicServerLink();
  void ReconnectGateway();
  void ShowReReconnectGatewayTips();
  void VerifyTimeFreshInfo(Action<> successCallback);
  bool IsLoginElseWhere = false;  // nobody watches for another login of this account, or one has come
  void EnableCheckLoginElseWhere(bool enable);

 private:
  void Init();
  Routine ChangeLater(GameAppState state, float delay);
  void LeaveLastGameState();
  void LeaveFight();
  void EnterCurrentGameState();
  void OnGameFightStateChange(GameAppState state);
  void GoTo(SceneDestination destination);
  void OnMsg_ShowLogo();
  void OnMsg_GoToLogin();
  void OnMsgGoMainCity();
  void OnMsgLoginEnterEcho(const Message<MsgConst>& message);
  void OnMsg_LevelStart();

  void UpdateAppLoading();
  void EndLoadingState(GameAppState next);
  Routine PostHotfix();
  Routine UpdatePatchProcess();
  Routine UpdateInitDataProcess();

  void OnCityLoaded();
  bool OnBattleLoaded();
  void OnChallengeLoaded();
  void OnCampLoaded();
  void PlaySceneSounds();
  void WaitMainCityLoadSuccess();
  Routine WaitLoadingFinish(float time);

  void CheckNoInput();
  void CheckConnectionAfterPause();
  void OnMsgLoginElseWhere();

  std::vector<Action<bool>> focusListeners_;
  std::vector<Action<bool>> pauseListeners_;
  std::vector<Action<>> quitListeners_;
  Shared<GatewayServer> gatewayServer_;
  Shared<LogicServer> logicServer_;
  double appPausedTime_ = -std::numeric_limits<double>::infinity();  // real time since the start
  double lastInputTime_ = 0;                                         // the same
  bool onLongNoInput_ = false;
  bool enableCheckNoInput_ = false;
};
