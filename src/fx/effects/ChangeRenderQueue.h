#pragma once
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

// Gives all that its object shows another place in the drawing order, once.
class ChangeRenderQueue final : public Component {
 public:
  bool bChangeNow = true;
  int32 renderQueueValue = 0;

  void SetRenderQueue(Handle<SceneObject> root) {
    for (auto& renderer : root->GetAllBelow<Renderer>(true))
      if (renderer->SharedMaterial()) renderer->OwnMaterial()->renderQueue = renderQueueValue;
  }
  void Update() override {
    if (std::exchange(bChangeNow, false)) SetRenderQueue(object);
  }
  void Fields(FieldList& f) override { f("renderQueueValue", renderQueueValue, Optional); }
};
