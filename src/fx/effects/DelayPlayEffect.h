/*
 * Gathers the particle systems below its object in Start, each paired with the start delay it has
 * then, and replays them from Update with a new delay and speed once the flag is raised.
 */
#pragma once
#include <vector>

#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

// Starts all its particles anew when asked to, later and at another speed.
class DelayPlayEffect final : public Component {
 public:
  bool bRePlayNow = false;
  float fDelayTime = 0;  // s
  float fSpeed = 1;

  void Start() override {
    for (auto& particles : object->GetAllBelow<ParticleSystem>())
      particles_.emplace_back(particles, particles->main.startDelay.constantMax);
  }
  void Update() override {
    // Lowers the flag while reading it, so one raise gives one replay.
    if (!std::exchange(bRePlayNow, false)) return;
    for (auto& [particles, delay] : particles_) {
      // Counts from the recorded delay, so replays don't pile up: 0.5 s of its own and fDelayTime
      // 2 give 2.5 s each time.
      particles->main.startDelay = fDelayTime + delay;
      particles->main.simulationSpeed = fSpeed;
      particles->Play();
    }
  }
  void Fields(FieldList& f) override {
    f("bRePlayNow", bRePlayNow, Optional)("fDelayTime", fDelayTime, Optional)("fSpeed", fSpeed, Optional);
  }

 private:
  std::vector<std::pair<Handle<ParticleSystem>, float>> particles_;  // with their own delays
};
