#pragma once
#include "engine/scene/Maths.h"

class Camera;
class Material;

// What is done to the finished picture: by the filters on its camera, by the settings of its scene.
struct Filters {
  Vector4 blur;    // away from a point of the picture: x, y, strength, width
  Vector4 wave;    // a ring that bends the picture: x, y, radius, strength
  float bend = 0;  // of the whole picture, at its edges
  float brightness = 1, saturation = 1, contrast = 1;
  float glow = 1;          // of what is very bright
  float vignette = 0.45f;  // how much darker the corners are
  float split = 0;         // of the colours, away from the middle
  Vector4 Grade() const { return {brightness, saturation, contrast, glow}; }

  static void Take(const Material& material);
  static Filters Of(const Camera& camera);  // takes what its filters have told since the last picture
};
