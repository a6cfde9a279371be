/*
 * Shows how far the start-up and the download are, and asks the player before a download that may
 * cost money. Progress comes in as byte counts, feeds the speed sample, and turns into a bar
 * position and a text. The two buttons merely leave an answer in flags for the waiting routine to
 * find. While loading is shown, Update walks through a row of texts, two a second.
 */
#include "app/AppGlobal.h"
#include "app/loading/LoadingTipBox.h"
#include "app/patch/PatchManager.h"
#include "app/patch/PatchPanel.h"
#include "core/ExUIEvent.h"
#include "core/Util.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "ui/ProgressBar.h"

std::string PatchManager::InWordsLanguage(const char* chinese, const char* english) {
  return AppGlobal::WordsLanguage == LanguageType::zh_CN ? chinese : english;
}

void PatchManager::Fields(FieldList& f) {
  f("MainLog", MainLog)("DetailLog", DetailLog)("MainBar", MainBar)("DetailBar", DetailBar)("TipBox", TipBox);
  f("ShopTips", ShopTips)("goUpdataTips", goUpdataTips)("lbTips", lbTips);
  f("btnAgreeUpdata", btnAgreeUpdata)("btnRefuseUpdata", btnRefuseUpdata);
}

static void SetRange(Handle<ProgressBar> bar, int32 min, int32 max, bool clear) {
  if (!bar) return;
  if (clear) bar->Clear();
  bar->Minimum = static_cast<float>(min);
  bar->Maximum = static_cast<float>(max);
  bar->Step = 1;
}

void PatchManager::OnSetMainProgressBar(int32 min, int32 max) { SetRange(MainBar, min, max, false); }
void PatchManager::OnSetDetailProgressBar(int32 min, int32 max, bool clear) { SetRange(DetailBar, min, max, clear); }
void PatchManager::OnSetLoadingProgressBar(int32 min, int32 max, bool clear) {
  if (MainBar) MainBar->object->SetActive(true);
  SetRange(MainBar, min, max, clear);
}

void PatchManager::OnIncreaseDetailProgressBar() {
  if (DetailBar) DetailBar->PerformStep();
}
void PatchManager::OnIncreaseLoadingProgressBar(int32 curValue) {
  if (MainBar) MainBar->StartRoutine(MainBar->UpdateProgress(static_cast<float>(curValue)));
}

void PatchManager::OnLog(const std::string& main, const std::string& detail) {
  SetTxt(MainLog, main);
  SetTxt(DetailLog, detail);
}

void PatchManager::SampleSpeed(int64 currentFileSize) {
  double now = Time::RealtimeSinceStartup(), passed = now - lastTime_;
  // Samples lie at least 1 s apart; between them the last speed stands. 3,000,000 more bytes after
  // 1.5 s give 2,000,000 bytes/s.
  if (passed < 1) return;
  downloadSpeed_ = static_cast<int64>(static_cast<double>(currentFileSize - lastSize_) / passed);
  lastSize_ = currentFileSize;
  lastTime_ = now;
}

void PatchManager::OnMainBarProgress(int64 currentFileSize, int64 totalFileSize) {
  SampleSpeed(currentFileSize);
  if (!MainBar || totalFileSize <= 0) return;
  // Whole percent, cut off: 1 of 3 bytes gives 33. Multiplying first keeps the division from
  // giving 0.
  int64 percent = currentFileSize * 100 / totalFileSize;
  MainBar->Progress = MainBar->Maximum * static_cast<float>(percent) / 100;
  MainBar->SetProgressText(std::to_string(percent) + "% - (" + Utils::FormatSizeBinary(currentFileSize, 2) + "/" +
                           Utils::FormatSizeBinary(totalFileSize, 2) + ") @ " +
                           Utils::FormatSizeBinary(downloadSpeed_, 2) + "/s");
}

void PatchManager::OnDownloadProgress(int64 currentFileSize) {
  SampleSpeed(currentFileSize);
  // A file listed without a size adds nothing to the total yet brings bytes, so the sum is held at
  // the total and the bar can't run past its end.
  curDownloadedSize = std::min(finishedSize_ + currentFileSize, totalDownloadSize);
  if (!MainBar || totalDownloadSize <= 0) return;
  MainBar->Progress = MainBar->Maximum * static_cast<float>(curDownloadedSize) / static_cast<float>(totalDownloadSize);
  MainBar->SetProgressText("[f5f3de]" + Utils::FormatSizeBinary(curDownloadedSize, 2) + "[-] / [b7a182]" +
                           Utils::FormatSizeBinary(totalDownloadSize, 2) + "[-]");
}

void PatchManager::ShowUpgradeTips() {
  // An answer to an earlier question must not settle this one.
  agreeUpdate = refuseUpdate = false;
  lbTips->SetText(
      Replace(InWordsLanguage("发现新版本，当前不是wifi，下载将产生流量费用，更新包大小为{0}，是否更新？",
                              "Found new version, detected currently not in WIFI, download may incur traffic "
                              "charges, the update package size is {0}, do you want to update now?"),
              "{0}", Utils::FormatSizeBinary(totalDownloadSize, 2)));
  goUpdataTips->SetActive(true);
}

void PatchManager::OnClickAgreeUpdate() {
  agreeUpdate = true;
  goUpdataTips->SetActive(false);
}
void PatchManager::OnClickRefuseUpdate() {
  refuseUpdate = true;
  goUpdataTips->SetActive(false);
}

Routine PatchManager::ShowTipBox() {
  if (!TipBox) co_return;
  TipBox->Init();
  while (!TipBox->bContinue) AWAIT(NextFrame());
}

void PatchManager::ShowLoading(bool show, const std::vector<std::string>& texts) {
  showText = show ? texts : std::vector<std::string>();
  constexpr int kDots = 6;
  std::string text = InWordsLanguage("加载中, 不消耗流量", "Loading, no data consumption");
  // Makes seven texts, from no dots to six, because the text is stored before its next dot is
  // added. One round takes about 3.5 s.
  if (show && texts.empty())
    for (int dots = 0; dots <= kDots; dots++, text += '.') showText.push_back(text);
  curStep = 0;
  curtime = 0;
  isLoading = show;
  // Puts a text up within this call, without waiting for the next frame. After hiding it does
  // nothing, and the last text stays on the label.
  Update();
}

void PatchManager::Update() {
  constexpr float kStep = 0.5f;  // s
  if (!isLoading || showText.empty()) return;
  curtime += Time::deltaTime;
  if (curtime >= kStep) {
    curStep = (curStep + 1) % showText.size();
    curtime = 0;
  }
  // Written in each frame while loading is shown, so a text that OnLog sets in the meantime is
  // replaced.
  SetTxt(MainLog, showText[curStep]);
}
