/*
 * Makes room for files, renames and copies them. A missing source is passed over quietly, but the
 * throwing forms of std::filesystem are used, so other failures leave as exceptions.
 */
#include "core/ex/Files.h"

#include <chrono>
#include <ctime>
#include <filesystem>

namespace fs = std::filesystem;

namespace Ex {

// A bare file name has no parent path, and so no folder to make.
static void MakeFolderOf(const fs::path& file) {
  if (file.has_parent_path()) fs::create_directories(file.parent_path());
}

static std::string TimeOf(const fs::path& file) {
  auto written = std::chrono::file_clock::to_sys(fs::last_write_time(file));
  std::time_t seconds =
      std::chrono::system_clock::to_time_t(std::chrono::time_point_cast<std::chrono::seconds>(written));
  std::tm time;
  char text[32];
  std::strftime(text, sizeof text, "%Y-%m-%d-%H-%M-%S", localtime_r(&seconds, &time));
  return text;
}

void Prepare(const std::string& path, bool backup) {
  fs::path file = path;
  MakeFolderOf(file);
  if (!fs::exists(file)) return;
  if (!backup) {
    fs::remove(file);
    return;
  }
  fs::path old = file;
  // "log.txt" becomes "log_", the local time of its last write, and ".txt", in the same folder.
  old.replace_filename(file.stem().string() + "_" + TimeOf(file) + file.extension().string());
  fs::rename(file, old);
}

void Rename(const std::string& path, const std::string& newName) {
  fs::path target = fs::path(path).replace_filename(newName);
  if (fs::exists(path) && !fs::exists(target)) fs::rename(path, target);
}

void Copy(const std::string& source, const std::string& target) {
  if (!fs::exists(source)) return;
  MakeFolderOf(target);
  // copy_file reports an error when both paths are the same file, so that case ends here.
  if (fs::exists(target) && fs::equivalent(source, target)) return;
  fs::copy_file(source, target, fs::copy_options::overwrite_existing);
}

}  // namespace Ex
