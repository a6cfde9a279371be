/*
 * Turns a wheel of five buttons by click or by hand to choose among three worlds. Begin must come
 * first, since the other steps use its buttons and tween. A click or a pull only reports the wish
 * through chosen_; the owner answers with TurnTo, which animates one step. Settle then puts the
 * wheel back to angle 0 and has SetWorld deal the worlds out anew, so the same five buttons serve
 * for endless turning.
 */
#include "features/chapters/worldmap/WorldWheel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_onhook_level.pb.h"
#include "features/chapters/worldmap/LevelSelectWorldBtn.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

static constexpr float change_angle = 32.16f;  // degrees from one button to the next
enum : size_t { kFirst, kBefore, kPresent, kNext, kLast };

// A turn from rest takes 0.5 s, one from 16.08 degrees 0.25 s, and one from a full step no time.
static float SecondsFrom(float angle) { return (change_angle - std::abs(angle)) / change_angle * 0.5f; }

// Wraps a single step beyond either end, which is as far as the callers here go.
int32 WorldWheel::DifficultFixed(int32 world) { return world < 1 ? 3 : world > 3 ? 1 : world; }

bool WorldWheel::DiffWorldUnlock(int32 world) {
  // The first answer is kept, a no as well as a yes, so that the table isn't searched again at
  // every event of a pull.
  if (auto* known = unlocked_.Find(world)) return *known;
  const auto rows = DataManager::Instance()->GetChapterHookDatasByDiff(world);
  return unlocked_[world] =
             std::ranges::any_of(rows, [&](auto row) { return Store()->IsChapterUnlock(world, row->chapter()); });
}

void WorldWheel::Begin(const std::vector<Handle<LevelSelectWorldBtn>>& buttons, Handle<RotationTween> wheel,
                       Handle<DragObject> drag, Action<int32> chosen) {
  buttons_ = buttons;
  wheel_ = wheel;
  chosen_ = std::move(chosen);
  auto follow = [this](DragObject& part) {
    part.DragPanel = On<&WorldWheel::OnDrag>(this);
    part.PressPanel = On<&WorldWheel::OnPress>(this);
  };
  // The buttons lie on the wheel, so a pull that begins on one of them has to turn it as well.
  follow(*drag);
  for (auto& button : buttons_) follow(*button->btnDrag);
}

void WorldWheel::SetWorld(int32 world) {
  // For world 1 the buttons get 2, 3, 1, 2, 3 from first to last; for world 2 they get 3, 1, 2, 3,
  // 1.
  constexpr int32 kSteps[] = {1, -1, 0, 1, -1};  // the ends come in from the other side
  constexpr const char* kPictures[] = {"Pic_XY", "Pic_GH", "Pic_ZH"};
  world_ = world;
  for (size_t i = 0; i < std::size(kSteps); i++) {
    LevelSelectWorldBtn& button = *buttons_.at(i);
    const bool isPresent = i == kPresent, isEnd = i == kFirst || i == kLast;
    button.toSelectAni->Stop();
    button.spSelect->color = {1, 1, 1, isPresent ? 1.0f : 0.0f};
    button.object->localScale = Vector3::one * (isPresent ? 1 : 0.82f);
    button.object->localRotation = {};
    button.difficult = DifficultFixed(world + kSteps[i]);
    button.unlock = DiffWorldUnlock(button.difficult);
    // An end shows the same world as one of the middle three, so it gets no number and the
    // numbered names stay unique.
    button.object->name = isEnd ? "btnworld" : "btnworld" + std::to_string(button.difficult);
    // A locked world 3 shows no picture, while a locked world 2 shows its picture with the lock.
    const bool isUnknown = !button.unlock && button.difficult == 3;
    Show(button.spLock, !button.unlock);
    Show(button.spUnknown, isUnknown);
    button.spIcon->color = {1, 1, 1, isEnd ? 0.0f : 1.0f};  // an end fades in as the wheel turns
    if (isUnknown)
      button.spIcon->spriteName = "";
    else
      CommonUtil::PictureSwitch(button.spIcon, kPictures[button.difficult - 1]);
  }
  ShowEnds(false);
}

void WorldWheel::ShowEnds(bool show) {
  Show(buttons_.at(kFirst), show);
  Show(buttons_.at(kLast), show);
}

void WorldWheel::Click(Handle<LevelSelectWorldBtn> button) {
  if (isHeld) return;
  if (button->unlock) {
    // The world already in the middle is no choice, so nothing is reported.
    if (button->difficult != world_) chosen_(button->difficult);
    return;
  }
  SoundManager::PlayUISound(UISoundID::NoClick);
  auto tell = [](const char* key) { Tip(key); };
  if (button->difficult == 3) tell("UIStoryLevel_WorldLocked");
  if (button->difficult == 2) tell("UIStoryLevel_Prefix2Condition");
}

// ---- Turning

