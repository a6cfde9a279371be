/*
 * Reads and replaces whole files with system calls. ReplaceFile writes a neighbour ending in
 * ".new", flushes it and renames it over the old file, so the path never names a half-written one.
 * The lock lies on that neighbour and lasts until its Descriptor is closed, after the rename.
 */
#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <system_error>

namespace {

[[noreturn]] void Fail(const char* what, const std::string& path) {
  throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

// What the game keeps belongs to the player alone: accounts are among it.
constexpr mode_t kOnlyTheOwner = 0600;

class Descriptor {
 public:
  Descriptor(const std::string& path, int flags) : number_(::open(path.c_str(), flags | O_CLOEXEC, kOnlyTheOwner)) {}
  // The source is left with -1, so the number is closed once.
  Descriptor(Descriptor&& other) : number_(std::exchange(other.number_, -1)) {}
  ~Descriptor() {
    if (number_ >= 0) ::close(number_);
  }
  explicit operator bool() const { return number_ >= 0; }
  operator int() const { return number_; }

 private:
  int number_;
};

bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    // One call may take only a part of the content; the loop goes on with the rest.
    ssize_t written = ::write(file, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    content.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

// Another game may write the same file: this waits until that is done.
Descriptor OpenAlone(const std::string& path) {
  for (;;) {
    Descriptor file(path, O_WRONLY | O_CREAT);
    if (!file) Fail("cannot write", path);
    ::flock(file, LOCK_EX);
    // While this waited, the other writer may have renamed the locked file away. Then the path
    // leads to another file or to none, and the lock guards nothing here, so it begins again.
    struct stat mine, there;
    if (::fstat(file, &mine) == 0 && ::stat(path.c_str(), &there) == 0 && mine.st_ino == there.st_ino) return file;
  }
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
  Descriptor file(path, O_RDONLY);
  if (!file) {
    if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
    Fail("cannot open", path);
  }
  std::string content;
  struct stat about;
  // Only a hint that saves copying; the loop below reads to the real end even if the size changes.
  if (::fstat(file, &about) == 0 && S_ISREG(about.st_mode)) content.reserve(static_cast<size_t>(about.st_size));
  char block[65536];
  for (;;) {
    ssize_t count = ::read(file, block, sizeof block);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("cannot read", path);
    if (count == 0) return content;
    content.append(block, static_cast<size_t>(count));
  }
}

void ReplaceFile(const std::string& path, std::string_view content, Folder folder) {
  const std::string beside = path + ".new";  // one that was killed in the middle has left it, and it is written anew
  Descriptor file = OpenAlone(beside);
  // Emptied only now that the lock is held: O_TRUNC at opening would wipe what another writer is
  // still writing. The fsync must precede the rename, or a crash could leave the new name with
  // missing content.
  if (::ftruncate(file, 0) != 0 || !WriteAll(file, content) || ::fsync(file) != 0) {
    // unlink may overwrite errno, which Fail reports.
    int reason = errno;
    ::unlink(beside.c_str());
    errno = reason;
    Fail("cannot write", path);
  }
  if (::rename(beside.c_str(), path.c_str()) != 0) Fail("cannot replace", path);
  if (folder == Folder::Synced) SyncFolder(std::filesystem::path(path).parent_path());
}

void SyncFolder(const std::string& path) {
  // A bare file name such as "a.txt" has an empty parent, which means the current folder.
  Descriptor folder(path.empty() ? "." : path, O_RDONLY | O_DIRECTORY);
  if (folder) ::fsync(folder);  // new names survive too
}
