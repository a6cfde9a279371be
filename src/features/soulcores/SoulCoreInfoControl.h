/*
 * Holds the widgets of a soul core's detail view, from its name, level and stars to its
 * attributes, skills, story and sound. The view has a list of attribute lines, each a component
 * with its own labels, and one more such line beside that list. Fields ties the members to names,
 * so that the widgets of a scene object can be found for them.
 */
#pragma once
#include "features/items/DetailControl.h"
#include "features/soulcores/SoulCoreSkillInfoPanel.h"
#include "features/soulcores/SoulCoreSkillItemControl.h"
#include "features/soulcores/growth/SoulCoreStars.h"

// A line with an attribute. The second value is the one after a growth that is being prepared.
class SoulCoreAttr final : public Component {
 public:
  // Title, present value and the value to come. None is marked optional in Fields, unlike many
  // widgets of other cells.
  Handle<Label> lbSoulCoreAttributTitle, lbSoulCoreAttributVal, lbSoulCoreAttributValAdd;
  // Not listed in Fields, so code has to set it.
  Ptr<Data::Entry> entryData;
  void ShowValue(const std::string& text);
  void ShowAdded(const std::string& text);
  void HideAdded();
  void Fields(FieldList& f) override {
    f("lbSoulCoreAttributTitle", lbSoulCoreAttributTitle)("lbSoulCoreAttributVal", lbSoulCoreAttributVal);
    f("lbSoulCoreAttributValAdd", lbSoulCoreAttributValAdd);
  }
};

// Extends DetailControl, so code that knows only the base can hold this view as well.
class SoulCoreInfoControl final : public DetailControl {
 public:
  Handle<Label> lbSoulCoreName, lbSoulCoreType, lbSoulCoreLevel, lbSoulCoreLevelMax;
  Handle<Sprite> spSoulCoreProgress, spSoulCoreProgressAdd;  // advance level, and that to come
  Handle<TextureWidget> spSoulCoreIcon;
  Handle<Sprite> spSoulCoreIconQualityBg;
  std::vector<Handle<Sprite>> goInfoQualityBg;
  Handle<Sprite> spExpProgress, spExpProgressAdd;
  Handle<SceneObject> lbLevelMax;
  Handle<Grid> starGrid;
  // Copied for the stars of starGrid, so it is no star of a core itself.
  Handle<SoulCoreStar> spStar;  // template

  Handle<SceneObject> btnSoulCoreFetter;  // what binds it to others
  Handle<Label> lbSoulCoreFetterCount, lbSoulCoreFetterMax;
  Handle<Sprite> spFetterProgress;
  Handle<Label> lbSoulCoreCostDes, lbSoulCoreCost;

  Handle<Grid> soulCoreAttributeGrid;
  std::vector<Handle<SoulCoreAttr>> lbSoulCoreAttributes;
  // Apart from lbSoulCoreAttributes, so a loop over that list does not reach it.
  Handle<SoulCoreAttr> soulCoreForce;
  Handle<Label> lbSPSoulCoreSkill;  // what a material is good for

  Handle<Grid> soulCoreSkillGrid;
  std::vector<Handle<SoulCoreSkillItemControl>> soulCoreSkillItems;
  Handle<SoulcoreSkillFusion> soulCoreSkillFusion;
  Handle<Label> lbNoSkill, lbSkillTitle;
  Handle<SoulCoreSkillInfoPanel> soulcoreSkillTips;

  Handle<SceneObject> btnSoulCoreStory, spSoulCoreStoryRedpoint, goSoulCoreStoryPanel, goSoulCoreStoryTips,
      btnSoulCoreStoryTipsMask;
  Handle<TableLayout> soulCoreStoryTable, soulCoreStoryTipsTable;
  // One for each of the two tables above, the story panel's and the tips'.
  Handle<SoulCoreSkillItemControl> lbSoulCoreStory, lbSoulCoreStoryTips;  // templates
  Handle<Label> lbStoryTitle;

  Handle<Grid> soulCoreHandleBtnGrid;  // what can be done with the core
  Handle<SceneObject> btnSoulCoreEquip, btnSoulCoreUnequip, btnSoulCoreChange, btnSoulCoreCultivate, cultivateRedPoint,
      btnEnterTrialRoom;
  Handle<Label> lbSoulCoreEquip, lbSoulCoreUnequip, lbSoulCoreChange, lbSoulCoreCultivate, lbSoulCoreFetter;

  Handle<SceneObject> btnSoulCoreAudio, SoulCoreAudio, btnSoulCoreAudioMask, SoulCoreDetaiAudioObj;
  Handle<VideoPlayer> moviePlayerA, SoulCoreDetaiAudioCtrl;
  void Fields(FieldList& f) override;
};
