/*
 * Gives threads a common clock and a point to meet at. In step, Advance moves the time, and waits
 * before and after until no thread is working and no rest is over. Work counts a thread in, and
 * Rest moves it from the count to the list while it waits; one mutex guards both, and each change
 * wakes Await.
 */
#include "engine/scene/Others.h"

#include <sys/eventfd.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace {

// Never destroyed: some may still be at work when the program ends.
struct Threads {
  std::mutex mutex;
  std::condition_variable haveChanged;
  int32 working = 0;
  std::vector<Others::Rest*> resting;
};
Threads& threads = *new Threads;

std::atomic<bool> areInStep = false;
std::atomic<double> passed = 0;  // s, in step
std::atomic<double> ahead = 0;   // s, of the real clock: whoever is no longer kept in step sees no leap
std::chrono::sys_seconds begun;  // the date at which nothing had passed: today's noon, so that no day ends by chance

double RealClock() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

double Others::Now() { return areInStep ? passed.load() : RealClock() + ahead; }
std::chrono::system_clock::time_point Others::Date() {
  using namespace std::chrono;
  return areInStep ? begun + duration_cast<system_clock::duration>(duration<double>(passed)) : system_clock::now();
}
bool Others::AreInStep() { return areInStep; }

void Others::KeepInStep(bool on) {
  std::lock_guard lock(threads.mutex);
  if (on) {
    passed = 0;
    begun = std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()) + std::chrono::hours(12);
  } else {
    // Must come before areInStep changes, so that Now still gives the old time: with 40 passed and
    // a real clock at 1000, ahead is -960 and time goes on from 40.
    ahead = Now() - RealClock();
  }
  areInStep = on;
  for (auto* rest : threads.resting) eventfd_write(rest->files_[0].fd, 1);  // it waits by the other clock
}

void Others::Advance(float seconds) {
  if (!areInStep) return;
  // Work of the last frame ends at the old time; the second wait lets those run whose time has
  // just come.
  Await();
  passed = passed + static_cast<double>(seconds);
  Await();
}

void Others::Await() {
  if (!areInStep) return;
  constexpr std::chrono::minutes kPatience{1};
  std::unique_lock lock(threads.mutex);
  const auto haveDoneAll = [] { return threads.working == 0 && std::ranges::none_of(threads.resting, &Rest::IsOver); };
  if (threads.haveChanged.wait_for(lock, kPatience, haveDoneAll)) return;
  // KeepInStep takes the same mutex, which cannot be locked twice.
  lock.unlock();
  Console::Warning("another thread is stuck, and no longer kept in step");
  KeepInStep(false);
}

void Others::GiveTime(float seconds) {
  if (!areInStep) std::this_thread::sleep_for(std::chrono::duration<float>(seconds));
}

template <class F>
static void Change(F change) {
  {
    std::lock_guard lock(threads.mutex);
    change();
  }
  threads.haveChanged.notify_all();
}
Others::Work::Work() {
  Change([] { threads.working++; });
}
Others::Work::~Work() {
  Change([] { threads.working--; });
}
Others::Rest::Rest(std::vector<pollfd> files, double until) : files_(std::move(files)), until_(until) {
  // Both in one change, or Await could see the thread as neither working nor resting.
  Change([this] { threads.working--, threads.resting.push_back(this); });
}
Others::Rest::~Rest() {
  Change([this] { threads.working++, std::erase(threads.resting, this); });
}

int Others::Rest::Milliseconds() const {
  const double left = until_ - Now();
  if (left <= 0) return 0;
  // In step no timeout would fit, as the clock stands between frames; IsOver wakes the thread
  // instead. Otherwise rounding up turns 0.4 ms into 1, so the wait does not end early.
  return areInStep || std::isinf(left) ? -1 : static_cast<int>(std::ceil(left * 1000));
}

bool Others::Rest::IsOver() {
  // The write makes the poll below succeed at once, so a rest whose time has come counts as over
  // until its thread leaves it.
  if (until_ <= passed) eventfd_write(files_[0].fd, 1);
  return poll(files_.data(), files_.size(), 0) > 0;
}
