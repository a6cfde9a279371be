#pragma once
#include <memory>

// Class-wide state that the next test must find at its start value. Whoever creates such state registers how to drop
// it, at that moment.
void AtReset(void (*reset)());
void ResetStatics();

// The one T of the program, made at first use and dropped with the other class-wide state.
template <class T>
T& Global() {
  static std::unique_ptr<T> global;
  if (!global) {
    AtReset([] { global.reset(); });
    global = std::make_unique<T>();
  }
  return *global;
}
