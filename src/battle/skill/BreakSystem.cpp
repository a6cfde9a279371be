/*
 * Keeps two timed states of a fighter, able to break and able to be broken, each ended by a named
 * timer in the shared EnduranceTimer.
 */
#include "battle/skill/BreakSystem.h"

#include "battle/skill/EnduranceTimer.h"
#include "engine/scene/Time.h"

namespace {

void Restart(const std::string& key, float seconds, Action<> ended) {
  auto timers = EnduranceTimer::Instance();
  // The old timer goes first, so that its end can't cut the new period short.
  timers->RemoveTimer(key);
  timers->StartTimer(seconds, 0, 0, nullptr, std::move(ended), false, key);
}

}  // namespace

BreakSystem::BreakSystem() {
  // All instances share one timer service, so each needs names of its own.
  static int32 count = 0;
  const std::string number = std::to_string(count++);
  breakTimer_ = "BreakTimer" + number;
  beBrokenTimer_ = "BeBrokenTimer" + number;
}

BreakSystem::~BreakSystem() {
  // The timers call back into this object and must not outlive it; the service itself may already
  // be gone.
  if (!EnduranceTimer::Exists()) return;
  EnduranceTimer::Instance()->RemoveTimer(breakTimer_);
  EnduranceTimer::Instance()->RemoveTimer(beBrokenTimer_);
}

void BreakSystem::EnterBreakStatus(float seconds, Action<> ended) {
  BInCanBreakStatus = true;
  breakEnded_ = std::move(ended);
  Restart(breakTimer_, seconds, On<&BreakSystem::EndBreak>(this));
}

void BreakSystem::EndBreak() {
  BInCanBreakStatus = false;
  breakEnded_();
}

void BreakSystem::EnterBebrokenStatus(float seconds, std::string animName) {
  BInCanBeBrokenStatus = true;
  SetBeBrokenAnimName(std::move(animName));
  Restart(beBrokenTimer_, seconds, On<&BreakSystem::Lapse>(this));
}

void BreakSystem::SwitchBebrokenStatus(Action<std::string> playAnim) {
  playAnim(beBrokenAnimName_);
  BInBrokenAnimStatus = true;
  brokenIn = Time::frameCount;
  CloseBebrokenStatus();
}

void BreakSystem::CloseBebrokenStatus() {
  EnduranceTimer::Instance()->RemoveTimer(beBrokenTimer_);
  BInCanBeBrokenStatus = false;
  lapsedAt_ = -1000;
}

void BreakSystem::Lapse() {
  CloseBebrokenStatus();
  // Closing resets lapsedAt_, so the time has to be stored after it. With a lapse at 12.0,
  // CanBeBroken(0.5) still holds at 12.3 but not at 12.6.
  lapsedAt_ = Time::time;
}

bool BreakSystem::CanBeBroken(float ago) const { return BInCanBeBrokenStatus || Time::time - lapsedAt_ < ago; }
