#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/Solid.h"

// Triangles of all simple forms and meshes, one after another. A form fills the unit cube about its origin.
class Forms {
 public:
  struct Range {
    int first = 0, count = 0;  // in the order of corners
  };
  struct Views {
    Range near, coarse, far;  // the last two: none when it isn't closed, and seen from both sides
  };
  Views Of(const Solid::Part& part);
  Views Of(const Mesh& mesh);

  struct Corner {
    Vector3 place, slope;  // the second is that of the face which ends with it
  };
  std::vector<Corner> corners;
  std::vector<uint32> order;  // three by three
  bool hasGrown = false;

 private:
  Views Closed(const std::vector<Vector2>& profile, int sides, bool isRough);
  Range Turn(const std::vector<Vector2>& profile, int sides, bool isRough);
  Range far_;       // looks the same for all
  Views plain_[8];  // of forms without a profile or sides of their own
  std::unordered_map<std::string, Views> other_;
  std::unordered_map<std::string, Views> meshes_;
};
