#pragma once
#include "engine/scene/Component.h"

// How a figure's movements would slow down when it hits something: by how sharp the blow is and how hard the target.
// Only worked out and kept; animations go on at their speed.
class AniSpeedAgent final : public Component {
 public:
  static constexpr int32 SHARP_NESS_DEFAULT = 160, SHARP_NESS_MAX = 300;

  int32 sharpness = SHARP_NESS_DEFAULT, hardness = 100;
  int32 hitTargetCount = 1;
  float dumpReduce = 0;  // how much each target adds to the sharpness

  struct SlowDown {
    float speedDown = 0, speedUp = 0;
    float speedMin = 1, speedMinTime = 0, speedMinLastTime = 0.1f;  // the lowest speed; s until there, s of it
    float speedMax = -1;                                            // while it recovers
  };
  const SlowDown& Last() const { return last_; }

  void SlowDownAnimation(float speedDown, float speedMin, float speedMinLastTime);
  void SlowDownAnimation(float speedDown, float speedUp, float speedMin, float speedMinTime, float speedMinLastTime);
  void SetAniSpeed(int32 sharp);

  void Fields(FieldList& f) override;

 private:
  SlowDown last_;
};
