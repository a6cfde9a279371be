/*
 * Finds the spawn points of a level group and tests places against spheres around them; the radius
 * is the mean of a point's three scales, so 2, 3 and 4 give 3, border excluded.
 */
#include "battle/flow/SpawnAreas.h"

#include "level/XoqComplexLevelConfig.h"

Handle<SceneObject> FirstSpawnPoint(int32 groupID) {
  const auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(groupID);
  return points.empty() ? Handle<SceneObject>() : points[0];
}

SpawnAreas::SpawnAreas(int32 groupID) : points_(XoqComplexLevelConfig::Instance()->GetGroupPosByID(groupID)) {}

bool SpawnAreas::Hold(Vector3 place) const {
  return std::any_of(points_.begin(), points_.end(), [&](auto& point) {
    const Vector3 scale = point->localScale;
    const float radius = (scale.x + scale.y + scale.z) / 3;
    return (place - point->Position()).SqrLength() < radius * radius;
  });
}
