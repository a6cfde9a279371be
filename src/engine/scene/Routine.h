#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

#include "lang/Handle.h"
#include "lang/Pointers.h"

// A step-by-step operation that waits without holding up the frame:
//
//   Routine Blink(int32 times) {
//     while (times-- > 0) {
//       Toggle();
//       AWAIT(Seconds(0.5f));
//     }
//   }
//   StartRoutine(Blink(3));   // on a component: the routine ends with it
//
// AWAIT is a statement of its own and gives no value; arguments go by value, `this` is the only reference. After a wait
// other objects may be gone: hold them as Handle.
#define AWAIT(...)              \
  do {                          \
    auto wait_ = (__VA_ARGS__); \
    co_await std::move(wait_);  \
  } while (0)

class Component;
class RoutineRun;

// Something slow that is under way: a scene, a bundle, an answer.
struct Operation {
  virtual ~Operation() = default;
  bool isDone = false;
  float progress = 0;  // 0 to 1
};

struct Wait {
  enum Kind { Frame, GameTime, RealTime, Fixed, FrameEnd, Condition };
  Kind kind = Frame;
  float seconds = 0;
  std::function<bool()> isOver;
};
inline Wait NextFrame() { return {}; }
inline Wait Seconds(float seconds) { return {Wait::GameTime, seconds, nullptr}; }  // stands at time scale 0
inline Wait RealSeconds(float seconds) { return {Wait::RealTime, seconds, nullptr}; }
inline Wait FixedStep() { return {Wait::Fixed, 0, nullptr}; }
inline Wait EndOfFrame() { return {Wait::FrameEnd, 0, nullptr}; }
inline Wait Until(std::function<bool()> condition) { return {Wait::Condition, 0, std::move(condition)}; }
Wait Done(Shared<Operation> operation);
Wait Ended(Handle<RoutineRun> routine);

class Routine {
 public:
  struct Promise;

  Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (frame_) frame_.destroy();
  }

 private:
  friend class RoutineRun;
  explicit Routine(std::coroutine_handle<Promise> frame) : frame_(frame) {}
  std::coroutine_handle<Promise> frame_;
};

struct Routine::Promise {
  RoutineRun* run = nullptr;
  std::coroutine_handle<Promise> caller;  // the routine that waits for this one
  std::exception_ptr failure;

  static void* operator new(size_t size);
  static void operator delete(void* memory, size_t size);

  struct BackToCaller {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> frame) noexcept;
    void await_resume() noexcept {}
  };
  struct Pause {
    Wait wait;
    bool await_ready() { return false; }
    void await_suspend(std::coroutine_handle<Promise> frame);
    void await_resume() {}
  };
  struct Nested {
    Routine routine;
    bool await_ready() { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> frame);
    void await_resume() {
      if (routine.frame_.promise().failure) std::rethrow_exception(routine.frame_.promise().failure);
    }
  };

  Routine get_return_object() { return Routine(std::coroutine_handle<Promise>::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  BackToCaller final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { failure = std::current_exception(); }
  Pause await_transform(Wait wait) { return {std::move(wait)}; }
  Nested await_transform(Routine routine) { return {std::move(routine)}; }
};

template <class First, class... Rest>
struct std::coroutine_traits<Routine, First, Rest...> {
  static_assert((!std::is_reference_v<Rest> && ...), "a routine takes its arguments by value: they outlive the call");
  static_assert(!std::is_reference_v<First> ||
                    (std::is_lvalue_reference_v<First> && !std::is_const_v<std::remove_reference_t<First>>),
                "a routine takes its arguments by value, and no lambda with captures is one");
  using promise_type = Routine::Promise;
};
template <>
struct std::coroutine_traits<Routine> {
  using promise_type = Routine::Promise;
};
