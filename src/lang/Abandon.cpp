#include "lang/Abandon.h"

#include <backtrace.h>

#include <cstring>
#include <map>
#include <mutex>

#include "lang/Console.h"

namespace {

struct Place {
  std::string text;
  bool found = false;
};

// The innermost line outside the language core, whose inline operators only pass the failure on.
std::string FileAndLine(const void* address) {
  static backtrace_state* state = backtrace_create_state(
      nullptr, 1, [](void*, const char*, int) {}, nullptr);
  Place place;
  backtrace_pcinfo(
      state, reinterpret_cast<uintptr_t>(address) - 1,
      [](void* data, uintptr_t, const char* file, int line, const char*) {
        auto& place = *static_cast<Place*>(data);
        if (!file) return 0;
        const char* source = std::strstr(file, "src/");
        place.text = std::string(source ? source : file) + ":" + std::to_string(line);
        place.found = !std::strstr(file, "src/lang/") && !std::strstr(file, "/include/c++/");
        return place.found ? 1 : 0;
      },
      [](void*, const char*, int) {}, &place);
  return place.text.empty() ? "an unknown place" : place.text;
}

bool IsPowerOfTen(int count) {
  while (count % 10 == 0) count /= 10;
  return count == 1;
}

}  // namespace

void Give(const std::string& why) { throw Abandon(why, __builtin_return_address(0)); }
void GiveAbsent() { throw Abandon("used something absent", __builtin_return_address(0)); }

void LogFailure(const char* step, const std::exception& failure) {
  static std::mutex mutex;
  static std::map<std::pair<const void*, std::string>, int> counts;
  auto* abandon = dynamic_cast<const Abandon*>(&failure);
  const void* at = abandon ? abandon->at : nullptr;
  int count;
  {
    std::lock_guard lock(mutex);
    count = ++counts[{at, at ? "" : std::string(step) + failure.what()}];
  }
  if (!IsPowerOfTen(count)) return;
  std::string line = std::string(step) + " abandoned: " + failure.what();
  if (at) line += " at " + FileAndLine(at);
  if (count > 1) line += " (" + std::to_string(count) + " times)";
  Console::Error(line);
}
