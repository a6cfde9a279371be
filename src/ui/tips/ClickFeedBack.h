#pragma once
#include "engine/ui/EventListener.h"

// An effect where a click on its object has landed.
class ClickFeedBack final : public Component, public PointerEvents {
 public:
  Handle<SceneObject> obj;  // to copy from
  void OnClick() override;
  void Fields(FieldList& f) override { f("obj", obj); }
};
