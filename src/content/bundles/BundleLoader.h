#pragma once
#include <string>
#include <unordered_map>

#include "engine/bundles/AssetBundle.h"
#include "lang/Map.h"

using LoadedBundles = Map<std::string, Handle<AssetBundle>>;
using BundleErrors = std::unordered_map<std::string, std::string>;

// Opens bundles by their stored names, a limited number in each frame, in the order in which they were asked for.
class BundleLoader {
 public:
  static constexpr size_t kMaxDownload = 100;

  // `offset`: bytes before the bundle in its file.
  BundleLoader(uint64 offset, int32 maxRetries) : offset_(offset), maxRetries_(maxRetries) {}

  bool LoadAssetBundleInternal(const std::string& bundle);  // true when it was under way already
  bool IsLoading(const std::string& bundle) const { return waiting_.contains(bundle); }
  void Update(LoadedBundles& loaded, BundleErrors& errors);  // once a frame

 private:
  const uint64 offset_;
  const int32 maxRetries_;
  Map<std::string, int32> waiting_;  // and how often each has failed
};
