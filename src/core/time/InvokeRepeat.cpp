/*
 * Routes the component's invoke timer through InnerAction to the one stored action; Begin ends the
 * earlier run first, so two do not overlap.
 */
#include "core/time/InvokeRepeat.h"

void InvokeRepeat::Begin(Action<> action, float time, float timeRepeat) {
  End();
  repeatingAction_ = std::move(action);
  InvokeRepeating(On<&InvokeRepeat::InnerAction>(this), time, timeRepeat);
}
void InvokeRepeat::End() {
  CancelInvoke();
  repeatingAction_ = nullptr;
}
void InvokeRepeat::InnerAction() { repeatingAction_(); }
