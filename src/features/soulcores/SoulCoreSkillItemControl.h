#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A line with a skill of a soul core, and the stars that it needs.
class SoulCoreSkillItemControl final : public UIControlBase {
 public:
  Handle<Sprite> spSkillIcon, spBg, spSelect;
  Handle<SceneObject> btnSkillItem;
  Handle<Label> lbSkillName, lbSkillLevel, lbSkillUnlock, lbUnLock, lbSkillLevelTitle, lbTips;
  Handle<TableLayout> skillLevelTable;
  Handle<SceneObject> star_yellow, star_purple, star_Sun;  // templates
  Handle<Grid> gridStars;

  void UpdateStarLimit(int32 starLimit) { NOT_SHOWN; }

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spSkillIcon", spSkillIcon, Optional)("btnSkillItem", btnSkillItem, Optional)("spBg", spBg, Optional);
    f("spSelect", spSelect, Optional)("lbSkillName", lbSkillName)("skillLevelTable", skillLevelTable, Optional);
    f("lbSkillLevel", lbSkillLevel)("lbSkillUnlock", lbSkillUnlock, Optional)("star_yellow", star_yellow, Optional);
    f("star_purple", star_purple, Optional)("star_Sun", star_Sun, Optional)("gridStars", gridStars, Optional);
    f("lbUnLock", lbUnLock, Optional)("lbSkillLevelTitle", lbSkillLevelTitle, Optional)("lbTips", lbTips, Optional);
  }
};
