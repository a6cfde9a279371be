#pragma once
#include "level/cameras/DragCamera.h"

// Keeps the hero and his enemy in view. How it looks at them depends on how far they are from each other.
class XoqComplexBossCamera final : public ReturningCamera {
 public:
  std::string enermyName;  // path in the scene
  Handle<SceneObject> enermy;
  float exchangeDistance = 0;                   // further back
  float minCameraYPos = 0.3f;                   // above the hero's feet
  bool isTest = false, isSelectedNear = false;  // to try one of the two framings at every distance

  void LoadXML(const std::string& path) override;
  void Update() override { Drive(); }

 protected:
  float OwnHeading() override;
  void FindParams() override;
  bool HasTargets() override;
  void MissTargets() override;
  void Move(float speed) override;
  void Show() override;
  void ChangeTarget(const Words& args) override;
  void FixCameraPos() override {}  // it goes on as it does

 private:
  struct XoqComplexBossCamData {
    Vector3 lookDeltaPos;  // degrees added to the way from the hero to the enemy
    Vector3 deltaCamPos;   // from the hero, in the camera's own axes
    float distance = 0;    // between the two at which it holds
  };
  XoqComplexBossCamData BossFraming() const;
  Vector3 LookAngles(const XoqComplexBossCamData& framing) const;
  XoqComplexBossCamData near_, far_;
};
