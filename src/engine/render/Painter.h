#pragma once
#include "lang/Handle.h"

class Camera;
class Material;
class Object;
class SceneObject;
struct Matrix4x4;

// Who draws what cameras see; nobody in a headless world.
struct Painter {
  static inline void (*paint)(Camera& camera) = nullptr;
  static inline void (*finish)() = nullptr;                          // once all cameras have had their turn
  static inline void (*filter)(const Material& material) = nullptr;  // a whole picture goes through it
  static inline void (*draw)(const Handle<Object>& form, const Matrix4x4& place, const Material& material) = nullptr;

  static inline Handle<SceneObject> subject;  // in the next picture one can see it through what stands before it
};
