/*
 * Holds the handles to the scene objects of the fashion preview and lists them by name in Fields,
 * after those of the base class.
 */
#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class FashionPreviewScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> fashionParent, btnClose;
  Handle<Camera> camera3d;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("fashionParent", fashionParent)("camera3d", camera3d)("texture3d", texture3d)("dragObject", dragObject);
    f("btnClose", btnClose);
  }
};
