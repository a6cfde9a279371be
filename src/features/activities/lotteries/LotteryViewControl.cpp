/*
 * Spins one prize object frame by frame and plays its exits and moves as coroutines. StartRot arms
 * the spin that Update carries out, after a short wait. Disappear and StopRot clear isTurning
 * before they start a rotation tween, so that Update no longer writes the same angles. StopRot and
 * Reset both end in Move, which calls the given action once the object has arrived.
 */
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/activities/lotteries/ChestLotteryScreenControl.h"
#include "ui/SmallWords.h"

static constexpr float kMove = 0.8f;  // s

// Lets a prize turn on its pedestal. They don't all begin at the same moment.
void LotteryViewControl::StartRot() {
  wait_ = 0.05f * static_cast<float>(Random::Range(0, 7));
  rotTimer = rotSpeed = 0;
  isTurning = true;
}

void LotteryViewControl::Update() {
  constexpr float kFaster = 2, kFull = 2;  // s, turns a second
  if (!isTurning || (wait_ -= Time::deltaTime) > 0) return;
  if (rotTimer < kFaster) {
    rotTimer += Time::deltaTime;
    // Eases from the last speed, not from zero. From 1 s on the factor is 1, so the speed is the
    // full 2 turns a second.
    rotSpeed = Maths::Lerp(rotSpeed, kFull, Maths::Clamp01(rotTimer));
  }
  object->Rotate({0, rotSpeed * 360 * Time::deltaTime, 0});
}

void LotteryViewControl::Disappear(float delay, bool isHeard) { StartRoutine(Vanish(delay, isHeard)); }
Routine LotteryViewControl::Vanish(float delay, bool isHeard) {
  AWAIT(Seconds(delay));
  isTurning = false;
  auto tween = object->GetOrAdd<RotationTween>();
  const Vector3 now = object->LocalEulerAngles();
  tween->PlayFrom(now, now + Vector3(0, 360, 0), kMove);
  AWAIT(Seconds(kMove));
  Show(disappearEffect, true);
  if (isHeard) SoundManager::PlayUISound(UISoundID::ChestLotteryDisappear);
  Show(effectDownFoot, false);
  Show(object, false);
}

void LotteryViewControl::StopRot(float delay, Vector3 center, Action<> stopped) {
  StartRoutine(Come(delay, center, std::move(stopped)));
}
Routine LotteryViewControl::Come(float delay, Vector3 center, Action<> stopped) {
  AWAIT(Seconds(delay));
  isTurning = false;
  // 520 is 360 + 160, so the object ends at 160 degrees wherever the spin left it.
  object->GetOrAdd<RotationTween>()->PlayFrom(object->LocalEulerAngles(), {0, 520, 0}, kMove);
  AWAIT(Move(center, stopped));
}

void LotteryViewControl::Reset(Vector3 place, Action<> done) {
  Show(disappearEffect, false);
  StartRoutine(Move(place, std::move(done)));
}
Routine LotteryViewControl::Move(Vector3 to, Action<> done) {
  const Vector3 from = object->Position();
  for (float passed = 0; passed < kMove;) {
    AWAIT(NextFrame());
    passed += Time::deltaTime;
    // The last frame usually overshoots kMove; the clamp makes it land on the target.
    object->SetPosition(Vector3::Lerp(from, to, Maths::Clamp01(passed / kMove)));
    if (effectDownFoot) effectDownFoot->SetPosition(object->Position());
  }
  done();
}
