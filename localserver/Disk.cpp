/*
 * Saves named files in the background, so that the game doesn't wait for the disk. Keep notes how
 * to make a file's content, and Write, called again and again, collects the result of the last
 * batch and starts the next one on another thread. One batch runs at a time. Batches are numbered,
 * so that HasKept can tell an answer whether it may go out.
 */
#include "localserver/Disk.h"

#include <unistd.h>

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/scene/Others.h"
#include "lang/Lang.h"
#include "localserver/Connection.h"

namespace local {

Disk::Disk(const std::string& folder) : folder_(folder) {
  if (folder_.empty()) return;
  std::filesystem::create_directories(folder_);
  if (access(folder_.c_str(), W_OK)) Give("nothing can be saved in " + folder_ + ": is it somebody else's?");
}

std::string Disk::PathOf(const std::string& name) const { return std::filesystem::path(folder_) / name; }

std::optional<std::string> Disk::Read(const std::string& name) {
  // Remembers what was read, so that Write can skip a file whose content comes out the same.
  return folder_.empty() ? std::nullopt : known_[name] = ReadFile(PathOf(name));
}

void Disk::Keep(const std::string& name, Content content) {
  // A later change replaces one that still waits. An empty function stands for removing the file.
  if (!folder_.empty()) changed_[name] = std::move(content);
}

// A full disk counts as kept, or clients would wait for as long as it is full. So does having
// nothing under way and nothing changed.
bool Disk::HasKept(int64 batch) const { return batch <= done_ || isFull_ || (done_ == begun_ && changed_.empty()); }

void Disk::Write() {
  if (writing_.valid()) {
    if (!isDone_) return;
    const Files unsaved = writing_.get();
    done_ = begun_;
    isFull_ = !unsaved.empty();
    retryAt_ = isFull_ ? Now() + 1 : 0;
    for (auto& [name, content] : unsaved) {
      // What failed was noted as known before it was written. Unless that is forgotten, the next
      // try would find it unchanged and skip it.
      known_.erase(name);
      // Doesn't replace an entry: if the file has changed again meanwhile, the newer content
      // stays.
      changed_.try_emplace(name, content ? Content([content] { return *content; }) : nullptr);
    }
  }
  if (Now() < retryAt_) return;
  Files files;
  for (auto& [name, content] : std::exchange(changed_, {})) {
    // The content is made here on the caller's thread, so the writing thread gets finished text
    // and never touches the game's data.
    auto now = content ? std::optional(content()) : std::nullopt;
    auto known = known_.find(name);
    if (known != known_.end() && known->second == now) continue;
    known_[name] = now;
    files[name] = std::move(now);
  }
  if (files.empty()) return;
  begun_++;
  isDone_ = false;
  const auto write = [this, files = std::move(files), work = std::make_shared<Others::Work>()] {
    Files unsaved = Write(files);
    // Set before the call, so that whoever is woken by it finds the batch done.
    isDone_ = true;
    if (onWritten) onWritten();
    return unsaved;
  };
  try {
    writing_ = std::async(std::launch::async, write);
  } catch (const std::system_error&) {  // the machine has no thread to spare: this time the game waits
    writing_ = std::async(std::launch::deferred, write);
    writing_.wait();
  }
}

std::vector<std::string> Disk::WriteAll() {
  retryAt_ = 0;
  do {
    if (writing_.valid()) writing_.wait();
    // Collects the finished batch and starts the next. After a failure it starts none but sets a
    // pause, so the loop ends and the names left in changed_ are returned.
    Write();
  } while (writing_.valid());
  std::vector<std::string> unsaved;
  for (auto& [name, content] : changed_) unsaved.push_back(name);
  return unsaved;
}

Disk::Files Disk::Write(const Files& files) const {
  Files unsaved;
  std::string why;
  for (auto& [name, content] : files) {
    if (!content) continue;
    try {
      ReplaceFile(PathOf(name), *content, Folder::SyncedLater);
    } catch (const std::filesystem::filesystem_error& failure) {
      unsaved[name] = content;
      why = failure.what();
    }
  }
  SyncFolder(folder_);
  for (auto& [name, content] : files) {  // last, for what was in it may stand in another one now
    std::error_code hasGone;
    if (content) continue;
    // Files are removed only if every write has succeeded. Otherwise the removals join the unsaved
    // ones and are tried again with them.
    if (unsaved.empty())
      std::filesystem::remove(PathOf(name), hasGone);
    else
      unsaved[name] = content;
  }
  // isFull_ still tells how the batch before went, so a disk that stays full is reported once, not
  // every second.
  if (!unsaved.empty() && !isFull_)
    Console::Warning("local server: it waits for room on the disk, make some before you stop it: " + why);
  return unsaved;
}

}  // namespace local
