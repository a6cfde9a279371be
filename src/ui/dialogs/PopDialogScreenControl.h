#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A tip and what lies behind it.
class PopDialogTipInfoControl final : public UIControlBase {
 public:
  Handle<Label> lb_TipInfo;
  Handle<Sprite> sp_TipBg;
  void Fields(FieldList& f) override { f("lb_TipInfo", lb_TipInfo)("sp_TipBg", sp_TipBg); }
};

// A card that tells of a new function.
class PopFuncUnlockTip final : public Component {
 public:
  Handle<SceneObject> btnClose, goEffPos;
  Handle<Sprite> spFuncIcon;
  Handle<Label> lbFuncTitle, lbFuncDes, lbFuncTip;
  Action<> closeCallback;

  void Init(Ptr<Data::FunctionOpen> row, Action<> callback);
  void OnClickBtnClose();
  void Fields(FieldList& f) override {
    f("btnClose", btnClose)("goEffPos", goEffPos)("spFuncIcon", spFuncIcon)("lbFuncTitle", lbFuncTitle);
    f("lbFuncDes", lbFuncDes)("lbFuncTip", lbFuncTip);
  }
};

class PopDialogScreenControl final : public UIControlBase {
 public:
  // The dialog
  Handle<SceneObject> goPopFunc, goTwoButtons, goSingleButtons;
  Handle<Label> lbTitle, lbText, lbTipsTitle, lbBtnSure, lbBtnCancel, lbBtnNeither, lbBtnOnlySure;
  Handle<Button> btnYes, btnNo, btnNeither, btnSignleYes;
  Handle<ScrollView> scroll;  // of its text
  // Tips: one is copied to where it belongs, the other stands in the middle
  Handle<PopDialogTipInfoControl> tipInfoControl, tipInfoExControl;
  // A text that runs through a strip
  Handle<SceneObject> goFlowText;
  Handle<Label> lbFlowText;
  Handle<PositionTween> posTween;
  Handle<ScrollView> scPanel;
  // Cards
  Handle<PopFuncUnlockTip> funcUnlockTipTemplate;
  Handle<SceneObject> goFuncTip;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goPopFunc", goPopFunc)("lbTitle", lbTitle)("lbText", lbText)("scroll", scroll)("lbTipsTitle", lbTipsTitle);
    f("goTwoButtons", goTwoButtons)("btnYes", btnYes)("btnNo", btnNo)("lbBtnSure", lbBtnSure);
    f("lbBtnCancel", lbBtnCancel)("btnNeither", btnNeither)("lbBtnNeither", lbBtnNeither);
    f("goSingleButtons", goSingleButtons)("btnSignleYes", btnSignleYes);
    f("lbBtnOnlySure", lbBtnOnlySure)("tipInfoControl", tipInfoControl)("tipInfoExControl", tipInfoExControl);
    f("goFlowText", goFlowText)("lbFlowText", lbFlowText)("posTween", posTween)("scPanel", scPanel);
    f("funcUnlockTipTemplate", funcUnlockTipTemplate)("goFuncTip", goFuncTip);
  }
};
