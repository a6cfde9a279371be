#pragma once
#include <string>
#include <vector>

#include "engine/animation/Animator.h"

class Label;
class Slider;

namespace XoqGame::action {

// The actions that a model can show, for the panels below.
class XoqActionState final : public Component {
 public:
  std::vector<std::string> stateNames;
  void Fields(FieldList& f) override { f("stateNames", stateNames, Optional); }
};

// What both previews have: a model, its time and the time scale.
class ActionPreview : public Component {
 public:
  std::string heroName = "hero";
  float ActionTimeSliderValue() const;
  bool IsDebug() const { return isDebug; }  // the pose is held
  void DebugAnimation() { isDebug = true; }
  void SetTimeScale(float value);
  void TimeScaleChange();

  void Start() override;
  void Fields(FieldList& f) override { f("heroName", heroName, Optional); }

 protected:
  struct Marker {
    Handle<Slider> slider;
    Handle<Label> text;
    void Show(bool isDisplay, float percent, const std::string& des) const;
  };
  void ShowTime(float length) const;
  template <class T>
  Handle<T> Part(const char* path) const;

  Handle<SceneObject> hero, playBtn, debugBtn;
  Handle<Animator> _animator;
  Handle<Slider> actionTimeSlider, timeScaleSlider;
  Handle<Label> timeScaleText, actionCurrentTime, actionTotalTime;
  Marker marker1, marker2;
  std::string currentActionState;
  bool isDebug = false;
};

// Shows any action of a model, frame by frame or as it plays.
class XoqActionUI final : public ActionPreview {
 public:
  static inline Handle<XoqActionUI> Instance;
  Handle<SceneObject> UIButton;  // row of the list, to copy from
  float maxDis = 50, minDis = 1;

  XoqActionUI() { isDebug = true; }
  void PlayAction(const std::string& actionName, float normalTime);
  float GetNormalLizedTime() const { return _animator->Current().normalizedTime; }
  void DisplayPoint1(bool isDisplay, float percent, const std::string& des) const;
  void DisplayPoint2(bool isDisplay, float percent, const std::string& des) const;
  void SetActionTimeScale(float value) { _animator->speed = value; }
  void timeValueChange() {}  // for sliders: the pose follows them anyway
  void actionStateSliderChange() {}
  void playAnimation();
  void RestPos();
  void CameraRotate(float _speed);
  void CameraMove(float _speed);

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void FillList();
};

// Follows what a model plays, for those who work on its effects.
class XoqActionEffectUI final : public ActionPreview {
 public:
  static inline Handle<XoqActionEffectUI> Instance;
  Handle<Label> curAction;
  const std::string& CurrentActionState() const { return currentActionState; }

  void PlayAction(const std::string& actionName, float normalTime);
  float GetNormalLizedTime() const { return curASI.normalizedTime; }
  void DisplayPoint1(bool isDisplay, float percent, const std::string& des) const;
  void DisplayPoint2(bool isDisplay, float percent, const std::string& des) const;
  bool CheckIsCurASI(const std::string& _actionName) const;
  void NotDeBug() { isDebug = false; }
  void ChangeTimeScale();  // without a word about it

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  AnimatorStateInfo curASI;
};

}  // namespace XoqGame::action
