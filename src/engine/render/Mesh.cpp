/*
 * Fits a mesh's bounds around its vertices.
 */
#include "engine/render/Mesh.h"

void Mesh::RecalculateBounds() {
  bounds = {};
  if (vertices.empty()) return;
  // Starting at a vertex keeps the origin from being included by mistake.
  bounds.center = vertices.front();
  for (Vector3 vertex : vertices) bounds.Encapsulate(vertex);
}
