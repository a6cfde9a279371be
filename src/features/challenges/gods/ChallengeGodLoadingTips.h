#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class ChallengeGodLoadingTipsControl final : public UIControlBase {
 public:
  Handle<Button> btnCancelMatching;
  Handle<Label> lblCancelMatchingTitle, lblCancelMatchingTime;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnCancelMatching", btnCancelMatching)("lblCancelMatchingTitle", lblCancelMatchingTitle);
    f("lblCancelMatchingTime", lblCancelMatchingTime);
  }
};

// Covers a screen while comrades are looked for, and counts the time.
class ChallengeGodLoadingTips : public Component {
 public:
  void Show(Action<> onCanceled);
  void Hide();
  void OnClickCancel();

 private:
  void Tick();
  Handle<ChallengeGodLoadingTipsControl> mControls;
  Action<> onCanceled_;
  int32 loadingSeconds = 0;
};

// The same for a challenge without a battle server: who changes his mind within a second has asked for nothing.
class ChallengeGodOfflineLoadingTips final : public ChallengeGodLoadingTips {
 public:
  void Show(Action<> onCanceled);
};
