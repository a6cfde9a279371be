#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class PostProcessProfile;
class PostProcessVolume;
class ReflectionProbe;
class VolumetricFog;

// A scene's high and low look.
class SceneQualityControl final : public Component {
 public:
  Handle<VolumetricFog> fog1;  // in the distance
  Color fogColorH{59 / 256.0f, 64 / 256.0f, 65 / 256.0f, 1}, fogColorL{94 / 256.0f, 98 / 256.0f, 99 / 256.0f, 1};
  Handle<PostProcessVolume> ppv;
  Handle<PostProcessProfile> profileH, profileL;
  std::vector<Handle<SceneObject>> lightsLow, lightsHigh;

  void SetSceneQuality(bool isHigh);
  void Start() override;
  void Fields(FieldList& f) override;
};

// On the main camera: brings fog, water and reflections in line with the player's settings.
class SceneRendererQualityManager final : public Component {
 public:
  void ApplyVolumetricFog();
  void ApplyWaterQualitySetting();
  void ApplyReflectQualitySetting();

  void Start() override;

 private:
  Routine WaitWaterSurface();  // some things come after the camera
  Routine WaitReflectProbe();
  Handle<SceneObject> waterSurface_, reflectProbe_;
};
