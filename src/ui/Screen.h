#pragma once
#include "core/ExUIEvent.h"
#include "engine/scene/SceneObject.h"
#include "ui/ScreenBase.h"
#include "ui/ScreenRows.h"
#include "ui/SmallWords.h"

// A screen with its widgets. Its header only declares the control class; its source ends with SCREEN(MailScreen).
template <class ControlClass>
class Screen : public ScreenBase {
 public:
  using Control = ControlClass;
  Handle<Control> control;  // from OnLoadSuccess on

 private:
  void TakeControl() override {
    control = mPanelRoot->Get<Control>();
    control->screenBase = this;
  }
};

template <class T>
ScreenBase* MakeScreen() {
  return new T;
}
template <class T>
const ComponentType& ControlOf() {
  return ComponentType::Of<typename T::Control>();
}
#define SCREEN(Class)                       \
  template ScreenBase* MakeScreen<Class>(); \
  template const ComponentType& ControlOf<Class>()
