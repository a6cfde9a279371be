#pragma once

// Says when an interval has passed; what is over counts for the next.
struct Recoverer {
  float recoverInterval = 0;  // s
  float recoverTimer = 0;

  bool Tick(float deltaTime) {
    recoverTimer += deltaTime;
    if (recoverTimer < recoverInterval) return false;
    recoverTimer -= recoverInterval;
    return true;
  }
};
