/*
 * Turns requests for assets and scenes into open bundles and answers them through callbacks.
 * InitInfo has to run first: it opens the bundle with the manifest, without which no name can be
 * checked. A request then queues its bundle, and what that needs, at one of two loaders and joins
 * the list of operations. Update opens queued bundles, lets the operations look for their results
 * and drops those that are done. Letting go works through timers and records of what needs what,
 * and a sweep every 100 frames closes what these leave behind.
 */
#include "content/bundles/AssetBundleManager.h"

#include "content/GlobalCfg.h"
#include "content/bundles/AssetBundlePatcher.h"
#include "content/patch/PatchFolders.h"
#include "core/Util.h"
#include "engine/bundles/AssetBundleManifest.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"

static std::string BundleOfScene(const std::string& scene) { return ABNameHash::StoredName(scene + "_bundle3d"); }

// Plain names; SetManifest has them turned into stored ones and adds what they need. Being listed
// keeps a bundle from being closed but doesn't open it.
const BundleNames AssetBundleManager::persistentBundles = {
    "prefab_ui__popdialogscreen",
    "prefab_ui__commonscreen",
    "prefab_ui__fightuicommon",
    "prefab_ui__maincityandrolebagui",
    "arts__scenesshader",
    "prefab_atlas__uicommon",
    "arts__shadersngui",
    "arts_effect__mesh",
    "arts_ui__fonts",
    "arts_shader__shader_svc",
    "prefab_atlas__icon",
    "arts_shader__ttstandardsvcandshader",
    "arts_shader__effectsvcandshader",
    "prefab_ui__roomscreen",
    "prefab_ui__pvpscreen__pvpresultscreen",
};

const BundleNames AssetBundleManager::encryptBundles = {
    "data.bundle3d",
    "prefab_ui__levelandmap",
    "prefab_atlas__uicommon",
    "prefab_atlas__skilllinkscreen",
    "prefab_atlas__icon",
    "prefab_atlas__kyv2iconequip",
    "arts_character_boss__boss01_randgrith",
    "arts_character_boss__boss02_ein",
    "arts_character_boss__boss03_alberich",
    "arts_character_boss__boss04_surtr",
    "arts_character_boss__boss05_skoll",
    "arts_character_boss__boss06_hati",
    "arts_character_boss__boss07_eyeball",
    "arts_character_boss__boss08_cthylla",
    "arts_character_boss__boss09",
    "arts_character_boss__boss09_thrym",
    "arts_character_boss__boss10_hydra",
    "arts_character_boss__boss11_kraken",
    "arts_character_boss__boss13_sigurd",
    "arts_character_boss__boss14_skuld",
    "arts_character_boss__boss15_verdandi",
    "arts_character_boss__boss16_urd",
    "arts_character_boss__boss17_brynhild",
    "arts_character_boss__boss18_modi",
    "arts_character_boss__boss19_oldbones",
    "arts_character_boss__boss20_glut",
    "arts_character_boss__boss21_angrboda",
    "arts_character_boss__boss22_hrungnir",
    "arts_character_boss__boss23_thrud",
    "arts_character_boss__boss24_shahlimnir",
    "arts_character_boss__boss25_baldur",
    "arts_character_boss__boss26_odin",
    "arts_character_boss__bossex01_ymir",
    "arts_character_monster__monster_l008",
    "arts_character_monster__monster_l010",
    "arts_character_monster__monster_l010_1",
    "arts_character_npc__item01_hugtree",
    "arts_character_npc__item01_hugtree_fight",
    "arts_character_npc__item01_hugtree_store",
    "arts_character_npc__npc01_odalf",
    "arts_character_npc__npc02_nerys",
    "arts_character_npc__npc003",
    "arts_character_npc__npc03_gorran",
    "arts_character_role_avatar__role03",
    "arts_character_role_avatar__role03_a000",
    "arts_character_role_avatar__role03_assassins",
    "arts_character_role_avatar__role03_warriors",
    "arts_character_role_avatar__role04_irene",
    "arts_character_role_avatar__role04_irene_gunner",
    "arts_character_role_avatar__role4_irene_caster",
    "arts_character_role_avatar__role05_chaos",
};

// Expects a stored name. The set is built at the first call, so EnableABName2Hash must have its
// final value by then.
bool AssetBundleManager::NeedEncrypt(const std::string& bundle) {
  static const std::unordered_set<std::string> stored = [] {
    std::unordered_set<std::string> names;
    for (auto& name : encryptBundles) names.insert(ABNameHash::StoredName(name));
    return names;
  }();
  return stored.contains(bundle);
}

