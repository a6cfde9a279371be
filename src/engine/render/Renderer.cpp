/*
 * Does the work that renderers share: handing out materials and property blocks, finding bounds in
 * the world and listing fields. Materials start out shared; OwnMaterials swaps them for copies on
 * demand and notes these in own_, from which OnDestroy later destroys them. WorldBounds builds on
 * ShownMesh, which MeshRenderer answers through its MeshFilter.
 */
#include "engine/render/Renderer.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

const std::vector<Handle<Material>>& Renderer::OwnMaterials() {
  for (auto& material : sharedMaterials) {
    // Empty slots stay empty and earlier copies are kept, so calling again makes no copies of
    // copies. A shared material in two slots becomes two separate copies.
    if (!material || Has(own_, material)) continue;
    material = material->Copy();
    material->name += " (Instance)";
    own_.push_back(material);
  }
  return sharedMaterials;
}

Handle<Material> Renderer::OwnMaterial() {
  // Called for its effect: it swaps every slot, not just the first, after which the shared
  // material is the copy.
  OwnMaterials();
  return SharedMaterial();
}
Handle<Material> Renderer::SharedMaterial() const {
  return sharedMaterials.empty() ? Handle<Material>() : sharedMaterials.front();
}
void Renderer::SetMaterial(Handle<Material> material) {
  // An empty list gets its first slot here; in a longer one the other slots stay as they are.
  if (sharedMaterials.empty()) sharedMaterials.resize(1);
  sharedMaterials.front() = material;
}

MaterialPropertyBlock& Renderer::PropertyBlock(int32 material) {
  // Moved up by one so that -1, the lowest index allowed, has a place too: -1 goes to 0, and 2
  // goes to 3, for which the list grows to four.
  size_t place = static_cast<size_t>(material + 1);
  if (place >= blocks_.size()) blocks_.resize(place + 1);
  return blocks_[place];
}

void Renderer::OnDestroy() {
  // Only the copies go; materials that were merely shared may be in use elsewhere.
  for (auto& material : own_) DestroyNow(material);
}

Bounds Renderer::WorldBounds() const {
  const Mesh* mesh = ShownMesh();
  Bounds local = mesh ? mesh->bounds : Bounds();
  // Starts as a point at the centre and grows from there; without a mesh it stays a point.
  Bounds bounds{object->TransformPoint(local.center), {}};
  for (int i = 0; i < 8 && mesh; i++) {
    // The three bits of i choose the signs: 5 gives (1, -1, 1). All eight corners are needed, as a
    // rotation can turn any of them outermost.
    Vector3 corner{i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f};
    bounds.Encapsulate(object->TransformPoint(local.center + Vector3::Scale(corner, local.extents)));
  }
  return bounds;
}

const Mesh* MeshRenderer::ShownMesh() const {
  auto filter = Get<MeshFilter>();
  return filter ? filter->mesh.Get() : nullptr;
}

Handle<Mesh> SkinnedMeshRenderer::BakeMesh() const {
  auto* baked = new Mesh;
  if (!sharedMesh) return baked;
  baked->name = sharedMesh->name;
  // Vertices are copied as they stand, without the bones' pose. Each call makes a new mesh, an
  // empty one if there is nothing to copy.
  baked->vertices = sharedMesh->vertices;
  baked->triangles = sharedMesh->triangles;
  baked->bounds = sharedMesh->bounds;
  return baked;
}

// --- fields ---

void Renderer::Fields(FieldList& f) {
  f("sharedMaterials", sharedMaterials, Optional)("sortingLayer", sortingLayer, Optional);
  f("sortingOrder", sortingOrder, Optional)("lightProbeUsage", lightProbeUsage, Optional);
  f("reflectionProbeUsage", reflectionProbeUsage, Optional)("shadowCastingMode", shadowCastingMode, Optional);
  f("receiveShadows", receiveShadows, Optional)("lightmapIndex", lightmapIndex, Optional);
  f("lightmapScaleOffset", lightmapScaleOffset, Optional)("probeAnchor", probeAnchor, Optional);
}
void MeshFilter::Fields(FieldList& f) { f("mesh", mesh, Optional); }
void SkinnedMeshRenderer::Fields(FieldList& f) {
  // The base lists its fields first, so the shared ones precede those added here.
  Renderer::Fields(f);
  f("sharedMesh", sharedMesh, Optional)("rootBone", rootBone, Optional)("bones", bones, Optional);
}
void SpriteRenderer::Fields(FieldList& f) {
  Renderer::Fields(f);
  f("sprite", sprite, Optional)("color", color, Optional);
}
void LineRenderer::Fields(FieldList& f) {
  Renderer::Fields(f);
  f("positions", positions, Optional)("startWidth", startWidth, Optional)("endWidth", endWidth, Optional);
  f("startColor", startColor, Optional)("endColor", endColor, Optional)("useWorldSpace", useWorldSpace, Optional);
}
void TrailRenderer::Fields(FieldList& f) {
  Renderer::Fields(f);
  f("time", time, Optional)("emitting", emitting, Optional);
}
