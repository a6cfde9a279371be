#pragma once
#include "engine/scene/Component.h"

// In a scene for duels that the game server keeps in step: enters its battlefield a while after the display is there.
class InitPVPInfo final : public Component {
 public:
  Handle<SceneObject> mTransformPing;  // the display
  void Update() override;
  void Fields(FieldList& f) override { f("mTransformPing", mTransformPing); }

 private:
  Routine DelayEnterPVP();
};
