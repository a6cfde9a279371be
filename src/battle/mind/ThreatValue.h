#pragma once

// How much one opponent has angered an entity. It calms down when left alone for a while.
class ThreatValue {
 public:
  bool isPlayer = false;  // no upper bound
  bool IsTarget = false;  // doesn't calm down

  float Threat() const { return threatVal_; }
  void SetThreat(float threat);
  void Decline(float time);  // seconds of calm
  void DeclineThreat(float amount);

 private:
  float threatVal_ = 0;
  bool isDecline_ = false;
  float duration_ = 0;  // of calm so far
};
