#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// The bar of the UI root: a strip for each kind of announcement.
class BroadcastControl final : public UIControlBase {
 public:
  Handle<SceneObject> serverPanel, localPanel;
  Handle<Sprite> spServer, spLocal;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("serverPanel", serverPanel)("localPanel", localPanel)("spServer", spServer)("spLocal", spLocal);
  }
};
