/*
 * Rolls a die through three phases that Update steps through: Free spins at full speed, Braking
 * spins ever slower while it turns the thrown face to the camera, and Rest keeps that face there
 * with its number upright. Play sets path, times and number, then Throw starts the tumble, while
 * Move walks the path alongside. The effect and finishAction hang on timers of RollTime, which run
 * apart from the phases.
 */
#include "features/chapters/DiceRotate.h"

#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/TimerBehaviour.h"
#include "engine/animation/Animation.h"
#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "ui/SmallWords.h"

constexpr int32 kFaces = 12;

void DiceRotate::Play(int32 number, PlayType playType, Action<> finishAction, const std::string& animName) {
  if (!animation) animation = Get<Animation>();
  if (animation) {
    animation->SetEnabled(true);
    animation->Play(animName);
  }
  SoundManager::PlayUISound(UISoundID::Dice);
  const Vector3 here = object->Position();
  if (playType == PlayType::rotate) movePoint = {here};
  // A hop: up to a point 1 across and 2 high, then down to 2 across from the start.
  if (playType == PlayType::jump) movePoint = {here, here + Vector3(1, 2, 0), here + Vector3(2, 0, 0)};
  // PrepareTimes clears num, so the number is stored after it and before Throw, which checks it.
  PrepareTimes();
  num = number;
  Throw();
  if (auto runner = AppGlobal::mGameRunner) {
    auto effect = number >= kFaces ? maxEffect : normalEffect;
    runner->DelayInvoke(RollTime(), [effect] { Show(effect, true); });
    runner->DelayInvoke(RollTime() + 1, [effect] { Show(effect, false); });
  }
  TimerBehaviour::After(RollTime(), std::move(finishAction), false, "DiceRotate");
}

// The ways of the first roll serve all later ones.
void DiceRotate::PrepareTimes() {
  num = 0;
  rands = {};
  if (moveTimeRates.empty()) moveTimeRates.assign(movePoint.size(), 1 / static_cast<float>(movePoint.size()));
  if (!moveTime.empty()) return;
  float sum = 0;
  for (float rate : moveTimeRates) sum += rate;
  for (float& rate : moveTimeRates) {
    if (std::abs(sum - 1) > 0.001f) rate /= sum;
    // With three shares of 1/3 and 2 s of rolling, each stretch takes 0.7 * 2 / 3 = 0.47 s, so the
    // two stretches of a hop end well before the die rests.
    moveTime.push_back(0.7f * RollTime() * rate);
  }
}

void DiceRotate::Throw() {
  if (num < 1 || num > kFaces) return;
  curStopTime = stopTime;
  curFreeTime = freeTime;
  rotate = Phase::Free;
  curSpeed = speed;
  rands = {Random::Range(0.5f, 5.0f), Random::Range(0.5f, 5.0f), Random::Range(0.5f, 5.0f)};
  float* const weights[] = {&rands.x, &rands.y, &rands.z};
  *weights[Random::Range(0, 3)] = 0;  // it tumbles about two axes
  curTime = curMoveTime = 0;
  moveStage = 0;
}

// On a page the die lies before a camera of its own.
Handle<Camera> DiceRotate::Onlooker() const {
  auto camera = object->GetAbove<Camera>();
  return camera ? camera : AppGlobal::MCamera();
}

void DiceRotate::Update() {
  auto camera = Onlooker();
  if (!camera) return;
  targetDir = camera->object->Position() - object->Position();
  if (rotate == Phase::Free) {
    Spin();
    if ((curFreeTime -= Time::deltaTime) < 0) rotate = Phase::Braking;
  } else if (rotate == Phase::Braking) {
    Spin();
    curStopTime -= Time::deltaTime;
    // Falls from speed to 0 with the time left: halfway through stopTime, 60 has become 30.
    curSpeed = speed * Maths::Clamp01(curStopTime / stopTime);
    TurnFace();
  } else if (num >= 1 && num <= kFaces) {
    TurnFace();
    StandUpright();
  }
  if (rotate != Phase::Rest) {
    Move();
    if (curTime > RollTime()) rotate = Phase::Rest;
  }
  curTime += Time::deltaTime;
}

void DiceRotate::Spin() { object->Rotate(rands * (curSpeed * Time::deltaTime)); }

void DiceRotate::TurnFace() {
  const auto face = static_cast<size_t>(num - 1);
  if (face >= numsTF.size() || !numsTF[face]) return;
  const Vector3 now = (numsTF[face]->Position() - object->Position()).Normalized();
  if ((now - targetDir).SqrLength() <= diffValue) return;
  float angle = Vector3::Angle(now, targetDir);
  // While braking, just a share of the missing angle is turned, none at first and all at the end,
  // so the face comes round without a jerk. At rest it is turned at once.
  if (rotate != Phase::Rest) angle *= 1 - Maths::Clamp01(curStopTime / stopTime);
  object->Rotate(Vector3::Cross(now, targetDir).Normalized(), angle);
}

void DiceRotate::StandUpright() {
  const auto face = static_cast<size_t>(num - 1);
  auto camera = Onlooker();
  if (!camera || face >= numsTF.size() || face >= numsDownTF.size() || !numsTF[face] || !numsDownTF[face]) return;
  // The way on the screen from the middle of the face to the foot of its number; upright means
  // that it points straight down.
  const Vector3 way =
      camera->WorldToScreenPoint(numsDownTF[face]->Position()) - camera->WorldToScreenPoint(numsTF[face]->Position());
  const Vector3 down = Vector3(way.x, way.y, 0).Normalized() - Vector3(0, -1, 0);
  // 0.1 is a squared length, about 18 degrees of tilt. Beyond it the die turns about the line of
  // sight by speed degrees a second.
  if (down.SqrLength() > 0.1f) object->Rotate(targetDir.Normalized(), speed * Time::deltaTime);
}

void DiceRotate::Move() {
  if (movePoint.size() < 2 || moveStage >= moveTime.size()) return;
  if (curMoveTime < moveTime[moveStage]) {
    object->SetPosition(
        Vector3::Lerp(movePoint[moveStage], movePoint[moveStage + 1], curMoveTime / moveTime[moveStage]));
  } else if (moveStage + 2 < movePoint.size()) {
    // Reached only while another stretch follows: three points make stages 0 and 1.
    moveStage++;
    curMoveTime = 0;
  }
  curMoveTime += Time::deltaTime;
}

void DiceRotate::Fields(FieldList& f) {
  f("speed", speed, Optional)("freeTime", freeTime, Optional)("stopTime", stopTime, Optional);
  f("numsTF", numsTF, Optional)("numsDownTF", numsDownTF, Optional)("maxEffect", maxEffect, Optional);
  f("normalEffect", normalEffect, Optional)("moveTimeRates", moveTimeRates, Optional)("diffValue", diffValue, Optional);
}
