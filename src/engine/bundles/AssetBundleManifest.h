#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "lang/Handle.h"
#include "lang/Map.h"

// Which bundles there are, their versions (32 hexadecimal digits) and what each needs beside it. Unknown bundles need
// nothing.
class BundleList {
 public:
  using Names = std::vector<std::string>;

  void Update(const std::string& bundle, const std::string& hash, const Names& needs) {
    bundles_[bundle] = {hash, needs};
  }
  Names GetAllAssetBundles() const;
  std::string GetAssetBundleHash(const std::string& bundle) const;  // empty for an unknown one
  Names GetDirectDependencies(const std::string& bundle) const;
  Names GetAllDependencies(const std::string& bundle) const;  // itself only when one of them leads back to it

 protected:
  struct Bundle {
    std::string hash;
    Names needs;
  };
  Map<std::string, Bundle> bundles_;
};

// The one that comes with the bundles.
class AssetBundleManifest final : public Object, public BundleList {
 public:
  explicit AssetBundleManifest(std::string_view text);  // a line for each: "name;version;needed,needed"
};
