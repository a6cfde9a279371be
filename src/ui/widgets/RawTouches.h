#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Reads fingers without any widget: a stick on the left of the display, or a stroke that has to go one way.
class TouchController final : public Component {
 public:
  bool enableTouch = false;
  float touchRadius = 100;                    // pixels on a display of 600 lines
  float crossDistance = 10, crossAngle = 20;  // pixels that a stroke takes, degrees that it may be off
  Vector2 nowDirect;                          // of the stick
  bool inTouch = false;                       // it is held
  int32 CrossState = 0;                       // of the stroke: 0 not finished, 1 done, 2 went the wrong way

  void startSwiping(Vector2 direction);
  void cancelSwping() { inSwiping = false; }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void ReadStick();
  void ReadStroke();
  bool inSwiping = false;
  int32 _fingerId = -1;
  Vector2 _start, _direction;
};

// Hears of clicks and presses anywhere on the display, which still reach what lies there.
class OnPenetrateEventComponet final : public Component {
 public:
  using Callback = Action<Handle<SceneObject>>;
  void BindEventInClick(Callback onEvent);
  void BindEventInPressClick(Callback onEvent);
  void ReleaseEventInClick();
  void ReleaseEventInPress();
  void ReleaseAllEvent();
  void OnDestroy() override { ReleaseAllEvent(); }

 private:
  void OnClick();
  void OnPress();
  Callback onEventInClick, onEventInPress;
};
