#pragma once
#include "engine/scene/Component.h"

class ElementResist;
class FillTween;
class Label;
class Sprite;

// The small bar of one element's load on a fighter. The load falls only while a bar shows it.
class ElementResistView final : public Component {
 public:
  Handle<Sprite> Icon, Bar;
  Handle<Sprite> BarBg;  // follows behind the bar
  Handle<FillTween> BarBgTween;
  Handle<SceneObject> Light;  // at the end of the bar while it falls
  Handle<Label> ERLbl;

  void Init(Handle<ElementResist> gauge);
  Handle<ElementResist> Gauge() const { return gauge_; }

  void LateUpdate() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void Redraw(float load, float maximum);
  void Report(bool isShown);  // to the list of bars in which it stands
  void HideLight();
  void ShowParts(bool on);

  Handle<ElementResist> gauge_;
  bool isShown_ = false;
};
