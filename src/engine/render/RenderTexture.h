#pragma once
#include "engine/render/Texture.h"

// What cameras draw into. Nothing is drawn here, but sizes are real and every one in use is counted.
class RenderTexture final : public Texture {
 public:
  enum Format { Standard, Depth, Float11, Half, Byte };  // colours with alpha; 11-11-10 bits; one channel of 16, 8 bits

  RenderTexture(int32 width, int32 height, int32 depthBits = 0, Format format = Standard);
  ~RenderTexture() override;
  int32 depthBits;
  Format format;

  // Gives its memory back; using it again takes it anew.
  void Release() { Hold(false); }
  void Create() { Hold(true); }
  bool IsCreated() const { return isCreated_; }

  // From a pool; the name and all else are left from the last use.
  static Handle<RenderTexture> GetTemporary(int32 width, int32 height, int32 depthBits = 0, Format format = Standard);
  static void ReleaseTemporary(Handle<RenderTexture> texture);

  static int32 InUse();  // created, without those that wait in the pool

 private:
  void Hold(bool on);
  bool isCreated_ = false;
};
