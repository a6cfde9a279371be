/*
 * Throws Abandon with the address of the failing call, and logs caught failures ever more rarely
 * as they repeat.
 */
#include "lang/Abandon.h"

#include <map>
#include <mutex>

#include "lang/Console.h"
#include "lang/Places.h"

// 100 shrinks to 1 and passes, 20 stops at 2. The count must not be 0, which would loop forever.
static bool IsPowerOfTen(int count) {
  while (count % 10 == 0) count /= 10;
  return count == 1;
}

[[noreturn]] static void Give(const std::string& why, const void* at) {
  if (onGivingUp) onGivingUp();
  throw Abandon(why, at);
}
void Give(const std::string& why) { Give(why, __builtin_return_address(0)); }
void GiveAbsent() { Give("used something absent", __builtin_return_address(0)); }

void LogFailure(const char* step, const std::exception& failure) {
  static std::mutex mutex;
  static std::map<std::pair<const void*, std::string>, int> counts;
  auto* abandon = dynamic_cast<const Abandon*>(&failure);
  const void* at = abandon ? abandon->at : nullptr;
  int count;
  {
    std::lock_guard lock(mutex);
    // An Abandon is counted by address alone, whatever its text; other failures by step and text.
    count = ++counts[{at, at ? "" : std::string(step) + failure.what()}];
  }
  if (!IsPowerOfTen(count)) return;
  std::string line = std::string(step) + " abandoned: " + failure.what();
  if (at) line += " at " + FileAndLine(at);
  if (count > 1) line += " (" + std::to_string(count) + " times)";
  Console::Error(line);
}
