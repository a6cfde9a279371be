#pragma once
#include "engine/scene/Component.h"

// A routine that has been started. Only the scene world itself uses this; others hold Handle<RoutineRun>.
class RoutineRun final : public Object {
 public:
  RoutineRun(Component& host, Routine routine);
  ~RoutineRun() override;

  void Step(Wait::Kind ended = Wait::Frame, double late = 0);  // up to the next wait
  void Stop();

  // Resume those whose wait is over, in the order in which they began to wait.
  static void ResumeFrame();
  static void ResumeFixed();
  static void ResumeFrameEnd();
  static void Clear();

 private:
  friend struct Routine::Promise;
  void Await(Wait wait, std::coroutine_handle<Routine::Promise> frame);

  Component& host_;
  RoutineRun *previous_ = nullptr, *next_ = nullptr;  // in the host's list
  Routine routine_;
  std::coroutine_handle<Routine::Promise> innermost_;
  Wait::Kind ended_ = Wait::Frame;  // the wait that it goes on after,
  double late_ = 0;                 // and what that was too late, s
};
