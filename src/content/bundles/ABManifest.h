#pragma once
#include "engine/bundles/AssetBundleManifest.h"

// A list of bundles of our own: the versions that count after an update, and what each needs. It can be changed and
// kept in a file.
class ABManifest final : public BundleList {
 public:
  void Convert(Handle<AssetBundleManifest> manifest);
  void Save(const std::string& file) const;            // an older file stays beside it, with its date in its name
  void Load(const std::string& file);                  // a damaged one changes nothing
  Names GetDepended(const std::string& bundle) const;  // those that need it directly
};
