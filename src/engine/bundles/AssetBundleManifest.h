#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "lang/Handle.h"
#include "lang/Map.h"

// Which bundles there are, their versions (32 hexadecimal digits) and what each needs beside it. Unknown bundles need
// nothing.
class AssetBundleManifest final : public Object {
 public:
  using Names = std::vector<std::string>;

  // A line for each: "name;version;needed,needed".
  explicit AssetBundleManifest(std::string_view text);

  Names GetAllAssetBundles() const;
  std::string GetAssetBundleHash(const std::string& bundle) const;  // empty for an unknown one
  Names GetDirectDependencies(const std::string& bundle) const;
  Names GetAllDependencies(const std::string& bundle) const;  // without itself

 private:
  struct Bundle {
    std::string hash;
    Names needs;
  };
  Map<std::string, Bundle> bundles_;
};
