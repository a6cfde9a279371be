/*
 * Plays the game in frames: Advance moves the clocks and then calls the engine's systems in a
 * fixed order, all on one thread. Three queues collect work in between: jobs from other threads,
 * under a mutex, delayed calls of components, and objects to be destroyed. Advance works them off
 * at set points, as far as their entries are due, so that their effects fall between systems and
 * not into the middle of one. Quit and Reset end the world outside this cycle.
 */
#include "engine/scene/World.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/FullBodySolver.h"
#include "engine/input/Input.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/scene/Others.h"
#include "engine/scene/RoutineRun.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Schedule.h"
#include "engine/scene/Time.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/NewTweens.h"
#include "engine/ui/Tweening.h"
#include "lang/Statics.h"

namespace {

std::mutex jobsMutex;
std::vector<std::function<void()>> jobs, runningJobs;

struct DelayedCall {
  Handle<Component> owner;
  Action<> action;
  double due;
  float every;  // 0: once
};
std::vector<DelayedCall> calls;

struct Doomed {
  Handle<Object> object;
  double due;
};
std::vector<Doomed> doomed;

constexpr double kTolerance = 1e-5;  // s; sums of frame times may fall short by a hair

void RunJobs() {
  {
    std::lock_guard lock(jobsMutex);
    // Jobs run without the lock, so one of them may call RunOnMain; its new job waits for the next
    // frame.
    std::swap(jobs, runningJobs);
  }
  for (auto& job : runningJobs) Guard("posted job", job);
  runningJobs.clear();
}

void AdvanceClocks(float seconds) {
  Time::frameCount++;
  Time::unscaledDeltaTime = seconds;
  // At timeScale 0 game time stands while the unscaled clocks go on.
  Time::deltaTime = Time::smoothDeltaTime = seconds * Time::timeScale;
  Time::unscaledTime += static_cast<double>(seconds);
  Time::time += static_cast<double>(Time::deltaTime);
}

// As many of the same length as none is longer than it may be. Each frame has one, or what moves by steps would stand
// still in some.
void RunFixedSteps() {
  constexpr float kLongest = 1.0f / 3;  // after a long halt the world doesn't try to make up for all of it
  constexpr float kHair = 1e-3f;        // of a step
  const float frameTime = Time::deltaTime, time = std::min(frameTime, kLongest);
  // A frame of 0.05 s with steps of 0.02 gives 2.5, so three steps of 0.0167 s. The hair keeps
  // 1.0005 from becoming two steps, and a frame of zero length gets none.
  const auto count = static_cast<int32>(std::ceil(time / Time::fixedDeltaTime - kHair));
  for (int32 i = 0; i < count; i++) {
    Time::deltaTime = time / static_cast<float>(count);
    Schedule::RunFixed();
    PhysicsWorld::Step();
    RoutineRun::ResumeFixed();
  }
  // Update and the rest see the whole frame again, even if it was longer than the steps cover.
  Time::deltaTime = frameTime;
}

void RunDelayedCalls() {
  for (size_t i = 0, count = calls.size(); i < count; i++) {
    if (!calls[i].owner || calls[i].due > Time::time + kTolerance || Time::deltaTime == 0) continue;
    // A copy, as the action may add calls and so move the vector's storage. Those new ones wait
    // for the next frame: count was taken before.
    auto action = calls[i].action;
    // The next due time counts from the last one, not from now, so that lateness doesn't add up. A
    // frame makes one call at most, however many are overdue.
    if (calls[i].every > 0)
      calls[i].due += static_cast<double>(calls[i].every);
    else
      calls[i].owner = nullptr;
    Guard("delayed call", [&] { action(); });
  }
  std::erase_if(calls, [](const DelayedCall& call) { return !call.owner; });
}

void DestroyDoomed() {
  for (size_t i = 0; i < doomed.size(); i++) {
    if (doomed[i].due > Time::time + kTolerance) continue;
    // Emptied before the destruction, which may append further entries; the loop reads size() anew
    // and reaches them.
    auto object = std::exchange(doomed[i].object, nullptr);
    if (object) DestroyNow(object);
  }
  std::erase_if(doomed, [](const Doomed& entry) { return !entry.object; });
}

template <class Call>
void TellAll(const char* step, Call call) {
  // An earlier callback may have destroyed this one.
  for (auto& component : Scenes::FindComponents<Component>())
    if (component) Guard(step, [&] { call(*component); });
}

}  // namespace

