/*
 * Runs the quick reactions that a story asks of the player: hitting a mark several times, hitting
 * a series of marks, or swiping in a given direction. StartQTE calls Begin, which takes the
 * callbacks, and later Count starts the clock. A hit or swipe leads to Pass or Fail, an empty
 * clock to Fail, and both close the display through End before they call back. A timeLeft_ of -1
 * means that the clock stands still, while isRunning_ tells whether the task is still open.
 */
#include "story/StoryQTE.h"

#include "audio/SoundManager.h"
#include "battle/flow/Pauses.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "player/input/CustomInputManager.h"

// ---- What all have

void StoryQTEControl::Begin(Action<> successCB, Action<> failCB) {
  object->SetActive(true);
  // Stops the delayed hiding from the round before, which would otherwise switch off the new one.
  StopAllRoutines();
  successCB_ = std::move(successCB);
  failCB_ = std::move(failCB);
  timeLeft_ = -1;
  isRunning_ = true;
}

void StoryQTEControl::Count(float seconds) { timeLeft_ = seconds; }

void StoryQTEControl::Update() {
  if (timeLeft_ == -1 || IsBattlePaused()) return;
  // Held at 0, so the countdown can't reach -1 by itself: 0.01 left and a frame of 0.016 give 0,
  // and the task fails. Slow motion doesn't stretch it, as the time is unscaled.
  timeLeft_ = std::max(timeLeft_ - Time::unscaledDeltaTime, 0.0f);
  if (timeLeft_ == 0) Fail();
}

void StoryQTEControl::Pass(UISoundID sound) {
  SoundManager::PlayUISound(sound);
  timeLeft_ = -1;
  // Lowered before End and the callback, so an Exit called from there does nothing.
  isRunning_ = false;
  End(true);
  successCB_();
}

void StoryQTEControl::Fail() {
  SoundManager::PlayUISound(UISoundID::StoryQTEFailed);
  timeLeft_ = -1;
  isRunning_ = false;
  End(false);
  failCB_();
}

// Closes without a sound or a callback, and a second call has no effect.
void StoryQTEControl::Exit() {
  if (!std::exchange(isRunning_, false)) return;
  timeLeft_ = -1;
  End(false);
}

Routine StoryQTEControl::After(float seconds, Action<> then) {
  AWAIT(RealSeconds(seconds));
  then();
}

// ---- Marks

void StoryHitControl::Awake() {
  // Acts on the press, not the release; presses while the mark is leaving are ignored.
  EventListener::Of(Hit->object)->onPress.Add([this](Handle<SceneObject>, bool pressed) {
    if (pressed && IsRunning()) OnHit();
  });
}

// Whoever fights by keys strikes it with them; the mouse clicks.
static bool IsStruck() {
  auto input = CustomInputManager::Instance();
  for (auto id : {InputEventId::NormalAttack, InputEventId::Submit})
    if (auto item = input->GetCustomInputByEventId(id))
      for (int32 key : {item->CKey, item->CKey2, item->CKeyGamePad})
        if (key && key != Keys::MouseLeft && input->GetKeyDown(key)) return true;
  return false;
}

void StoryHitControl::Update() {
  StoryQTEControl::Update();
  // The clock may just have run out in the call above, and the mark must then be left to its last
  // animation.
  if (!IsRunning()) return;
  const bool isShown = !IsBattlePaused();  // it would lie above the menu
  if (Hit->object->ActiveSelf() != isShown) {
    Hit->object->SetActive(isShown);
    if (isShown) Play('2');
  }
  if (isShown && IsStruck()) OnHit();
}

void StoryHitControl::ShowMark(Vector3 position, float seconds) {
  Hit->object->localPosition = position;
  Play('1');
  // The clock starts only when the mark has arrived, so the time to react doesn't include
  // startAnimTime.
  StartRoutine(After(startAnimTime, [this, seconds] {
    if (!IsRunning()) return;  // it was quick enough before
    Play('2');
    Count(seconds);
  }));
}

void StoryHitControl::End(bool) {
  Play('3');
  StartRoutine(After(endAnimTime, [this] { object->SetActive(false); }));
}

void StoryQuickHitQTEControl::StartQTE(const QuickHitData& data, Action<> successCB, Action<> failCB) {
  Begin(std::move(successCB), std::move(failCB));
  countLeft_ = data.HitCount;
  ShowLeft();
  ShowMark(data.HitPos, data.Duration);
}

