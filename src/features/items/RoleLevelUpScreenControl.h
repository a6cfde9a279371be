/*
 * Holds the parts of the level-up screen and lists them by name, so that they can be filled in
 * before RoleLevelUpScreen uses them.
 */
#pragma once
#include "features/items/GrowUpItems.h"

class RoleLevelUpScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goMask, goLevelUpEff, goBgEff;
  Handle<SceneObject> goUpInfo, goRewardExp;
  Handle<Label> lbTitle, lbLevel, lbExp, lbRewardExp;
  Handle<Sprite> spExpBar;  // filled
  Handle<Tween> tweenDownInfo;
  Handle<SceneObject> goAttrRoot;
  Handle<Label> lbSkillTitle, lbSkillPoint;
  Handle<Grid> gridSkill;
  Handle<AttrGrowUpItem> attrTemplate;  // both to copy from
  Handle<SkillGrowUpItem> skillTemplate;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // Parts marked Optional may be missing. RoleLevelUpScreen skips a missing effect when it sets
    // the sorting order, and tests the tween before playing it.
    f("goMask", goMask)("goLevelUpEff", goLevelUpEff, Optional)("goBgEff", goBgEff, Optional)("goUpInfo", goUpInfo);
    f("goRewardExp", goRewardExp)("lbTitle", lbTitle)("lbLevel", lbLevel)("lbExp", lbExp)("lbRewardExp", lbRewardExp);
    f("spExpBar", spExpBar)("tweenDownInfo", tweenDownInfo, Optional)("goAttrRoot", goAttrRoot);
    f("lbSkillTitle", lbSkillTitle)("lbSkillPoint", lbSkillPoint)("gridSkill", gridSkill);
    f("attrTemplate", attrTemplate)("skillTemplate", skillTemplate);
  }
};
