#pragma once
#include <vector>

#include "engine/ui/Widget.h"

class Mesh;

// Fills a figure around its object: charts of attributes.
class PolygonMesh final : public Widget {
 public:
  void ChangeMesh(const std::vector<Vector3>& corners);
  void OnDestroy() override;

 private:
  Handle<Mesh> mesh_;
};