void World::Advance(float seconds) {
  AdvanceClocks(seconds);
  Others::Advance(seconds);
  Input::Advance();
  RunJobs();
  RunFixedSteps();
  Schedule::RunStarts();
  EventCamera::Advance();
  Schedule::RunFrame();
  Tweening::Advance();
  RunDelayedCalls();
  RoutineRun::ResumeFrame();
  TimelineDirector::EvaluateAll();
  FullBodySolver::ReleaseAll();
  Animation::EvaluateAll();
  Animator::EvaluateAll();
  FullBodySolver::SolveAll();
  Schedule::RunStarts();  // what has come in this frame is seen at its end
  Schedule::RunLate();
  DestroyDoomed();  // nothing of it is seen any more
  ShowNewTweens();
  Layout::Advance();
  Camera::RenderAll();
  Scenes::FinishLoads();
  DestroyDoomed();  // what the old scene has taken along
  RoutineRun::ResumeFrameEnd();
  Schedule::Free();
}

void World::AdvanceFor(float seconds, float frame) {
  // 0.05 s in frames of 0.02 plays 0.02, 0.02 and 0.01. A rest that comes from rounding gets no
  // frame of its own. The frame must be longer than zero, or this doesn't end.
  for (float left = seconds; left > 1e-5f; left -= frame) Advance(std::min(left, frame));
}

void World::SendPause(bool toBackground) {
  TellAll("OnApplicationPause", [=](Component& component) { component.OnApplicationPause(toBackground); });
}
void World::SendFocus(bool gained) {
  TellAll("OnApplicationFocus", [=](Component& component) { component.OnApplicationFocus(gained); });
}

void World::Quit() {
  quitting_ = true;
  TellAll("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
  Scenes::DestroyEverything();
  Schedule::Free();
}

void World::Reset() {
  Scenes::DestroyEverything();
  RoutineRun::Clear();  // what they leave behind is class-wide, too
  ResetStatics();
  for (auto& entry : std::exchange(doomed, {}))
    if (entry.object) DestroyNow(entry.object);
  calls.clear();
  Schedule::Clear();
  {
    std::lock_guard lock(jobsMutex);
    jobs.clear();
  }
  Time::deltaTime = Time::unscaledDeltaTime = Time::smoothDeltaTime = 0;
  Time::time = Time::unscaledTime = 0;
  Time::frameCount = 0;
  Time::timeScale = 1;
  quitting_ = false;
}

void RunOnMain(std::function<void()> job) {
  std::lock_guard lock(jobsMutex);
  jobs.push_back(std::move(job));
}

void Destroy(Handle<Object> object, float seconds) {
  // Without a delay, due is 0, which has been reached at once, so the next DestroyDoomed takes the
  // object. At time 12, a delay of 3 gives 15.
  if (object) doomed.push_back({object, seconds > 0 ? Time::time + static_cast<double>(seconds) : 0});
}

void Component::InvokeRepeating(Action<> action, float seconds, float every) {
  calls.push_back({this, std::move(action), Time::time + static_cast<double>(seconds), every});
}
void Component::CancelInvoke(const Action<>& action) {
  // Only the owner is cleared and RunDelayedCalls erases later, so an action may cancel calls
  // while that loop runs.
  for (auto& call : calls)
    if (call.owner == Handle<Component>(this) && call.action == action) call.owner = nullptr;
}
void Component::CancelInvoke() {
  for (auto& call : calls)
    if (call.owner == Handle<Component>(this)) call.owner = nullptr;
}
bool Component::IsInvoking(const Action<>& action) const {
  return std::any_of(calls.begin(), calls.end(), [&](const DelayedCall& call) {
    return call.owner == Handle<Component>(const_cast<Component*>(this)) && call.action == action;
  });
}
