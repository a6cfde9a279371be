#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class SkillLinkScreen;

// A line with a skill of a soul core, and the stars that it needs.
class SoulCoreSkillItemControl final : public UIControlBase {
 public:
  Handle<Sprite> spSkillIcon, spBg, spSelect;
  Handle<SceneObject> btnSkillItem;
  Handle<Label> lbSkillName, lbSkillLevel, lbSkillUnlock, lbUnLock, lbSkillLevelTitle, lbTips;
  Handle<TableLayout> skillLevelTable;
  Handle<SceneObject> star_yellow, star_purple, star_Sun;  // templates
  Handle<Grid> gridStars;

  // The limit is that of its level; it opens at a star level of the core.
  void UpdateSkillItem(int32 skillId, bool unLock, int32 level, int32 levelLimit, int32 starLimit);
  void UpdateStarLimit(int32 starLimit);

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spSkillIcon", spSkillIcon, Optional)("btnSkillItem", btnSkillItem, Optional)("spBg", spBg, Optional);
    f("spSelect", spSelect, Optional)("lbSkillName", lbSkillName)("skillLevelTable", skillLevelTable, Optional);
    f("lbSkillLevel", lbSkillLevel)("lbSkillUnlock", lbSkillUnlock, Optional)("star_yellow", star_yellow, Optional);
    f("star_purple", star_purple, Optional)("star_Sun", star_Sun, Optional)("gridStars", gridStars, Optional);
    f("lbUnLock", lbUnLock, Optional)("lbSkillLevelTitle", lbSkillLevelTitle, Optional)("lbTips", lbTips, Optional);
  }
};

// A line with a skill of the role that the core changes into another.
class SoulcoreSkillFusion final : public UIControlBase {
 public:
  Handle<Sprite> spSkillIcon, spSelect;
  Handle<SceneObject> btnSkillItem;
  Handle<Label> lbSkillName, lbSkillLevel;
  Handle<TableLayout> skillLevelTable;
  Handle<SceneObject> star_yellow, star_purple, star_Sun;  // templates
  Handle<Grid> gridStars;
  Handle<SceneObject> SoulSkillEff;  // it changes the skill of the chosen slot
  Ptr<Data::SkillHun> FusionData;

  void UpdateSoulSkillFusion(Ptr<Data::SkillHun> fused, int32 starLv, Handle<SkillLinkScreen> screen);

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spSkillIcon", spSkillIcon)("btnSkillItem", btnSkillItem)("spSelect", spSelect, Optional);
    f("lbSkillName", lbSkillName)("skillLevelTable", skillLevelTable, Optional)("lbSkillLevel", lbSkillLevel);
    f("star_yellow", star_yellow, Optional)("star_purple", star_purple, Optional)("star_Sun", star_Sun, Optional);
    f("gridStars", gridStars, Optional)("SoulSkillEff", SoulSkillEff, Optional);
  }
};
