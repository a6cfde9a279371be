/*
 * Changes values of scene objects over time, by components that step themselves. Update turns
 * clock time into progress_, Sample bends that by method and curve, and the subclass's Apply
 * writes the mixed value. Switching a tween on also queues it for ShowNewTweens, which shows its
 * state without waiting for Update. The static Begin functions start from the value as it stands.
 * TweenPlayer starts several tweens and counts their ends.
 */
#include "engine/ui/Tween.h"

#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/NewTweens.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "lang/Statics.h"

void Tween::Fields(FieldList& f) {
  f("duration", duration, Optional)("delay", delay, Optional)("style", style, Optional)("method", method, Optional);
  f("curve", curve, Optional)("ignoreTimeScale", ignoreTimeScale, Optional);
}

// seen_ is a time on the chosen clock, so set ignoreTimeScale before the tween starts: midway, one
// clock's time would be subtracted from the other's.
double Tween::Clock() const { return ignoreTimeScale ? Time::unscaledTime : Time::time; }

namespace {
struct NewTweens {
  std::vector<Handle<Tween>> all;
};
}  // namespace

void ShowNewTweens() {
  // The list is emptied before the loop, so a tween that a listener switches on in here waits for
  // the next call.
  for (auto& tween : std::exchange(Global<NewTweens>().all, {})) {
    if (!tween || !tween->IsActiveAndEnabled()) continue;
    Guard("new tween", [&] {
      tween->Sample(tween->Progress());
      if (tween->duration <= 0) tween->Update();  // its end is the first that is seen
    });
  }
}

// progress_ stays, so the tween goes on from where it was, but its delay is waited out anew. Time
// spent switched off doesn't count.
void Tween::OnEnable() {
  seen_ = Clock();
  waited_ = 0;
  Global<NewTweens>().all.push_back(this);
}

void Tween::Play(bool forward) {
  isForward_ = forward;
  SetEnabled(true);
}

void Tween::ResetToBeginning() {
  waited_ = 0;
  seen_ = Clock();
  // Needs the direction to be set already, which is why Restart and TweenPlayer::Play do that
  // first.
  SetProgress(isForward_ ? 0 : 1);
  Sample(progress_);
}

void Tween::Restart(float seconds) {
  duration = seconds;
  isForward_ = true;
  ResetToBeginning();
  SetEnabled(true);
}

// Leaves progress_ alone. At 0.5, EaseIn gives about 0.29, EaseOut 0.71 and EaseInOut 0.5; a curve
// with keys then bends that share, not the raw progress.
void Tween::Sample(float progress) {
  float share = progress;
  switch (method) {
    case TweenMethod::Linear: break;
    case TweenMethod::EaseIn: share = 1 - std::cos(progress * Maths::kPi / 2); break;
    case TweenMethod::EaseOut: share = std::sin(progress * Maths::kPi / 2); break;
    case TweenMethod::EaseInOut: share = (1 - std::cos(progress * Maths::kPi)) / 2; break;
  }
  Apply(curve.keys.empty() ? share : curve.Evaluate(share));
}

void Tween::Update() {
  double now = Clock();
  float step = static_cast<float>(now - std::exchange(seen_, now));
  // The step that ends the delay passes its rest on: with a delay of 0.5, 0.4 waited and a step of
  // 0.2, 0.1 is left to move.
  if (waited_ < delay) {
    waited_ += step;
    step = waited_ - delay;
    if (step < 0) return;
  }
  constexpr float kTolerance = 1e-5f;  // sums of frame times may fall short by a hair
  float way = duration > 0 ? step / duration : 1;
  progress_ += isForward_ ? way : -way;
  bool isAtEnd = isForward_ ? progress_ >= 1 - kTolerance : progress_ <= kTolerance;
  if (isAtEnd && style == TweenStyle::Once) return Finish();
  // 1.2 becomes 0.2 and, in reverse, -0.2 becomes 0.8. Loop and PingPong don't get to Finish, so
  // onFinished isn't called for them.
  if (style == TweenStyle::Loop) {
    progress_ -= std::floor(progress_);
  } else if (isAtEnd) {  // back again
    // The overshoot is played back: 1.2 is 0.2 beyond, so 0.8 on the way down. The clamp holds a
    // step longer than the whole way within 0 and 1.
    float beyond = Maths::Clamp01(isForward_ ? progress_ - 1 : -progress_);
    progress_ = isForward_ ? 1 - beyond : beyond;
    isForward_ = !isForward_;
  }
  Sample(progress_);
}

void Tween::Finish() {
  progress_ = isForward_ ? 1 : 0;
  Sample(progress_);
  // Off before the listeners run: one that plays this tween again would otherwise see it switched
  // off right after.
  SetEnabled(false);
  onFinished();
}

// --- what they move ---

