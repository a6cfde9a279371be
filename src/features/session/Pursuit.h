#pragma once
#include <deque>

#include "engine/scene/Maths.h"

// How a copy goes after its original, of which it hears in jerks: it speeds up and slows down evenly, and passes it
// nowhere. Only what is far away is reached at once.
class Pursuit {
 public:
  void StepTo(Vector3& copy, const Vector3& place);  // for this frame
  void TurnTo(float& copy, float angle);             // degrees

 private:
  Vector3 speed_;        // of the copy, m/s
  float turnSpeed_ = 0;  // degrees a second
};

// Where somebody has been of late.
class Trail {
 public:
  void Note(Vector3 place);  // each frame
  Vector3 Before(float seconds, Vector3 now) const;

 private:
  struct Place {
    double at;  // s
    Vector3 place;
  };
  std::deque<Place> places_;  // the latest last
};
