#pragma once
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class ParticleSystem;
class ScenePostProcessing;
class ScenePostProcessingControl;
class ShrinkLightCircle;
class WaterWall;

// Draws a circle around a fight: it closes in from far away, and a ring of light rises where it stops.
class ShrinkCircle final : public Component {
 public:
  Handle<WaterWall> waterWall;
  void CircleOn();
  void CircleOff();
  void OnDisable() override;

 private:
  bool FindScene();
  void PlaceLightRing();
  float FloorHeight() const;
  Handle<ScenePostProcessing> spp_;
  Handle<ScenePostProcessingControl> sppc_;
  Handle<ShrinkLightCircle> ring_;
  bool isOpen_ = false;
};

// Clips of its own animator can make it ShrinkOn, ShrinkOff, EnlargeOn and EnlargeOff.
class ShrinkLightCircle final : public Component, public AnimationReceiver {
 public:
  void SetCircle(Vector3 place, Vector3 fullScale, Handle<SceneObject> parent, Handle<ScenePostProcessingControl> sppc);
  void FadeIn();  // once the circle has closed in
  void FadeOut();
  void OnAnimationEvent(const std::string& operation) override;

  void Awake() override;
  void Update() override;

 private:
  void SetScale(Vector3 scale);
  void Fade(Vector3 target);
  void TakeOut();
  Handle<SceneObject> Root() const;
  std::vector<Handle<ParticleSystem>> lights_;
  Handle<ScenePostProcessingControl> sppc_;
  Vector3 fullScale_, target_;
  float time_ = 1;          // of the fade, s
  bool isResized_ = false;  // its lights follow a clip
};
