#pragma once
#include <string>
#include <vector>

#include "engine/render/Renderer.h"

// An effect that belongs to a node of a model.
struct EffectPos {
  std::string EffectName;
  std::string parentTransformName;
  void Fields(FieldList& f) { f("EffectName", EffectName)("parentTransformName", parentTransformName, Optional); }
};

// A part of a model that wears other materials at times.
struct ReplacePos {
  Handle<Renderer> partRender;
  std::vector<Handle<Material>> partMaterial;
  std::vector<Handle<Material>> originMaterial;  // its own, once they have been replaced
  void Fields(FieldList& f) { f("partRender", partRender, Optional)("partMaterial", partMaterial, Optional); }
};

// A part that is tinted: colours, each with a strength in steps of light.
struct ReplacePosForMonster {
  Handle<Renderer> partRender;
  std::vector<Handle<Material>> partMaterial;
  Color sideLightColor = Color::black, baseAddColor = Color::black, noiseColor = Color::black;
  float sideLightIntensity = 1, baseAddIntensity = 1, noiseIntensity = 1;
  void Fields(FieldList& f) {
    f("partRender", partRender, Optional)("partMaterial", partMaterial, Optional);
    f("sideLightColor", sideLightColor, Optional)("sideLightIntensity", sideLightIntensity, Optional);
    f("baseAddColor", baseAddColor, Optional)("baseAddIntensity", baseAddIntensity, Optional);
    f("noiseColor", noiseColor, Optional)("noiseIntensity", noiseIntensity, Optional);
  }
};

// A weapon that burns or freezes with its owner's element.
struct WeaponEffPos {
  Handle<Renderer> weaponEffMesh;
  Handle<SceneObject> weaponParent;
  void Fields(FieldList& f) { f("weaponEffMesh", weaponEffMesh)("weaponParent", weaponParent, Optional); }
};
