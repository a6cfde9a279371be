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

// Where the server keeps its files: a folder, or nowhere when that has no name. Another thread writes them while the
// game goes on. Only answers wait until what they tell can't be lost any more. What doesn't fit on a full disk waits in
// memory until there is room.
class Disk {
 public:
  explicit Disk(const std::string& folder);
  explicit operator bool() const { return !folder_.empty(); }
  const std::string& Folder() const { return folder_; }
  std::string PathOf(const std::string& name) const;
  std::optional<std::string> Read(const std::string& name);

  // The disk asks for the content when it has time to write, once for all changes until then.
  using Content = std::function<std::string()>;
  void Keep(const std::string& name, Content content);
  void Remove(const std::string& name) { Keep(name, nullptr); }

  void Write();                         // begins to write what has changed, unless it still writes
  std::vector<std::string> WriteAll();  // waits until all is written, and names the files without room
  bool IsFull() const { return isFull_; }
  std::function<void()> onWritten;  // a batch is done; called by the thread that writes

  int64 Batch() const { return begun_ + 1; }  // with which the changes of this moment will be written
  bool HasKept(int64 batch) const;            // true also when there was no room for it

 private:
  using Files = std::map<std::string, std::optional<std::string>>;  // contents by name; a file without one is removed
  Files Write(const Files& files) const;                            // says which of them have no room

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
