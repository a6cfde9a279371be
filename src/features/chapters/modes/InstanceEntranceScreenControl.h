/*
 * Holds the widgets of the book and registers them by name in Fields. The pages exist twice, and
 * Front() and Turning() gather each set into a BookPages, so that the same code can fill either
 * pair without knowing which one it has.
 */
#pragma once
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/modes/InstanceEntranceItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

// Two facing pages.
struct BookPages {
  Handle<Panel> left, right;
  Handle<Label> title, description, rules, count;
  Handle<Grid> rewardGrid, starGrid;
  std::vector<Handle<Sprite>> stars;
  // Chooses the pool of reward icons, and whether the grids are arranged at once or later.
  bool isTurning;
};

class InstanceEntranceScreenControl final : public UIControlBase {
 public:
  Handle<Panel> instacePanel;
  Handle<Grid> gridInstance;
  // Copied for each listed mode; a copy is named after it with the system_id added.
  Handle<InstanceEntranceItem> templateInstance;
  Handle<DragObject> instaceDrag;
  Handle<Button> btnStart;
  Handle<SceneObject> BG;
  Handle<TextureWidget> bgTexture;
  Handle<Animator> animatorBook;
  // This and animatorBook are optional, so each is tested before use. Without this one the pages
  // change with no turn.
  Handle<Animation> pageUIAni;

  // The pair without a suffix lies still. The pair with _1 is the leaf, shown only during a turn.
  Handle<Panel> goLeftPage, goRightPage, goLeftPage_1, goRightPage_1;
  Handle<Label> lbTitle, lbInstanceDes, lbInstanceRule, lbCount, lbTitle_1, lbInstanceDes_1, lbInstanceRule_1, lbCount_1;
  Handle<Grid> gridReward, gridStar, gridReward_1, gridStar_1;
  std::vector<Handle<Sprite>> spStars, spStars_1;

  // The values must follow the order of the members of BookPages: two labels swapped here would
  // still compile and put text in the wrong place. The result holds copies of the handles, so
  // changing it doesn't change the control.
  BookPages Front() const {
    return {goLeftPage, goRightPage, lbTitle, lbInstanceDes, lbInstanceRule, lbCount, gridReward, gridStar, spStars,
            false};
  }
  BookPages Turning() const {
    return {goLeftPage_1, goRightPage_1, lbTitle_1,  lbInstanceDes_1, lbInstanceRule_1,
            lbCount_1,    gridReward_1,  gridStar_1, spStars_1,       true};
  }

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("instacePanel", instacePanel)("gridInstance", gridInstance)("templateInstance", templateInstance);
    f("instaceDrag", instaceDrag)("btnStart", btnStart)("BG", BG)("bgTexture", bgTexture);
    f("animatorBook", animatorBook, Optional)("pageUIAni", pageUIAni, Optional);
    f("goLeftPage", goLeftPage)("goRightPage", goRightPage)("lbTitle", lbTitle)("lbInstanceDes", lbInstanceDes);
    f("lbInstanceRule", lbInstanceRule)("lbCount", lbCount)("gridReward", gridReward)("gridStar", gridStar);
    f("spStars", spStars, 5)("goLeftPage_1", goLeftPage_1)("goRightPage_1", goRightPage_1)("lbTitle_1", lbTitle_1);
    f("lbInstanceDes_1", lbInstanceDes_1)("lbInstanceRule_1", lbInstanceRule_1)("lbCount_1", lbCount_1);
    f("gridReward_1", gridReward_1)("gridStar_1", gridStar_1)("spStars_1", spStars_1, 5);
  }
};
