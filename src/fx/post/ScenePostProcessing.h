#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class ScenePostProcessingControl;
class Texture;

// Colours of a world, inside and outside of the circle in which a battle takes place. Shaders read them.
class ScenePostProcessing final : public Component {
 public:
  struct Look {
    float saturation = 0, brightness = 1, contrast = 0;
    Color filter = Color::gray;
    void Fields(FieldList& f);
  };
  Look outer, inner;
  bool OpenScenePostProcessing = false;
  float BattlefiledProcrss = 1, BattlefiledWidth = 0.4f, BattlefiledFadeWidth = 1, MeshWidth = 1, MeshOffset = 0.84f;
  Color ColorEdge{191 / 255.0f, 46 / 255.0f, 14 / 255.0f, 1 / 255.0f};
  float circleHeight = 0;  // up to which a circle reaches that is limited
  Handle<ScenePostProcessingControl> sppc;

  // Lets the circle grow or shrink from one radius to another.
  void SetCircle(Vector3 center, float startRange, float targetRange, bool useYaxis);
  float Range() const { return range_; }

  void Start() override { outer = inner; }
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  static constexpr float kUnlimited = 1000;
  void SetShaderParameters();
  void LoadScanTexture();
  Vector3 center_;
  float range_ = 1000, targetRange_ = 0, height_ = 0;
  bool isChanging_ = false;
  Handle<Texture> scan_;
};