void StoryQuickHitQTEControl::OnHit() {
  SoundManager::PlayUISound(UISoundID::QTEButtonClick);
  // With a HitCount of 3 the third hit passes; with 0 or less the first one does.
  if (--countLeft_ <= 0) return Pass(UISoundID::StoryQTEButtonBreak);
  ShowLeft();
}

void StoryQuickHitQTEControl::ShowLeft() {
  if (auto word = Hit->object->Find("mark/word")) word->Get<Label>()->SetText(std::to_string(countLeft_));
}

void StorySeriesQTEControl::StartQTE(const std::vector<SeriesHitPointData>& points, Action<> successCB,
                                     Action<> failCB) {
  Begin(std::move(successCB), std::move(failCB));
  data_ = points;
  curIndex_ = 0;
  // An empty series passes at once, since Next would read a mark that isn't there.
  data_.empty() ? Pass(UISoundID::StoryQTEButtonBreak) : Next();
}

void StorySeriesQTEControl::Next() { ShowMark(data_[curIndex_].hitPos, data_[curIndex_].duration); }

void StorySeriesQTEControl::SoundOfHit() { SoundManager::PlayUISound(UISoundID::StoryQTEButtonBreak); }

void StorySeriesQTEControl::OnHit() {
  if (timeLeft_ == -1) return;  // it is still coming, or going already
  // The last mark ends the task: with three points that is index 2, as 2 + 1 == 3.
  if (curIndex_ + 1 == data_.size()) return Pass(UISoundID::StoryQTEButtonBreak);
  SoundOfHit();
  // Stops the clock while one mark goes and the next comes; isRunning_ stays up because the task
  // goes on.
  timeLeft_ = -1;
  curIndex_++;
  Play('3');
  StartRoutine(After(endAnimTime, [this] { Next(); }));
}

// ---- Swipes

void StorySliderQTEControl::StartQTE(const SliderData& data, Action<> successCB, Action<> failCB) {
  Begin(std::move(successCB), std::move(failCB));
  data_ = data;
  // A drag begun in an earlier round must not be measured in this one.
  startPos_.reset();
  // Begin may have stopped the routine that hides this effect, so it is hidden here too.
  SuccessEff->SetActive(false);
  spHand->SetActive(true);
  Fill->object->Parent()->SetEulerAngles({0, 0, data.SliderRot});
  spHand->SetRotation(Quaternion::identity);
  Fill->fillAmount = 1;
  Count(data.Duration);
}

void StorySliderQTEControl::Update() {
  StoryQTEControl::Update();
  // Shows the part of the time that is left: 1.5 of 2 seconds fill 0.75. After a failure the clock
  // is at -1 and End has already filled it.
  if (timeLeft_ != -1) Fill->fillAmount = timeLeft_ / data_.Duration;
  const Vector2 flick = CustomInputManager::Instance()->padFlick;
  if (flick != Vector2() && IsRunning() && !IsBattlePaused()) Judge(flick);
}

void StorySliderQTEControl::OnDragStart() { startPos_ = EventCamera::CurrentTouch().position; }

void StorySliderQTEControl::OnDragEnd() {
  // One swipe decides: a wrong direction fails at once, even with time left.
  if (startPos_ && IsRunning()) Judge(EventCamera::CurrentTouch().position - *startPos_);
}

void StorySliderQTEControl::Judge(Vector2 way) {
  const float angle = std::atan2(way.y, way.x) * Maths::kDegrees;
  // DeltaAngle takes the short way round, so -175 and 175 degrees are 10 apart, not 350.
  const float off = way == Vector2() ? 0 : std::abs(Maths::DeltaAngle(angle, data_.SliderRot));
  // AngleRange counts to either side, and a swipe off by exactly that much fails.
  off < static_cast<float>(data_.AngleRange) ? Pass(UISoundID::QTESliderSuccessed) : Fail();
}

void StorySliderQTEControl::End(bool isPassed) {
  Fill->fillAmount = 1;
  // A failure vanishes at once; only a success stays for successEndTime to show its effect.
  if (!isPassed) return object->SetActive(false);
  spHand->SetActive(false);
  SuccessEff->SetActive(true);
  StartRoutine(After(successEndTime, [this] {
    SuccessEff->SetActive(false);
    object->SetActive(false);
  }));
}
