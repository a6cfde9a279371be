#pragma once
#include <string>
#include <vector>

#include "engine/render/RenderSettings.h"
#include "engine/scene/Component.h"
#include "lang/Statics.h"

// Light and sky of a scene, to be lent to another.
class RenderSettingEnvironmentData {
 public:
  static RenderSettingEnvironmentData& MainCityData() { return Global<RenderSettingEnvironmentData>(); }
  void LoadFromCurrentScene();
  void ApplyDataToScene() const;
  bool IsKnown() const { return isKnown_; }

 private:
  RenderSettings look_;
  bool isKnown_ = false;
};

// Leads the sky and some lights over to a second look.
class ChangeSkyBox final : public Component {
 public:
  std::vector<Handle<Light>> lights;
  std::vector<Color> colors;  // of these, then
  float minWidth = 0, addWidth = 0, widthSpeed = 1;
  float minThresh = 0, addThresh = 0, threshSpeed = 1;
  bool isSplitVersion = false;  // a second threshold instead of a width
  float minThresh2 = 0, addThresh2 = 0, threshSpeed2 = 1;
  float rate = 0, playSpeed = 1;  // up to 3, so much a second

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void DoChange();
  void SetKeywords(bool fade, bool coverage, bool mask);
  std::vector<Color> oriColors_;
  Handle<Material> sky_;
  float lastRate_ = 0;
};

// Fades one value of some materials, after a while.
class ChangeShaderSet final : public Component {
 public:
  std::vector<Handle<SceneObject>> changeGOs;
  std::string changeShader, changeParam;  // part of the shader's name, and the value's
  float startTime = 0, changeSpeed = 1;   // s; a second
  bool isAppear = false;                  // from 1 to 0

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<Material>> materials_;
  float left_ = 0;  // s
};
