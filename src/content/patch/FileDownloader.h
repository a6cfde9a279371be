#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "lang/Action.h"
#include "lang/Types.h"

struct PatchFile {
  std::string url;
  int64 size = -1;     // -1: unknown
  std::string hash{};  // MD5; empty: unknown
};

// Fetches files one after the other on a thread of its own. A file gets its name when it is whole and as it should be;
// what was there before stays until then. Everything is told on the main thread.
class FileDownloader {
 public:
  FileDownloader() = default;
  ~FileDownloader() { Cancel(); }
  FileDownloader(const FileDownloader&) = delete;
  FileDownloader& operator=(const FileDownloader&) = delete;

  Action<int64, int64> onProgress;                      // bytes of the present file so far, and in all
  Action<const PatchFile&, const std::string&> onFile;  // one is there, under this path
  Action<int32, const std::string&> onError;            // its position, and why; the rest is not tried
  Action<> onEnd;                                       // all are there

  void Start(std::vector<PatchFile> files, const std::string& folder, size_t from = 0);  // in place of a former run
  void Cancel();

  // One file at once, on the thread that calls. Returns its path; a failure is given up with its reason.
  static std::string Download(const PatchFile& file, const std::string& folder, const std::string& proxy,
                              const std::atomic<bool>& isCancelled,
                              const std::function<void(int64 received, int64 total)>& progress);
  std::string proxy;

 private:
  struct Run;
  std::shared_ptr<Run> run_;
};
