/*
 * Tries to open the waiting bundles, a limited number per Update, and sorts them into loaded,
 * failed or waiting again.
 */
#include "content/bundles/BundleLoader.h"

#include "content/bundles/AssetBundlePatcher.h"
#include "engine/web/WebRequest.h"
#include "lang/Console.h"

bool BundleLoader::LoadAssetBundleInternal(const std::string& bundle) { return !waiting_.Add(bundle, 0); }

void BundleLoader::Update(LoadedBundles& loaded, BundleErrors& errors) {
  if (waiting_.empty()) return;
  Map<std::string, int32> later;
  size_t opened = 0;
  for (auto& [name, failures] : waiting_) {
    // Those beyond the limit keep their count of failures.
    if (opened++ >= kMaxDownload) {
      later[name] = failures;
      continue;
    }
    std::string url = AssetBundlePatcher::Instance()->GetUrl(name);
    if (auto bundle = AssetBundle::Open(UrlToPath(url), offset_)) {
      loaded[name] = bundle;
    } else if (failures < maxRetries_) {
      // With maxRetries_ at 3, counts of 0, 1 and 2 lead here, and a fourth failure is final.
      Console::Error(name + " => " + url + ": loaded anew after failure " + std::to_string(failures));
      later[name] = failures + 1;
    } else {
      errors.emplace(name, name + " is not a valid asset bundle.");
    }
  }
  // Replaced after the walk, which goes over waiting_ itself.
  waiting_ = std::move(later);
}
