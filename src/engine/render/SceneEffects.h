#pragma once
#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

class Shader;

// Things that only add to the picture of a scene. They keep what they are told.

class VolumetricFog final : public Component {
 public:
  Color color;
  float alpha = 1;
  static inline Handle<RenderTexture> colorTarget;  // where it is drawn instead of the screen
  void Fields(FieldList& f) override { f("color", color, Optional)("alpha", alpha, Optional); }
};

class HeightFog final : public Component {  // of a camera
 public:
  float height = 1, heightDensity = 2, startDistance = 0;
  void Fields(FieldList& f) override {
    f("height", height, Optional)("heightDensity", heightDensity, Optional)("startDistance", startDistance, Optional);
  }
};

// On a camera that draws everything with one shader, where the tag of the own shader is the same.
class ShaderReplacement final : public Component {
 public:
  Handle<Shader> shader;  // none: everything with its own
  std::string tag;
};

class ReflectionProbe final : public Component {};

class WaterReflection final : public Component {
 public:
  int32 textureSize = 256;  // pixels
  bool disablePixelLights = true;
  void Fields(FieldList& f) override {
    f("textureSize", textureSize, Optional)("disablePixelLights", disablePixelLights, Optional);
  }
};

// A shadow thrown onto the ground below a figure.
class ShadowProjector final : public Component {
 public:
  Handle<SceneObject> target;    // whose shape is drawn
  Handle<SceneObject> followed;  // below what it stays
  bool isDirty = false;          // to be drawn anew
  float nearClipPlane = 0.1f;
  void Fields(FieldList& f) override { f("target", target, Optional)("followed", followed, Optional); }
};

class Rope final : public Component {
 public:
  float firstSegmentLength = 1;
  void Fields(FieldList& f) override { f("firstSegmentLength", firstSegmentLength, Optional); }
};
