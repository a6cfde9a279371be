#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/Solid.h"

// Triangles of all simple forms and meshes, one after another. A form fills the unit cube about its origin.
class Forms {
 public:
  struct Range {
    int first = 0, count = 0;              // in the order of corners
    int coarseFirst = 0, coarseCount = 0;  // the same from far away; none: it isn't closed, and seen from both sides
  };
  Range Of(const Solid::Part& part);
  Range Of(const Mesh& mesh);

  struct Corner {
    Vector3 place, slope;  // the second is that of the face which ends with it
  };
  std::vector<Corner> corners;
  std::vector<uint32> order;  // three by three
  bool hasGrown = false;

 private:
  Range Closed(const std::vector<Vector2>& profile, int sides, bool isRough);
  int Turn(const std::vector<Vector2>& profile, int sides, bool isRough);
  Range plain_[8];  // of forms without a profile or sides of their own
  std::map<std::string, Range> other_;
  std::map<std::string, Range> meshes_;
};
