#pragma once
#include <vector>

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

class Mesh;
class SpriteAsset;

// Shows an object: what it wears and how it is sorted.
class Renderer : public Component {
 public:
  std::vector<Handle<Material>> sharedMaterials;  // a change of one shows wherever it is worn

  // Materials of its own: at first use copies named "<name> (Instance)" take the place of the shared ones. They go with
  // the renderer.
  const std::vector<Handle<Material>>& OwnMaterials();
  Handle<Material> OwnMaterial();  // the first; absent without any
  Handle<Material> SharedMaterial() const;
  void SetMaterial(Handle<Material> material);  // the first

  // Values that go before those of the materials: of all, or of one by its place.
  MaterialPropertyBlock& PropertyBlock(int32 material = -1);

  int32 lightProbeUsage = 1;       // 0 off, 1 blended probes, 2 proxy volume, 3 or 4 given
  int32 reflectionProbeUsage = 1;  // 0 off, 1 blended probes, 2 with the sky, 3 simple
  int32 shadowCastingMode = 1;     // 0 off, 1 on, 2 from both sides, 3 only the shadow
  bool receiveShadows = true;
  int32 lightmapIndex = -1;
  Vector4 lightmapScaleOffset{1, 1, 0, 0};
  int32 sortingLayer = 0;
  int32 sortingOrder = 0;
  Handle<SceneObject> probeAnchor;

  Bounds WorldBounds() const;  // a point without a mesh

  void OnDestroy() override;
  void Fields(FieldList& f) override;

 protected:
  virtual const Mesh* ShownMesh() const { return nullptr; }

 private:
  std::vector<Handle<Material>> own_;
  std::vector<MaterialPropertyBlock> blocks_;  // of all materials, then of each
};

class MeshFilter final : public Component {
 public:
  Handle<Mesh> mesh;
  void Fields(FieldList& f) override;
};

class MeshRenderer final : public Renderer {
  const Mesh* ShownMesh() const override;
};

class SkinnedMeshRenderer final : public Renderer {
 public:
  Handle<Mesh> sharedMesh;
  Handle<SceneObject> rootBone;
  std::vector<Handle<SceneObject>> bones;

  Handle<Mesh> BakeMesh() const;  // as it stands; whoever asks for it destroys it
  void Fields(FieldList& f) override;

 private:
  const Mesh* ShownMesh() const override { return sharedMesh.Get(); }
};

class SpriteRenderer final : public Renderer {
 public:
  Handle<SpriteAsset> sprite;
  Color color;
  void Fields(FieldList& f) override;
};

class LineRenderer final : public Renderer {
 public:
  std::vector<Vector3> positions;
  float startWidth = 1, endWidth = 1;
  Color startColor, endColor;
  bool useWorldSpace = true;
  void Fields(FieldList& f) override;
};

// The trace that a moving object leaves.
class TrailRenderer final : public Renderer {
 public:
  float time = 5;  // s until a point fades
  bool emitting = true;
  void Clear() { clears++; }
  int32 clears = 0;  // so far
  void Fields(FieldList& f) override;
};
