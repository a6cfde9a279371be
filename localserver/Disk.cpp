#include "localserver/Disk.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "lang/Lang.h"

namespace local {

Disk::Disk(const std::string& folder) : folder_(folder) {
  if (!folder_.empty()) std::filesystem::create_directories(folder_);
}

std::string Disk::PathOf(const std::string& name) const { return std::filesystem::path(folder_) / name; }

std::optional<std::string> Disk::Read(const std::string& name) const {
  return folder_.empty() ? std::nullopt : ReadFile(PathOf(name));
}

void Disk::Keep(const std::string& name, std::string content) {
  if (folder_.empty()) return;
  if (Write(name, content))
    waiting_.erase(name);
  else
    waiting_[name] = std::move(content);
}

void Disk::Remove(const std::string& name) {
  waiting_.erase(name);
  if (!folder_.empty()) std::filesystem::remove(PathOf(name));
}

bool Disk::KeepWhatWaits() {
  while (!waiting_.empty() && Write(waiting_.begin()->first, waiting_.begin()->second))
    waiting_.erase(waiting_.begin());
  return waiting_.empty();
}

bool Disk::Write(const std::string& name, const std::string& content) {
  try {
    ReplaceFile(PathOf(name), content);
    return true;
  } catch (const std::filesystem::filesystem_error& failure) {
    if (waiting_.empty())
      Console::Warning("local server: it waits for room on the disk: " + std::string(failure.what()));
    return false;
  }
}

}  // namespace local
