/*
 * Declares the static entry points for blurring a target object by name with a camera.
 */
#pragma once
#include <string>

#include "lang/Abandon.h"
#include "lang/Handle.h"

class Camera;
class SceneObject;

class BlurManager {
 public:
  static void InitBlur() { NOT_SHOWN; }
  static void Blur(Handle<SceneObject> target, const std::string& name, Handle<Camera> camera) { NOT_SHOWN; }
};
