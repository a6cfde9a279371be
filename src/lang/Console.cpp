/*
 * Sends each entry to the innermost recording, or else to the current file, with one mutex
 * guarding both choices.
 */
#include "lang/Console.h"

#include <algorithm>
#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;  // socket and download threads write too
Console::Recording* recording = nullptr;
std::FILE* file = stderr;
}  // namespace

void Console::Write(Level level, std::string_view text) {
  if (level < filter) return;
  std::lock_guard lock(mutex);
  if (recording) {
    recording->entries.push_back({level, std::string(text)});
    return;
  }
  static constexpr const char* prefix[] = {"", "warning: ", "error: "};
  std::fprintf(file, "%s%.*s\n", prefix[static_cast<int>(level)], static_cast<int>(text.size()), text.data());
}

void Console::SaveTo(const std::string& path) {
  std::lock_guard lock(mutex);
  // A file that can't be opened leaves the output where it was.
  if (auto* opened = std::fopen(path.c_str(), "we")) {
    // Line buffering passes each entry on at its line's end, so little is lost in a crash.
    std::setvbuf(opened, nullptr, _IOLBF, 0);
    file = opened;
  }
}

Console::Recording::Recording() {
  std::lock_guard lock(mutex);
  // Recordings nest, so they must end in reverse order for the outer one to take over again.
  outer_ = recording;
  recording = this;
}

Console::Recording::~Recording() {
  std::lock_guard lock(mutex);
  recording = outer_;
}

bool Console::Recording::Has(std::string_view part) const {
  std::lock_guard lock(mutex);
  return std::any_of(entries.begin(), entries.end(),
                     [&](const Entry& entry) { return entry.text.find(part) != std::string::npos; });
}
