#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Camera;
class RenderTexture;

// Lets a camera draw into a texture of its own size.
class MainCameraFixResolution final : public Component {
 public:
  enum class Resolution : int32 { None, HD, FULLHD };
  void Apply(Resolution resolution);
  void Apply(int32 width, int32 height);          // at most
  void ApplyTarget(int32 width, int32 height) {}  // the player's resolution holds for it too
  void DisableRt();

  void OnDisable() override { DisableRt(); }

 private:
  Handle<RenderTexture> frameBuffer_;
};

// Switches a depth texture on where cameras don't share one.
class MainCameraRecordDepth final : public Component {
 public:
  void LateUpdate() override;
};
class DepthCamera final : public Component {
 public:
  void Start() override;
};
