#pragma once
#include "engine/scene/Component.h"

class Shader;
class Texture2D;

// Shows testers what a picture costs: where it is painted over again and again, or how fine its textures are.
class KyvDrawCallTools final : public Component {
 public:
  enum class SceneViewRenderType { Normal, Mipmap, Overdraw };
  Handle<Shader> mipmapShader, overdrawShader;
  bool showButton = true;

  void Awake() override;
  void Update() override;
  void OnDisable() override { Apply(SceneViewRenderType::Normal); }
  void Fields(FieldList& f) override;

 private:
  void Apply(SceneViewRenderType type);
  Handle<Texture2D> mipColors_;
};
