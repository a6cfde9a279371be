#include "app/StartUp.h"

#include "app/GameAppStateManager.h"
#include "app/GameComponents.h"
#include "engine/bundles/AssetBundle.h"

Handle<StartUp> StartUp::Begin() {
  AddGameComponents();
  GameAppStateManager::mCurrentGameAppState = GameAppStateManager::mLastGameAppState = GameAppState::None;
  GameAppStateManager::startError.clear();
  AtReset([] { Scenes::source = nullptr; });
  Scenes::source = &AssetBundle::MakeScene;
  Scenes::Load("start");
  auto object = SceneObject::Create("StartUp");
  Scenes::KeepAcrossLoads(object);
  return object->Add<StartUp>();
}

void StartUp::Update() {
  error = GameAppStateManager::startError;
  isReady |= GameAppStateManager::GetCurrentWorldState() == GameAppState::AppAllReady;
}
