/*
 * Sets up the components, the state and the scene source, loads the first scene and then reports
 * each frame whether the game is ready or can't start.
 */
#include "app/StartUp.h"

#include "app/GameAppStateManager.h"
#include "app/GameComponents.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/scene/Device.h"

static constexpr const char* kFirstScene = "start";

// Only a missing first scene is a start error; for others the caller just gets false.
static bool MakeScene(const std::string& name) {
  const bool isThere = AssetBundle::MakeScene(name);
  if (!isThere && name == kFirstScene) GameAppStateManager::startError = "There is no content";
  return isThere;
}

Handle<StartUp> StartUp::Begin() {
  AddGameComponents();
  GameAppStateManager::mCurrentGameAppState = GameAppStateManager::mLastGameAppState = GameAppState::None;
  GameAppStateManager::startError.clear();
  AtReset([] { Scenes::source = nullptr; });
  // Must be set before Load, which asks it for the scene.
  Scenes::source = &MakeScene;
  Scenes::Load(kFirstScene);
  auto object = SceneObject::Create("StartUp");
  Scenes::KeepAcrossLoads(object);
  return object->Add<StartUp>();
}

void StartUp::Update() {
  if (auto& why = GameAppStateManager::startError; !why.empty())
    error = why + ". Start it again; if that doesn't help, remove the folder " + Device::streamingPath +
            ", which ./run builds anew";
  // Stays true once reached, whatever state follows.
  isReady |= GameAppStateManager::IsIn(GameAppState::AppAllReady);
}
