#pragma once
#include <exception>
#include <string>
#include <type_traits>

// Thrown when something absent is used. Only guards catch it: the step that threw is given up, the frame goes on.
class Abandon : public std::exception {
 public:
  Abandon(std::string why, const void* at) : at(at), why_(std::move(why)) {}
  const char* what() const noexcept override { return why_.c_str(); }
  const void* at;  // address of the call that failed; the guard's log turns it into file and line

 private:
  std::string why_;
};

// Give up the current step. The log names the caller's line.
[[noreturn, gnu::cold, gnu::noinline]] void Give(const std::string& why);
[[noreturn, gnu::cold, gnu::noinline]] void GiveAbsent();

// Logs a failure with the place where it happened: each place the first time, then at the 10th, 100th, ... time.
void LogFailure(const char* step, const std::exception& failure);

// Runs one step that may fail without harm to the rest: a component callback, a routine's step, a timer, a tween, a
// click, a listener, a received frame, a finished load, a posted job, or one entry of a list whose others must go on.
// Returns whether it came to its end.
template <class F>
bool Guard(const char* step, F&& run) {
  try {
    run();
    return true;
  } catch (const std::exception& failure) {
    LogFailure(step, failure);
    return false;
  }
}
