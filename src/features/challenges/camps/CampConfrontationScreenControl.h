/*
 * Ties the widgets of the camp confrontation screen to named fields. Fields hands each handle to
 * the field list under its own name, so a member, its string and the name in the layout have to
 * change together.
 */
#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/challenges/camps/CampConfrontItems.h"
#include "ui/UIControlBase.h"

class CampConfrontationScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;
  Handle<Label> lbCloutVal, lbAddRate;
  Handle<SceneObject> btnRuleHelp;
  /* Listed in Fields with the count 3, one item for each camp. */
  std::vector<Handle<CampConfrontItem>> campItems;
  Handle<Label> flyLabelTemplate;
  Handle<SceneObject> btnGetReward;
  Handle<Label> lbRwardSource;
  Handle<Sprite> spProgress;
  Handle<SceneObject> btnPreviewReward;
  /* Listed in Fields with the count 5. */
  std::vector<Handle<Label>> lbRewardProgressVals;
  Handle<CampAttackItem> attackItemTemplate;
  Handle<Grid> attackGrid;
  Handle<SceneObject> btnAttackHelp;
  Handle<CampConfrontLogItem> campConfrontLogTemplate;
  Handle<Grid> campConfrontLogGrid;
  Handle<Sprite> headIcon, headframe, lvFrame;
  Handle<Label> lbLevel, lbName, lbSource;
  Handle<SceneObject> btnRank;
  /* The base lists its own fields first. The help, reward, preview and rank buttons are marked
     Optional, so code that uses them has to allow for an empty handle. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("lbCloutVal", lbCloutVal)("lbAddRate", lbAddRate)("btnRuleHelp", btnRuleHelp, Optional);
    f("campItems", campItems, 3)("flyLabelTemplate", flyLabelTemplate)("btnGetReward", btnGetReward, Optional);
    f("lbRwardSource", lbRwardSource)("spProgress", spProgress)("btnPreviewReward", btnPreviewReward, Optional);
    f("lbRewardProgressVals", lbRewardProgressVals, 5)("attackItemTemplate", attackItemTemplate);
    f("attackGrid", attackGrid)("btnAttackHelp", btnAttackHelp, Optional);
    f("campConfrontLogTemplate", campConfrontLogTemplate)("campConfrontLogGrid", campConfrontLogGrid);
    f("headIcon", headIcon)("headframe", headframe)("lvFrame", lvFrame)("lbLevel", lbLevel)("lbName", lbName);
    f("lbSource", lbSource)("btnRank", btnRank, Optional);
  }
};
