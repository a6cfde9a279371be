/*
 * Holds the handles to the widgets of SwitchDifficultyScreen and lists them by name in Fields,
 * after those of UIControlBase; it has no behaviour of its own.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/modes/DifficultyItem.h"
#include "ui/UIControlBase.h"

class SwitchDifficultyScreenControl final : public UIControlBase {
 public:
  std::vector<Handle<DifficultyItem>> btnDifficultyList;
  Handle<Button> btnClose, btnSwitch;
  Handle<SceneObject> goCurDiffSign;
  Handle<Sprite> spCurDiffIcon;
  Handle<Sprite2D> sp2dCurDiffBg;
  Handle<Label> lbCurDiffName, lbCurDiffLevel, lbMonsterDesc, lbFightLevel, lbDropDesc, lbTipsDesc;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    /* The 6 equals maxDiff in SwitchDifficultyScreen, so a change to the range of modes there
       concerns this number too. */
    f("btnDifficultyList", btnDifficultyList, 6)("btnClose", btnClose)("btnSwitch", btnSwitch);
    f("goCurDiffSign", goCurDiffSign)("spCurDiffIcon", spCurDiffIcon)("sp2dCurDiffBg", sp2dCurDiffBg);
    f("lbCurDiffName", lbCurDiffName)("lbCurDiffLevel", lbCurDiffLevel)("lbMonsterDesc", lbMonsterDesc);
    f("lbFightLevel", lbFightLevel)("lbDropDesc", lbDropDesc)("lbTipsDesc", lbTipsDesc);
  }
};
