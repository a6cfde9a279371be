/*
 * Builds a fan of triangles from the object's origin to the given corners, and destroys the mesh
 * before it.
 */
#include "fx/PolygonMesh.h"

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

void PolygonMesh::ChangeMesh(const std::vector<Vector3>& corners) {
  OnDestroy();
  mesh_ = new Mesh;
  mesh_->vertices = {Vector3::zero};
  mesh_->vertices.insert(mesh_->vertices.end(), corners.begin(), corners.end());
  const int32 count = static_cast<int32>(corners.size());
  // Three corners give 0,2,1 and 0,3,2; the last triangle, 0,1,3, closes the ring in the same
  // winding.
  for (int32 corner = 2; corner <= count; corner++)
    for (int32 vertex : {0, corner, corner - 1}) mesh_->triangles.push_back(vertex);
  if (count > 0)
    for (int32 vertex : {0, 1, count}) mesh_->triangles.push_back(vertex);
  mesh_->RecalculateBounds();
  object->GetOrAdd<MeshFilter>()->mesh = mesh_;
}

void PolygonMesh::OnDestroy() {
  if (mesh_) DestroyNow(mesh_);
}