// --- start ---

void AssetBundleManager::Awake() {
  MonoSingleton::Awake();
  Scenes::KeepAcrossLoads(object);
}

void AssetBundleManager::InitInfo() { StartRoutine(InitBundleInfo()); }

Routine AssetBundleManager::InitBundleInfo() {
  const std::string folder = PatchFolders::RelativePath() + "/";
  // Folders and table come first, because a loader asks the patcher where a bundle lies, that of
  // the manifest included.
  AssetBundlePatcher::Instance()->SetUrl("file://" + Device::streamingPath + folder,
                                         "file://" + Device::persistentPath + folder);
  AssetBundlePatcher::Instance()->InitPatchedInfo(PatchFolders::PersistentPatchedInfo());

  std::string name = ABNameHash::StoredName(Utility::GetPlatformName());
  auto manifest = MakeShared<AssetBundleLoadAssetOperation>(name, "AssetBundleManifest", AssetKind::Manifest);
  // This bundle can't pass through LoadAssetBundle, which refuses all names until there is a
  // manifest. So it is queued directly and marked as fetched by hand.
  manifest->isFetched = true;
  loadAssetBundleInternal(name);
  m_InProgressOperations.push_back(manifest);
  AWAIT(Done(manifest));
  if (auto found = manifest->asset.As<AssetBundleManifest>())
    SetManifest(found);
  else
    Console::Error("The list of asset bundles can't be read: nothing will be loaded. Looked for " +
                   AssetBundlePatcher::Instance()->GetUrl(name));
  // Set after a failure too: from now on Begin turns requests down at once instead of letting them
  // wait for a manifest.
  isInitOk_ = true;

  // Whoever was early gets an answer now.
  for (auto& operation : std::vector(m_InProgressOperations)) {
    if (operation->isFetched) continue;
    operation->isFetched = LoadAssetBundle(operation->m_AssetBundleName);
    if (!operation->isFetched) operation->m_DownloadingError = "there is no such bundle";
  }
}

void AssetBundleManager::SetManifest(Handle<AssetBundleManifest> manifest) {
  if (m_AssetBundleManifest == manifest) return;
  m_AssetBundleManifest = manifest;
  auto names = manifest->GetAllAssetBundles();
  known_ = {names.begin(), names.end()};
  // The cache must have the new manifest, and have dropped its old answers, before persist_ asks
  // it what the lasting bundles need.
  cache_.Init(manifest);
  persist_.Init(cache_, persistentBundles);
}

// --- bundles ---

bool AssetBundleManager::LoadAssetBundle(const std::string& bundle) {
  if (!m_AssetBundleManifest) return false;
  if (!known_.contains(bundle)) {
    Console::Error(bundle + " isn't in the list of bundles");
    return false;
  }
  loadAssetBundleInternal(bundle);
  DependSet needs = cache_.GetAllDependencies(bundle);
  // A bundle has one record however often it is asked for, so a single UnloadAssetBundle lets it
  // go. If A needs B and C, the record of A adds 1 to the count of both.
  loadedDepend_.LoadDepend(bundle, needs);
  if (!needs) return true;
  for (auto& name : *needs) {
    // An unknown need is reported and left out. GetLoadedAssetBundle skips it too, or the request
    // would wait for ever.
    if (known_.contains(name))
      loadAssetBundleInternal(name);
    else
      Console::Error(name + " isn't in the list of bundles");
  }
  return true;
}

void AssetBundleManager::loadAssetBundleInternal(const std::string& bundle) {
  // Comes before the early return: a bundle that is still open may have a timer running that would
  // close it under its new user.
  cacheMgr_.Cancel(bundle);
  auto* loaded = m_LoadedAssetBundles.Find(bundle);
  if (loaded && *loaded) return;
  if (!m_DownloadingErrors.contains(bundle)) LoaderOf(bundle).LoadAssetBundleInternal(bundle);
}

// When null comes back, the error tells two cases apart: filled in, the bundle has failed for
// good; untouched, the bundle or something it needs isn't open yet.
Handle<AssetBundle> AssetBundleManager::GetLoadedAssetBundle(const std::string& bundle, std::string& error) {
  auto failed = m_DownloadingErrors.find(bundle);
  if (failed != m_DownloadingErrors.end()) {
    error = failed->second;
    return nullptr;
  }
  Handle<AssetBundle> found = m_LoadedAssetBundles.Or(bundle);
  DependSet needs = found ? cache_.GetAllDependencies(bundle) : nullptr;
  if (!needs) return found;
  for (auto& name : *needs)  // it can do without one that has failed
    if (!m_DownloadingErrors.contains(name) && known_.contains(name) && !m_LoadedAssetBundles.Or(name)) return nullptr;
  return found;
}

