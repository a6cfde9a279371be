#pragma once
#include "fx/post/ShaderFilter.h"

class Texture2D;

// Lets one spot of the picture glow: where it is bright and a mask lets it.
class LocalBloom final : public ShaderFilter {
 public:
  LocalBloom() : ShaderFilter("LocalBloom") {}
  Handle<Texture2D> mask, maskForSkillInfoPanel;
  Vector2 maskOffset, maskScale{1, 1};
  Color colorThreshold = Color::gray, bloomColor;
  float bloomFactor = 0.5f;

  void ChangeMask(bool useNormalMask) { isNormal_ = useNormalMask; }
  void OnPostProcessingMove(Vector2 target, float seconds);  // of the mask; 0: at once
  void Fields(FieldList& f) override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
  Routine Move(Vector2 target, float seconds);
  bool isNormal_ = true;
  Handle<RoutineRun> move_;
};
