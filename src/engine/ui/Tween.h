#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(TweenStyle, Once, Loop, PingPong);
NAMED_ENUM(TweenMethod, Linear, EaseIn, EaseOut, EaseInOut);

// Moves one value of its object from one end to the other in a given time. New ones start at once; an object can have
// several.
class Tween : public Component {
 public:
  float duration = 1;  // seconds; 0 or less: the end at once
  float delay = 0;
  TweenStyle style = TweenStyle::Once;
  TweenMethod method = TweenMethod::Linear;
  AnimationCurve curve;  // in place of the method when it has keys
  bool ignoreTimeScale = true;
  Event<> onFinished;  // each time it comes to an end

  float Progress() const { return progress_; }  // 0 at `from`, 1 at `to`
  void SetProgress(float progress) { progress_ = Maths::Clamp01(progress); }
  bool IsForward() const { return isForward_; }

  // From where it stands.
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  void Play(bool forward);
  void Toggle();                // the other way
  void ResetToBeginning();      // of the way it plays; the delay counts anew
  void Restart();               // forward, from the start
  void Sample(float progress);  // shows that state now

  void Start() override;
  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 protected:
  virtual void Apply(float share) = 0;  // 0 to 1, or beyond where the curve says so

 private:
  bool Advance(float seconds);
  float progress_ = 0;
  float waited_ = 0;
  bool isForward_ = true;
  bool hasBegun_ = false;
};

class PositionTween final : public Tween {  // local
 public:
  Vector3 from, to;
  bool worldSpace = false;
  // Goes there from where it is; on an object that has none yet, too.
  static Handle<PositionTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class RotationTween final : public Tween {  // local angles
 public:
  Vector3 from, to;
  static Handle<RotationTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class ScaleTween final : public Tween {
 public:
  Vector3 from = Vector3::one, to = Vector3::one;
  static Handle<ScaleTween> Begin(Handle<SceneObject> object, float seconds, Vector3 to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

// Of the panel or widget on its object; without one, of the widgets right below.
class AlphaTween final : public Tween {
 public:
  float from = 1, to = 1;
  static Handle<AlphaTween> Begin(Handle<SceneObject> object, float seconds, float to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class ColorTween final : public Tween {
 public:
  Color from, to;
  static Handle<ColorTween> Begin(Handle<SceneObject> object, float seconds, Color to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class FillTween final : public Tween {
 public:
  float from = 1, to = 1;
  static Handle<FillTween> Begin(Handle<SceneObject> object, float seconds, float to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class WidthTween final : public Tween {
 public:
  int32 from = 100, to = 100;
  static Handle<WidthTween> Begin(Handle<SceneObject> object, float seconds, int32 to);
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

class TransformTween final : public Tween {  // pose of one object to that of another
 public:
  Handle<SceneObject> from, to;  // without `from`: where it stood when it began
  void Fields(FieldList& f) override;
  void Apply(float share) override;

 private:
  bool hasStart_ = false;
  Vector3 startPosition_, startScale_;
  Quaternion startRotation_;
};

class FieldOfViewTween final : public Tween {  // of the camera on its object
 public:
  float from = 45, to = 45;
  void Fields(FieldList& f) override;
  void Apply(float share) override;
};

// Plays all tweens of an object.
class TweenPlayer final : public Component {
 public:
  Handle<SceneObject> target;  // without one its own object
  bool includeChildren = false;
  bool resetOnPlay = false;
  Event<> onFinished;  // once all have ended

  void Play(bool forward = true);
  void Fields(FieldList& f) override;

 private:
  void OnTweenFinished();
  int32 running_ = 0;
};
