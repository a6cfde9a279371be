#include "engine/scene/Routine.h"

#include <algorithm>
#include <vector>

#include "engine/scene/RoutineRun.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Schedule.h"
#include "engine/scene/Time.h"

namespace {

struct Waiting {
  Handle<RoutineRun> run;
  Wait::Kind kind;
  int32 since;  // frame
  double due;
  std::function<bool()> isOver;

  // A little early counts, so that ten frames of a tenth make a second.
  bool IsOver() const {
    constexpr double kTolerance = 1e-5;
    switch (kind) {
      case Wait::GameTime: return Time::deltaTime > 0 && due <= Time::time + kTolerance;
      case Wait::RealTime: return due <= Time::unscaledTime + kTolerance;
      case Wait::Condition: return isOver();
      default: return true;
    }
  }

  // It ends with a frame, and so up to that frame's length too late. One that is shorter than a frame hands on no more.
  double Late() const {
    const bool isReal = kind == Wait::RealTime;
    if (!isReal && kind != Wait::GameTime) return 0;
    const float frame = isReal ? Time::unscaledDeltaTime : Time::deltaTime;
    return std::min((isReal ? Time::unscaledTime : Time::time) - due, static_cast<double>(frame));
  }
};
std::vector<Waiting> inFrame, inFixed, inFrameEnd;

// Those that wait again are looked at in the next pass.
void Resume(std::vector<Waiting>& list) {
  size_t count = list.size(), kept = 0;
  int32 now = Time::frameCount;
  for (size_t i = 0; i < count; i++) {
    if (!list[i].run) continue;
    Waiting waiting = std::move(list[i]);  // a condition may start routines, and the list grow
    bool isOver = false;
    if (waiting.since != now || &list != &inFrame) {
      if (!Guard("condition of a routine", [&] { isOver = waiting.IsOver(); })) {
        if (waiting.run) waiting.run->Stop();
        continue;
      }
    }
    if (!isOver)
      list[kept++] = std::move(waiting);
    else if (waiting.run)
      waiting.run->Step(waiting.kind, waiting.Late());
  }
  list.erase(list.begin() + static_cast<std::ptrdiff_t>(kept), list.begin() + static_cast<std::ptrdiff_t>(count));
}

// Frames of routines come and go all the time: freed ones are kept by size, in steps of 64 bytes.
struct FreeFrame {
  FreeFrame* next;
};
constexpr size_t kStep = 64, kSizes = 32;
FreeFrame* freeFrames[kSizes];

size_t StepsOf(size_t size) { return (size + kStep - 1) / kStep; }

}  // namespace

void* Routine::Promise::operator new(size_t size) {
  size_t steps = StepsOf(size);
  if (steps >= kSizes || !freeFrames[steps]) return ::operator new(steps* kStep);
  return std::exchange(freeFrames[steps], freeFrames[steps]->next);
}
void Routine::Promise::operator delete(void* memory, size_t size) {
  size_t steps = StepsOf(size);
  if (steps >= kSizes) return ::operator delete(memory);
  freeFrames[steps] = new (memory) FreeFrame{freeFrames[steps]};
}

std::coroutine_handle<> Routine::Promise::BackToCaller::await_suspend(std::coroutine_handle<Promise> frame) noexcept {
  return frame.promise().caller ? std::coroutine_handle<>(frame.promise().caller) : std::noop_coroutine();
}
void Routine::Promise::Pause::await_suspend(std::coroutine_handle<Promise> frame) {
  frame.promise().run->Await(std::move(wait), frame);
}
std::coroutine_handle<> Routine::Promise::Nested::await_suspend(std::coroutine_handle<Promise> frame) {
  auto& inner = routine.frame_.promise();
  inner.run = frame.promise().run;
  inner.caller = frame;
  return routine.frame_;
}

Wait Done(Shared<Operation> operation) {
  return Until([operation] { return operation->isDone; });
}
Wait Ended(Handle<RoutineRun> routine) {
  return Until([routine] { return !routine; });
}

RoutineRun::RoutineRun(Component& host, Routine routine)
    : host_(host), next_(host.routines_), routine_(std::move(routine)), innermost_(routine_.frame_) {
  if (next_) next_->previous_ = this;
  host.routines_ = this;
  routine_.frame_.promise().run = this;
}
RoutineRun::~RoutineRun() = default;

void RoutineRun::Step(Wait::Kind ended, double late) {
  Handle<RoutineRun> self = this;
  ended_ = ended;
  late_ = late;
  innermost_.resume();
  if (!self || !routine_.frame_.done()) return;
  if (auto failure = routine_.frame_.promise().failure) Guard("routine", [&] { std::rethrow_exception(failure); });
  Stop();
}

void RoutineRun::Await(Wait wait, std::coroutine_handle<Routine::Promise> frame) {
  innermost_ = frame;
  double now = wait.kind == Wait::RealTime ? Time::unscaledTime : Time::time;
  if (wait.kind == ended_) now -= late_;  // so loops, and several waits in a row, keep the time
  auto& list = wait.kind == Wait::Fixed ? inFixed : wait.kind == Wait::FrameEnd ? inFrameEnd : inFrame;
  list.push_back({this, wait.kind, Time::frameCount, now + static_cast<double>(wait.seconds), std::move(wait.isOver)});
}

// It may be this very routine that runs right now, so its frame stays until the world's frame is over.
void RoutineRun::Stop() {
  if (previous_)
    previous_->next_ = next_;
  else
    host_.routines_ = next_;
  if (next_) next_->previous_ = previous_;
  Vanish();
  Schedule::FreeLater(this);
}

void RoutineRun::ResumeFrame() { Resume(inFrame); }
void RoutineRun::ResumeFixed() { Resume(inFixed); }
void RoutineRun::ResumeFrameEnd() { Resume(inFrameEnd); }
void RoutineRun::Clear() {
  inFrame.clear();
  inFixed.clear();
  inFrameEnd.clear();
}

Handle<RoutineRun> Component::StartRoutine(Routine routine) {
  if (parted_ || !object || !object->ActiveInHierarchy()) {
    Console::Error("No routine starts on " + type_->name + ": it is inactive or destroyed");
    return nullptr;
  }
  auto* run = new RoutineRun(*this, std::move(routine));
  Handle<RoutineRun> handle = run;
  run->Step();
  return handle;
}
void Component::StopRoutine(Handle<RoutineRun> run) {
  if (run) run->Stop();
}
void Component::StopAllRoutines() {
  while (routines_) routines_->Stop();
}
