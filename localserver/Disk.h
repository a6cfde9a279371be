#pragma once
#include <map>
#include <optional>
#include <string>

namespace local {

// Where the server keeps its files: a folder, or nowhere when that has no name. What doesn't fit on a full disk waits
// in memory until there is room.
class Disk {
 public:
  explicit Disk(const std::string& folder);
  explicit operator bool() const { return !folder_.empty(); }
  const std::string& Folder() const { return folder_; }
  std::string PathOf(const std::string& name) const;
  std::optional<std::string> Read(const std::string& name) const;
  void Keep(const std::string& name, std::string content);
  void Remove(const std::string& name);
  bool KeepWhatWaits();  // false while something still does

 private:
  bool Write(const std::string& name, const std::string& content);

  const std::string folder_;
  std::map<std::string, std::string> waiting_;  // contents, by name
};

}  // namespace local
