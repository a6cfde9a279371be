#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class PostProcessLayer;
class PostProcessProfile;
class PostProcessVolume;
class ReflectionProbe;
class VolumetricFog;
class WaterReflection;

// A scene's high and low look.
class SceneQualityControl final : public Component {
 public:
  Handle<VolumetricFog> fog1;  // in the distance
  Color fogColorH{59 / 256.0f, 64 / 256.0f, 65 / 256.0f, 1}, fogColorL{94 / 256.0f, 98 / 256.0f, 99 / 256.0f, 1};
  Handle<PostProcessVolume> ppv;
  Handle<PostProcessProfile> profileH, profileL;
  std::vector<Handle<SceneObject>> lightsLow, lightsHigh;

  Handle<SceneObject> waterObj, fog2, fog3;  // the latter in the middle and around
  std::vector<Handle<SceneObject>> backGroud;
  Handle<PostProcessLayer> PPS;
  Handle<WaterReflection> waterRef;

  void SetSceneQuality(bool isHigh);
  void setWater(bool show);
  void setCenterFog(bool show);
  void setRoundFog(bool show);
  void setSceneObjs(bool show);
  void setPPS(bool show);
  void setAA(bool show);
  void setWaterRef(bool show);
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
