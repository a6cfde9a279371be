/*
 * Wears toughness down hit by hit and refills it once kRecoveryTime passes without another. Each
 * hit that lands on unbroken armour restarts the wait.
 */
#include "battle/unit/ToughnessSystem.h"

#include <algorithm>
#include <limits>

#include "battle/skill/EnduranceTimer.h"

static constexpr float kRecoveryTime = 1.5f;  // seconds without a hit
// Numbers the timers, so that each unit removes only its own.
static int32 timerCounter = 0;

ToughnessSystem::ToughnessSystem() : timer_("ToughnessTimer" + std::to_string(timerCounter++)) {}
ToughnessSystem::~ToughnessSystem() = default;

void ToughnessSystem::SetToughness(float toughness) {
  toughness_ = std::max(toughness, 0.0f);
  onToughnessChange(toughness_);
}

// Only the difference counts: going from 20 to 50 adds 30 to both the present toughness and its
// maximum.
void ToughnessSystem::SetExtraToughness(int32 extra) {
  const float more = static_cast<float>(extra) - extraToughness_;
  SetToughness(toughness_ + more);
  toughnessMax_ += more;
  extraToughness_ = static_cast<float>(extra);
}

bool ToughnessSystem::DeductToughness(float deltaTough) {
  if (isBroken_) return true;
  // With 10 lent, a hit of 15 leaves -5, and the next hit costs 5 whatever its own size.
  if (skillToughness_ > 0) {
    skillToughness_ -= deltaTough;  // what is over the next hit takes, in place of its own
  } else if (skillToughness_ == 0) {
    SetToughness(toughness_ - deltaTough);
  } else {
    SetToughness(toughness_ + skillToughness_);
    skillToughness_ = 0;
  }
  isBroken_ = toughness_ <= 0;

  toughnessTime_ = 0;
  auto timers = EnduranceTimer::Instance();
  timers->RemoveTimer(timer_);
  timers->StartTimer(0, 0, std::numeric_limits<int32>::max(), On<&ToughnessSystem::Recover>(this), nullptr, true,
                     timer_);
  // The bar refills at once, but the armour counts as broken until ResetArmorBreakStatus.
  if (isBroken_) Recover2Max();
  return isBroken_;
}

void ToughnessSystem::Recover(float deltaTime) {
  toughnessTime_ += deltaTime;
  if (toughnessTime_ >= kRecoveryTime) Recover2Max();
}

void ToughnessSystem::Clear() { EnduranceTimer::Instance()->RemoveTimer(timer_); }
