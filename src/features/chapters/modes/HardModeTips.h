#pragma once
#include "engine/scene/Component.h"

class Label;

// Names the difficulty for a moment.
class HardModeTips final : public Component {
 public:
  static constexpr float ShowTime = 2;  // s
  Handle<SceneObject> goEffRoot;
  Handle<Label> lbHardModeName;
  void ShowHardMode(int32 mode);
  void Fields(FieldList& f) override;

 private:
  void LoadEffect(int32 mode);
  void onClose();
  int32 curHardMode = -1;  // whose effect is there
};
