/*
 * Moves the alpha of its material up and down between two bounds while it is switched on.
 */
#pragma once
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Lets a mark on the ground pulse.
class IndicatorBoxColor final : public Component {
 public:
  bool isStart = false;
  float minAlpha = 0.4f, maxAlpha = 0.6f;
  // The sign is the direction and changes at run time. At 0.3 the way from 0.4 to 0.6 takes two
  // thirds of a second.
  float varifySpeed = -0.3f;  // a second

  void Awake() override {
    if (auto renderer = Get<MeshRenderer>()) material_ = renderer->OwnMaterial();
  }
  void Update() override {
    if (!isStart || !material_) {
      // The next pulse starts from the middle; the material itself keeps the alpha it had last.
      alpha_ = 0.5f;
      return;
    }
    alpha_ += Time::deltaTime * varifySpeed;
    if (alpha_ < minAlpha || alpha_ > maxAlpha) varifySpeed = -varifySpeed;
    // Puts the value back on the bound after the turn. If it stayed outside, a shorter next frame
    // might not bring it in, and the direction would flip again.
    alpha_ = Maths::Clamp(alpha_, minAlpha, maxAlpha);
    Color color = material_->GetColor("_Color");
    color.a = alpha_;
    material_->SetColor("_Color", color);
  }
  void Fields(FieldList& f) override {
    f("isStart", isStart, Optional)("minAlpha", minAlpha, Optional)("maxAlpha", maxAlpha, Optional);
    f("varifySpeed", varifySpeed, Optional);
  }

 private:
  Handle<Material> material_;
  float alpha_ = 0.5f;
};
