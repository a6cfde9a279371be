/*
 * Declares a box of fog and its sides. The box drives its four planes with colour, dissolve value
 * and pictures, and a plane reports the hero's touch back through fbc, so the two point at each
 * other.
 */
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "player/LedHero.h"

class FogBoxController;
class Renderer;
class Texture2D;

// One side of a box of fog.
class FogWallController final : public Component {
 public:
  Handle<SceneObject> baseWall, baseWall2, bottomWall, leftWall, rightWall, smoke01, smoke02;
  // Works only with forwardPoint set, which tells front from back.
  bool openHide = false;             // hidden from behind
  Handle<SceneObject> forwardPoint;  // before it
  Handle<FogBoxController> fbc;

  void SetColor(Color color);
  void SetAlpha(float alpha);
  void Dissolve(float whole);  // 1 to 0
  void FrameAnimation(Handle<Texture2D> picture);
  void ColseCollider();
  void DisableParticles();

  void Awake() override;
  void Update() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void Fields(FieldList& f) override;

 private:
  // This template and the others below are defined in the .cpp, so they can be used only there.
  template <class Set>
  void EachWall(Set set);
  template <class Set>
  void EachSmoke(Set set);
  // Current alpha, the one last written to the renderers, and the limit from SetColor.
  float alpha_ = 0.5f, shownAlpha_ = 0, maxAlpha_ = 1;
  bool isSeenFromBehind_ = false;
};

// A box of fog that closes a way off. The hero opens it.
class FogBoxController final : public Component {
 public:
  // The value is passed to FogColorOf as a number, so the order must match the one there.
  enum class FogColor : int32 { Red, Blue, Gray };
  enum class FogAlpha : int32 { Percent100, Percent95, Percent90 };
  bool useDefaultColor = true;
  FogColor fogDefaultColor{};
  Color color;
  FogAlpha alpha{};
  Handle<FogWallController> frontPlane, backPlane, leftPlane, rightPlane;
  // Left empty, the walls keep their own picture.
  std::vector<Handle<Texture2D>> frames;  // of the walls' picture
  float frameInterval = 0.05f;            // s

  void StartDisslove(Handle<SceneObject> hero);

  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override { joystick_ = false; }
  void Fields(FieldList& f) override;

 private:
  template <class Do>
  void EachPlane(Do act);
  Routine Open();
  Routine SwitchOff();
  void PlayFrameAnim();
  Handle<SceneObject> hero_;
  Held<LeadHero> joystick_;
  bool isOpened_ = false, dissolves_ = false;
  // What is left of the fog, from 1 to 0, and the seconds until the next picture.
  float whole_ = 1, untilFrame_ = 0.05f;
  size_t frame_ = 0;
};
