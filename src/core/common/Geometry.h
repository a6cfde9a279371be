#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

class Camera;

namespace CommonUtil {

// From the endless line through start and end. The side: 1 for beyond the end, -1 for before the start, 0 for between.
float DistancePointToVector(Vector3 point, Vector3 start, Vector3 end, int32& side);
float GetVectorAngle(Vector3 from, Vector3 to);  // degrees about the vertical axis, clockwise seen from above
bool IsInCameraViewField(Vector3 position, Handle<Camera> camera = nullptr);  // absent: the main camera
inline bool isVector3Zero(Vector3 v) { return v == Vector3::zero; }

// Free places for new monsters around a spawn point, in cells of size r. The node's own place comes first, the middle
// of the cells before it last.
std::vector<Vector3> GetEmptyPos(Handle<SceneObject> node, float r);

}  // namespace CommonUtil
