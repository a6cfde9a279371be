/*
 * Sets up a display, a root with a panel and a camera that takes touches, so that a test can place
 * widgets by pixels and have them picked.
 */
#pragma once
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Widgets.h"

// A display of 1280 by 640, on which one pixel is one unit.
struct Stage {
  Stage() {
    Display::width = 1280;
    Display::height = 640;
    root = SceneObject::Create("root");
    root->Add<UIRoot>();
    root->Add<Panel>();
    auto eye = SceneObject::Create("camera", root);
    auto camera = eye->Add<Camera>();
    camera->orthographic = true;
    // Half the height in view: 2 units fall on 640 pixels. With the root scaled by 2 / 640, one
    // unit below it is one pixel.
    camera->orthographicSize = 1;
    camera->nearClipPlane = -10;
    camera->farClipPlane = 10;
    eye->Add<EventCamera>();
  }

  // A widget that can be touched.
  template <class T = Sprite>
  Handle<SceneObject> Box(const char* name, Vector3 place, int32 width, int32 height,
                          Handle<SceneObject> parent = nullptr) {
    auto object = SceneObject::Create(name, parent ? parent : root);
    object->localPosition = place;
    auto widget = object->Add<T>();
    // Set before SetSize, so that the collider added next takes on the widget's size and touches
    // meet what is drawn.
    widget->resizeCollider = true;
    object->template Add<BoxCollider>();
    widget->SetSize(width, height);
    return object;
  }

  Handle<SceneObject> root;
};
