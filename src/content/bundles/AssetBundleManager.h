#pragma once
#include <string>
#include <vector>

#include "content/bundles/BundleHolds.h"
#include "content/bundles/BundleLoader.h"
#include "content/bundles/BundleOperations.h"
#include "content/bundles/CacheMgr.h"
#include "core/Singletons.h"

// Owns every open bundle. One that has been asked for is held, with all that it needs, until it is let go; it closes
// some seconds later. Bundles go by their stored names here.
class AssetBundleManager final : public MonoSingleton<AssetBundleManager> {
 public:
  // Once, while the game starts.
  void InitInfo();
  bool InitOK() const { return isInitOk_; }
  bool HasManifest() const { return static_cast<bool>(m_AssetBundleManifest); }  // nothing can be loaded without
  void SetManifest(Handle<AssetBundleManifest> manifest);

  bool HasScene(const std::string& scene) const;

  // Whoever asks is called back in a later frame, unless he can't wait, with nothing if there is no such thing.
  void LoadObject(Shared<LoadRequest> request);
  void StartLoadBundleLevel(const std::string& bundlePath, const std::string& scene, ResLoadDelegate loaded,
                            LoadSceneMode mode = LoadSceneMode::Single);
  void LoadLevel(const std::string& bundlePath, const std::string& scene, ResLoadDelegate loaded, LoadSceneMode mode);

  // The same step by step; absent when the manifest doesn't know the bundle.
  Shared<AssetBundleLoadAssetOperation> LoadAssetAsync(const std::string& bundle, const std::string& asset,
                                                       AssetKind type);
  Shared<AssetBundleLoadLevelOperation> LoadLevelAsync(const std::string& bundle, const std::string& level,
                                                       LoadSceneMode mode);
  // The bundle with all that it needs. While that is on its way, and when it has failed, there is none.
  Handle<AssetBundle> GetLoadedAssetBundle(const std::string& bundle, std::string& error);
  // The bundle is unloaded some seconds later, unless somebody asks for it again.
  void UnloadAssetBundle(const std::string& bundle, bool unloadAllLoadedObjects);

  bool IsPersist(const std::string& bundle) const { return persist_.IsPersist(bundle); }
  static bool NeedEncrypt(const std::string& bundle);  // it stands behind a prefix
  static constexpr uint64 EncryptOffset = 12;          // bytes of that prefix
  static const BundleNames encryptBundles, persistentBundles;

  void Awake() override;
  void Update() override;

 private:
  Routine InitBundleInfo();
  Routine loadObject(Shared<LoadRequest> request);
  Routine loadScene(Shared<LoadRequest> request);
  Routine LoadLevelDirect(std::string scene, ResLoadDelegate loaded, LoadSceneMode mode);

  template <class Operation>
  Shared<Operation> Begin(Shared<Operation> operation);
  bool LoadAssetBundle(const std::string& bundle);  // false when there is no such bundle
  void loadAssetBundleInternal(const std::string& bundle);
  void OpenBundles();
  BundleLoader& LoaderOf(const std::string& bundle) { return NeedEncrypt(bundle) ? encrypted_ : plain_; }

  bool canUnloadAssetBundle(const std::string& bundle);
  void unloadAssetBundle(const std::string& bundle, bool unloadAll);
  bool unloadAssetBundleInternal(const std::string& bundle, bool unloadAll);
  void Sweep();

  bool isInitOk_ = false;
  Handle<AssetBundleManifest> m_AssetBundleManifest;
  std::unordered_set<std::string> known_;  // to the manifest
  LoadedBundles m_LoadedAssetBundles;
  BundleErrors m_DownloadingErrors;  // these are never tried again
  std::vector<Shared<AssetBundleLoadOperation>> m_InProgressOperations;
  BundleLoader encrypted_{EncryptOffset, 0}, plain_{0, 3};
  ABDependCache cache_;
  ABDependData loadedDepend_;
  ABPersist persist_;
  CacheMgr cacheMgr_;
};
