/*
 * Sets side light and alpha through property blocks, one for each material slot, so the shared
 * materials keep their own values.
 */
#include "features/chapters/InvadeEffectCtrl.h"

#include "engine/render/Renderer.h"

void InvadeEffectCtrl::Fields(FieldList& f) {
  f("roleRender", roleRender)("RedColor", RedColor, Optional)("BlueColor", BlueColor, Optional);
  f("GoldColor", GoldColor, Optional)("AlphaCurve", AlphaCurve, Optional);
}

void InvadeEffectCtrl::UpdateRenderByTypeAndPercent(const std::string& color, float Percent) {
  const Map<std::string, Color> colors = {{"Red", RedColor}, {"Blue", BlueColor}, {"Gold", GoldColor}};
  for (auto& renderer : roleRender)
    for (size_t i = 0; renderer && i < renderer->sharedMaterials.size(); i++) {
      auto& values = renderer->PropertyBlock(static_cast<int32>(i));
      // Another name than the three leaves the tint as it was, while alpha still follows the
      // curve.
      if (auto* tint = colors.Find(color)) values.SetColor("_SideLightColor", *tint);
      values.SetFloat("_Alpha", AlphaCurve.Evaluate(Percent));
    }
}
