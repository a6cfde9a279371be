/*
 * Turns whole-number points of the protocol into vectors and scales them: 250 / 100 gives 2.5.
 */
#include "net/records/Points.h"

#include "cs/cs_pvp.pb.h"

namespace {
Vector3 Place(const Proto::CS::Point& point) {
  // Converted before scaling, since dividing whole numbers would lose the fraction.
  return {static_cast<float>(point.x()), static_cast<float>(point.y()), static_cast<float>(point.z())};
}
}  // namespace

Vector3 Proto::CS::operator/(const Point& point, float scale) { return Place(point) / scale; }
Vector3 Proto::CS::operator*(const Point& point, float scale) { return Place(point) * scale; }
