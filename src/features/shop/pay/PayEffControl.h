#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class RenderTexture;
class TextureWidget;
class UITextureMaterialChange;
class Vistaform_Distortion_ShockWave1;

// When its panel is shown again, the picture of before is blown away by a shock wave.
class PayEffControl final : public Component {
 public:
  float time = 0.5f;                      // s
  AnimationCurve BaozhaCurve, WaveCurve;  // over its progress: the rate of its material, the time of the wave
  Handle<UITextureMaterialChange> Baozha;
  Handle<TextureWidget> uiBaozha;                         // on the same object
  std::vector<Handle<SceneObject>> activate, deactivate;  // once it has begun

  float scale() const { return _scale; }  // its progress
  void SetScale(float progress);

  void Awake() override;
  void OnEnable() override { StartRoutine(init()); }
  void OnDisable() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  Routine init();
  void Toggle(bool on);
  void CaptureScreen();

  Handle<Vistaform_Distortion_ShockWave1> Wave;
  Handle<RenderTexture> renderTex;
  float _scale = 1;
  bool start = false, first = true;
};
