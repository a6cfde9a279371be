#pragma once
#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

class Camera;
struct CommandBuffer;

// Gives effects the colours and depths of what its camera sees, in textures that all such cameras share. They are as
// large as the player's resolution.
class DepthAndColorRT final : public Component {
 public:
  static bool IsInUse();  // by any camera
  static int32 Height();
  static int32 Width();
  static Handle<RenderTexture> colorRT();
  static Handle<RenderTexture> depthRT();
  static Handle<RenderTexture> depthTex();  // a copy that effects may read
  static void ResetRT();                    // for another resolution

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void Init();
  void Detach();
  Handle<Camera> camera_;
  Shared<CommandBuffer> copyDepth_, toScreen_;
};
