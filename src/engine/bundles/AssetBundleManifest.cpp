/*
 * Turns the manifest text into a table from bundle name to version and needs, then answers
 * questions from it. Names the table doesn't hold give empty results.
 */
#include "engine/bundles/AssetBundleManifest.h"

#include <algorithm>

#include "lang/Abandon.h"
#include "lang/Text.h"

AssetBundleManifest::AssetBundleManifest(std::string_view text) {
  for (auto& line : Split(text, '\n')) {
    if (line.empty()) continue;
    auto parts = Split(line, ';');
    if (parts.size() != 3) Give("the manifest has a damaged line: " + line);
    Update(parts[0], parts[1], parts[2].empty() ? Names() : Split(parts[2], ','));
  }
}

BundleList::Names BundleList::GetAllAssetBundles() const {
  Names names;
  for (auto& [name, bundle] : bundles_) names.push_back(name);
  return names;
}

std::string BundleList::GetAssetBundleHash(const std::string& bundle) const {
  auto* found = bundles_.Find(bundle);
  return found ? found->hash : "";
}

BundleList::Names BundleList::GetDirectDependencies(const std::string& bundle) const {
  auto* found = bundles_.Find(bundle);
  return found ? found->needs : Names();
}

BundleList::Names BundleList::GetAllDependencies(const std::string& bundle) const {
  Names all = GetDirectDependencies(bundle);
  // The list grows while it is walked, so needs of needs are reached too. Has stops circles: when
  // a needs b and b needs a, asking for a gives b, a.
  for (size_t i = 0; i < all.size(); i++)
    for (auto& name : GetDirectDependencies(all[i]))
      if (!Has(all, name)) all.push_back(name);
  return all;
}