void AssetBundleManager::OpenBundles() {
  plain_.Update(m_LoadedAssetBundles, m_DownloadingErrors);
  encrypted_.Update(m_LoadedAssetBundles, m_DownloadingErrors);
}

// The order lets an operation find a bundle that was opened in the same frame. The closing timers
// run on unscaled time, so slowing the game down doesn't stretch them.
void AssetBundleManager::Update() {
  cacheMgr_.Update(Time::unscaledDeltaTime);
  OpenBundles();
  for (size_t i = 0; i < m_InProgressOperations.size(); i++) {
    auto operation = m_InProgressOperations[i];  // the list may grow
    operation->Update(*this);
  }
  std::erase_if(m_InProgressOperations, [](auto& operation) { return operation->isDone; });
  constexpr int32 kSweepEvery = 100;  // frames
  if (Time::frameCount % kSweepEvery == 0) Sweep();
}

// --- letting go ---

constexpr float kKeepFor = 5;  // s

void AssetBundleManager::UnloadAssetBundle(const std::string& bundle, bool unloadAllLoadedObjects) {
  // Nothing is given up yet: the record stays until the time is over, and so do the holds on what
  // the bundle needs.
  cacheMgr_.Keep(bundle, kKeepFor, unloadAllLoadedObjects,
                 [this](const std::string& name, bool all) { unloadAssetBundle(name, all); });
}

// The record has to go first, since canUnloadAssetBundle refuses a bundle that has one. What the
// bundle needed then gets a timer of its own, so it closes about 5 + 5 = 10 s after the request.
// If the bundle itself stays open, its needs are left to Sweep.
void AssetBundleManager::unloadAssetBundle(const std::string& bundle, bool unloadAll) {
  DependSet needs;
  loadedDepend_.UnloadDepend(bundle, needs);
  if (!unloadAssetBundleInternal(bundle, unloadAll) || !needs) return;
  for (auto& name : *needs)
    cacheMgr_.Keep(name, kKeepFor, unloadAll,
                   [this](const std::string& needed, bool all) { unloadAssetBundleInternal(needed, all); });
}

// A bundle stays while it is a lasting one, has a record, is named by another record, waits at its
// loader or matches a running operation.
bool AssetBundleManager::canUnloadAssetBundle(const std::string& bundle) {
  if (IsPersist(bundle) || !loadedDepend_.CanUnload(bundle) || LoaderOf(bundle).IsLoading(bundle)) return false;
  return std::none_of(m_InProgressOperations.begin(), m_InProgressOperations.end(),
                      [&](auto& operation) { return operation->Match(bundle); });
}

bool AssetBundleManager::unloadAssetBundleInternal(const std::string& bundle, bool unloadAll) {
  Handle<AssetBundle> loaded = m_LoadedAssetBundles.Or(bundle);
  if (!loaded || !canUnloadAssetBundle(bundle)) return false;
  loaded->Unload(unloadAll);
  m_LoadedAssetBundles.erase(bundle);
  return true;
}

// What nothing holds any more: needed bundles whose holder stayed, and the manifest's own.
void AssetBundleManager::Sweep() {
  // Names are gathered first, as erasing during the walk would spoil the iterator.
  BundleNames free;
  for (auto& [name, bundle] : m_LoadedAssetBundles)
    if (!bundle || (canUnloadAssetBundle(name) && !cacheMgr_.IsExecuting(name))) free.push_back(name);
  for (auto& name : free) {
    if (auto bundle = m_LoadedAssetBundles.Or(name)) bundle->Unload(false);
    m_LoadedAssetBundles.erase(name);
  }
}

// --- requests ---

template <class Operation>
Shared<Operation> AssetBundleManager::Begin(Shared<Operation> operation) {
  // Before the manifest is there, a request is queued unfetched and InitBundleInfo fetches it
  // later. Afterwards an unknown bundle gives null and leaves no operation behind.
  bool isEarly = !m_AssetBundleManifest && !isInitOk_;
  if (!isEarly && !(operation->isFetched = LoadAssetBundle(operation->m_AssetBundleName))) return nullptr;
  m_InProgressOperations.push_back(operation);
  return operation;
}

Shared<AssetBundleLoadAssetOperation> AssetBundleManager::LoadAssetAsync(const std::string& bundle,
                                                                         const std::string& asset, AssetKind type) {
  return Begin(MakeShared<AssetBundleLoadAssetOperation>(bundle, asset, type));
}

