#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Mesh;

// Fills a figure around its object: charts of attributes.
class PolygonMesh final : public Component {
 public:
  void ChangeMesh(const std::vector<Vector3>& corners);
  void OnDestroy() override;

 private:
  Handle<Mesh> mesh_;
};
