#pragma once
class Camera;

// Who draws what cameras see; nobody in a headless world.
struct Painter {
  static inline void (*paint)(Camera& camera) = nullptr;
};
