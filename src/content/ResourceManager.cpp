/*
 * Keeps one task for each asset path, and answers everybody who asks for that path from it. The
 * first request makes the task and sends a LoadRequest to AssetBundleManager; later ones queue in
 * mTasks until Finish stores the object and calls them all. After that the answer is given inside
 * the call. Sprites, textures and icons take the same way but ask for loading at once. Bundles
 * that were loaded are noted in a list, from which they are let go later.
 */
#include "content/ResourceManager.h"

#include "content/GlobalCfg.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"

void ResourceManager::Init() {
  Scenes::source = &AssetBundle::MakeScene;
  AssetBundleManager::Instance()->InitInfo();
}

void ResourceManager::LoadResource(const std::string& path, ResLoadDelegate loaded, Shared<ResLoadParams> param,
                                   AssetKind kind) {
  if (!loaded) return;
  auto [found, isNew] = resourceDB_.try_emplace(path);
  if (isNew) found->second = MakeShared<ResourceTask>();
  auto task = found->second;
  // A failed load is done too: it answers with nothing again, and isn't tried anew until Clear has
  // forgotten it.
  if (task->isDone) {
    Guard("a finished load", [&] { loaded(param, task->mObject); });
    return;
  }
  // Queued before the start, because the answer may come inside StartTask; added afterwards, the
  // callback would wait in a finished task.
  task->mTasks.push_back({std::move(loaded), std::move(param)});
  if (isNew) StartTask(path, kind);
}

void ResourceManager::LoadResourceFromPreload(const std::string& path, ResLoadDelegate loaded,
                                              Shared<ResLoadParams> param, AssetKind kind) {
  LoadResource(Replace(path, ".prefab", ""), std::move(loaded), std::move(param), kind);
}

void ResourceManager::PreLoadResource(const std::string& path, AssetKind kind) {
  // Nobody waits in such a task, so Clear can forget it while it is still loading.
  if (path.empty() || !resourceDB_.try_emplace(path, MakeShared<ResourceTask>()).second) return;
  StartTask(path, kind);
}

void ResourceManager::StartTask(const std::string& path, AssetKind kind, bool isAtOnce) {
  auto request = MakeShared<LoadRequest>();
  request->callbackFunc = [this](Shared<ResLoadParams> param, Handle<Object> loaded) { Finish(param, loaded); };
  request->param = MakeShared<ResLoadParams>();
  // Finish finds the task again by this path, so it must be the very key of resourceDB_.
  request->param->info = path;
  request->path = path;
  request->resType = kind;
  request->isAtOnce = isAtOnce;
  request->resName = path.substr(path.rfind('/') + 1);
  size_t mark = path.rfind('$');
  if (mark == std::string::npos) Console::Error("A path names no bundle: " + path);
  // The bundle reaches to the end of the folder with the last "$":
  // "Prefab/UI/$CommonScreen/GameUIRoot.prefab" gives "Prefab/UI/$CommonScreen" and the asset
  // "GameUIRoot.prefab". Without a mark the whole path serves as the bundle's name, and the
  // request still goes out.
  request->bundleName = mark == std::string::npos ? path : path.substr(0, path.find('/', mark));
  AssetBundleManager::Instance()->LoadObject(request);
}

void ResourceManager::Finish(Shared<ResLoadParams> param, Handle<Object> loaded) {
  const std::string& bundle = param->bundleName;
  // Noted before the task is looked up, so that a bundle can be let go even if its asset has been
  // forgotten meanwhile.
  if (param->bBundleLoaded && !Has(mLoadedBundleList, bundle)) mLoadedBundleList.push_back(bundle);
  auto found = resourceDB_.find(param->info);
  if (found == resourceDB_.end() || found->second->isDone) return;  // forgotten meanwhile
  auto task = found->second;
  if (!loaded && makeMissing) loaded = makeMissing(param->info);
  task->mObject = loaded;
  // Marked done and the queue taken out before the first callback runs. One that asks for the same
  // path again is then answered directly and doesn't change the list being walked.
  task->isDone = true;
  for (auto& waiting : std::exchange(task->mTasks, {}))
    Guard("a finished load", [&] { waiting.mCallback(waiting.mParam, task->mObject); });
}

Handle<Object> ResourceManager::Load(const std::string& path, AssetKind kind) {
  auto found = resourceDB_.find(path);
  // Null also while a load of this path is still under way; this call doesn't wait for it.
  if (found != resourceDB_.end()) return found->second->mObject;
  Handle<Object> loaded = BuiltIn::Load(path, kind);
  // Not noted as a failure, so LoadResource can still look for the path in the bundles.
  if (!loaded) return nullptr;
  auto task = MakeShared<ResourceTask>();
  task->mObject = loaded;
  task->isDone = true;
  resourceDB_[path] = task;
  return loaded;
}

