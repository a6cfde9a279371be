#pragma once
#include "engine/scene/Component.h"

class Camera;
class RenderTexture;
class TextureWidget;

// A view into a little room: a camera of its own shows on a widget what stands there.
class CameraWindow final : public Component {
 public:
  Handle<Camera> camera;
  Handle<TextureWidget> picture;
  Handle<SceneObject> room;  // only what is below it

  void Start() override;
  void LateUpdate() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void MoveAside();
  Handle<RenderTexture> texture_;
};
