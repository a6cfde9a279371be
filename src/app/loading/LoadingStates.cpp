/*
 * Leads the application from its first state to AppAllReady. UpdateAppLoading moves the short
 * states on, while three routines do the longer work: the hot-fix query leads to Patch, patching
 * to AppInfoInit, and loading the data to PlatformSDK. A reason in startError halts the chain,
 * since UpdateAppLoading then does nothing and the routines don't go on to the next state.
 */
#include "account/QevCollectClient.h"
#include "app/EventHandlerManager.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "app/loading/LoadingTipBox.h"
#include "app/patch/Hotfix.h"
#include "app/patch/PatchManager.h"
#include "audio/SoundManager.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/AssetBundlePatcher.h"
#include "content/patch/ConfigServer.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "engine/scene/World.h"
#include "ui/GameUIRoots.h"

using State = GameAppState;

void GameAppStateManager::UpdateAppLoading() {
  if (!startError.empty()) return;
  switch (mCurrentGameAppState) {
    case State::PlatformSDKInit: return EndLoadingState(State::ConfigServer);
    case State::ConfigServer:
      // Without this the next update would find ConfigServer again and start a second query.
      mCurrentGameAppState = State::None;  // the query leads on
      StartRoutine(PostHotfix());
      return;
    case State::AppInfoInit:
    case State::AppInfoCheck:
      // Nothing moves until the sub-state has been set from None; then it rises by one per update
      // until Done.
      if (mCurrSubWorkState == GameAppSubWorkState::None) return;
      if (mCurrSubWorkState != GameAppSubWorkState::Done) {
        mCurrSubWorkState = static_cast<GameAppSubWorkState>(static_cast<int32>(mCurrSubWorkState) + 1);
        return;
      }
      if (mCurrentGameAppState == State::AppInfoInit) return EndLoadingState(State::AppInfoCheck);
      // The resources must be ready before AppDataInit, the state for loading data.
      ResourceManager::Instance()->Init();
      return EndLoadingState(State::AppDataInit);
    case State::PlatformSDK: return EndLoadingState(State::AppAllReady);
    default: return;
  }
}

void GameAppStateManager::EndLoadingState(GameAppState next) {
  OnSceneLoadOK();
  ChangeGameState(next);
}

// Asks until there is an answer or the player gives up, which quits the program. With patching
// switched off it goes straight on to Patch.
Routine GameAppStateManager::PostHotfix() {
  auto patches = PatchManager::Instance();
  PatchManager::VersionInfo();
  bool isAnswered = !ConfigServer::EnablePatch();
  while (!isAnswered) {
    // Fresh for each try and shared with both callbacks, which may outlive a single pass.
    auto answer = MakeShared<std::optional<bool>>();
    AWAIT(Hotfix::PostHotfixVersion(
        GameCfg::Load(), PatchManager::VersionInfo(), [answer](const HotfixInfo&) { *answer = true; },
        [answer](const std::string& why) {
          Console::Error("The hot-fix service doesn't answer: " + why);
          *answer = false;
        }));
    // An empty answer isn't equal to true either, so a query that ends without calling back counts
    // as failed.
    isAnswered = *answer == true;
    if (isAnswered) break;
    AWAIT(patches->ShowTipBox());
    if (patches->TipBox && patches->TipBox->bTryAgagin) continue;
    World::RequestQuit();
    co_return;
  }
  EndLoadingState(State::Patch);
}

Routine GameAppStateManager::UpdatePatchProcess() {
  auto patches = PatchManager::Instance();
  patches->OnSetLoadingProgressBar(0, 100, false);
  auto builder = [](auto& file, auto& packaged, auto& current) {
    AssetBundlePatcher::Instance()->GeneratePatchedInfo(file, packaged, current);
  };
  AWAIT(patches->StartAutoPatchTask(ConfigServer::EnablePatch(), builder));
  // Copied over, because UpdateAppLoading and StartUp look only at the error held here.
  startError = patches->startError;
  if (startError.empty()) EndLoadingState(State::AppInfoInit);
}

Routine GameAppStateManager::UpdateInitDataProcess() {
  auto patches = PatchManager::Instance();
  auto progress = [patches](int32 percent) { patches->OnIncreaseLoadingProgressBar(percent); };
  patches->OnSetMainProgressBar(0, 100);
  patches->ShowLoading(true);
  patches->OnSetLoadingProgressBar(0, 100, true);  // what was fetched or copied has filled it
  progress(30);
  while (!AssetBundleManager::Instance()->InitOK()) AWAIT(NextFrame());
  if (AssetBundleManager::Instance()->HasManifest()) {
    AWAIT(DataManager::Instance()->InitData());
    startError = DataManager::Instance()->startError;
  } else {
    startError = "The list of asset bundles can't be read";
  }
  if (!startError.empty()) {
    PatchManager::CleanPatchedInfoFile();  // the next start takes the program's own content
    co_return;
  }
  progress(40);
  // The collector is told only of 40, 80 and 100, not of each step of the bar.
  QevCollectClient::Loading100(40);
  AWAIT(SoundManager::InitAudioSystem());
  progress(80);
  QevCollectClient::Loading100(80);
  EventHandlerManager::Instance()->InitHandlers();
  AWAIT(NextFrame());
  progress(85);
  // The same two steps as EndLoadingState, with a frame between them so the bar can be drawn.
  OnSceneLoadOK();
  AWAIT(NextFrame());
  progress(90);
  // The state may already move on to AppAllReady while this routine fills the last of the bar.
  ChangeGameState(State::PlatformSDK);
  AWAIT(NextFrame());
  progress(95);
  AWAIT(NextFrame());
  progress(100);
  AWAIT(NextFrame());
  QevCollectClient::Loading100(100);
}

void GameAppStateManager::SetLoadingProcessHint(const std::string& text) {
  // Does nothing while no loading screen is open.
  if (auto loading = GameUIRoots::Get<LoadingPanel>()) loading->SetProgressHint(text);
}
