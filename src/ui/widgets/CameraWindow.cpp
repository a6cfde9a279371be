#include "ui/widgets/CameraWindow.h"

#include "core/TransformExtension.h"
#include "core/ex/SceneChores.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Widgets.h"

static constexpr int32 kLayer = Layers::Find("UI3DObject");

void CameraWindow::Start() {
  camera->cullingMask = Layers::Mask(kLayer);
  Ex::SetRenderTexture(
      camera, Action<Handle<RenderTexture>>(this, [this](Handle<RenderTexture> texture) { texture_ = texture; }),
      picture->Width(), picture->Height());
  picture->mainTexture = texture_;
}

// Objects that were put into the room since the last frame get the window's layer.
void CameraWindow::LateUpdate() {
  for (SceneObject* child : room->Children()) TransformExtension::ChangeLayer(child, kLayer, true);
}

void CameraWindow::OnDestroy() {
  if (texture_) Ex::ReleaseRenderTexture(texture_);
}

void CameraWindow::Fields(FieldList& f) { f("camera", camera, Optional)("picture", picture, Optional)("room", room, Optional); }
