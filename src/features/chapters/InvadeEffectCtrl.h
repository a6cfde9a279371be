#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "engine/scene/Component.h"

class Renderer;

// Tints a monster while it invades.
class InvadeEffectCtrl final : public Component {
 public:
  std::vector<Handle<Renderer>> roleRender;
  Color RedColor, BlueColor, GoldColor;
  AnimationCurve AlphaCurve;  // by progress, 0 to 1

  void UpdateRenderByTypeAndPercent(const std::string& color, float Percent);  // "Red", "Blue" or "Gold"
  void Fields(FieldList& f) override;
};
