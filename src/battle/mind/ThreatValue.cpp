/*
 * Holds a threat that DeclineThreat lowers only after Decline has counted two seconds of calm,
 * while a higher SetThreat starts that count anew.
 */
#include "battle/mind/ThreatValue.h"

namespace {

constexpr float kMaxValue = 1000;
constexpr float kDeclineDuration = 2;  // s of calm before it falls

}  // namespace

void ThreatValue::SetThreat(float threat) {
  if (threat > threatVal_) {
    isDecline_ = false;
    duration_ = 0;
  }
  // The count of calm stays as it is here; the next rise from zero clears it.
  if (threat <= 0) {
    threat = 0;
    isDecline_ = false;
  }
  threatVal_ = isPlayer ? threat : std::min(threat, kMaxValue);
}

void ThreatValue::Decline(float time) {
  if (threatVal_ == 0 || IsTarget || isDecline_) return;
  duration_ += time;
  isDecline_ = duration_ >= kDeclineDuration;
}

void ThreatValue::DeclineThreat(float amount) {
  if (isDecline_) SetThreat(threatVal_ - amount);
}
