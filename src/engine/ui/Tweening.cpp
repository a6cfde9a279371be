/*
 * Runs changes that live in one global list instead of on an object. Each function hands Run a
 * test of whether the target is still there and a begin step that reads the start value and
 * returns what shows a share of the way. Tweening::Advance, called once a frame, steps each motion
 * in the list and then drops those that are over. Most functions for scene objects go through
 * Pull, which needs just a way to read and a way to write the value.
 */
#include "engine/ui/Tweening.h"

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"

namespace {

struct Motions {
  std::vector<Shared<Motion>> running;
};

float Mix(float from, float to, float share) { return from + (to - from) * share; }
Vector3 Mix(Vector3 from, Vector3 to, float share) { return from + (to - from) * share; }

// A smooth line through all points, by the share of its length.
class Path {
 public:
  // Needs at least one corner. Between two corners it lays ten short steps of a Catmull-Rom curve,
  // so three corners give 21 points. The first and last corner stand in for the neighbours that
  // the ends lack.
  explicit Path(std::vector<Vector3> corners) {
    constexpr int kSteps = 10;
    auto corner = [&](size_t i) { return corners[std::min(i, corners.size() - 1)]; };
    points_ = {corners.front()};
    for (size_t i = 0; i + 1 < corners.size(); i++) {
      Vector3 a = i > 0 ? corners[i - 1] : corner(0), b = corner(i), c = corner(i + 1), d = corner(i + 2);
      for (int step = 1; step <= kSteps; step++) {
        float t = static_cast<float>(step) / kSteps;
        points_.push_back(
            (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t)) / 2);
      }
    }
    lengths_ = {0};
    for (size_t i = 1; i < points_.size(); i++)
      lengths_.push_back(lengths_.back() + Vector3::Distance(points_[i - 1], points_[i]));
  }

  Vector3 At(float share) const {
    float length = share * lengths_.back();
    // Going by length keeps the speed even where corners lie unevenly. With lengths 0, 2 and 6, a
    // share of 0.5 asks for 3: a quarter of the way from the second point to the third.
    auto next = static_cast<size_t>(std::lower_bound(lengths_.begin(), lengths_.end(), length) - lengths_.begin());
    if (next == 0) return points_.front();
    if (next == points_.size()) return points_.back();
    float step = lengths_[next] - lengths_[next - 1];
    return Mix(points_[next - 1], points_[next], step > 0 ? (length - lengths_[next - 1]) / step : 1);
  }

 private:
  std::vector<Vector3> points_;
  std::vector<float> lengths_;  // from the start to each point
};

}  // namespace

// --- the run ---

void Motion::Advance(double now) {
  if (isOver_) return;
  if (!isAlive_()) return Stop();
  constexpr float kTolerance = 1e-5f;  // sums of frame times may fall short by a hair
  float time = static_cast<float>(now - start_) - delay_ + kTolerance;
  if (time < 0) return;
  // The start is looked up only now, after the delay, so whatever moved the target until then
  // counts. It happens once, and before onStart_ runs.
  if (!show_) {
    show_ = begin_();
    onStart_();
  }
  float share = duration_ > 0 ? Maths::Clamp01(time / duration_) : 1;
  // Unless linear, half the time shows 0.75 of the way.
  show_(isLinear_ ? share : 1 - (1 - share) * (1 - share));
  onStep_();
  if (share < 1) return;
  // Over before onComplete_ runs, so a listener that asks sees it as ended.
  Stop();
  onComplete_();
}

void Tweening::Advance() {
  auto& running = Global<Motions>().running;
  // Listeners may start motions in the loop. The count taken here leaves those for the next call,
  // and the copied pointer below stays good when the list grows and moves its elements.
  size_t count = running.size();
  for (size_t i = 0; i < count && i < running.size(); i++) {
    auto motion = running[i];
    // A motion whose step fails is stopped, so it doesn't fail again each frame.
    if (!Guard("tween", [&] { motion->Advance(Time::time); })) motion->Stop();
  }
  std::erase_if(running, [](auto& motion) { return motion->IsOver(); });
}

void Tweening::StopAll() {
  // Marks them only; the list keeps its length, so a listener may call this while Advance is going
  // through it.
  for (auto& motion : Global<Motions>().running) motion->Stop();
}

Shared<Motion> Tweening::Run(float seconds, std::function<bool()> isAlive, std::function<Show()> begin) {
  auto motion = MakeShared<Motion>();
  // Both the delay and the duration count from here, in game time.
  motion->start_ = Time::time;
  motion->duration_ = seconds;
  motion->isAlive_ = std::move(isAlive);
  motion->begin_ = std::move(begin);
  Global<Motions>().running.push_back(motion);
  return motion;
}

