#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/timeline/TimelineClip.h"

class Collider;

Color FogColorOf(size_t number);  // red, blue, gray

// A fog of several thin layers. It dissolves when the hero touches it.
class GenerateVolumetrixFog final : public Component {
 public:
  enum class VolumetrixFogColor : int32 { Red, Blue, Gray };
  bool useDefaultColor = true;
  VolumetrixFogColor fogDefaultColor{};
  Color color;
  float topTransOffset = 0, bottomTransOffset = 0.21f, noiseDensity = 0.6f;
  bool generate = false;      // the layers; otherwise they are there
  Handle<SceneObject> fogPF;  // one of them
  float layerDist = 0.003f, alphaEnhance = 0.04f;
  int32 layer = 5, startLayer = 0;
  float startLayerDist = 0;
  float dissloveTime = 0.03f;  // s from layer to layer
  bool expand = false;         // the last one is a shell around the others
  Handle<Collider> innerColl;

  void DissloveFog();
  void Awake() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void Fields(FieldList& f) override;

 private:
  void SetLayer(SceneObject& one, int32 number, float height, bool isLast);
  Routine Vanish();
  bool isGoing_ = false;
};

// Changes the scene's fog on the way to its place.
class SceneFogChange final : public Component {
 public:
  enum class SceneFogDirection : int32 { X, Y, Z };
  SceneFogDirection sceneFogDirection{};
  float changeDist = 1;  // length of the way
  float beginFogStart = 0, beginFogEnd = 0, nextFogStart = 0, nextFogEnd = 0;
  Color beginFogColor, qingyeNextFogColor, chiyanNextFogColor, lanhaiNextFogColor;  // the latter by difficulty
  bool assignBeginFog = false;  // otherwise it begins with the fog that there is
  bool changeFogColor = false, reverse = false;

  void DoChange(float rate);
  void Update() override;
  void Fields(FieldList& f) override;
};

// Leads the scene's fog from one density to another.
class FogDensityClip final : public TimelineClip {
 public:
  float FogDensityStart = 0, FogDensityEnd = 0;
  void OnClipFrame(float time) override;
  void Fields(FieldList& f) override {
    TimelineClip::Fields(f);
    f("FogDensityStart", FogDensityStart)("FogDensityEnd", FogDensityEnd);
  }
};

// Shows two fogs as the graphic quality allows.
class FogActiveByQuality final : public Component {
 public:
  Handle<SceneObject> fog1, fog2;
  void Awake() override { InvokeRepeating(On<&FogActiveByQuality::Check>(this), 0, 2); }
  void Fields(FieldList& f) override { f("fog1", fog1, Optional)("fog2", fog2, Optional); }

 private:
  void Check();
  int32 lastQuality_ = 0;
};
