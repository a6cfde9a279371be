/*
 * Reads patch lists, works out what differs between two of them and turns that into the files to
 * fetch. An interrupted update goes on from the DownloadedInfo record. RemoveFetched has to come
 * before the first Record of an update, because it throws away the record of another version,
 * while Record adds to whatever is there.
 */
#include "content/patch/PatchList.h"

#include <unordered_map>
#include <unordered_set>

#include "content/GlobalCfg.h"
#include "content/patch/PatchFolders.h"
#include "core/LuaFileUtil.h"
#include "lang/Numbers.h"

// Names come from elsewhere and become files of one folder.
static bool IsPlainName(const std::string& name) {
  // "?" and "#" are refused because FileDownloader cuts an address there, and the file would be
  // saved under a shorter name.
  return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\?#") == std::string::npos;
}

PatchList ReadPatchList(std::string_view text) {
  PatchList list;
  for (auto& line : Split(LuaFileUtil::WithoutByteOrderMark(text), '\n')) {
    auto parts = Split(Trim(line), ';');
    if (parts.size() != 3) continue;
    auto size = ParseNumber<int64>(parts[1]);
    if (!size || *size < 0 || !IsPlainName(parts[0]))
      Console::Error("The patch list has a line that can't be used: " + line);
    else
      list.push_back({parts[0], *size, parts[2]});
  }
  return list;
}

PatchDiff DiffPatchLists(const PatchList& from, const PatchList& to) {
  PatchDiff diff;
  std::unordered_map<std::string_view, const BundleInfo*> old;
  std::unordered_set<std::string_view> kept;
  // try_emplace keeps the first entry of a name that comes twice. Keys and pointers lead into
  // `from`, so nothing is copied.
  for (auto& bundle : from) old.try_emplace(bundle.name, &bundle);
  for (auto& bundle : to) {
    kept.insert(bundle.name);
    auto found = old.find(bundle.name);
    if (found == old.end())
      diff.added.push_back(bundle);
    else if (found->second->size != bundle.size || found->second->hash != bundle.hash)
      diff.updated.push_back(bundle);
  }
  for (auto& bundle : from)
    if (!kept.contains(bundle.name)) diff.removed.push_back(bundle.name);
  return diff;
}

std::vector<PatchFile> FilesToFetch(const PatchDiff& diff, const PatchList& remote, const std::string& root) {
  PatchList bundles;
  std::string data = GlobalCfg::DATA_ABNAME();
  for (auto& bundle : remote)
    if (bundle.name == data) bundles.push_back(bundle);
  // The data bundle is fetched whether it has changed or not. Unlisted, it has no size or hash to
  // be checked against.
  if (bundles.empty()) bundles.push_back({data, -1, ""});
  for (auto* list : {&diff.added, &diff.updated})
    for (auto& bundle : *list)
      if (bundle.name != data) bundles.push_back(bundle);

  std::vector<PatchFile> files;
  for (auto& bundle : bundles) files.push_back({root + "/" + bundle.name, bundle.size, bundle.hash});
  // Last, because the downloader stops at the first error: the new list arrives only once the
  // bundles are there.
  files.push_back({root + PatchFolders::PatchInfo});
  return files;
}

void DownloadedInfo::Record(int32 version, const std::string& name) {
  const std::string file = PatchFolders::loadedInfoPath();
  // The version is written only when there is no file yet: version 7 and "a.ab" then give the
  // lines "7" and "a.ab".
  LuaFileUtil::CreateFile(file,
                          LuaFileUtil::GetFileString(file).value_or(std::to_string(version) + "\n") + name + "\n");
}

void DownloadedInfo::Clear() { LuaFileUtil::DeleteFile(PatchFolders::loadedInfoPath()); }

void DownloadedInfo::RemoveFetched(int32 version, PatchDiff& diff) {
  auto text = LuaFileUtil::GetFileString(PatchFolders::loadedInfoPath());
  if (!text) return;
  auto lines = Split(*text, '\n');
  if (lines[0] != std::to_string(version)) return Clear();
  std::unordered_set<std::string> fetched;
  // A recorded name counts only while its file is still there.
  for (size_t i = 1; i < lines.size(); i++)
    if (!lines[i].empty() && LuaFileUtil::FileExist(PatchFolders::sDestfolder() + "/" + lines[i]))
      fetched.insert(lines[i]);
  for (auto* list : {&diff.added, &diff.updated})
    std::erase_if(*list, [&](auto& bundle) { return fetched.contains(bundle.name); });
}
