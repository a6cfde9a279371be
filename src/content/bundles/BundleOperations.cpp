/*
 * Carries a load from waiting to taking. Update looks again each frame until the bundle is there,
 * calls Take once, then waits for HasTaken. An error at either step ends the operation.
 */
#include "content/bundles/BundleOperations.h"

#include "content/bundles/AssetBundleManager.h"

void AssetBundleLoadOperation::Update(AssetBundleManager& manager) {
  if (!isTaking_ && m_DownloadingError.empty()) {
    if (!isFetched) return;
    Handle<AssetBundle> bundle = manager.GetLoadedAssetBundle(m_AssetBundleName, m_DownloadingError);
    if (bundle) {
      isTaking_ = true;
      if (!Guard("an asset", [&] { Take(*bundle); })) m_DownloadingError = "it can't be read";
    }
  }
  if (!isTaking_ && !m_DownloadingError.empty()) Console::Error(m_AssetBundleName + "\t" + m_DownloadingError);
  isDone = !m_DownloadingError.empty() || (isTaking_ && HasTaken());
}

void AssetBundleLoadAssetOperation::Take(AssetBundle& bundle) {
  if (m_AssetName.empty())
    Console::Error("A bundle was asked for an asset without a name");
  else
    asset = bundle.Load(m_AssetName, m_Type);
}

void AssetBundleLoadLevelOperation::Take(AssetBundle&) {
  // Without a request HasTaken is true, so the operation ends at once and no scene is loaded.
  if (asker.IsGone()) return;
  m_Request =
      m_LoadSceneMode == LoadSceneMode::Additive ? Scenes::LoadAdditive(m_LevelName) : Scenes::LoadAsync(m_LevelName);
}
