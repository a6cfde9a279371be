#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class EnduranceSystem;
class ParticleSystem;
class Slider;
class Sprite;
class UnitBaseInfo;
enum class PREVIEW_BREAK;

// The endurance bar of a fighter. Whatever costs endurance, or wins it back, goes through it.
class EnduranceView final : public Component {
 public:
  // Its parts, which exist once for the full and once for the small bar.
  struct Bars {
    Handle<Slider> OuterSlider;  // the endurance
    Handle<Sprite> OuterBar;
    Handle<Sprite> InnerBg;      // what can be won back
    Handle<Slider> InnerSlider;  // and how much of that is there by now
    Handle<Sprite> InnerBar;
  };
  Bars full, sample;
  Handle<Sprite> OuterBg;
  Handle<SceneObject> OuterLight;   // at the end of the endurance
  Handle<Sprite> Change;            // follows behind it
  Handle<SceneObject> ChangeValue;  // a click on it switches between the two

  Handle<UnitBaseInfo> UnitInfo;
  Handle<EnduranceSystem> EnduranceLogic;  // of that fighter

  void Init(Handle<UnitBaseInfo> unit, bool isMonster, Handle<SceneObject> entity, Action<std::string> onStaggerExit);

  // An action's cost is noted when it begins, false when there is no endurance, and taken when it gets there.
  bool TriggerUseEnduranceProactive(float cost);
  void UseEnduranceProactive(PREVIEW_BREAK breakType, bool triggerPreviewRed);
  float LastCostEndurance() const { return lastCostEndurance_; }
  void EnduranceCostReactive(float cost);  // of being hit

  // Part of the last costs can be won back while a window is open.
  void TriggerHit();  // a hit has landed
  void TriggerPreviewWhite(int32 resetFrame);
  bool TriggerVariant();  // wins it back; false when there is nothing
  bool WinBack();         // with what the last action has cost

  void EnterNatureRecover();
  void BreakNatureRecover();
  void SwitchStaggerStatus(float seconds, std::string animName);
  void TriggerStatusSwitch(Action<int32, int32, std::string> switched, int32 next);  // from, to, animation
  int32 TriggerAtkSwitchStatus();
  void SwitchStatus();
  void UpdateEndurance() { Redraw(false); }
  void ChangeState() { isSample_ = !isSample_ && sample.OuterSlider; }  // between the full and the small bar

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  const Bars& Shown() const { return isSample_ ? sample : full; }
  void LoadPreviewEffect(Handle<SceneObject> entity);
  void RedrawAfterCost(PREVIEW_BREAK breakType, bool triggerPreviewRed);
  void Redraw(bool showPreview);
  void DrawEndurance(float share);
  void DrawPreview();
  void DrawChange(float share);
  void ShowPreview(bool isShown);
  void ShowEffect(bool isShown);
  void Previewing(float deltaTime);

  bool isMonster_ = false, isSample_ = false;
  Action<std::string> onStaggerExit_;
  Handle<SceneObject> previewEff_;  // around a hero while the window is open
  std::vector<Handle<ParticleSystem>> previewEffArr_;
  float costEndurance_ = 0, lastCostEndurance_ = 0;
  float invisible_ = 0;                                     // share of the preview that lies below no endurance
  float lastShare_ = 0, changeShare_ = 0, changeTime_ = 0;  // s that the change still shows
};

// By an event of the action to come. Whoever has no bar pays nothing.
inline bool PayEndurance(Handle<EnduranceView> bar, float points) {
  return !bar || bar->TriggerUseEnduranceProactive(points);
}
