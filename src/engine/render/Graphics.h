#pragma once
#include "engine/render/Painter.h"
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Material;
class Mesh;
class RenderTexture;
class Texture;

// Drawing by hand. Only counted.
class Graphics {
 public:
  static void Blit(Handle<RenderTexture> /*source*/, Handle<RenderTexture> /*destination*/,
                   Handle<Material> material = nullptr) {
    blits++;
    if (material && Painter::filter) Painter::filter(*material);
  }
  // Paints a picture onto a part of a texture; pixels from the upper left.
  static void DrawTexture(Handle<RenderTexture> /*into*/, const Rect& /*place*/, Handle<Texture> /*picture*/,
                          Handle<Material> /*material*/ = nullptr) {
    drawnTextures++;
  }
  static void DrawMesh(Handle<Mesh> /*mesh*/, const Matrix4x4& /*place*/, Handle<Material> /*material*/) {
    drawnMeshes++;
  }
  static inline int32 blits = 0, drawnTextures = 0, drawnMeshes = 0;  // so far
};
