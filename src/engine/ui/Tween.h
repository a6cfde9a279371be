#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(TweenStyle, Once, Loop, PingPong);
NAMED_ENUM(TweenMethod, Linear, EaseIn, EaseOut, EaseInOut);

// Moves one value of its object from one end to the other in a given time. It runs while it is switched on, as new ones
// are, and switches itself off at its end. An object can have several.
class Tween : public Component {
 public:
  float duration = 1;  // seconds; 0 or less: the end at once
  float delay = 0;     // before each play from a standstill
  TweenStyle style = TweenStyle::Once;
  TweenMethod method = TweenMethod::Linear;
  AnimationCurve curve;  // of the share over the method's, when it has keys
  bool ignoreTimeScale = true;
  Event<> onFinished;  // each time it comes to its end

  float Progress() const { return progress_; }  // 0 at `from`, 1 at `to`
  void SetProgress(float progress) { progress_ = Maths::Clamp01(progress); }

  // From where it stands.
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  void Play(bool forward);
  void ResetToBeginning();      // of the way that it plays
  void Sample(float progress);  // shows that state now

  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 protected:
  virtual void Apply(float share) = 0;  // 0 to 1, or beyond where the curve goes there

  // The object's tween of a kind, about to go from the present value to another.
  template <class T, class Value>
  static Handle<T> Begin(Handle<SceneObject> object, float seconds, Value from, Value to) {
    auto tween = object->GetOrAdd<T>();
    tween->from = from;
    tween->to = to;
    tween->Restart(seconds);
    return tween;
  }

  void Restart(float seconds);

 private:
  double Clock() const;
  void Finish();
  float progress_ = 0;
  float waited_ = 0;
  double seen_ = 0;  // on its clock, at its last step
  bool isForward_ = true;
};

template <class Value>
class TweenOf : public Tween {
 public:
  Value from, to;
  void PlayFrom(Value start, Value end, float seconds) {  // from its start, after its delay
    from = start;
    to = end;
    Restart(seconds);
  }
  void Fields(FieldList& f) override {
    Tween::Fields(f);
    f("from", from, Optional)("to", to, Optional);
  }

 protected:
  explicit TweenOf(Value start = Value()) : from(start), to(start) {}
};

class PositionTween final : public TweenOf<Vector3> {
 public:
  bool worldSpace = false;
  static Handle<PositionTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class RotationTween final : public TweenOf<Vector3> {  // local angles
 public:
  static Handle<RotationTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Apply(float share) override;
};

class ScaleTween final : public TweenOf<Vector3> {
 public:
  ScaleTween();
  static Handle<ScaleTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Apply(float share) override;
};

// Of the panel or widget on its object; without one, of those right below.
class AlphaTween final : public TweenOf<float> {
 public:
  AlphaTween();
  static Handle<AlphaTween> Begin(Handle<SceneObject> object, float seconds, float to);
  void Apply(float share) override;
};

class ColorTween final : public TweenOf<Color> {
 public:
  static Handle<ColorTween> Begin(Handle<SceneObject> object, float seconds, Color to);
  void Apply(float share) override;
};

class FillTween final : public TweenOf<float> {
 public:
  FillTween();
  static Handle<FillTween> Begin(Handle<SceneObject> object, float seconds, float to);
  void Apply(float share) override;
};

class WidthTween final : public TweenOf<int32> {
 public:
  WidthTween();
  static Handle<WidthTween> Begin(Handle<SceneObject> object, float seconds, int32 to);
  void Apply(float share) override;
};

// From the pose of one object to that of another; without `from`, from where its own object stood at first.
class TransformTween final : public TweenOf<Handle<SceneObject>> {
 public:
  void Apply(float share) override;

 private:
  struct Pose {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
  };
  std::optional<Pose> start_;
};

class FieldOfViewTween final : public TweenOf<float> {  // of the camera on its object
 public:
  FieldOfViewTween();
  void Apply(float share) override;
};

// Plays all tweens of an object.
class TweenPlayer final : public Component {
 public:
  Handle<SceneObject> target;    // without one, its own object
  bool includeChildren = false;  // theirs, too
  bool resetOnPlay = false;
  Event<> onFinished;  // once the last has ended

  void Play(bool forward = true);
  void Fields(FieldList& f) override;

 private:
  void OnTweenFinished();
  int32 running_ = 0;
};
