#pragma once
#include "core/Singletons.h"

class Camera;
class ComplexBlurEffect;

// Bursts of blur by name, whatever the scene.
class BlurManager final : public BehaviorSingleton<BlurManager> {
 public:
  static void InitBlur();  // reads them
  static void Blur(Handle<SceneObject> target, const std::string& name, Handle<Camera> camera);
  void Awake() override { AwakeDontDestroyOnLoad(); }

 private:
  Handle<ComplexBlurEffect> blurEffect_;
};
