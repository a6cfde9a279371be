#pragma once
#include "core/Singletons.h"

class Camera;
class XoqComplexShake;

// Shakes the camera by name, whatever the scene.
class ShakeManager final : public BehaviorSingleton<ShakeManager> {
 public:
  static void InitShake();                                       // reads them
  static void Shake(const std::string& name, int32 shakeLevel);  // in place of the one that runs
  static void AddCamera(Handle<Camera> camera);                  // another one that they move
  void Awake() override { AwakeDontDestroyOnLoad(); }

 private:
  Handle<XoqComplexShake> complexShake_;
};
