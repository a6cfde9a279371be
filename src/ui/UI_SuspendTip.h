#pragma once
#include "engine/scene/Maths.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class Label;

class UI_SuspendTipControl final : public UIControlBase {
 public:
  Handle<Label> lbValue;
  void Fields(FieldList& f) override;
};

// Short texts in two places above everything else, each for two seconds; those that find no place wait. They are no
// screens that the player is on: whatever is open goes on.
class UI_SuspendTip final : public Screen<UI_SuspendTipControl> {
 public:
  static void PushText(const std::string& text);  // unless it can be read just now
  void SetText(int32 index, const std::string& text);

  void OnLoadSuccess() override;
  void OnPostLoadSuccess() override {}
  void EnableJoystick(bool) override {}
  void Update() override;

 private:
  struct Pool;
  static void CheckDeque();
  void OnFaded();

  std::string mText;
  int32 mIndex = 0;
  Vector3 mVLbPos;  // of the first place
  bool bIsInShow = false, hasLoaded_ = false;
};
