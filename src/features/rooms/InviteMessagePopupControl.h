/*
 * Holds the widgets of the invitation buttons and their dialog and registers them by name, so that
 * InviteMessageUI reaches them through one handle.
 */
#pragma once
#include "engine/ui/Label.h"
#include "ui/UIControlBase.h"

class InviteMessagePopupControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnPrompt1, btnPrompt2, btnPrompt3, goDialog, btnSure, btnRefuse;
  Handle<Label> lbDialogText;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnPrompt1", btnPrompt1)("btnPrompt2", btnPrompt2)("btnPrompt3", btnPrompt3)("goDialog", goDialog);
    f("lbDialogText", lbDialogText)("btnSure", btnSure)("btnRefuse", btnRefuse);
  }
};
