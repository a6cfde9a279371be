/*
 * Holds the widget handles for choosing a camp, with the camps themselves in one list, and gives
 * each handle a name in Fields.
 */
#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/challenges/camps/CampSwitchItem.h"
#include "ui/UIControlBase.h"

class CampSelectScreenControl final : public UIControlBase {
 public:
  std::vector<Handle<CampSwitchItem>> campItems;
  Handle<Label> lbSelectTips;
  Handle<SceneObject> btnBack, btnSelect, goSelectEff, goCampInfo;
  Handle<Label> lbCurCampDesc, lbSacrificeAdd, lbSaviorAdd, lbSacrifice, lbSavior, lbSelectTitle, lbBtnSure;
  /* The base adds its own fields first. A handle left out of this table has no name to be bound
     by. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("campItems", campItems, 3)("lbSelectTips", lbSelectTips)("btnBack", btnBack)("btnSelect", btnSelect);
    f("goSelectEff", goSelectEff)("goCampInfo", goCampInfo)("lbCurCampDesc", lbCurCampDesc);
    f("lbSacrificeAdd", lbSacrificeAdd)("lbSaviorAdd", lbSaviorAdd)("lbSacrifice", lbSacrifice)("lbSavior", lbSavior);
    f("lbSelectTitle", lbSelectTitle)("lbBtnSure", lbBtnSure);
  }
};
