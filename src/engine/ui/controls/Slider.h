#pragma once
#include "engine/ui/EventListener.h"

class Widget;

// A value from 0 to 1 that fills a foreground.
class Slider : public Component, public PointerEvents {
 public:
  Handle<Widget> foreground;
  Handle<SceneObject> thumb;  // stands at the end of the filled part
  int32 steps = 0;            // the value snaps to one of so many places; below 2 to none
  Event<> onChange;

  float Value() const { return value_; }
  void SetValue(float value);
  void Start() override { Show(); }
  void OnPress(bool pressed) override;
  bool OnDrag(Vector2) override {
    TakePointer();
    return true;
  }
  void Fields(FieldList& f) override;

 protected:
  virtual bool IsUpright() const { return false; }
  void TakePointer();
  void Show();
  float value_ = 1;
};

// Shows and sets how far a scroll view has been scrolled: 0 at its start.
class ScrollBar final : public Slider {
 public:
  ScrollBar() { value_ = 0; }
  float barSize = 1;  // share of the content that is in view

 private:
  bool IsUpright() const override;
};
