#include "ui/widgets/CameraWindow.h"

#include "core/TransformExtension.h"
#include "core/ex/SceneChores.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Widgets.h"

static constexpr int32 kLayer = Layers::Find("UI3DObject");

void CameraWindow::Start() {
  camera->cullingMask = Layers::Mask(kLayer);
  MoveAside();
  Ex::SetRenderTexture(
      camera, Action<Handle<RenderTexture>>(this, [this](Handle<RenderTexture> texture) { texture_ = texture; }),
      picture->Width(), picture->Height());
  picture->mainTexture = texture_;
}

// Several windows can be open together. Each room lies by itself, or their cameras would see each other's figures.
void CameraWindow::MoveAside() {
  constexpr float kApart = 100;  // m, farther than any of them sees
  constexpr int32 kPlaces = 50;
  static int32 last = 0;
  last = last % kPlaces + 1;
  const Vector3 aside = {kApart * static_cast<float>(last), 0, 0};
  camera->object->SetPosition(camera->object->Position() + aside);
  if (room != camera->object) room->SetPosition(room->Position() + aside);
}

// Objects that were put into the room since the last frame get the window's layer.
void CameraWindow::LateUpdate() {
  for (SceneObject* child : room->Children()) TransformExtension::ChangeLayer(child, kLayer, true);
}

void CameraWindow::OnDestroy() {
  if (texture_) Ex::ReleaseRenderTexture(texture_);
}

void CameraWindow::Fields(FieldList& f) {
  f("camera", camera, Optional)("picture", picture, Optional)("room", room, Optional);
}
