/*
 * Holds each bundle's hash and the bundles it needs directly, and writes and reads them as a
 * compact file. Convert fills the table from an engine manifest. Save puts all names and hashes
 * first and then the needs as places in that list, so Load can resolve a place only after the
 * first part.
 */
#include "content/bundles/ABManifest.h"

#include <algorithm>

#include "content/BinaryFile.h"
#include "content/bundles/AssetBundlePatcher.h"
#include "core/LuaFileUtil.h"
#include "core/ex/Files.h"

void ABManifest::Convert(Handle<AssetBundleManifest> manifest) {
  for (auto& name : manifest->GetAllAssetBundles()) {
    std::string patched = AssetBundlePatcher::Instance()->GetAssetBundleHash(name);
    // A hash from the patcher goes before the manifest's own.
    Update(name, patched.empty() ? manifest->GetAssetBundleHash(name) : patched, manifest->GetDirectDependencies(name));
  }
}

void ABManifest::Save(const std::string& file) const {
  std::string bytes;
  Map<std::string, int32> places;
  PutInt32(bytes, static_cast<int32>(bundles_.size()));
  for (auto& [name, bundle] : bundles_) {
    // The right side is evaluated first, so the first name gets 0, not 1.
    places[name] = static_cast<int32>(places.size());
    PutText(bytes, name);
    PutText(bytes, bundle.hash);
  }
  for (auto& [name, bundle] : bundles_) {
    PutInt32(bytes, places.at(name));
    PutInt32(bytes, static_cast<int32>(bundle.needs.size()));
    for (auto& needed : bundle.needs) PutInt32(bytes, places.at(needed));
  }
  Ex::Prepare(file, true);
  LuaFileUtil::CreateFile(file, bytes);
}

void ABManifest::Load(const std::string& file) {
  auto bytes = LuaFileUtil::GetFileBuffer(file);
  if (!bytes) Give("there is no file " + file);
  BinaryReader reader(*bytes);
  // Read into a table of its own, so that a file that breaks off leaves bundles_ as it was.
  Map<std::string, Bundle> bundles;
  // Two bytes at least: one each for the lengths of name and hash.
  size_t count = reader.Count(2);
  for (size_t i = 0; i < count; i++) {
    std::string name = reader.Text();
    bundles[name].hash = reader.Text();
  }
  auto next = [&]() -> auto& { return bundles.At(static_cast<uint32>(reader.Int32())); };
  for (size_t i = 0; i < count; i++) {
    auto& [name, bundle] = next();
    for (size_t left = reader.Count(4); left > 0; left--) bundle.needs.push_back(next().key);
  }
  bundles_ = std::move(bundles);
}

ABManifest::Names ABManifest::GetDepended(const std::string& bundle) const {
  Names names;
  // Finds only those that need the bundle directly, by going through the whole table.
  for (auto& [name, other] : bundles_)
    if (Has(other.needs, bundle)) names.push_back(name);
  return names;
}
