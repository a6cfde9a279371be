/*
 * Reads and writes single pixels of textures, and lends out render textures for a short use.
 * Released ones wait in a pool until a request of the same size, depth and format takes them out
 * again.
 */
#include "engine/render/RenderTexture.h"

#include <algorithm>

#include "lang/Statics.h"

// In a texture of 4 by 3, x = 5 and y = -1 become 3 and 0, which is place 3.
size_t Texture2D::PlaceOf(int32 x, int32 y) const {
  return static_cast<size_t>(Maths::Clamp(y, 0, height - 1)) * static_cast<size_t>(width) +
         static_cast<size_t>(Maths::Clamp(x, 0, width - 1));
}

Color Texture2D::GetPixel(int32 x, int32 y) const {
  if (width <= 0 || height <= 0) return Color::white;
  size_t place = PlaceOf(x, y);
  return place < pixels_.size() ? pixels_[place] : Color::white;
}

void Texture2D::SetPixel(int32 x, int32 y, Color color) {
  if (width <= 0 || height <= 0) return;
  // Makes room at the first write; with the size unchanged it does nothing later.
  pixels_.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
  pixels_[PlaceOf(x, y)] = color;
}

// --- render textures ---

static int32 inUse = 0;
static std::vector<Handle<RenderTexture>> pool;

RenderTexture::RenderTexture(int32 width, int32 height, int32 depthBits, Format format)
    : Texture(width, height), depthBits(depthBits), format(format) {
  Create();
}
RenderTexture::~RenderTexture() { Release(); }

void RenderTexture::Hold(bool on) {
  // Counts only a change, so holding or letting go twice doesn't upset the number.
  if (isCreated_ != on) inUse += on ? 1 : -1;
  isCreated_ = on;
}
int32 RenderTexture::InUse() { return inUse; }

Handle<RenderTexture> RenderTexture::GetTemporary(int32 width, int32 height, int32 depthBits, Format format) {
  auto found = std::find_if(pool.begin(), pool.end(), [&](auto& texture) {
    // The handle is tested first, as a pooled texture may have been destroyed meanwhile.
    return texture && texture->width == width && texture->height == height && texture->depthBits == depthBits &&
           texture->format == format;
  });
  if (found == pool.end()) return new RenderTexture(width, height, depthBits, format);
  Handle<RenderTexture> texture = *found;
  // Out of the pool, so that no second caller gets it while it is lent.
  pool.erase(found);
  texture->Create();
  return texture;
}

void RenderTexture::ReleaseTemporary(Handle<RenderTexture> texture) {
  // A second release must not pool it twice, or two callers would share it.
  if (!texture || Has(pool, texture)) return;
  texture->Release();
  pool.push_back(texture);
  AtReset([] { pool.clear(); });
}
