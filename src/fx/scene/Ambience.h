#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Small things that scenes carry.

// Lets sounds of the surroundings come again and again.
class AudioAmbAutoEnable final : public Component {
 public:
  struct AudioAmbItem {
    Handle<SceneObject> go;  // sounds when it is switched on
    float delay = 1;         // s
    float currentTime = 0;
    void Fields(FieldList& f) { f("go", go)("delay", delay); }
  };
  std::vector<AudioAmbItem> ambs;
  void SetWork(bool works) { works_ = works; }
  void Update() override {
    if (!works_) return;
    for (auto& sound : ambs) {
      sound.currentTime += Time::deltaTime;
      if (sound.currentTime < sound.delay || !sound.go) continue;
      sound.currentTime = 0;
      sound.go->SetActive(true);
      sound.go->SetActive(false);
    }
  }
  void Fields(FieldList& f) override { f("ambs", ambs); }

 private:
  bool works_ = true;
};

class AutoEnableAudiosource final : public Component {
 public:
  float delayTime = 1;  // s
  void Start() override { Invoke(On<&AutoEnableAudiosource::Enable>(this), delayTime); }
  void Enable() {
    if (object->ChildCount() == 0) return;
    for (auto& source : object->GetAllBelow<AudioSource>()) source->SetEnabled(true);
  }
  void Fields(FieldList& f) override { f("delayTime", delayTime, Optional); }
};

// Lets its object go a while after it has been switched on.
class DelayDestorythemself final : public Component {
 public:
  float delayTime = 1;  // s
  void OnEnable() override { Destroy(object, delayTime); }
  void Fields(FieldList& f) override { f("delayTime", delayTime, Optional); }
};

// Tells what it shows where the black hole is that draws it in.
class BlackHoleEffect final : public Component {
 public:
  Handle<SceneObject> blackHole;
  void Update() override {
    auto renderer = Get<MeshRenderer>();
    if (!renderer || !blackHole) return;
    const Vector3 place = blackHole->Position();
    renderer->PropertyBlock().SetVector("_BlackHolePos", {place.x, place.y, place.z, 0});
  }
  void Fields(FieldList& f) override { f("blackHole", blackHole); }
};

// Cuts off the lower part of pictures.
class ClipRenderTextureFromBottom final : public Component {
 public:
  float clipThreshold = 0;
  void OnEnable() override { ShaderGlobals::Values().SetFloat("_ClipBottomThreshold", clipThreshold); }
  void OnDisable() override { ShaderGlobals::Values().SetFloat("_ClipBottomThreshold", 0); }
  void Fields(FieldList& f) override { f("clipThreshold", clipThreshold); }
};

// Moves pieces from where they lie to where they belong, as an animation wants it.
class FragmentMove final : public Component {
 public:
  struct Fragment {
    Handle<SceneObject> piece, startPos, targetPos;
    float moveSpeed = 1, multiply = 1;  // of its way
    float rotateAngle = 0;              // degrees about the vertical
    Vector3 turnedAtFirst;
    void Fields(FieldList& f) {
      f("piece", piece)("startPos", startPos)("targetPos", targetPos)("moveSpeed", moveSpeed, Optional);
      f("multiply", multiply, Optional)("rotateAngle", rotateAngle, Optional);
    }
  };
  float t = 0;
  std::vector<Fragment> fragments;
  void Start() override {
    for (auto& f : fragments) f.turnedAtFirst = f.piece->EulerAngles();
  }
  void Update() override {
    for (auto& f : fragments) {
      f.piece->SetPosition(
          Vector3::Lerp(f.startPos->Position(), f.targetPos->Position(), f.moveSpeed * std::pow(t, f.multiply)));
      f.piece->SetEulerAngles(f.turnedAtFirst + Vector3{0, f.rotateAngle * Maths::Clamp01(t), 0});
    }
  }
  void Fields(FieldList& f) override { f("t", t, Optional)("fragments", fragments); }
};
