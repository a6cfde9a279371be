/*
 * Resolves a return address to a source line through libbacktrace, which reports the calls inlined
 * at that address from the innermost outwards.
 */
#include "lang/Places.h"

#include <backtrace.h>

#include <cstring>

namespace {
struct Place {
  std::string text;
  bool found = false;
};
}  // namespace

std::string FileAndLine(const void* address) {
  static backtrace_state* state = backtrace_create_state(
      nullptr, 1, [](void*, const char*, int) {}, nullptr);
  Place place;
  // A return address lies just after its call, perhaps already on the next line; one less falls
  // inside the call.
  backtrace_pcinfo(
      state, reinterpret_cast<uintptr_t>(address) - 1,
      [](void* data, uintptr_t, const char* file, int line, const char*) {
        auto& place = *static_cast<Place*>(data);
        if (!file) return 0;
        const char* source = std::strstr(file, "src/");
        place.text = std::string(source ? source : file) + ":" + std::to_string(line);
        place.found = !std::strstr(file, "src/lang/") && !std::strstr(file, "/include/c++/");
        // Nonzero ends the walk. If every line is in the core, the last one reported remains as
        // the answer.
        return place.found ? 1 : 0;
      },
      [](void*, const char*, int) {}, &place);
  return place.text.empty() ? "an unknown place" : place.text;
}
