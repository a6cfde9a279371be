#pragma once
#include <array>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Material;
class ScenePostProcessing;

enum class ThreeWorldName : int32 { QingYe, ChiYan, LanHai, None };

// Fog and sky of one of the three worlds.
struct ThreeWorldScriptableObject {
  float Height = 1, HeightDensity = 2, StartDistance = 0;  // fog of the main camera
  bool openFog = false;                                    // of the scene
  Color FogColor;
  float start = 0, end = 300;
  Color volumFogColor;
  float alpha = 1;
  bool useSpecialSkyBox = false;
  Handle<Material> skyboxes;
  float lightBrigtness = 1;  // of the light probes, after this colour is added to them
  Color probeColor;
  void Fields(FieldList& f);
};

// A battle scene's three worlds, one of which is seen: that of the difficulty.
class ScenePostProcessingControl final : public Component {
 public:
  float YaxisHeight = 5;  // of battle circles
  std::vector<ThreeWorldScriptableObject> threeWorldParas;
  std::vector<Handle<SceneObject>> threeWorld;
  Event<bool> openWaterWallRender;  // a battle circle has its size
  Handle<ScenePostProcessing> currentSPP;

  void SetWorld(int32 levelDiff);     // from 1
  void InitLightProbe(size_t world);  // gives the light probes a world's tint, before the first change of worlds
  void CircleChangeOverHandle() { openWaterWallRender(true); }

  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void InitGlobalFog(const ThreeWorldScriptableObject& look);
  std::vector<std::array<float, 27>> probes_;  // as the scene was made
};
