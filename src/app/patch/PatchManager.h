#pragma once
#include <functional>
#include <string>
#include <vector>

#include "content/patch/PatchFolders.h"
#include "content/patch/PatchList.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/Singletons.h"

class GoToShopTipPanel;
class Label;
class LoadingTipBox;
class ProgressBar;
class WebRequest;

// Brings content up to date at the start, and owns the screen that shows how far it is. Whatever the screen doesn't
// have isn't shown.
class PatchManager final : public MonoSingleton<PatchManager>, public PatchFolders {
 public:
  // Writes which copy of each bundle counts: file, the program's own patch list, the current one.
  using PatchBuilder = std::function<void(const std::string&, const PatchList&, const PatchList&)>;

  // --- the update ---
  void Init() override;  // before the first task
  Routine StartAutoPatchTask(bool enablePatch, PatchBuilder builder);
  Routine StartAutoPatchTaskWithoutAB(bool enablePatch, PatchBuilder builder);  // the hot-fix patch alone
  std::string startError;  // why the program's own content can't be used

  // --- files ---
  static int32 VersionInfo();  // -1 when the program has none. Drops downloads that are older than the program.
  static void CleanVersionInfo();
  static void CleanPatchedInfoFile();

  // --- the screen ---
  Handle<Label> MainLog, DetailLog;
  Handle<ProgressBar> MainBar, DetailBar;
  Handle<LoadingTipBox> TipBox;
  Handle<GoToShopTipPanel> ShopTips;
  Handle<SceneObject> goUpdataTips, btnAgreeUpdata, btnRefuseUpdata;  // asks whether to download
  Handle<Label> lbTips;

  void OnSetMainProgressBar(int32 min, int32 max);
  void OnSetDetailProgressBar(int32 min, int32 max, bool clear);
  void OnSetLoadingProgressBar(int32 min, int32 max, bool clear);
  void OnIncreaseDetailProgressBar();
  void OnIncreaseLoadingProgressBar(int32 curValue);
  void OnLog(const std::string& main, const std::string& detail);
  // The tables of texts are not there yet: what this screen says comes in two languages.
  static std::string InWordsLanguage(const char* chinese, const char* english);
  void OnMainBarProgress(int64 currentFileSize, int64 totalFileSize);
  void ShowLoading(bool show, const std::vector<std::string>& texts = {});  // texts that follow each other
  Routine ShowTipBox();                                                     // ends with the player's answer

  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  Routine CopyToPersistent(std::vector<std::string> files);
  Routine CreateBundlePatchedInfoFile(PatchBuilder builder);
  Routine WaitForUserAgree(bool patchOnly, PatchBuilder builder);
  Routine FinishUpdate(PatchBuilder builder);
  Routine ReadPatchListFrom(Shared<WebRequest> request, Shared<PatchList> list);  // empty when there is none
  Routine Download();
  Routine TryAgain(int32 position);
  void AddHotfixPatch();
  void OnDownloadProgress(int64 currentFileSize);
  void OnFileDownload(const PatchFile& file, const std::string& path);
  void OnDownloadError(int32 position, const std::string& why);
  void ShowUpgradeTips();
  void OnClickAgreeUpdate();
  void OnClickRefuseUpdate();
  void SampleSpeed(int64 currentFileSize);

  FileDownloader downloader_;
  std::vector<PatchFile> m_downloadfilelist;
  bool m_bRemoteDownloadFinish = false;
  int32 failures_ = 0;                                 // one after the other
  int64 totalDownloadSize = 0, curDownloadedSize = 0;  // bytes
  int64 finishedSize_ = 0;                             // of whole files
  bool agreeUpdate = false, refuseUpdate = false;

  double lastTime_ = 0;  // of the latest sample, s
  int64 lastSize_ = 0;
  int64 downloadSpeed_ = 0;  // bytes/s

  std::vector<std::string> showText;
  size_t curStep = 0;
  float curtime = 0;
  bool isLoading = false;

  static inline int32 versionInfo_ = -1;
};