template <class T, class Get, class Set>
Shared<Motion> Tweening::Pull(Target object, T to, float seconds, Get get, Set set) {
  return Run(
      seconds, [object] { return static_cast<bool>(object); },
      [=] {
        T from = get(*object);
        return Show([=](float share) { set(*object, Mix(from, to, share)); });
      });
}

// --- what can be moved ---

Shared<Motion> Tweening::Move(Target object, Vector3 to, float seconds) {
  return Pull(
      object, to, seconds, [](SceneObject& o) { return o.Position(); },
      [](SceneObject& o, Vector3 place) { o.SetPosition(place); });
}
Shared<Motion> Tweening::MoveLocal(Target object, Vector3 to, float seconds) {
  return Pull(
      object, to, seconds, [](SceneObject& o) { return o.localPosition; },
      [](SceneObject& o, Vector3 place) { o.localPosition = place; });
}
// Writes x alone, so y and z are free for other motions.
Shared<Motion> Tweening::MoveLocalX(Target object, float to, float seconds) {
  return Pull(
      object, to, seconds, [](SceneObject& o) { return o.localPosition.x; },
      [](SceneObject& o, float x) { o.localPosition.x = x; });
}
Shared<Motion> Tweening::Scale(Target object, Vector3 to, float seconds) {
  return Pull(
      object, to, seconds, [](SceneObject& o) { return o.localScale; },
      [](SceneObject& o, Vector3 scale) { o.localScale = scale; });
}
Shared<Motion> Tweening::ScaleY(Target object, float to, float seconds) {
  return Pull(
      object, to, seconds, [](SceneObject& o) { return o.localScale.y; },
      [](SceneObject& o, float y) { o.localScale.y = y; });
}
// Mixes the angles as numbers: from 0 to 360 is a full turn, where RotateLocal would see the same
// rotation at both ends and stand still.
Shared<Motion> Tweening::RotateLocalWhole(Target object, Vector3 angles, float seconds) {
  return Pull(
      object, angles, seconds, [](SceneObject& o) { return o.LocalEulerAngles(); },
      [](SceneObject& o, Vector3 turned) { o.SetLocalEulerAngles(turned); });
}

Shared<Motion> Tweening::RotateLocal(Target object, Vector3 angles, float seconds) {
  return Run(
      seconds, [object] { return static_cast<bool>(object); },
      [=] {
        Quaternion from = object->localRotation, to = Quaternion::Euler(angles);
        return Show([=](float share) { object->localRotation = Quaternion::Slerp(from, to, share); });
      });
}

// points must not be empty. The begin step moves them into the path, which works because it runs
// once for each motion.
Shared<Motion> Tweening::MoveAlong(Target object, std::vector<Vector3> points, float seconds) {
  return Run(
      seconds, [object] { return static_cast<bool>(object); },
      [=]() mutable {
        constexpr float kThere = 0.01f;  // m: twice the same corner would send it backwards first
        if (Vector3::Distance(points.front(), object->Position()) > kThere)
          points.insert(points.begin(), object->Position());
        return Show([=, path = Path(std::move(points))](float share) { object->SetPosition(path.At(share)); });
      });
}

// Has no object to watch, so it lives as long as the receiver of onStep.
Shared<Motion> Tweening::Value(float from, float to, float seconds, Action<float> onStep) {
  return Run(
      seconds, [onStep] { return !onStep.IsGone(); },
      [=] { return Show([=](float share) { onStep(Mix(from, to, share)); }); });
}
Shared<Motion> Tweening::Whole(int32 from, int32 to, float seconds, Action<int32> onStep) {
  // In double, as the way between two int32 can be too large for an int32 and a float isn't exact
  // above 16777216. From 0 to 10, 0.75 of the way is 7.5, shown as 8.
  double start = from, way = static_cast<double>(to) - start;
  return Run(
      seconds, [onStep] { return !onStep.IsGone(); },
      [=] { return Show([=](float share) { onStep(ToInt(std::round(start + way * static_cast<double>(share)))); }); });
}

// Lives as long as the material, whichever objects use it.
Shared<Motion> Tweening::MaterialFloat(Handle<Material> material, std::string property, float to, float seconds) {
  return Run(
      seconds, [material] { return static_cast<bool>(material); },
      [=] {
        float from = material->GetFloat(property);
        return Show([=](float share) { material->SetFloat(property, Mix(from, to, share)); });
      });
}
Shared<Motion> Tweening::MaterialColor(Handle<Material> material, std::string property, Color to, float seconds) {
  return Run(
      seconds, [material] { return static_cast<bool>(material); },
      [=] {
        Color from = material->GetColor(property);
        return Show([=](float share) { material->SetColor(property, Color::Lerp(from, to, share)); });
      });
}
