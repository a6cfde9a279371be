#pragma once
#include <vector>

#include "engine/scene/Component.h"

class SceneObject;
class UIControlBase;
class Widget;

// Scales things by the shape of the display, and shows others only after a while.
class FitScreen final : public Component {
 public:
  struct delayAppearObj {
    Handle<SceneObject> go;
    float delayTime = 0;  // s
    void Fields(FieldList& f) { f("go", go)("delayTime", delayTime); }
  };
  std::vector<Handle<SceneObject>> startFitObjs, updateFitObjs;  // once, every frame
  std::vector<delayAppearObj> delayAppearObjs;                   // whenever it is switched on
  float ratio = 1, size = 1;

  void OnEnable() override;
  void Start() override { fitScreen(startFitObjs); }
  void Update() override { fitScreen(updateFitObjs); }
  void Fields(FieldList& f) override;

 private:
  void fitScreen(const std::vector<Handle<SceneObject>>& fitObjs) const;
  Routine ShowLater(Handle<SceneObject> go, float delayTime);
};

// For a root of widgets beside the game's own: a display that isn't wide is fitted by its width.
class AdjustUIRoot final : public Component {
 public:
  void Awake() override;
};

// As large as the safe part of the display lets it be.
void FitSafeArea(Widget& widget);

class EffectTestUIFitScreen final : public Component {
 public:
  Handle<Widget> fitScreenWidget;
  void Start() override { FitSafeArea(*fitScreenWidget); }
  void Fields(FieldList& f) override { f("fitScreenWidget", fitScreenWidget); }
};

// What is drawn wider than any screen (1422 x 640) is a ground or a bar across it, and reaches the edges of every
// display. The scale is that of the screen.
void StretchGrounds(const SceneObject& screen, float scale);

// Ties the edges of a widget to those of something else, so that it has its place on every display.
struct Edge {
  float relative;  // 0 left or bottom, 1 right or top
  int32 absolute;  // units beside it
};
void Tie(const Handle<Widget>& widget, const Handle<SceneObject>& to, Edge left, Edge right, Edge bottom, Edge top);

// A background covers the whole display.
void CoverDisplay(UIControlBase& control, Handle<Widget> background);
