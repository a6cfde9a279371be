/*
 * Holds the widgets of FightLevelTips and binds them to the names they have in the layout; the
 * screen itself decides what they show.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class FightLevelTipsCon final : public UIControlBase {
 public:
  Handle<SceneObject> buttonGameobject, normalBg;  // with a question, and without
  // Set to zero by ShowNormalTips, which has no question to make room for.
  Handle<SceneObject> rootPosition;
  Handle<Button> closeBtn, btnYes, btnNo;
  Handle<SceneObject> maskBg;
  Handle<Label> lbRoleName, lbRoleVal, lbLevelName, lbLevelVal, lbDesc;
  // Laid out again once the rune button is shown or hidden.
  Handle<Grid> grFuncJump;
  Handle<Button> btnSoulcore, btnSkilllink, btnEquip, btnRune;
  Handle<SceneObject> goEffRoot;
  Handle<Sprite> spEffOrder;  // over which the effects are drawn

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("buttonGameobject", buttonGameobject)("normalBg", normalBg)("rootPosition", rootPosition)("closeBtn", closeBtn);
    f("btnYes", btnYes)("btnNo", btnNo)("maskBg", maskBg)("lbRoleName", lbRoleName)("lbRoleVal", lbRoleVal);
    f("lbLevelName", lbLevelName)("lbLevelVal", lbLevelVal)("lbDesc", lbDesc)("grFuncJump", grFuncJump);
    f("btnSoulcore", btnSoulcore)("btnSkilllink", btnSkilllink)("btnEquip", btnEquip)("btnRune", btnRune);
    // A layout may lack both; the screen checks them before setting up the effect.
    f("goEffRoot", goEffRoot, Optional)("spEffOrder", spEffOrder, Optional);
  }
};
