#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

// A value that changes along a way of the hero: key points at shares of a segment.
template <class T>
class CameraCurve : public Component {
 public:
  struct Point {
    float percent;  // of the segment, 0 to 1
    T value;
  };
  Vector3 StartPoint, EndPoint;  // of the segment, from the object's place
  std::vector<Point> points;     // in any order

  // How far somebody has come; 0 before the start, 1 beyond the end.
  float GetCurrentDistancePercent(Vector3 place) const {
    const Vector3 way = EndPoint - StartPoint;
    const float square = way.SqrLength();
    return square > 0 ? Maths::Clamp01(Vector3::Dot(place - object->Position() - StartPoint, way) / square) : 0;
  }
  Vector3 GetCurrentTouYinPosition(Vector3 place) const {  // the nearest point of the segment
    return object->Position() + StartPoint + (EndPoint - StartPoint) * GetCurrentDistancePercent(place);
  }
  T GetCurrentValue(Vector3 place) const {
    const float share = GetCurrentDistancePercent(place);
    const Point *below = nullptr, *above = nullptr;
    for (auto& point : points) {
      if (point.percent <= share && (!below || point.percent >= below->percent)) below = &point;
      if (point.percent > share && (!above || point.percent < above->percent)) above = &point;
    }
    if (!below) return above ? above->value : T{};
    if (!above) return below->value;
    const float between = (share - below->percent) / (above->percent - below->percent);
    return below->value + (above->value - below->value) * between;
  }
};

class XoqComplexLookDelta final : public CameraCurve<Vector3> {};  // added to the camera's place
class XoqComplexDistance final : public CameraCurve<float> {};
class XoqComplexEluX final : public CameraCurve<float> {};  // pitch, degrees
class XoqComplexEluY final : public CameraCurve<float> {};  // heading
class XoqComplexEluZ final : public CameraCurve<float> {};  // roll
