#pragma once
#include <optional>

#include "engine/physics/Ray.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Listed.h"
#include "lang/Pointers.h"

// Drawing commands that a camera carries out at some point of its frame. Only kept.
struct CommandBuffer {
  enum Stage { AfterForwardOpaque, AfterEverything };
  std::string name;
  std::vector<std::string> commands;
};

// Looks along its object's forward axis. Screen points count from the lower left in pixels of what it draws into, which
// need not be as large as the screen; their z is the distance ahead.
class Camera final : public Listed<Camera> {
 public:
  enum class ClearFlags { Sky = 1, Color = 2, Depth = 3, Nothing = 4 };

  static Handle<Camera> Main();  // the first that is switched on with the tag "MainCamera"

  float fieldOfView = 60;  // degrees from the lower to the upper edge
  float nearClipPlane = 0.3f, farClipPlane = 1000;
  bool orthographic = false;
  float orthographicSize = 5;  // from the middle to the upper edge
  float depth = 0;             // the lowest draws first
  int32 cullingMask = -1;      // layers that it sees
  ClearFlags clearFlags = ClearFlags::Sky;
  Color backgroundColor;
  int32 depthTextureMode = 0;  // 0 none, 1 depth, 2 with normals
  bool allowMultisampling = true, allowHighDynamicRange = false;
  Handle<RenderTexture> targetTexture;  // none: the screen
  Handle<RenderTexture> targetDepth;    // where depth goes if it has a texture of its own

  Rect PixelRect() const;
  float Aspect() const;  // width by height

  Vector3 WorldToScreenPoint(Vector3 point) const;
  Vector3 WorldToViewportPoint(Vector3 point) const;  // 0 to 1 from edge to edge
  Vector3 ScreenToViewportPoint(Vector3 point) const;
  Vector3 ViewportToScreenPoint(Vector3 point) const;
  Vector3 ScreenToWorldPoint(Vector3 point) const;
  Vector3 ViewportToWorldPoint(Vector3 point) const;
  Ray ScreenPointToRay(Vector3 point) const;  // from the near plane
  bool Sees(Vector3 point) const;             // between its edges and planes

  // From the world into the camera's own space, where it looks along -z.
  Matrix4x4 WorldToCamera() const;
  // Lets it look from beside its object, wherever that goes. Without a shift it looks from there again.
  void Shift(Vector3 position, Quaternion turn) { shift_ = Matrix4x4::TRS(position, turn, {1, 1, -1}); }
  void ResetShift() { shift_.reset(); }

  void AddCommandBuffer(CommandBuffer::Stage stage, Shared<CommandBuffer> buffer) {
    buffers_.push_back({stage, buffer});
  }
  void RemoveCommandBuffer(CommandBuffer::Stage stage, const Shared<CommandBuffer>& buffer);

  // Once a frame: the render callbacks of all cameras that are switched on.
  static void RenderAll();
  void Render();  // once more, out of turn

  void Fields(FieldList& f) override;

 private:
  Vector3 IntoView(Vector3 point) const;
  Vector3 OutOfView(Vector3 seen) const;
  std::optional<Matrix4x4> shift_;
  std::vector<std::pair<CommandBuffer::Stage, Shared<CommandBuffer>>> buffers_;
};

// Changes a camera's picture. Its turn comes once for each frame, right before the camera draws that.
class CameraFilter : public Component {
 public:
  virtual void OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) = 0;
};
