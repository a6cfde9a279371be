#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "content/bundles/AssetBundlePatcher.h"
#include "content/patch/FileDownloader.h"

// Which bundle files there are, a line for each: "name;size;hash".
using PatchList = std::vector<BundleInfo>;
PatchList ReadPatchList(std::string_view text);  // damaged lines, and names that lead to another folder, are left out

// What has to come and go to get from one list to another.
struct PatchDiff {
  PatchList added, updated;
  std::vector<std::string> removed;
};
PatchDiff DiffPatchLists(const PatchList& from, const PatchList& to);

// Bundles that an update has already fetched, so that it can go on after an interruption. The record belongs to the
// version that the update leads to.
namespace DownloadedInfo {
void Record(int32 version, const std::string& name);
void Clear();
void RemoveFetched(int32 version, PatchDiff& diff);
}  // namespace DownloadedInfo

// All that an update fetches from `root`: the data bundle, the new files, the changed ones, and last the list itself.
std::vector<PatchFile> FilesToFetch(const PatchDiff& diff, const PatchList& remote, const std::string& root);
