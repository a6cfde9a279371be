/*
 * Works out which bundles have to stay open: the cache answers what a bundle needs, the records
 * count how many holders a needed bundle has, and the lasting set is filled through the cache.
 */
#include "content/bundles/BundleHolds.h"

#include "content/GlobalCfg.h"
#include "engine/bundles/AssetBundleManifest.h"

void ABDependCache::Init(Handle<AssetBundleManifest> manifest) {
  manifest_ = manifest;
  dependMap_.clear();
}

DependSet ABDependCache::GetAllDependencies(const std::string& bundle) {
  if (!manifest_) return nullptr;
  // An empty answer is remembered too, as null, so the manifest isn't asked again for that name.
  auto [found, isNew] = dependMap_.try_emplace(bundle);
  if (isNew) {
    BundleNames names = manifest_->GetAllDependencies(bundle);
    if (!names.empty()) found->second = std::make_shared<const BundleNames>(std::move(names));
  }
  return found->second;
}

void ABDependData::Count(const DependSet& needs, int32 by) {
  if (!needs) return;
  for (auto& name : *needs)
    if ((needed_[name] += by) == 0) needed_.erase(name);
}

void ABDependData::LoadDepend(const std::string& bundle, DependSet needs) {
  // A need that both sets share goes from 1 to 2 and back, without leaving the table.
  Count(needs, 1);
  Count(std::exchange(dependMap_[bundle], needs), -1);
}

bool ABDependData::UnloadDepend(const std::string& bundle, DependSet& needs) {
  auto found = dependMap_.find(bundle);
  if (found == dependMap_.end()) return false;
  needs = std::move(found->second);
  dependMap_.erase(found);
  Count(needs, -1);
  return true;
}

void ABPersist::Init(ABDependCache& cache, const BundleNames& names) {
  persistBundles_.clear();
  for (auto& name : names) {
    std::string stored = ABNameHash::StoredName(name);
    // A name that is already there came with its needs, or in a full list that covers them.
    if (!persistBundles_.insert(stored).second) continue;
    if (auto needs = cache.GetAllDependencies(stored)) persistBundles_.insert(needs->begin(), needs->end());
  }
}
