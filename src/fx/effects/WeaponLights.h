#pragma once
#include <vector>

#include "engine/render/Renderer.h"

// Lets a hammer glow while the hero holds a force attack.
class HammerLight final : public Component {
 public:
  std::vector<Handle<Material>> NewMaterialLlist;  // that it wears then
  Gradient color, colorIn;                         // of its rim, by the charge

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override {
    f("NewMaterialLlist", NewMaterialLlist, Optional)("color", color, Optional)("colorIn", colorIn, Optional);
  }

 private:
  Handle<MeshRenderer> renderer_;
  std::vector<Handle<Material>> own_;
  bool glows_ = false;
};

// A trail that begins anew whenever it is switched on.
class TrailRendererEnableCtrl final : public Component {
 public:
  void OnEnable() override;
};
