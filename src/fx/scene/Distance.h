#pragma once
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Material;

// Things that depend on where the camera or the hero is.

class FaceToCamera final : public Component {
 public:
  void OnEnable() override { LateUpdate(); }  // or its first frame would show it from behind
  void LateUpdate() override;
};

// Gets its size by its distance when it is switched on.
class ScaleEffectByDistance final : public Component {
 public:
  float minDist = 0, maxDist = 1;
  Vector3 minScale{1, 1, 1}, maxScale{1, 1, 1};
  void OnEnable() override;
  void Fields(FieldList& f) override {
    f("minDist", minDist)("maxDist", maxDist)("minScale", minScale)("maxScale", maxScale);
  }
};

// Simpler models of somebody in a crowd, the farther away the hero is.
class LODForPeople final : public Component {
 public:
  std::vector<float> lodDist{5, 15, 25, 35};   // up to where each is shown
  std::vector<Handle<SceneObject>> lodModels;  // nearest first
  bool canFade = false;                        // the last one
  float dist = 0;                              // now

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override {
    f("lodDist", lodDist, Optional)("lodModels", lodModels)("canFade", canFade, Optional);
  }

 private:
  void Fade(float alpha);
};

// On the camera: what stands between it and the hero is seen through.
class ObstacleTransparentCtrl final : public Component {
 public:
  void LateUpdate() override;

 private:
  void Check();
  Handle<Material> ThinOf(Handle<Material> material);
  Vector3 checkedFrom_;
  std::unordered_map<Handle<SceneObject>, Handle<Material>> thin_;  // with what they wear by themselves
  std::unordered_map<Handle<Material>, Handle<Material>> copies_;
  Handle<Material> pattern_;
  bool isAsked_ = false;
};
