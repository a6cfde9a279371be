/*
 * Decides at the start which version of the content counts, copies the program's own content out
 * when it has to, and downloads what is newer. The version files settle first whether earlier
 * downloads stay. Then the local list of bundles is compared with the remote one, and what differs
 * joins the hot-fix patch in one download list. The downloader reports through callbacks, while
 * the routines wait on flags that those callbacks and the buttons set. Both the copy and the
 * update write the version file after their other files, so an interrupted start does its work
 * again.
 */
#include "app/patch/PatchManager.h"

#include <algorithm>

#include "account/PlatformInteraction.h"
#include "app/loading/LoadingTipBox.h"
#include "app/patch/Hotfix.h"
#include "content/GlobalCfg.h"
#include "core/ExUIEvent.h"
#include "core/LuaFileUtil.h"
#include "core/Util.h"
#include "engine/scene/Device.h"
#include "engine/web/WebRequest.h"
#include "lang/Statics.h"

// --- files ---

static std::optional<int32> ReadVersion(const std::string& folder) {
  auto text = LuaFileUtil::GetFileString(folder + PatchManager::AppInfo);
  if (!text) return std::nullopt;
  auto version = ParseNumber<int32>(*text);
  if (!version) Console::Error("A version can't be read: " + folder + PatchManager::AppInfo);
  return version;
}

// The version of the program whose own content has been copied. That of another program is no update, whatever its
// number.
static std::string Copied() { return Device::persistentPath + "/copied"; }

int32 PatchManager::VersionInfo() {
  // An answer above 0 is kept. The failure value -1 is not, so the next call reads the files
  // again.
  if (versionInfo_ > 0) return versionInfo_;
  AtReset([] { versionInfo_ = -1; });
  auto packaged = ReadVersion(Device::streamingPath);
  if (!packaged) {
    Console::Error("There is no version in " + Device::streamingPath);
    return versionInfo_ = -1;
  }
  auto persistent = ReadVersion(Device::persistentPath), copied = ReadVersion(Copied());
  // With 5 packaged, 5 copied and 7 persistent, the 7 is an update and stays. With 5 packaged but
  // 7 both copied and persistent, the 7 is another program's own content: it is dropped, and 5 is
  // returned.
  const bool isUpdate = persistent && copied && *persistent > *packaged && *persistent != *copied;
  if (persistent == packaged || isUpdate) return versionInfo_ = *persistent;
  CleanPatchedInfoFile();
  return versionInfo_ = *packaged;
}

void PatchManager::CleanVersionInfo() { versionInfo_ = -1; }

void PatchManager::CleanPatchedInfoFile() {
  // Without this file StartAutoPatchTask copies the packaged content again.
  LuaFileUtil::DeleteFile(Device::persistentPath + AppInfo);
  LuaFileUtil::Names folders, files;
  if (LuaFileUtil::PathExist(sDestfolder())) LuaFileUtil::GetFileList(sDestfolder(), "*", folders, files, false);
  for (auto& file : files) LuaFileUtil::DeleteFile(file);
}

// --- the update ---

void PatchManager::Init() {
  BindClick(btnAgreeUpdata, On<&PatchManager::OnClickAgreeUpdate>(this));
  BindClick(btnRefuseUpdata, On<&PatchManager::OnClickRefuseUpdate>(this));
  OnSetMainProgressBar(0, 100);
  LuaFileUtil::CreateDirectory(sDestfolder());
  downloader_.onProgress = [this](int64 received, int64) { OnDownloadProgress(received); };
  downloader_.onFile = [this](const PatchFile& file, const std::string& path) { OnFileDownload(file, path); };
  downloader_.onError = [this](int32 position, const std::string& why) { OnDownloadError(position, why); };
  downloader_.onEnd = [this] { m_bRemoteDownloadFinish = true; };
}

// The callbacks hold this object, so no download may outlive it.
void PatchManager::OnDestroy() { downloader_.Cancel(); }

