#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class Material;
class SceneObject;

// A change under way. Options are added right where it is made:
//
//   Tweening::MoveLocal(door, {0, 3, 0}, 1)->Delay(0.5f)->OnComplete(On<&Gate::OnOpen>(this));
//
// It starts in the next frame, runs in game time and ends without a word when its target is gone.
class Motion {
 public:
  Motion* Delay(float seconds) { return delay_ = seconds, this; }
  Motion* Linear() { return isLinear_ = true, this; }  // otherwise it slows down towards its end
  Motion* OnStart(Action<> action) { return onStart_ = std::move(action), this; }
  Motion* OnStep(Action<> action) { return onStep_ = std::move(action), this; }
  Motion* OnComplete(Action<> action) { return onComplete_ = std::move(action), this; }
  void Stop() { isOver_ = true; }
  bool IsOver() const { return isOver_; }

 private:
  friend class Tweening;
  void Advance(double now);

  std::function<bool()> isAlive_;                      // its target
  std::function<std::function<void(float)>()> begin_;  // looks where it starts, gives what shows a share of the way
  std::function<void(float)> show_;
  double start_ = 0;
  float duration_ = 0, delay_ = 0;
  bool isLinear_ = false, isOver_ = false;
  Action<> onStart_, onStep_, onComplete_;
};

class Tweening {
 public:
  using Target = Handle<SceneObject>;
  static Shared<Motion> Move(Target object, Vector3 to, float seconds);  // in the world
  static Shared<Motion> MoveLocal(Target object, Vector3 to, float seconds);
  static Shared<Motion> MoveLocalX(Target object, float to, float seconds);
  static Shared<Motion> MoveAlong(Target object, std::vector<Vector3> points, float seconds);  // smoothly through all
  static Shared<Motion> RotateLocal(Target object, Vector3 angles, float seconds);             // the shortest way
  static Shared<Motion> RotateLocalWhole(Target object, Vector3 angles, float seconds);        // through every degree
  static Shared<Motion> Scale(Target object, Vector3 to, float seconds);
  static Shared<Motion> ScaleY(Target object, float to, float seconds);
  static Shared<Motion> Value(float from, float to, float seconds, Action<float> onStep);
  static Shared<Motion> Whole(int32 from, int32 to, float seconds, Action<int32> onStep);
  static Shared<Motion> MaterialFloat(Handle<Material> material, std::string property, float to, float seconds);
  static Shared<Motion> MaterialColor(Handle<Material> material, std::string property, Color to, float seconds);
  static void StopAll();

  static void Advance();  // once a frame

 private:
  using Show = std::function<void(float)>;
  static Shared<Motion> Run(float seconds, std::function<bool()> isAlive, std::function<Show()> begin);
  template <class T, class Get, class Set>
  static Shared<Motion> Pull(Target object, T to, float seconds, Get get, Set set);
};
