#pragma once
#include <unordered_map>
#include <vector>

#include "engine/render/BladeSweep.h"
#include "engine/scene/SceneObject.h"

// What blades have swept a moment ago, as strips from near the hilt to the tip.
class Sweeps {
 public:
  struct Edge {
    Vector3 inner, outer;
    float light = 0;  // 1 while it is new
  };
  // From the oldest to where the blade is now (s); a strip lies between each two.
  std::vector<Edge> Follow(const BladeSweep& blade, Vector3 tip, double now);
  void Forget();  // those whose blades are gone

 private:
  struct Moment {
    double time;
    Vector3 hilt, blade;  // the second from the hilt to the tip
    Quaternion stance;    // where he who holds it faces: his turns alone leave no light
    bool isCarried;       // he stands or walks
  };
  struct Trace {
    Handle<const BladeSweep> blade;
    double since = 0, seen = 0;  // s; the second in real time
    std::vector<Moment> moments;
  };
  std::unordered_map<const BladeSweep*, Trace> traces_;
};
