#pragma once
#include <string>
#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "story/MoviePlayControl.h"

class AudioEvent;
class EntityPlayerMain;
class XoqComplexDistance;
class XoqComplexEluX;
class XoqComplexLookDelta;

// Small things that testers put into scenes.

// Two variants of a floor, one of which is seen.
class FloorQualityControl final : public Component {
 public:
  Handle<SceneObject> a, b;  // good, cheap
  void Update() override;
  void Fields(FieldList& f) override { f("a", a)("b", b); }
};

// Drives the number "_t" of materials, for all who use them.
class MaterialCtrlDebug final : public Component {
 public:
  float t = 0;
  std::vector<Handle<Renderer>> renders;
  void updateT(float value);
  void Update() override { updateT(t); }
  void Fields(FieldList& f) override;
};

// The key Y plays the ghost gods' skills one after the other.
class HotKeySkill final : public Component {
 public:
  int32 skillCount = 5, startSkillId = 1;
  void PressKey_Y();
  void RecoverState() { startSkillId = 0; }
  void Update() override { PressKey_Y(); }
  void Fields(FieldList& f) override { f("skillCount", skillCount, Optional)("startSkillId", startSkillId, Optional); }
};

// Tells in each frame whether the main camera sees it.
class TestScript final : public Component {
 public:
  void Update() override;
};

// Shows what one curve of a camera says for the place where this object stands.
class TestComplex final : public Component {
 public:
  Handle<XoqComplexDistance> complexDistance;
  Handle<XoqComplexLookDelta> complexLookDelta;
  Handle<XoqComplexEluX> complexEluX, complexEluY, complexEluZ;
  float currentComplexDistance = 0, currentXValue = 0, currentYValue = 0, currentZValue = 0;
  Vector3 currentComplexDeltaPos, currentComplexDistancePosition;
  void Update() override;
  void Fields(FieldList& f) override;
};

// Shows the points of a path while it is being drawn: blue where it begins, red what bends it.
class PivotHelper final : public Component {
 public:
  using Pivots = std::vector<Handle<SceneObject>>;
  Pivots startPivotLst, bezierPivotLst;
  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override {
    f("startPivotLst", startPivotLst, Optional)("bezierPivotLst", bezierPivotLst, Optional);
  }

 private:
  void Mark(const Pivots& pivots, Color color);
  Pivots marks_;
  size_t marked_ = 0;  // in this frame
};

// Plays movies by name.
class TestMovieSubtitle final : public Component {
 public:
  Handle<MoviePlayControl> mControl;
  std::string movieName, movieSpeed = "1";
  Routine InitData();
  void Awake() override { StartRoutine(InitData()); }
  void Update() override;
  void Fields(FieldList& f) override;
};

// Puts copies of a template into the scene: where the mouse points, with its right button.
class PrefabSpawner final : public Component {
 public:
  std::vector<Handle<SceneObject>> prefabs;
  Handle<Camera> sceneCamera;
  std::string nameOfThePrefab;
  int32 index = 0;
  void SpawnPrefab() const;
  void ChangePrefabIntex(bool forward);
  void Update() override;
  void Fields(FieldList& f) override { f("prefabs", prefabs)("sceneCamera", sceneCamera)("index", index, Optional); }
};

// Puts a hero beside a monster as their common animations need it, to find the right place.
class QTETest final : public Component {
 public:
  Handle<SceneObject> MonsterGO, HeroGO;
  Vector3 Dummy002;           // where, seen from the monster
  bool IsSameforward = true;  // or towards it
  void Awake() override;
  void Fields(FieldList& f) override;
};

class AudioEventTest final : public Component {
 public:
  Handle<AudioEvent> AmbientMem;  // made, but never started
  void Start() override;
  void Update() override;
  void OnDestroy() override;
};

// Lets a hero walk up to the main one and strike at it.
class PlayerAITest final : public Component {
 public:
  Handle<EntityPlayerMain> player;
  void Update() override;

 private:
  void Approach();
  void Strike();
  void OnArrived();
  int32 indx = 0;
  float curTime = 0, interval = 5;  // s
};
