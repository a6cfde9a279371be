#pragma once
#include "engine/scene/SceneObject.h"
#include "ui/UIControlBase.h"

// What lies on an attack or skill button.
class FightUIFuncBtnControl final : public UIControlBase {
 public:
  Handle<SceneObject> SelectIcon;  // while it is held
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("SelectIcon", SelectIcon);
  }
};
