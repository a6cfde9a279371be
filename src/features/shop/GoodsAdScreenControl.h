#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class GoodsAdScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goNormalAD, goAD3, goAD4, goAD5;  // goods, fashions, tasks, chest lottery
  Handle<SceneObject> btnClose, btnDetails, btnBuy, btnAd3Details, btnAd4Details, btnAd5Details;
  Handle<Label> lbBtnDetails, lbBtnBuy;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goNormalAD", goNormalAD)("goAD3", goAD3)("goAD4", goAD4)("goAD5", goAD5)("btnClose", btnClose);
    f("btnDetails", btnDetails)("btnBuy", btnBuy)("btnAd3Details", btnAd3Details)("btnAd4Details", btnAd4Details);
    f("btnAd5Details", btnAd5Details)("lbBtnDetails", lbBtnDetails)("lbBtnBuy", lbBtnBuy);
  }
};
