/*
 * Keeps a table that tells whether the program's own copy of a bundle or the downloaded one
 * counts, and builds addresses from it. The table is read from a file by InitPatchedInfo or worked
 * out and written by GeneratePatchedInfo; once either has run, a later InitPatchedInfo does
 * nothing. A bundle missing from the table is looked for in the downloaded folder.
 */
#include "content/bundles/AssetBundlePatcher.h"

#include <unordered_map>

#include "core/LuaFileUtil.h"
#include "lang/Console.h"
#include "lang/Statics.h"
#include "lang/Text.h"

Ptr<AssetBundlePatcher> AssetBundlePatcher::Instance() { return &Global<AssetBundlePatcher>(); }

void AssetBundlePatcher::SetUrl(const std::string& baseUrl, const std::string& patchedUrl) {
  baseDownloadingURL_ = baseUrl;
  patchedDownloadingURL_ = patchedUrl;
}

const AssetBundlePatcher::Info* AssetBundlePatcher::Find(const std::string& bundle) const {
  const Info* found = patchedInfo_.Find(bundle);
  return found ? found : patchedInfo_.Find(Lower(bundle));
}

bool AssetBundlePatcher::IsPatched(const std::string& bundle) const {
  const Info* info = Find(bundle);
  return info && info->useBase;
}

std::string AssetBundlePatcher::GetAssetBundleHash(const std::string& bundle) const {
  const Info* info = Find(bundle);
  return info ? info->hash : "";
}

std::string AssetBundlePatcher::GetUrl(const std::string& bundle, bool isBase) const {
  return (isBase ? baseDownloadingURL_ : patchedDownloadingURL_) + bundle;
}

void AssetBundlePatcher::InitPatchedInfo(const std::string& file) {
  // The flag is set before reading, so a missing file isn't tried again.
  if (std::exchange(isInited_, true)) return;
  patchedInfo_.clear();
  auto text = LuaFileUtil::GetFileString(file);
  if (!text) return Console::Error("There is no table of patched bundles: " + file);
  for (auto& line : Split(*text, '\n')) {
    auto parts = Split(Trim(line), ';');
    // "a;True;9f" gives the hash 9f and the program's copy. Lines without exactly three parts are
    // passed over.
    if (parts.size() == 3) patchedInfo_[parts[0]] = {parts[2], parts[1] == "True"};
  }
}

void AssetBundlePatcher::GeneratePatchedInfo(const std::string& file, const std::vector<BundleInfo>& packaged,
                                             const std::vector<BundleInfo>& current) {
  isInited_ = true;
  patchedInfo_.clear();
  // The keys point into packaged. Of two equal names the first counts.
  std::unordered_map<std::string_view, const BundleInfo*> own;
  for (auto& bundle : packaged) own.try_emplace(bundle.name, &bundle);

  std::string text;
  for (auto& bundle : current) {
    auto found = own.find(bundle.name);
    const BundleInfo* same = found == own.end() ? nullptr : found->second;
    // The digest is that of the program's copy where there is one: aa in packaged and bb in
    // current give False and aa.
    Info info{same ? same->hash : bundle.hash, same && same->size == bundle.size && same->hash == bundle.hash};
    if (same && !info.useBase)
      Console::Error("Patched bundle " + same->name + ": " + same->hash + " in place of " + bundle.hash);
    text += bundle.name + ";" + (info.useBase ? "True" : "False") + ";" + info.hash + "\n";
    patchedInfo_[bundle.name] = std::move(info);
  }
  LuaFileUtil::CreateFile(file, text);
}
