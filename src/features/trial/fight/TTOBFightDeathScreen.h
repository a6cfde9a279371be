/*
 * Declares the screen for a hero's death together with its widgets, which Fields ties to their
 * names and the screen reaches through control.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class TTOBFightDeathControl final : public UIControlBase {
 public:
  Handle<Label> lbTime, lbReliveTip;
  Handle<Grid> objAwardGridGet, objAwardGridCurLevel;
  Handle<Button> btnRelive, btnCancel;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbTime", lbTime)("lbReliveTip", lbReliveTip)("objAwardGridGet", objAwardGridGet);
    f("objAwardGridCurLevel", objAwardGridCurLevel)("btnRelive", btnRelive)("btnCancel", btnCancel);
  }
};

// The hero of a trial is dead: it ends by itself after a minute.
class TTOBFightDeathScreen final : public Screen<TTOBFightDeathControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void ShowAwards();
  Routine CountDown();
  void OnClickCancel();
  // CountDown lowers this itself, so it is the time left and not a setting.
  int32 iLeftTime = 60;  // s
};
