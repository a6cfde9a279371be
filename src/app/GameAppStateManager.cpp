/*
 * Does the manager's work of each frame and answers what the system reports about focus,
 * background and quit. A frame first looks for input, if that is enabled, then lets the network
 * work and then moves the loading on. On pause and quit the registered listeners are told before
 * the manager does its own part. Time stamps from the real-time clock, taken at the last input and
 * on the way to the background, decide what happens later.
 */
#include "app/GameAppStateManager.h"

#include "app/AppGlobal.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "engine/audio/AudioEvents.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "features/settings/GameSystemSetting.h"
#include "net/GatewayServer.h"
#include "net/LogicServer.h"
#include "net/NetManager.h"

void GameAppStateManager::Awake() {
  Scenes::KeepAcrossLoads(object);
  // The state and the error text are static and would otherwise outlive a reset.
  AtReset([] {
    mCurrentGameAppState = mLastGameAppState = GameAppState::None;
    startError.clear();
  });
}

void GameAppStateManager::Update() {
  if (enableCheckNoInput_) CheckNoInput();
  NetManager::UpdateProcess();
  UpdateAppLoading();
}

void GameAppStateManager::SetEnableCheckNoInput(bool enable) {
  // Counting begins when the check is switched on; an old stamp could make the game idle at once.
  // Enabling it again while it is on doesn't restart the count.
  if (enable && !enableCheckNoInput_) lastInputTime_ = Time::RealtimeSinceStartup();
  enableCheckNoInput_ = enable;
}

// The frame rate setting is touched only when the condition changes, not each frame. With the last
// input at 100 s, the first frame after 130 s lowers the rate, and the next key or touch lifts
// that again.
void GameAppStateManager::CheckNoInput() {
  const double now = Time::RealtimeSinceStartup();
  if (Input::AnyKeyDown() || Input::TouchCount() > 0) {
    lastInputTime_ = now;
    if (std::exchange(onLongNoInput_, false))
      AppGlobal::GameSetting()->SetStaticTargetFrameRate(staticFrameAction::NoInput, false);
  } else if (!onLongNoInput_ && now - lastInputTime_ > timePeriod) {
    onLongNoInput_ = true;
    AppGlobal::GameSetting()->SetStaticTargetFrameRate(staticFrameAction::NoInput, true);
  }
}

// ---- Background, focus and quit

namespace {

template <class Listener>
void AddOnce(std::vector<Listener>& listeners, Listener listener) {
  if (!Has(listeners, listener)) listeners.push_back(std::move(listener));
}

// Removes the first match only, so a focus listener that was added twice has to be removed twice.
// An unknown one is ignored.
template <class Listener>
void RemoveOne(std::vector<Listener>& listeners, const Listener& listener) {
  auto found = std::find(listeners.begin(), listeners.end(), listener);
  if (found != listeners.end()) listeners.erase(found);
}

// The list is taken by value: a listener may add or remove listeners during the call without
// disturbing the loop. Each call has its own Guard, so that one failure doesn't keep the others
// from being told.
template <class Listener, class... Args>
void Tell(std::vector<Listener> listeners, Args... args) {
  for (auto& listener : listeners) Guard("listener", [&] { listener(args...); });
}

}  // namespace

void GameAppStateManager::AddFocusListener(Action<bool> listener) { focusListeners_.push_back(std::move(listener)); }
void GameAppStateManager::RemoveFocusListener(const Action<bool>& listener) { RemoveOne(focusListeners_, listener); }
void GameAppStateManager::AddPauseListener(Action<bool> listener) { AddOnce(pauseListeners_, std::move(listener)); }
void GameAppStateManager::RemovePauseListener(const Action<bool>& listener) { RemoveOne(pauseListeners_, listener); }
void GameAppStateManager::AddQuitListener(Action<> listener) { AddOnce(quitListeners_, std::move(listener)); }
void GameAppStateManager::RemoveQuitListener(const Action<>& listener) { RemoveOne(quitListeners_, listener); }

void GameAppStateManager::OnApplicationFocus(bool gained) {
  hasFocus = gained;
  Tell(focusListeners_, gained);
}

void GameAppStateManager::OnApplicationPause(bool toBackground) {
  Tell(pauseListeners_, toBackground);
  AudioOutput::Get().isMuted = toBackground;
  if (toBackground) {
    // Real time, because the stamp is compared with the clock after the return.
    appPausedTime_ = Time::RealtimeSinceStartup();
    Logger::EndSession();
    Console::Info("The game pauses: another program is in front");
  } else {
    CheckConnectionAfterPause();
    Logger::StartSession();
    Console::Info("The game goes on: it is in front again");
  }
  AppGlobal::GameSetting()->SetStaticTargetFrameRate(staticFrameAction::ApplicationPause, toBackground);
}

// Short absences are ignored: after 59 s nothing is checked, after 61 s a lost link is reported.
// Without an earlier pause the stamp is minus infinity, so the check goes ahead.
void GameAppStateManager::CheckConnectionAfterPause() {
  constexpr double reconnectSeconds = 60;
  if (Time::RealtimeSinceStartup() - appPausedTime_ <= reconnectSeconds) return;
  // StoryLevel has to be named separately, since its number lies below MainCity.
  const bool isPlaying =
      mCurrentGameAppState >= GameAppState::MainCity || mCurrentGameAppState == GameAppState::StoryLevel;
  if (isPlaying && !NetManager::GetNetProcessLayer(eNetLayerType_GameLogic)->IsConnected())
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ConnectMiss, 0, eNetLayerType_GameLogic);
}

void GameAppStateManager::OnApplicationQuit() {
  // Listeners come first, so that preferences they still change are part of the save.
  Tell(quitListeners_);
  QevPlayerPrefs::Instance()->Save();
  Logger::EndSession();
  NetManager::GetNetProcessLayer(eNetLayerType_GameLogic)->Close();
}
