/*
 * Lists the widgets of the NPC talk page by name, so that they can be bound to the page and
 * NPCFuncScreen can fill, show and hide them.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class NPCFuncControl final : public UIControlBase {
 public:
  Handle<Button> btnClose, btnTalkNext;
  Handle<Label> lbNPCName, lbNPCJob, lbTalkContent, lbBtnBack;
  Handle<SceneObject> goTalkNext, NPCTalkScreenGO;
  Handle<Sprite> spLeftLine, spRightLine;  // beside the text

  void Fields(FieldList& f) override {
    // The base lists fields of its own, which would be lost without this call.
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnTalkNext", btnTalkNext)("lbNPCName", lbNPCName)("lbNPCJob", lbNPCJob);
    f("lbTalkContent", lbTalkContent)("lbBtnBack", lbBtnBack)("goTalkNext", goTalkNext);
    f("NPCTalkScreenGO", NPCTalkScreenGO)("spLeftLine", spLeftLine)("spRightLine", spRightLine);
  }
};
