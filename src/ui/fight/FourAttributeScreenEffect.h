#pragma once
#include "engine/scene/Component.h"

class Renderer;
class SceneObject;

// Brings the halves of a full-screen picture in line with a display of any size.
void FitToDisplay(const std::vector<Handle<SceneObject>>& left, const std::vector<Handle<SceneObject>>& right);

// What the element of a level does to the eyes. It gets stronger with the hero's load of that element.
class FourAttributeScreenEffect final : public Component {
 public:
  std::vector<Handle<SceneObject>> effs;  // ice, fire, poison, electric
  std::vector<Handle<SceneObject>> Left, Right;

  void OpenEffect(int32 effId);
  void CloseEffect() { OpenEffect(-1); }

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  float Load() const;  // 0 to 1

  std::vector<std::vector<Handle<Renderer>>> renderers_;  // by child
  int32 curEff_ = -1;
};

// Fits the picture of a hit to the display.
class HitScreenEffect final : public Component {
 public:
  Handle<SceneObject> Left, Right;  // unset: the children called so
  void Awake() override;
  void OnEnable() override;
  void Fields(FieldList& f) override;
};