float WorldWheel::Angle() const {
  const float angle = wheel_->object->LocalEulerAngles().z;
  // A turn to the negative side reads as nearly 360: 350 becomes -10. Since the wheel stays within
  // one step of rest, anything above that step must be such a turn.
  return angle > change_angle ? angle - 360 : angle;
}
int32 WorldWheel::Behind(float angle) const { return DifficultFixed(world_ + (angle < 0 ? 1 : -1)); }
void WorldWheel::Turn(float from, float to, float seconds) {
  // The buttons turn against the wheel by the same angle, which keeps them upright.
  for (auto& button : buttons_) button->toRotaAni->PlayFrom({0, 0, -from}, {0, 0, -to}, seconds);
  wheel_->PlayFrom({0, 0, from}, {0, 0, to}, seconds);
}
void WorldWheel::Fade(size_t button, float to, float seconds) {
  auto& world = *buttons_.at(button);
  // Starts from the present alpha, so a button half faded by hand goes on without a jump.
  world.toShowAni->PlayFrom(world.spIcon->color.a, to, seconds);
}
void WorldWheel::Select(size_t button, bool on, float seconds) {
  constexpr const char* kSelect = "WorldChangesBtnSelect";
  Animation& glow = *buttons_.at(button)->toSelectAni;
  auto state = glow.State(kSelect);
  // A wheel pulled a full step by hand leaves 0 seconds, which would divide by zero below.
  if (!state || seconds <= 0) return;
  state->speed = (on ? 1 : -1) / seconds;
  // Switching off plays the clip backwards, so it has to start from its end.
  state->time = on ? 0 : state->length;
  glow.Play(kSelect);
}

void WorldWheel::TurnTo(int32 world) {
  if (world == world_) return;  // there, or on its way
  // From 3 to 1 counts as forward, because 4 wraps to 1.
  const bool forward = world == DifficultFixed(world_ + 1);
  // Set before the turn has ended, so that a repeated call for the same world returns above
  // instead of starting the turn again.
  world_ = world;
  isTurning_ = true;
  StopAllRoutines();
  StartRoutine(TurnOn(forward));
}

Routine WorldWheel::TurnOn(bool forward) {
  SoundManager::PlayUISound(UISoundID::WordTreeSwitch);
  ShowEnds(true);
  const float angle = Angle(), seconds = SecondsFrom(angle);
  // Forward, the button before the middle leaves and the last one comes in; backward, the next one
  // leaves and the first comes in.
  Fade(forward ? kBefore : kFirst, forward ? 0 : 1, seconds);
  Fade(forward ? kLast : kNext, forward ? 1 : 0, seconds);
  Select(kPresent, false, seconds);
  Select(forward ? kNext : kBefore, true, seconds);
  Turn(angle, forward ? -change_angle : change_angle, seconds);
  AWAIT(Seconds(seconds));
  Settle();
}

void WorldWheel::Settle() {
  isTurning_ = false;
  // The tween is switched off before the rotation is reset, so that it can't write its own angle
  // over it. SetWorld shifts the worlds by one button in the same call, which makes up for the
  // wheel's jump back to 0.
  wheel_->SetEnabled(false);
  wheel_->object->localRotation = {};
  SetWorld(world_);
}

void WorldWheel::OnEnable() {
  // Before Begin there is neither a wheel to reset nor a button to fill.
  if (wheel_) Settle();  // a turn has ended when it was hidden
}

// ---- By hand: not while it turns, or a second click and the rest of a long pull would turn it back

void WorldWheel::OnDrag(Vector2 delta) {
  if (delta.y == 0 || isHeld || isTurning_) return;
  constexpr float kMost = 2 * change_angle, kShare = 0.15f;
  const bool up = delta.y > 0;
  // One event moves the wheel by at most 0.15 * 64.32, about 9.6 degrees. A pull upwards makes the
  // angle negative, which Behind reads as the next world.
  const float wish = Angle() - kShare * Maths::Clamp(delta.y, -kMost, kMost);
  // Towards a locked world the wheel gives way by only 16.08 degrees, less than the 22.5 that
  // OnPress asks for.
  const float limit = DiffWorldUnlock(Behind(wish)) ? change_angle : change_angle / 2;
  const float angle = Maths::Clamp(wish, -limit, limit);

  auto in = buttons_.at(up ? kLast : kFirst), out = buttons_.at(up ? kBefore : kNext);
  Show(in, true);
  // The button coming in and the one going out share the light: at 8.04 degrees they have 0.25 and
  // 0.75.
  in->spIcon->color.a = std::abs(angle) / change_angle;
  out->spIcon->color.a = 1 - std::abs(angle) / change_angle;
  wheel_->object->SetLocalEulerAngles({0, 0, angle});
  for (auto& button : buttons_) button->object->SetLocalEulerAngles({0, 0, -angle});

  // Who pulls the wheel far enough has chosen the next world without letting go.
  for (bool isFar : {std::abs(delta.y) >= kMost, std::abs(angle) >= change_angle}) {
    const int32 target = DifficultFixed(world_ + (up ? 1 : -1));
    if (isFar && DiffWorldUnlock(target)) chosen_(target);
  }
}

void WorldWheel::OnPress(bool pressed) {
  // Only letting go counts. While a turn runs, its own end puts the wheel in order.
  if (pressed || isHeld || isTurning_) return;
  constexpr float kEnough = 22.5f;
  const float angle = Angle();
  const int32 target = Behind(angle);
  std::abs(angle) >= kEnough&& DiffWorldUnlock(target) ? chosen_(target) : SnapBack(angle);
}

void WorldWheel::SnapBack(float angle) {
  const float seconds = SecondsFrom(angle);
  for (size_t button : {kBefore, kNext}) Fade(button, 1, seconds);  // he may have pulled both ways
  for (size_t end : {kFirst, kLast}) Fade(end, 0, seconds);
  Turn(angle, 0, seconds);
  // The ends must stay on until they have faded out.
  TimerBehaviour::After(seconds, Action<>(this, [this] { ShowEnds(false); }));
}
