#include "engine/bundles/AssetBundleManifest.h"

#include <algorithm>

#include "lang/Abandon.h"
#include "lang/Text.h"

AssetBundleManifest::AssetBundleManifest(std::string_view text) {
  for (auto& line : Split(text, '\n')) {
    if (line.empty()) continue;
    auto parts = Split(line, ';');
    if (parts.size() != 3) Give("the manifest has a damaged line: " + std::string(line));
    bundles_[std::string(parts[0])] = {std::string(parts[1]), {}};
    if (parts[2].empty()) continue;
    for (auto& name : Split(parts[2], ',')) bundles_[std::string(parts[0])].needs.emplace_back(name);
  }
}

AssetBundleManifest::Names AssetBundleManifest::GetAllAssetBundles() const {
  Names names;
  for (auto& [name, bundle] : bundles_) names.push_back(name);
  return names;
}

std::string AssetBundleManifest::GetAssetBundleHash(const std::string& bundle) const {
  auto* found = bundles_.Find(bundle);
  return found ? found->hash : "";
}

AssetBundleManifest::Names AssetBundleManifest::GetDirectDependencies(const std::string& bundle) const {
  auto* found = bundles_.Find(bundle);
  return found ? found->needs : Names();
}

AssetBundleManifest::Names AssetBundleManifest::GetAllDependencies(const std::string& bundle) const {
  Names all = GetDirectDependencies(bundle);
  for (size_t i = 0; i < all.size(); i++)
    for (auto& name : GetDirectDependencies(all[i]))
      if (name != bundle && std::find(all.begin(), all.end(), name) == all.end()) all.push_back(name);
  return all;
}
