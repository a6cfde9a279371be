#pragma once
#include <string>

#include "engine/scene/Component.h"

class Label;

// General tips that follow each other, drawn by their weights.
class LoadingTutorialPlayer {
 public:
  const std::string& CurPlayTips() const { return mCurPlayTips_; }  // empty until the first change
  void Update(float nowTime);                                       // a running clock, s
  bool IsNeedChangeTips(float nowTime) const { return nowTime - mStartTime_ >= mDuration_; }
  void ChangeTips();

 private:
  float mDuration_ = 5;  // s
  float mStartTime_ = 0;
  std::string mCurPlayTips_;
};

// "Loading" with moving dots, over everything.
class FullScreenLoading final : public Component {
 public:
  Handle<Label> lbLoadingText;
  void Show();
  void Hide();
  void Fields(FieldList& f) override { f("lbLoadingText", lbLoadingText); }

 private:
  void UpdateLoadingText();
  int32 textIndex_ = 0;
};

// Pictures are drawn 640 lines high, whatever the screen has. A black camera hides the change.
class ResolutionSetter final : public Component {
 public:
  static constexpr int32 FIXED_HEIGHT = 640;
  Handle<Component> blackCamera;
  void Awake() override;
  void OnApplicationPause(bool toBackground) override;
  void Fields(FieldList& f) override { f("blackCamera", blackCamera); }
};
