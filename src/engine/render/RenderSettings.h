#pragma once
#include <array>
#include <vector>

#include "engine/render/Light.h"
#include "engine/render/Material.h"

// How the scenes look as a whole: fog, ambient light, sky.
struct RenderSettings {
  static RenderSettings& Current();

  using Probe = std::array<float, 27>;  // light from all sides, in harmonics

  bool fog = false;
  Color fogColor{0.5f, 0.5f, 0.5f, 1};
  float fogDensity = 0.01f;
  float fogStartDistance = 0, fogEndDistance = 300;

  int32 ambientMode = 0;  // 0 sky, 1 three colours, 3 one colour, 4 custom
  Color ambientLight, ambientSkyColor, ambientEquatorColor, ambientGroundColor;
  float ambientIntensity = 1;
  Probe ambientProbe{};

  Handle<Material> skybox;
  Handle<Light> sun;
  Color subtractiveShadowColor;
  float shadowDistance = 1000;  // m; nothing beyond it casts one
  float haloStrength = 0.5f;

  std::vector<Handle<Texture>> lightmaps;
  std::vector<Probe> lightProbes;
};