Routine PatchManager::StartAutoPatchTask(bool enablePatch, PatchBuilder builder) {
  // Comes before the look at the version file, because it may delete that file and so order a new
  // copy.
  int32 version = VersionInfo();
  const std::string versionFile = Device::persistentPath + AppInfo;
  if (!LuaFileUtil::FileExist(versionFile)) {
    std::vector<std::string> files = {RelativePath() + PatchInfo, RelativePath() + "/" + GlobalCfg::DATA_ABNAME(),
                                      RelativePath() + ChannelParams};
    AWAIT(CopyToPersistent(files));
    if (!startError.empty()) co_return;  // the next start tries again
    AWAIT(CreateBundlePatchedInfoFile(builder));
    // The version file comes last: its presence says that the copy is complete. An interruption
    // before it leads to a new copy.
    LuaFileUtil::CreateFile(Copied() + AppInfo, std::to_string(version));
    LuaFileUtil::CreateFile(versionFile, std::to_string(version));
  }
  m_downloadfilelist.clear();
  totalDownloadSize = 0;
  AddHotfixPatch();
  if (!enablePatch) co_return;

  auto info = Hotfix::ThisHotfixInfo;
  auto local = MakeShared<PatchList>(), remote = MakeShared<PatchList>();
  if (info && !info->ab.IsNewest()) AWAIT(ReadPatchListFrom(WebRequest::Get(info->ab.cdn_url + PatchInfo), remote));
  if (remote->empty()) {  // there are no newer bundles, or nobody can say which
    if (totalDownloadSize > 0) AWAIT(WaitForUserAgree(true, builder));
    co_return;
  }
  AWAIT(ReadPatchListFrom(WebRequest::Local("file://" + sDestfolder() + PatchInfo), local));
  PatchDiff diff = DiffPatchLists(*local, *remote);
  DownloadedInfo::RemoveFetched(info->ab.version, diff);
  // Read before the sizes are added: so far the total holds the hot-fix patch alone.
  const bool hasNews = totalDownloadSize > 0 || !diff.added.empty() || !diff.updated.empty();
  for (auto* list : {&diff.added, &diff.updated})
    for (auto& bundle : *list) totalDownloadSize += bundle.size;
  for (auto& file : FilesToFetch(diff, *remote, info->ab.cdn_url)) m_downloadfilelist.push_back(file);
  if (hasNews) {
    AWAIT(WaitForUserAgree(false, builder));
  } else {  // all is here, but an interruption has kept the last steps from being done
    m_downloadfilelist = {m_downloadfilelist.back()};  // the list itself
    AWAIT(Download());
    AWAIT(FinishUpdate(builder));
  }
}

Routine PatchManager::StartAutoPatchTaskWithoutAB(bool enablePatch, PatchBuilder builder) {
  m_downloadfilelist.clear();
  totalDownloadSize = 0;
  AddHotfixPatch();
  if (enablePatch && !m_downloadfilelist.empty()) AWAIT(WaitForUserAgree(true, builder));
}

void PatchManager::AddHotfixPatch() {
  PatchFile patch = Hotfix::FetchPatchInfoWhenNeed();
  if (patch.url.empty()) return;
  totalDownloadSize += std::max<int64>(patch.size, 0);
  m_downloadfilelist.push_back(patch);
}

Routine PatchManager::CopyToPersistent(std::vector<std::string> files) {
  for (size_t i = 0; i < files.size(); i++) {
    auto request = WebRequest::Local("file://" + Device::streamingPath + files[i]);
    request->Send();
    AWAIT(Done(request));
    if (request->HasFailed()) {
      startError = "Could not get file from url :" + request->url;
      Console::Error(startError);
      co_return;
    }
    OnMainBarProgress(request->received, request->total);
    const std::string file = Device::persistentPath + files[i];
    LuaFileUtil::CreateFile(file, request->data);
    // Reads the file back to learn whether the write was complete; a difference counts as a full
    // disk.
    if (LuaFileUtil::GetFileBuffer(file) != request->data) {
      startError = "There is no room on the disk for " + file;
      co_return;
    }
    OnIncreaseDetailProgressBar();
    AWAIT(NextFrame());
  }
}

// Fills the list in place. After a failure the list stays as it was, which for the callers means
// empty.
Routine PatchManager::ReadPatchListFrom(Shared<WebRequest> request, Shared<PatchList> list) {
  request->Send();
  AWAIT(Done(request));
  if (request->HasFailed())
    Console::Error("There is no answer from " + request->url);
  else
    *list = ReadPatchList(request->data);
}

// Reads the list in the download folder, so after an update it has to wait for the new one. A list
// that can't be read reaches the builder empty.
Routine PatchManager::CreateBundlePatchedInfoFile(PatchBuilder builder) {
  auto packaged = MakeShared<PatchList>(), current = MakeShared<PatchList>();
  AWAIT(ReadPatchListFrom(WebRequest::Local("file://" + Device::streamingPath + RelativePath() + PatchInfo), packaged));
  AWAIT(ReadPatchListFrom(WebRequest::Local("file://" + sDestfolder() + PatchInfo), current));
  if (builder) builder(PersistentPatchedInfo(), *packaged, *current);
}

