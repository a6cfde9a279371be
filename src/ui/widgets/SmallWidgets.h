#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Label;
class ScrollBar;
class ScrollView;
class Sprite;
class Toggle;

// Colours sprites and labels as the toggle on its object stands.
class UIToggledColor final : public Component {
 public:
  std::vector<Handle<Sprite>> activateSp;
  std::vector<Handle<Label>> activateLab;
  Color Color32_activate, Color32_deactivate;
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void OnToggle();
};

// Cuts the particles on its object to a rectangle between two corners.
class ParticleClip4UIScrollView final : public Component {
 public:
  Handle<SceneObject> leftDown, rightTop;
  void Awake() override;
  void Fields(FieldList& f) override { f("leftDown", leftDown)("rightTop", rightTop); }
};

// Sets a scroll bar back when a drag ends on content that has room.
class MyScrollView final : public Component {
 public:
  Handle<ScrollBar> scrollBar;
  bool GetState() const;  // there is more content than room
  void Start() override;
  void Fields(FieldList& f) override { f("scrollBar", scrollBar); }

 private:
  void OnDragFinished();
  Handle<ScrollView> uIScrollView;
};

// Shows its words while a list on the display has no rows, once the server has had time to answer.
class EmptyNote final : public Component {
 public:
  Handle<SceneObject> list, words;
  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override { f("list", list)("words", words); }

 private:
  float emptyTime_ = 0;  // s
};

// Text in the scene that turns to the camera, and stays upright.
class Text3DController final : public Component {
 public:
  void Start() override;
  void Update() override;

 private:
  Handle<SceneObject> _mainCamera;
};
