#include "app/StartUp.h"

#include "app/EventHandlerManager.h"
#include "app/GameComponents.h"
#include "content/PatchManager.h"
#include "content/ResourceManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/patch/ConfigServer.h"
#include "content/patch/Hotfix.h"
#include "data/DataManager.h"

Handle<StartUp> StartUp::Begin() {
  AddGameComponents();
  Hotfix::LoadLocal();
  AtReset([] { Scenes::source = nullptr; });
  Scenes::source = &AssetBundle::MakeScene;
  Scenes::Load("start");
  auto object = SceneObject::Create("StartUp");
  Scenes::KeepAcrossLoads(object);
  return object->Add<StartUp>();
}

Routine StartUp::Run() {
  while (Scenes::IsLoading()) AWAIT(NextFrame());
  auto patches = PatchManager::Instance();
  patches->Init();
  patches->ShowLoading(true);
  Console::Info("Loading: content " + std::to_string(PatchManager::VersionInfo()));
  auto builder = [](auto& file, auto& packaged, auto& current) {
    AssetBundlePatcher::Instance()->GeneratePatchedInfo(file, packaged, current);
  };
  AWAIT(Ended(patches->StartRoutine(patches->StartAutoPatchTask(ConfigServer::EnablePatch(), builder))));
  error = patches->startError;
  if (!error.empty()) co_return;

  Console::Info("Loading: asset bundles");
  ResourceManager::Instance()->Init();
  while (!AssetBundleManager::Instance()->InitOK()) AWAIT(NextFrame());

  if (AssetBundleManager::Instance()->HasManifest()) {
    Console::Info("Loading: tables");
    patches->OnSetLoadingProgressBar(0, 100, false);
    AWAIT(DataManager::Instance()->InitData());
    error = DataManager::Instance()->startError;
  } else {
    error = "The list of asset bundles can't be read";
  }
  if (!error.empty()) {
    PatchManager::CleanPatchedInfoFile();  // the next start takes the program's own content
    co_return;
  }
  EventHandlerManager::Instance()->InitHandlers();
  patches->ShowLoading(false);
  isReady = true;
}