Shared<AssetBundleLoadLevelOperation> AssetBundleManager::LoadLevelAsync(const std::string& bundle,
                                                                         const std::string& level, LoadSceneMode mode) {
  return Begin(MakeShared<AssetBundleLoadLevelOperation>(bundle, level, mode));
}

void AssetBundleManager::LoadObject(Shared<LoadRequest> request) {
  StartRoutine(request->isScene ? loadScene(request) : loadObject(request));
}

Routine AssetBundleManager::loadObject(Shared<LoadRequest> request) {
  // Both signs become underscores first: "ui/shop$main" turns into "ui_shop_main", which
  // StoredName then lowers and, if enabled, digests.
  std::string bundle = ABNameHash::StoredName(Replace(Replace(request->bundleName, "/", "_"), "$", "_"));
  std::string asset = request->resName;
  // A name with a dot is taken as complete. "Sword" as a Template becomes "Sword.prefab".
  if (asset.find('.') == std::string::npos) {
    if (request->resType == AssetKind::Material) asset += ".mat";
    if (request->resType == AssetKind::Shader) asset += ".shader";
    if (request->resType == AssetKind::Template) asset += ".prefab";
  }
  auto operation = LoadAssetAsync(bundle, asset, request->resType);
  // For a caller who can't wait, the work of Update is done here at once. If the asset still isn't
  // ready, the request waits like the others.
  if (operation && request->isAtOnce) {
    OpenBundles();
    operation->Update(*this);
  }
  // A refused request waits one frame, so its callback doesn't come while LoadObject is still
  // running.
  if (operation && !operation->isDone)
    AWAIT(Done(operation));
  else if (!operation)
    AWAIT(NextFrame());
  Handle<Object> found = operation ? operation->asset : nullptr;
  if (found)
    request->param->MarkSuccess(bundle);
  else
    Console::Error("Not loaded: " + asset + ", a " + NameOf(request->resType) + ", from " + request->bundleName + " (" +
                   bundle + ")");
  request->DoCallBack(found);
}

Routine AssetBundleManager::loadScene(Shared<LoadRequest> request) {
  std::string bundle = BundleOfScene(request->resName);
  auto operation = LoadLevelAsync(bundle, request->resName, request->loadSceneMode);
  if (operation) {
    operation->asker = request->callbackFunc;
    AWAIT(Done(operation));
  } else {
    Console::Error("There is no scene " + request->resName);
    AWAIT(NextFrame());
  }
  // The callback gets null whether or not the scene was loaded. When DoCallBack returns true, the
  // scene's bundle is let go, but not the objects loaded from it.
  if (request->DoCallBack(nullptr) && operation) UnloadAssetBundle(bundle, false);
}

bool AssetBundleManager::HasScene(const std::string& scene) const { return known_.contains(BundleOfScene(scene)); }

void AssetBundleManager::StartLoadBundleLevel(const std::string& bundlePath, const std::string& scene,
                                              ResLoadDelegate loaded, LoadSceneMode mode) {
  static const std::unordered_set<std::string> kDirect = {"pvp_async", "worldmap", "balance_scene", "initialcity"};
  // A scene with "maincity" anywhere in its name, or one of the four listed, is loaded directly;
  // bundlePath is then ignored.
  if (scene.find("maincity") != std::string::npos || kDirect.contains(scene))
    StartRoutine(LoadLevelDirect(scene, loaded, mode));
  else
    LoadLevel(bundlePath, scene, loaded, mode);
}

void AssetBundleManager::LoadLevel(const std::string& bundlePath, const std::string& scene, ResLoadDelegate loaded,
                                   LoadSceneMode mode) {
  auto request = MakeShared<LoadRequest>();
  request->callbackFunc = loaded;
  request->param = MakeShared<ResLoadParams>();
  request->param->info = scene;
  // The path is just noted in the request: loadScene derives the bundle from the name of the
  // scene.
  request->path = request->bundleName = bundlePath;
  request->resName = scene;
  request->isScene = true;
  request->loadSceneMode = mode;
  LoadObject(request);
}

// Loads a scene that comes with the program, and so lies in no bundle.
Routine AssetBundleManager::LoadLevelDirect(std::string scene, ResLoadDelegate loaded, LoadSceneMode mode) {
  // Scene, callback and mode are taken by value because the routine goes on after its caller has
  // returned.
  auto operation = mode == LoadSceneMode::Additive ? Scenes::LoadAdditive(scene) : Scenes::LoadAsync(scene);
  AWAIT(Done(operation));
  loaded(nullptr, nullptr);
}
