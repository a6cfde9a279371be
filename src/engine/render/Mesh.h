#pragma once
#include <vector>

#include "engine/scene/Asset.h"
#include "engine/scene/Maths.h"

// Corners and, three by three, the triangles between them; seen from their front they run clockwise.
class Mesh final : public Asset {
 public:
  std::vector<Vector3> vertices;
  std::vector<int32> triangles;
  Bounds bounds;

  void RecalculateBounds();
  void Fields(FieldList& f) { f("name", name)("vertices", vertices)("triangles", triangles)("bounds", bounds); }
};
