#pragma once
class Camera;
class Material;

// Who draws what cameras see; nobody in a headless world.
struct Painter {
  static inline void (*paint)(Camera& camera) = nullptr;
  static inline void (*filter)(const Material& material) = nullptr;  // a whole picture goes through it
};
