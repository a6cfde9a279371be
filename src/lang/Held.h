#pragma once
#include <utility>

#include "lang/Abandon.h"

// One holder's part in something that lasts while anybody wants it: the joystick put away, the fight's buttons hidden.
// It belongs to whoever asks, as a member or as a variable of a routine, and ends with him at the latest:
//
//   Held<HoldJoystick> joystick_;
//   joystick_ = true;   // counts once, however often it is said
template <void (*Hold)(bool)>
class Held {
 public:
  Held() = default;
  explicit Held(bool on) { *this = on; }
  Held(const Held&) = delete;
  ~Held() {
    Guard("the end of a hold", [this] { *this = false; });
  }
  bool operator=(bool on) {
    if (std::exchange(isOn_, on) != on) Hold(on);
    return on;
  }
  explicit operator bool() const { return isOn_; }

 private:
  bool isOn_ = false;
};
