/*
 * Turns the sharpness of a blow and the hardness of its target into the figures of a slow-down,
 * which SetAniSpeed works out and SlowDownAnimation stores in last_.
 */
#include "fx/AniSpeedAgent.h"

#include "engine/scene/Maths.h"

static constexpr float kRecovery = 1.5f;

void AniSpeedAgent::Fields(FieldList& f) {
  f("sharpness", sharpness, Optional)("hardness", hardness, Optional);
  f("hitTargetCount", hitTargetCount, Optional)("dumpReduce", dumpReduce, Optional);
}

// speedUp and speedMinTime keep what an earlier call left in them.
void AniSpeedAgent::SlowDownAnimation(float speedDown, float speedMin, float speedMinLastTime) {
  last_.speedDown = speedDown;
  last_.speedMin = speedMin;
  last_.speedMinLastTime = speedMinLastTime;
  last_.speedMax = kRecovery;
}
void AniSpeedAgent::SlowDownAnimation(float speedDown, float speedUp, float speedMin, float speedMinTime,
                                      float speedMinLastTime) {
  last_ = {speedDown, speedUp, speedMin, speedMinTime, speedMinLastTime, speedUp > 999 ? kRecovery * 1.2f : kRecovery};
}

void AniSpeedAgent::SetAniSpeed(int32 sharp) {
  constexpr int32 kPerTarget = 80, kNoSlowDown = 9999;
  sharpness = sharp + ToInt(dumpReduce * static_cast<float>(hitTargetCount * kPerTarget));
  if (sharpness == kNoSlowDown || hardness < 1) return;
  if (sharpness < 1 || sharpness - hardness <= -100) sharpness = 1;
  // With sharpness 160 and hardness 100 the edge is 0.6: down 30 - 18 = 12 is raised to 15, up is
  // 91, the lowest speed 0.08 and both times 0.02.
  const float edge = static_cast<float>(Maths::Clamp(sharpness - hardness, -100, 100)) / 100;
  constexpr float kDown = 30, kUp = 70, kLeast = 0.02f, kTime = 0.05f;
  SlowDownAnimation(std::max(kDown - edge * kDown, kDown / 2), kUp + kUp * edge / 2, kLeast + std::max(edge, 0.0f) / 10,
                    kTime - edge * kTime, kTime - edge * kTime);
}
