#pragma once
#include <string>
#include <vector>

#include "lang/Map.h"
#include "lang/Pointers.h"

// A line of a patch list: a bundle file, its size and its digest.
struct BundleInfo {
  std::string name;
  int64 size = 0;
  std::string hash;
};

// Knows for each bundle whether the copy that the program came with is the current one, or the downloaded one.
class AssetBundlePatcher {
 public:
  static Ptr<AssetBundlePatcher> Instance();

  // Folders of both kinds of copies, with a slash at the end.
  void SetUrl(const std::string& baseUrl, const std::string& patchedUrl);
  const std::string& BaseDownloadingURL() const { return baseDownloadingURL_; }
  const std::string& PatchedDownloadingURL() const { return patchedDownloadingURL_; }

  bool IsPatched(const std::string& bundle) const;                  // the program's own copy is the current one
  std::string GetAssetBundleHash(const std::string& bundle) const;  // empty for an unknown one
  std::string GetUrl(const std::string& bundle) const { return GetUrl(bundle, IsPatched(bundle)); }
  std::string GetUrl(const std::string& bundle, bool isBase) const;

  void InitPatchedInfo(const std::string& file);  // nothing when the table is there already
  // Compares the program's patch list with the current one, and writes what comes of it.
  void GeneratePatchedInfo(const std::string& file, const std::vector<BundleInfo>& packaged,
                           const std::vector<BundleInfo>& current);

 private:
  struct Info {
    std::string hash;
    bool useBase = false;
  };
  const Info* Find(const std::string& bundle) const;

  Map<std::string, Info> patchedInfo_;
  bool isInited_ = false;
  std::string baseDownloadingURL_, patchedDownloadingURL_;
};
