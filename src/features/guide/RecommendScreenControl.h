/*
 * Holds the widget handles for the recommendation screen and for the two kinds of rows it shows.
 * Each class passes its handles to a FieldList by name in Fields, after the base class has added
 * its own. The screen's control also carries one template of each row kind, and the grids they are
 * meant for. Init gives a row its data, and the private click handlers belong to the row, not to
 * the screen.
 */
#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// How strong the role is in one way of growing.
class RecommendGuideItem final : public UIControlBase {
 public:
  Handle<Sprite> spIcon, spProgressBar;
  Handle<Label> lbType, lbGrade;
  Handle<Button> btnResource, btnUp;
  void Init(Ptr<Data::LevelPartpower> area, float current);
  // Static, since the two numbers are all it takes; no row has to exist to ask for a grade.
  static std::string GetRecommendGrade(float current, int32 recommended);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spIcon", spIcon)("lbType", lbType)("spProgressBar", spProgressBar)("btnResource", btnResource)("btnUp", btnUp);
    f("lbGrade", lbGrade);
  }

 private:
  void OnClickBtnResource(Handle<SceneObject>);
  void OnClickBtnUp(Handle<SceneObject>);
  Ptr<Data::LevelPartpower> data;
};

// Something that helps, with its stars and the way there.
class RecommendItem final : public UIControlBase {
 public:
  Handle<Label> lbItemName;
  Handle<Grid> gridStarList;
  Handle<Button> btnGuide;
  Handle<Sprite> spBg;
  // Left out of Fields, unlike the handles above.
  Handle<SceneObject> starItemTemplate;  // from the screen
  void Init(Ptr<Data::RecommendFunc> info, int32 index);
  void UpdateStarList(int32 stars);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbItemName", lbItemName)("gridStarList", gridStarList)("btnGuide", btnGuide)("spBg", spBg);
  }

 private:
  void OnClickBtnGuide(Handle<SceneObject>);
  Ptr<Data::RecommendFunc> info;
  std::vector<Handle<SceneObject>> startItemList;
};

// Has no behaviour of its own: RecommendScreen works on these handles. Each one declared here is
// also listed in Fields under the same name, so a new widget needs both a member and an entry
// there.
class RecommendScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goRecommendPanel, goGuidePanel, btnClose, btnGuidePanel;
  Handle<SceneObject> mainBtnPageItem, secondBtnPageItem, starItemTemplate;  // to copy from
  Handle<RecommendItem> itemTemplate;
  Handle<RecommendGuideItem> itemTemplate2;
  Handle<Grid> gridPageList, gridRecommendItemList, gridGuideList;
  Handle<Panel> panelBtnList;
  Handle<ScrollView> scRightPanel;
  Handle<Label> lbTitle, lbCurrentFightForce, lbRecommendFightForce;
  Handle<Sprite> spHeadIcon;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goRecommendPanel", goRecommendPanel)("gridPageList", gridPageList)("mainBtnPageItem", mainBtnPageItem);
    f("secondBtnPageItem", secondBtnPageItem)("gridRecommendItemList", gridRecommendItemList)("btnClose", btnClose);
    f("starItemTemplate", starItemTemplate)("itemTemplate", itemTemplate)("panelBtnList", panelBtnList);
    f("lbTitle", lbTitle)("scRightPanel", scRightPanel)("goGuidePanel", goGuidePanel)("btnGuidePanel", btnGuidePanel);
    f("gridGuideList", gridGuideList)("itemTemplate2", itemTemplate2)("lbCurrentFightForce", lbCurrentFightForce);
    f("lbRecommendFightForce", lbRecommendFightForce)("spHeadIcon", spHeadIcon);
  }
};
