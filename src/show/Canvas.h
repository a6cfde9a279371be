#pragma once
#include "show/Gl.h"

class RenderTexture;
class Texture;

// What the scene is painted into before it is shown, kept for each size in use.
class Canvas {
 public:
  Canvas(int width, int height, int samples, bool isSimple);
  ~Canvas();
  Canvas(const Canvas&) = delete;

  const int width, height, samples;
  const bool isSimple;  // in the colours of displays at once
  GLuint smooth = 0;    // several samples a pixel, if there are any
  GLuint plain = 0, color = 0, depth = 0;
  GLuint shadeFrame = 0, shade = 0;

 private:
  GLuint smoothColor_ = 0, smoothDepth_ = 0;
};

// Pictures behind the textures that cameras draw into, and that files have brought.
struct Targets {
  static GLuint FrameOf(const RenderTexture& texture, int width, int height);
  static GLuint PictureOf(const Texture* texture);  // 0: it has none
};
