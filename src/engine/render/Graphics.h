#pragma once
#include "engine/render/Painter.h"
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Material;
class RenderTexture;
class Texture;

// Drawing by hand.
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
  // A mesh or a solid, into the scene of this frame.
  static void DrawMesh(const Handle<Object>& form, const Matrix4x4& place, const Handle<Material>& material) {
    drawnMeshes++;
    if (Painter::draw) Painter::draw(form, place, *material);
  }
  static inline int32 blits = 0, drawnTextures = 0, drawnMeshes = 0;  // so far
};