namespace {

Vector3 Mix(Vector3 from, Vector3 to, float share) { return from + (to - from) * share; }
float Mix(float from, float to, float share) { return from + (to - from) * share; }
Color Mix(Color a, Color b, float share) {
  return {Mix(a.r, b.r, share), Mix(a.g, b.g, share), Mix(a.b, b.b, share), Mix(a.a, b.a, share)};
}

// Where the alpha of an object is kept.
void ForEachAlpha(SceneObject& object, const std::function<void(float&)>& visit) {
  // Each branch ends at its first panel or widget; what lies below that isn't touched.
  if (auto panel = object.Get<Panel>()) return visit(panel->alpha);
  if (auto widget = object.Get<Widget>()) return visit(widget->color.a);
  for (SceneObject* child : object.Children()) ForEachAlpha(*child, visit);
}

float AlphaOf(SceneObject& object) {
  std::optional<float> first;
  // The first alpha found stands for all, and 1 for none.
  ForEachAlpha(object, [&](float& alpha) { first = first.value_or(alpha); });
  return first.value_or(1);
}

float* FillOf(const SceneObject& object) {
  if (auto sprite = object.Get<Sprite>()) return &sprite->fillAmount;
  if (auto sprite = object.Get<Sprite2D>()) return &sprite->fillAmount;
  return nullptr;
}

}  // namespace

void PositionTween::Fields(FieldList& f) {
  TweenOf::Fields(f);
  f("worldSpace", worldSpace, Optional);
}

void PositionTween::Apply(float share) {
  Vector3 place = Mix(from, to, share);
  if (worldSpace)
    object->SetPosition(place);
  else
    object->localPosition = place;
}
void RotationTween::Apply(float share) { object->SetLocalEulerAngles(Mix(from, to, share)); }
void ScaleTween::Apply(float share) { object->localScale = Mix(from, to, share); }
void AlphaTween::Apply(float share) {
  ForEachAlpha(*object, [&](float& alpha) { alpha = Mix(from, to, share); });
}
void ColorTween::Apply(float share) {
  if (auto widget = Get<Widget>()) widget->color = Mix(from, to, share);
}
void FillTween::Apply(float share) {
  if (float* fill = FillOf(*object)) *fill = Mix(from, to, share);
}
// Rounded to whole units: from 100 to 103, a share of 0.5 gives 101.5 and so 102.
void WidthTween::Apply(float share) {
  if (auto widget = Get<Widget>())
    widget->SetWidth(ToInt(std::round(Mix(static_cast<float>(from), static_cast<float>(to), share))));
}
void FieldOfViewTween::Apply(float share) {
  if (auto camera = Get<Camera>()) camera->fieldOfView = Mix(from, to, share);
}
void TransformTween::Apply(float share) {
  if (!to) return;
  // `from` and `to` are read at each step, so the tween follows them when they move. Without
  // `from`, start_ is taken once and kept for later plays.
  if (from) start_ = {from->Position(), from->Rotation(), from->localScale};
  if (!start_) start_ = {object->Position(), object->Rotation(), object->localScale};
  object->SetPosition(Mix(start_->position, to->Position(), share));
  object->SetRotation(Quaternion::Slerp(start_->rotation, to->Rotation(), share));
  object->localScale = Mix(start_->scale, to->localScale, share);
}

ScaleTween::ScaleTween() : TweenOf(Vector3::one) {}
AlphaTween::AlphaTween() : TweenOf(1) {}
FillTween::FillTween() : TweenOf(1) {}
WidthTween::WidthTween() : TweenOf(100) {}
FieldOfViewTween::FieldOfViewTween() : TweenOf(45) {}

Handle<PositionTween> PositionTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) {
  return Tween::Begin<PositionTween>(object, seconds, object->localPosition, to);
}
Handle<RotationTween> RotationTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) {
  return Tween::Begin<RotationTween>(object, seconds, object->LocalEulerAngles(), to);
}
Handle<ScaleTween> ScaleTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) {
  return Tween::Begin<ScaleTween>(object, seconds, object->localScale, to);
}
Handle<AlphaTween> AlphaTween::Begin(Handle<SceneObject> object, float seconds, float to) {
  return Tween::Begin<AlphaTween>(object, seconds, AlphaOf(*object), to);
}
Handle<ColorTween> ColorTween::Begin(Handle<SceneObject> object, float seconds, Color to) {
  return Tween::Begin<ColorTween>(object, seconds, object->Get<Widget>()->color, to);
}
Handle<FillTween> FillTween::Begin(Handle<SceneObject> object, float seconds, float to) {
  float* fill = FillOf(*object);
  return Tween::Begin<FillTween>(object, seconds, fill ? *fill : 0, to);
}
Handle<WidthTween> WidthTween::Begin(Handle<SceneObject> object, float seconds, int32 to) {
  return Tween::Begin<WidthTween>(object, seconds, object->Get<Widget>()->Width(), to);
}

// --- all of an object ---

void TweenPlayer::Fields(FieldList& f) {
  f("target", target, Optional)("includeChildren", includeChildren, Optional)("resetOnPlay", resetOnPlay, Optional);
}

void TweenPlayer::Play(bool forward) {
  SceneObject& played = target ? *target : *object;
  auto tweens = includeChildren ? played.GetAllBelow<Tween>(true) : played.GetAll<Tween>();
  auto finished = On<&TweenPlayer::OnTweenFinished>(this);
  running_ = static_cast<int32>(tweens.size());
  for (auto& tween : tweens) {
    // Removed before it is added, so that playing again doesn't count one end twice.
    tween->onFinished.Remove(finished);
    tween->onFinished.Add(finished);
    tween->Play(forward);
    if (resetOnPlay) tween->ResetToBeginning();
  }
  if (tweens.empty()) onFinished();
}

void TweenPlayer::OnTweenFinished() {
  // Of three tweens, the third end brings running_ to 0. The listener stays on the tweens, so ends
  // that come after that are passed over.
  if (running_ > 0 && --running_ == 0) onFinished();
}
