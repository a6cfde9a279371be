#pragma once
#include <atomic>
#include <functional>
#include <future>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "lang/Types.h"

namespace local {

// Where the server keeps its files: a folder, or nowhere when that has no name. They are written beside the game, which
// goes on meanwhile; only who is told something waits until it can't be lost any more. What doesn't fit on a full disk
// waits in memory until there is room.
class Disk {
 public:
  explicit Disk(const std::string& folder);
  explicit operator bool() const { return !folder_.empty(); }
  const std::string& Folder() const { return folder_; }
  std::string PathOf(const std::string& name) const;
  std::optional<std::string> Read(const std::string& name);

  // Asks for the content when it has time to write, once for all changes until then.
  using Content = std::function<std::string()>;
  void Keep(const std::string& name, Content content);
  void Remove(const std::string& name) { Keep(name, nullptr); }

  void Write();                         // begins with what has changed, once that of before is done
  std::vector<std::string> WriteAll();  // waits for it, and names the files that have no room
  bool IsFull() const { return isFull_; }
  std::function<void()> onWritten;  // called by another thread

  int64 Batch() const { return begun_ + 1; }  // with which the changes of now are written
  bool HasKept(int64 batch) const;            // or tried to

 private:
  using Files = std::map<std::string, std::optional<std::string>>;  // contents by name; none: it goes
  Files Write(const Files& files) const;                            // says what has no room

  const std::string folder_;
  std::map<std::string, Content> changed_;
  Files known_;  // as they have been read or written last
  std::future<Files> writing_;
  std::atomic<bool> isDone_ = false;
  int64 begun_ = 0, done_ = 0;  // batches
  bool isFull_ = false;
  double retryAt_ = 0;
};

}  // namespace local
