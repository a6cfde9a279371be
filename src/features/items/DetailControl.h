#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// What all panels with details have: their layers, and a mask around them that closes them.
class DetailControl : public UIControlBase {
 public:
  std::vector<Handle<Panel>> infoPanels;
  Handle<SceneObject> btnInfoCloseMask;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnInfoCloseMask", btnInfoCloseMask)("infoPanels", infoPanels, 1);
  }
};
