/*
 * Names the buttons, labels and price icon of the stamina purchase screen, so that its code can
 * fill them and bind clicks. It keeps no purchase state.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class PowerBuyScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnBuy, btnClose, btnCloseMask, btnGuideBuy, BtnMin, BtnMax, BtnSub, BtnAdd;
  Handle<Label> lbRecoveryTime, lbRemainTitle, lbRemainTimes, lbPayItemName, lbPayItemCount, lbBuyItemName,
      lbBuyItemCount, lbBuyTips, lbBtnSure, lbGuideBuy, lbNum;
  Handle<Sprite> spPayItemIcon;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    /* The guide button and its label lbGuideBuy are the only two that the layout may leave out. */
    f("btnBuy", btnBuy)("btnClose", btnClose)("btnCloseMask", btnCloseMask)("btnGuideBuy", btnGuideBuy, Optional);
    f("BtnMin", BtnMin)("BtnMax", BtnMax)("BtnSub", BtnSub)("BtnAdd", BtnAdd)("lbRecoveryTime", lbRecoveryTime);
    f("lbRemainTitle", lbRemainTitle)("lbRemainTimes", lbRemainTimes)("lbPayItemName", lbPayItemName);
    f("lbPayItemCount", lbPayItemCount)("lbBuyItemName", lbBuyItemName)("lbBuyItemCount", lbBuyItemCount);
    f("lbBuyTips", lbBuyTips)("lbBtnSure", lbBtnSure)("lbGuideBuy", lbGuideBuy, Optional)("lbNum", lbNum);
    f("spPayItemIcon", spPayItemIcon);
  }
};
