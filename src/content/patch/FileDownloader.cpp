/*
 * Downloads a list of files on a detached thread and reports to the main thread. Start copies the
 * callbacks and settings into a Run that the thread shares, so the thread doesn't need the
 * FileDownloader, which may be gone before it. Download does the work for one file: it writes to a
 * ".part" file, checks it and renames it. Cancel only sets a flag, which is looked at with each
 * piece of data and again before each report is told.
 */
#include "content/patch/FileDownloader.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

#include "core/encoding/Hashing.h"
#include "engine/scene/World.h"
#include "engine/web/Download.h"
#include "lang/Text.h"

constexpr int64 kLargestUnknown = 1 << 30;  // bytes of a file whose size nobody has told

struct FileDownloader::Run {
  std::vector<PatchFile> files;
  std::string folder, proxy;
  std::atomic<bool> isCancelled = false;
  // The thread that downloads never touches these: only the main thread may call them.
  Action<int64, int64> onProgress;
  Action<const PatchFile&, const std::string&> onFile;
  Action<int32, const std::string&> onError;
  Action<> onEnd;
};

// The last part of an address. It must not lead out of the folder.
static std::string FileNameOf(const std::string& url) {
  // For "files/a.bin?v=2" the query is cut first, so a slash inside it can't count, and "a.bin" is
  // left. Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name.
  std::string path = url.substr(0, url.find_first_of("?#"));
  std::string name = path.substr(path.rfind('/') + 1);
  if (name.empty() || name == "." || name == ".." || name.find('\\') != std::string::npos)
    Give("Could not parse the URL \"" + url + "\": there is no file name in it");
  return name;
}

std::string FileDownloader::Download(const PatchFile& file, const std::string& folder, const std::string& proxy,
                                     const std::atomic<bool>& isCancelled,
                                     const std::function<void(int64 received, int64 total)>& progress) {
  std::string path, beside;
  std::ofstream target;
  int64 received = 0, total = -1;
  ::Download transfer{.url = file.url, .proxy = proxy};
  transfer.onAnswer = [&](const ::Download::Answer& answer) {
    bool isWeb = file.url.starts_with("http");
    // An error page can come with a good status, so HTML counts as a failure too.
    if (isWeb && (answer.status >= 400 || answer.contentType.find("text/html") != std::string::npos))
      Give("Could not download \"" + file.url + "\" - a web page was returned from the web server.");
    total = answer.size;
    path = folder + "/" + FileNameOf(answer.finalUrl);
    beside = path + ".part";
    target.open(beside, std::ios::binary | std::ios::trunc);
    if (!target) Give("Error trying to save file \"" + beside + "\"");
    return true;
  };
  transfer.onData = [&](std::string_view data) {
    if (isCancelled) return false;
    if (!target.write(data.data(), static_cast<std::streamsize>(data.size())))
      Give("Error trying to save file \"" + beside + "\"");
    received += static_cast<int64>(data.size());
    const int64 largest = file.size >= 0 ? file.size : kLargestUnknown;  // it must not fill the disk
    if (received > largest) Give("\"" + file.url + "\" has more than " + std::to_string(largest) + " bytes");
    if (total >= 0) progress(received, total);
    return !isCancelled;
  };
  try {
    if (!transfer.Run()) Give("Download of \"" + file.url + "\" cancelled");
    // Closing writes out what is still buffered, so a full disk may show only here. The hash is
    // read from the file and has to wait for this.
    target.close();
    if (!target) Give("Error trying to save file \"" + beside + "\"");
    if (file.size >= 0 && received != file.size)
      Give("\"" + file.url + "\" has " + std::to_string(received) + " bytes instead of " + std::to_string(file.size));
    if (!file.hash.empty() && Hashing::Md5(beside) != Lower(file.hash))
      Give("\"" + file.url + "\" is damaged: it isn't the file of the patch list");
    std::filesystem::rename(beside, path);
  } catch (...) {
    // With an error_code remove doesn't throw, so the first failure is the one that goes on.
    std::error_code ignored;
    if (!beside.empty()) std::filesystem::remove(beside, ignored);
    throw;
  }
  return path;
}

void FileDownloader::Start(std::vector<PatchFile> files, const std::string& folder, size_t from) {
  Cancel();
  run_ = std::make_shared<Run>();
  run_->files = std::move(files);
  run_->folder = folder;
  run_->proxy = proxy;
  run_->onProgress = onProgress;
  run_->onFile = onFile;
  run_->onError = onError;
  run_->onEnd = onEnd;

  std::thread([run = run_, from] {
    // Two runs at once could write to the same ".part" file.
    static std::mutex one;  // a run that was cancelled may still be writing
    std::lock_guard turn(one);
    // isCancelled is looked at on the main thread when the message arrives, so one that was queued
    // before Cancel is dropped. The captured pointer keeps the Run alive until then.
    auto tell = [&](auto&& what) {
      RunOnMain([run, what] {
        if (!run->isCancelled) what(*run);
      });
    };
    using Clock = std::chrono::steady_clock;
    constexpr auto kBetweenReports = std::chrono::milliseconds(50);
    Clock::time_point lastReport;
    for (size_t i = from; i < run->files.size(); i++) {
      try {
        std::string path =
            Download(run->files[i], run->folder, run->proxy, run->isCancelled, [&](int64 received, int64 total) {
              // Reports closer than 50 ms to the last are skipped, except when received has
              // reached total.
              if (received < total && Clock::now() - lastReport < kBetweenReports) return;
              lastReport = Clock::now();
              tell([=](Run& told) { told.onProgress(received, total); });
            });
        tell([=](Run& told) { told.onFile(told.files[i], path); });
      } catch (const std::exception& failure) {
        // A cancelled download lands here too, but tell drops its message. The return keeps onEnd
        // from following an error.
        tell([=, why = std::string(failure.what())](Run& told) { told.onError(static_cast<int32>(i), why); });
        return;
      }
    }
    tell([](Run& told) { told.onEnd(); });
  }).detach();
}

void FileDownloader::Cancel() {
  // The thread has its own pointer to the Run and stops when it next looks at the flag.
  if (run_) run_->isCancelled = true;
  run_ = nullptr;
}
