#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Maths.h"

// Where one can walk in the present level: on solid bodies of the layer "Floor", round those of "Wall", "AirWall" and
// "CameraDec".
class NavMesh {
 public:
  ~NavMesh();

  // Made anew when the level's solid bodies have changed; null where there is nothing to walk on.
  static NavMesh* OfLevel();
  // The same without a pause, which a fight would feel: another thread makes it anew, and until then it is null.
  static NavMesh* OfLevelInTime();

  // Corners of the way, start left out. Ends at the nearest point that can be reached.
  std::vector<Vector3> FindPath(Vector3 from, Vector3 to) const;

 private:
  struct Data;
  struct Level;
  explicit NavMesh(std::unique_ptr<Data> data);
  static std::unique_ptr<Data> Build(const std::vector<float>& corners, size_t floorTriangles);

  std::unique_ptr<Data> data_;
};
