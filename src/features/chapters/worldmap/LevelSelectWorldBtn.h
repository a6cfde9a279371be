#pragma once
#include "engine/animation/Animation.h"
#include "engine/ui/Widgets.h"
#include "ui/widgets/DragObject.h"

// One of the worlds on a wheel of them.
class LevelSelectWorldBtn final : public Component {
 public:
  int32 difficult = 0;
  bool unlock = false;
  Handle<Sprite> spIcon, spSelect;
  Handle<Animation> toSelectAni;    // spSelect comes; backwards it goes
  Handle<AlphaTween> toShowAni;     // of the picture
  Handle<RotationTween> toRotaAni;  // keeps the button upright while the wheel turns
  Handle<DragObject> btnDrag;
  Handle<SceneObject> spLock, spUnknown;

  void Fields(FieldList& f) override {
    f("spIcon", spIcon)("spSelect", spSelect)("toSelectAni", toSelectAni)("toShowAni", toShowAni);
    f("toRotaAni", toRotaAni)("btnDrag", btnDrag)("spLock", spLock)("spUnknown", spUnknown);
  }
};
