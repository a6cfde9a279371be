#include "lang/Abandon.h"

#include <map>
#include <mutex>

#include "lang/Console.h"
#include "lang/Places.h"

static bool IsPowerOfTen(int count) {
  while (count % 10 == 0) count /= 10;
  return count == 1;
}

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
