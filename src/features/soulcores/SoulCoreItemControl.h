#pragma once
#include "features/soulcores/growth/SoulCoreStars.h"
#include "ui/UIControlBase.h"

// A soul core in a cell, and a row of them.
class SoulCoreItemControl : public UIControlBase {
 public:
  Handle<TextureWidget> spSoulCoreIcon;
  Handle<Sprite> spQualityBg, spOrderNum;
  Handle<SceneObject> btnSoulCoreItem;
  Handle<Label> lbLevelNum, lbOrderNum;  // level and advance level
  Handle<Grid> starGrid;
  Handle<SoulCoreStar> spStar;  // template
  Handle<Panel> bagPanel;       // clips its effects
  Handle<Label> coreName;
  Handle<SceneObject> goUp;  // the pool of draws is about this one
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("coreName", coreName, Optional)("goUp", goUp, Optional);
    f("spSoulCoreIcon", spSoulCoreIcon)("spQualityBg", spQualityBg)("btnSoulCoreItem", btnSoulCoreItem);
    f("lbLevelNum", lbLevelNum)("lbOrderNum", lbOrderNum, Optional)("spOrderNum", spOrderNum, Optional);
    f("starGrid", starGrid)("spStar", spStar)("bagPanel", bagPanel, Optional);
  }
};

class SoulCoreItemRowControl final : public UIControlBase {
 public:
  std::vector<Handle<SoulCoreItemControl>> soulCoreItems;
  Handle<Panel> bagPanel;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("soulCoreItems", soulCoreItems, 4)("bagPanel", bagPanel, Optional);
  }
};

// A material that has been put in. One for a star shows a plus while it is empty.
class SoulCoreUpgradeChooseItemControl : public SoulCoreItemControl {
 public:
  Handle<Label> lbUpgradeAdd;  // what it does for the core's skills
  Handle<SceneObject> spLine, spAdd;
  void Fields(FieldList& f) override {
    SoulCoreItemControl::Fields(f);
    f("lbUpgradeAdd", lbUpgradeAdd)("spLine", spLine, Optional)("spAdd", spAdd, Optional);
  }
};