// Pictures come at once, as icons: a card would be bare for a frame.
void ResourceManager::Load2dSprite(const std::string& path, Action<Handle<SpriteAsset>> loaded) {
  // Makes the entry first, so that LoadResource below finds it and doesn't start an ordinary load.
  // If one is already running, this request just joins its queue.
  if (resourceDB_.try_emplace(path, MakeShared<ResourceTask>()).second) StartTask(path, AssetKind::Sprite, true);
  LoadResource(
      path, [loaded](Shared<ResLoadParams>, Handle<Object> sprite) { loaded(sprite.As<SpriteAsset>()); }, nullptr,
      AssetKind::Sprite);
}

void ResourceManager::LoadTexture(const std::string& path, ResLoadDelegate loaded, Shared<ResLoadParams> param) {
  if (resourceDB_.try_emplace(path, MakeShared<ResourceTask>()).second) StartTask(path, AssetKind::Texture, true);
  LoadResource(path, std::move(loaded), std::move(param), AssetKind::Texture);
}

// --- icons ---

static Handle<Atlas> AtlasOf(Handle<Object> asset) {
  auto whole = asset.As<SceneObject>();
  return whole ? whole->Get<Atlas>() : nullptr;
}

// At once: until then a page that has just opened would show the pictures of its template.
void ResourceManager::LoadIcon(const std::string& path, Action<Handle<Atlas>> loaded) {
  if (resourceDB_.try_emplace(path, MakeShared<ResourceTask>()).second) StartTask(path, AssetKind::Template, true);
  LoadResource(path, [loaded](Shared<ResLoadParams>, Handle<Object> asset) { loaded(AtlasOf(asset)); });
}

void ResourceManager::LoadIcon(const std::string& path, Action<Shared<ResLoadParams>, Handle<Atlas>> loaded,
                               Handle<Sprite> widget, const std::string& spriteName) {
  // These parameters are the caller's own; here info holds the sprite's name, not a path as in
  // StartTask.
  auto param = MakeShared<ResLoadParams>();
  param->userdata0 = widget;
  param->info = spriteName;
  LoadIcon(path, [loaded, param](Handle<Atlas> atlas) { loaded(param, atlas); });
}

void ResourceManager::LoadIcon(const std::string& path, const std::string& spriteName, Handle<Sprite> widget,
                               Action<Handle<Atlas>> loaded) {
  LoadIcon(path, [=](Handle<Atlas> atlas) {
    // The widget may be gone by the time the atlas comes; the callback is called all the same.
    if (widget) {
      widget->atlas = atlas;
      widget->spriteName = spriteName;
    }
    loaded(atlas);
  });
}

void ResourceManager::LoadIcon(const std::string& path, Handle<Sprite> widget,
                               Action<Handle<Atlas>, Handle<Sprite>> loaded) {
  LoadIcon(path, [=](Handle<Atlas> atlas) { loaded(atlas, widget); });
}

// --- letting go ---

void ResourceManager::Clear() {
  // Tasks that somebody waits for stay, or their callbacks would never be called. Finished ones
  // have an empty queue and go.
  std::erase_if(resourceDB_, [](auto& entry) { return entry.second->mTasks.empty(); });
  ClearLoadedBundle();
}

static void Unload(const std::string& bundle) {
  if (auto bundles = AssetBundleManager::Instance()) bundles->UnloadAssetBundle(bundle, false);  // else the game ends
}

void ResourceManager::ClearLoadedBundle() {
  for (auto& name : std::exchange(mLoadedBundleList, {})) Unload(name);
}

void ResourceManager::RemoveResourceBundle(const std::string& name) {
  // Acts only on bundles noted as loaded; assets already in resourceDB_ stay there.
  if (std::erase(mLoadedBundleList, name)) Unload(name);
}

std::string ResourceManager::GetUIPrefabName(const std::string& path) {
  // "Prefab/UI/$CommonScreen/GameUIRoot.prefab" becomes "Prefab_UI__CommonScreen", with two
  // underscores for the slash and the mark, and that is turned into the stored name.
  std::string folder = path.substr(0, path.find_last_of("\\/"));
  for (char& letter : folder)
    if (letter == '\\' || letter == '/' || letter == '$') letter = '_';
  return ABNameHash::StoredName(folder);
}