Routine PatchManager::WaitForUserAgree(bool patchOnly, PatchBuilder builder) {
  // On a local network nobody is asked. Otherwise the loop looks every 0.2 s at the two flags that
  // the buttons set.
  agreeUpdate = Device::reachability == Reachability::LocalNetwork;
  if (!agreeUpdate) ShowUpgradeTips();
  while (!agreeUpdate) {
    if (refuseUpdate) {
      Console::Info("The player declines the update");
      World::RequestQuit();
      co_return;
    }
    AWAIT(Seconds(0.2f));
  }
  AWAIT(Download());
  if (!patchOnly) AWAIT(FinishUpdate(builder));
}

// Needs an answer in ThisHotfixInfo. The number is written after the builder has run: if the start
// breaks off earlier, the old number stays and the next start can still do these steps. Then the
// cached version goes, so that VersionInfo reads the new file.
Routine PatchManager::FinishUpdate(PatchBuilder builder) {
  AWAIT(CreateBundlePatchedInfoFile(builder));
  LuaFileUtil::CreateFile(Device::persistentPath + AppInfo, std::to_string(Hotfix::ThisHotfixInfo->ab.version));
  CleanVersionInfo();
}

Routine PatchManager::Download() {
  m_bRemoteDownloadFinish = m_downloadfilelist.empty();
  curDownloadedSize = finishedSize_ = 0;
  failures_ = 0;
  OnLog(InWordsLanguage("正在下载资源...", "Downloading..."), "");
  if (!m_bRemoteDownloadFinish) downloader_.Start(m_downloadfilelist, sDestfolder());
  while (!m_bRemoteDownloadFinish) AWAIT(NextFrame());
  // The records serve to skip bundles after an interruption, and this download is whole.
  DownloadedInfo::Clear();
  OnLog(InWordsLanguage(".  资源下载完毕  .", "Everything is here"), "");
  PlatformInteraction::Instance()->Refresh();
}

void PatchManager::OnFileDownload(const PatchFile& file, const std::string& path) {
  failures_ = 0;
  // With files of 300 and 200 bytes, this holds 300 while the second arrives, so 50 bytes of it
  // show as 350.
  finishedSize_ += std::max<int64>(file.size, 0);
  // The count of received bytes starts anew with the next file; an old value here would make the
  // speed negative.
  lastSize_ = 0;
  std::string name = path.substr(path.rfind('/') + 1);
  // The data bundle and the list of bundles are fetched again after an interruption.
  bool isAlwaysFetched = name == GlobalCfg::DATA_ABNAME() || name == ABNameHash::StoredName(Utility::GetPlatformName());
  if (Hotfix::ThisHotfixInfo && !isAlwaysFetched) DownloadedInfo::Record(Hotfix::ThisHotfixInfo->ab.version, name);
  Hotfix::OnPatchDownload(file.url, path);
}

void PatchManager::OnDownloadError(int32 position, const std::string& why) {
  Console::Error("Download " + std::to_string(position) + " fails: " + why);
  StartRoutine(TryAgain(position));
}

// Pauses 0.5, 1, 2 and 4 s after the first four failures in a row. The fifth drops the hot-fix
// patch or asks the player, and the count starts again at 0; without a tip box it goes on trying.
// The position is an index into m_downloadfilelist.
Routine PatchManager::TryAgain(int32 position) {
  constexpr float kLongestPause = 8;  // s
  constexpr int32 kPatience = 4;      // failures, one after the other
  if (failures_ >= kPatience) {
    failures_ = 0;
    auto file = m_downloadfilelist.begin() + position;
    if (Hotfix::ThisHotfixInfo && file->url == Hotfix::ThisHotfixInfo->patch.cdn_url) {  // the game runs without it
      // The next file moves to this position, so the attempt below goes on with it. If the patch
      // was the last, position equals the new size and the download is over.
      m_downloadfilelist.erase(file);
      m_bRemoteDownloadFinish = position == std::ssize(m_downloadfilelist);
      if (m_bRemoteDownloadFinish) co_return;
    } else if (TipBox) {
      AWAIT(ShowTipBox());
      if (!TipBox->bTryAgagin) {
        World::RequestQuit();
        co_return;
      }
    }
  }
  AWAIT(RealSeconds(std::min(0.5f * static_cast<float>(1 << std::min(failures_++, 8)), kLongestPause)));
  downloader_.Start(m_downloadfilelist, sDestfolder(), static_cast<size_t>(position));
}
