/*
 * Keeps the endurance of a boss as a value and a ceiling and posts their changes and those of the
 * status. DeductEndurance lowers both and sets the worn-out status; EnterStaggerStatus then starts
 * the countdown that ends in Recover. Recover fills the gauge, reports the end through the
 * callback and starts a short rest in which hits cost nothing. Both countdowns run in real time,
 * whatever the time scale.
 */
#include "battle/skill/EnduranceSystem4Boss.h"

#include <limits>

#include "battle/skill/EnduranceTimer.h"
#include "core/ex/Bytes.h"

namespace {

constexpr float kRest = 2;  // s

template <class... Values>
void Post(MSG_SP type, Values&&... values) {
  MessageDispatcher<MSG_SP>::SendMessage(Ex::CreateMsg(type, std::forward<Values>(values)...));
}

void StartTicking(const std::string& key, Action<float> onTimer) {
  auto timers = EnduranceTimer::Instance();
  timers->RemoveTimer(key);
  timers->StartTimer(0, 0, std::numeric_limits<int32>::max(), std::move(onTimer), nullptr, true, key);
}

}  // namespace

EnduranceSystem4Boss::EnduranceSystem4Boss() {
  static int32 count = 0;
  const std::string number = std::to_string(count++);
  staggerTimer_ = "BossStaggerTimer" + number;
  restTimer_ = "DontCostEndurance" + number;
}

void EnduranceSystem4Boss::Init(float maxEndurance) {
  // Set directly, so nothing is posted here.
  initMaxEndurance_ = maxEndurance_ = curEndurance_ = maxEndurance;
  statusId_ = 0;
}

void EnduranceSystem4Boss::SetMaxEndurance(float endurance) {
  maxEndurance_ = std::max(endurance, 0.0f);
  Post(MSG_SP::MSG_MAX_ENDURANCE, this, maxEndurance_);
}
void EnduranceSystem4Boss::SetCurEndurance(float endurance) {
  curEndurance_ = std::max(endurance, 0.0f);
  Post(MSG_SP::MSG_CUR_ENDURANCE, this, curEndurance_);
}
void EnduranceSystem4Boss::SetStatusId(int32 status) {
  lastStatusId_ = statusId_;
  if (status == statusId_) return;
  // Posted before the new status is stored; the message carries both the old and the new one.
  Post(MSG_SP::MSG_STAGGER, this, statusId_, status);
  statusId_ = status;
}

void EnduranceSystem4Boss::DeductEndurance(float delta, float deltaLimit) {
  if (isResting_) return;
  const bool hadCeiling = maxEndurance_ > 0;
  // Worked out before the value changes. With a value of 30 and a ceiling of 100, a hit of 50 and
  // 10 leaves 20 unpaid: the ceiling falls to 70, the value to 0, and the status becomes 1.
  const float beyond = std::max(delta - curEndurance_, 0.0f);  // what the value can't pay, the ceiling does
  SetMaxEndurance(maxEndurance_ - deltaLimit - beyond);
  SetCurEndurance(curEndurance_ - delta);
  if (curEndurance_ > 0) return;
  if (statusId_ == 0) {
    SetStatusId(maxEndurance_ > 0 ? 1 : 2);
  } else if (statusId_ == 1 && hadCeiling && maxEndurance_ == 0) {
    SetStatusId(2);
    // The countdown of status 1 must not end status 2; EnterStaggerStatus has to be called again
    // and accepts the new status.
    EnduranceTimer::Instance()->RemoveTimer(staggerTimer_);
  }
}

void EnduranceSystem4Boss::EnterStaggerStatus(float seconds, float recoverRate, std::string animName,
                                              Action<std::string> exited) {
  // Repeated calls in the same status don't prolong the stagger.
  if (staggerStatus_ != 0 && staggerStatus_ == statusId_) return;
  staggerStatus_ = statusId_;
  staggerTime_ = seconds;
  recoverRate_ = recoverRate;
  exitAnim_ = std::move(animName);
  exited_ = std::move(exited);
  StartTicking(staggerTimer_, On<&EnduranceSystem4Boss::Stagger>(this));
}

void EnduranceSystem4Boss::Stagger(float deltaTime) {
  staggerTime_ -= deltaTime;
  if (staggerTime_ <= 0) Recover();
}

void EnduranceSystem4Boss::Recover() {
  staggerStatus_ = 0;
  // With a full length of 100 and a rate of 0.5, a ceiling of 70 stays at 70 and one of 0 comes
  // back at 50.
  const float endurance = std::max(recoverRate_ * initMaxEndurance_, maxEndurance_);
  SetMaxEndurance(endurance);
  SetCurEndurance(endurance);
  SetStatusId(0);
  // Before the callback, or it would also stop a stagger started there.
  EnduranceTimer::Instance()->RemoveTimer(staggerTimer_);
  exited_(exitAnim_);
  restTime_ = kRest;
  StartTicking(restTimer_, On<&EnduranceSystem4Boss::Rest>(this));
}

void EnduranceSystem4Boss::Rest(float deltaTime) {
  restTime_ -= deltaTime;
  // Set by the ticks, so the rest begins with the first of them.
  isResting_ = restTime_ > 0;
  if (!isResting_) EnduranceTimer::Instance()->RemoveTimer(restTimer_);
}
