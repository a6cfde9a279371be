#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"

// Corners and, three by three, the triangles between them; seen from their front they run clockwise.
struct Mesh {
  std::string name;
  std::vector<Vector3> vertices;
  std::vector<int32> triangles;
  Bounds bounds;

  void RecalculateBounds();
  void Fields(FieldList& f) { f("name", name)("vertices", vertices)("triangles", triangles)("bounds", bounds); }
};
