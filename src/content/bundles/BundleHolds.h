#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "lang/Handle.h"

class AssetBundleManifest;

using BundleNames = std::vector<std::string>;
using DependSet = std::shared_ptr<const BundleNames>;  // absent when nothing is needed

// Everything that a bundle needs, worked out once.
class ABDependCache {
 public:
  void Init(Handle<AssetBundleManifest> manifest);
  DependSet GetAllDependencies(const std::string& bundle);

 private:
  Handle<AssetBundleManifest> manifest_;
  std::unordered_map<std::string, DependSet> dependMap_;
};

// Which bundles are held: those with a record, and those that a record names.
class ABDependData {
 public:
  void LoadDepend(const std::string& bundle, DependSet needs);
  bool UnloadDepend(const std::string& bundle, DependSet& needs);  // false when it had no record
  bool CanUnload(const std::string& bundle) const { return !dependMap_.contains(bundle) && !needed_.contains(bundle); }

 private:
  void Count(const DependSet& needs, int32 by);
  std::unordered_map<std::string, DependSet> dependMap_;
  std::unordered_map<std::string, int32> needed_;  // by how many records
};

// Bundles that stay for the whole run, with all that they need.
class ABPersist {
 public:
  void Init(ABDependCache& cache, const BundleNames& names);
  bool IsPersist(const std::string& bundle) const { return persistBundles_.contains(bundle); }
  size_t Count() const { return persistBundles_.size(); }

 private:
  std::unordered_set<std::string> persistBundles_;
};
