/*
 * Answers questions about points, angles and the camera's view, and looks for free places to
 * spawn. GetEmptyPos relies on the physics scene, so its answer holds only for the moment of the
 * call.
 */
#include "core/common/Geometry.h"

#include "core/TagManager.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace CommonUtil {

float DistancePointToVector(Vector3 point, Vector3 start, Vector3 end, int32& side) {
  Vector3 way = point - start;
  float length = (end - start).Length();
  // The projection onto the line. For (3,4,0) and a line from 0 to (2,0,0) it is 3, beyond the
  // length 2, so the side is 1 and the distance sqrt(25 - 9) = 4. If start equals end, the
  // distance is to that point.
  float along = length == 0 ? 0 : Vector3::Dot(way, end - start) / length;
  side = along > length ? 1 : along < 0 ? -1 : 0;
  return std::sqrt(std::max(way.SqrLength() - along * along, 0.0f));  // rounding goes below 0 on the line itself
}

float GetVectorAngle(Vector3 from, Vector3 to) {
  float angle = Vector3::Angle(from, to);
  return Vector3::Cross(from, to).y > 0 ? angle : -angle;
}

bool IsInCameraViewField(Vector3 position, Handle<Camera> camera) {
  if (!camera) camera = Camera::Main();
  if (!camera) return false;
  Vector3 onScreen = camera->WorldToScreenPoint(position);
  // A point behind the camera can still project into the rectangle, hence the test of z.
  return onScreen.z >= 0 && camera->PixelRect().Contains({onScreen.x, onScreen.y});
}

std::vector<Vector3> GetEmptyPos(Handle<SceneObject> node, float r) {
  Vector3 own = node->Position();
  if (r == 0) return {own};
  std::vector<Vector3> places;
  auto isFree = [&](Vector3 center) {
    return !Physics::CheckBox(center, Vector3::one * (0.9f * r), TagManager::RefreshPointLayerMask);
  };
  if (isFree(own)) places.push_back(own);

  auto cell = [&](int32 row, int32 column) {
    // Rows lie 3r, 2r and r ahead of the node, columns r to the left, in the middle and r to the
    // right.
    float ahead = static_cast<float>(3 - row) * r, aside = static_cast<float>(column - 1) * r;
    return own + Vector3::up + node->Forward() * ahead + node->Right() * aside;
  };
  for (int32 i = 0; i < 9; i++)
    if (i != 4 && isFree(cell(i / 3, i % 3))) places.push_back(cell(i / 3, i % 3));
  if (isFree(cell(1, 1))) places.push_back(cell(1, 1));
  return places;
}

}  // namespace CommonUtil
