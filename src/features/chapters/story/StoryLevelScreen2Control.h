/*
 * Gathers the widgets of one story screen in a control and names them to the field list. There is
 * no behaviour here: Fields is the only method, and code that uses the screen reaches the buttons,
 * labels and sub-panels through the public handles. The base class names its own fields first,
 * then those of this class follow.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/story/ChapterActivity.h"
#include "features/chapters/story/StoryLevelChestRewards.h"
#include "features/chapters/story/StoryLevelLevelInfo.h"
#include "features/chapters/story/StoryLevelLevelMark.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class StoryLevelScreen2Control final : public UIControlBase {
 public:
  Handle<Button> btnClose, btnNormal, btnJY;
  Handle<Toggle> tgNormal, tgJY;
  Handle<SceneObject> goMainUI;  // all but the map
  Handle<Label> lbChapterTitle, lbChapterName;
  Handle<Animator> anMap;
  std::vector<Handle<Sprite>> spLeftArrow, spRightArrow;  // to be clicked; there is nothing further
  Handle<StoryLevelLevelMarkControl> lvMarkTemplete;
  Handle<StoryLevelChestRewardsControl> chestReward;
  Handle<StoryLevelLevelInfoControl> LevelInfo;
  Handle<ChapterActivityInfoPanel> activityInfo;
  Handle<ChapterActivityOpenItem> ActivityOpenItem;  // to copy from
  Handle<DragObject> dragEvent;
  Handle<SceneObject> psNormalEffect, psJYEffect;
  Handle<MeshRenderer> mapRenderer;
  // Listed as Optional, just as mapRenderer and goChapterLines are, so an index made from a
  // chapter has to be checked against the size first.
  std::vector<Handle<Material>> mapMaterials;       // by chapter, from 1
  std::vector<Handle<SceneObject>> goChapterLines;  // the same
  Handle<Label> lbRequireTitle, lbChapter, lbDropTitle, lbActivityDropTitle, lbBtnFight, lbActivityBtnFight,
      lbActivityClose;

  // A handle takes part by its entry here, so a new member needs one too; the string equals the
  // member's name throughout. Those marked Optional may be absent.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnNormal", btnNormal)("btnJY", btnJY)("tgNormal", tgNormal)("tgJY", tgJY);
    f("goMainUI", goMainUI)("lbChapterTitle", lbChapterTitle)("lbChapterName", lbChapterName);
    f("anMap", anMap, Optional)("spLeftArrow", spLeftArrow, 2)("spRightArrow", spRightArrow, 2);
    f("lvMarkTemplete", lvMarkTemplete)("chestReward", chestReward)("LevelInfo", LevelInfo);
    f("activityInfo", activityInfo)("ActivityOpenItem", ActivityOpenItem)("dragEvent", dragEvent);
    f("psNormalEffect", psNormalEffect, Optional)("psJYEffect", psJYEffect, Optional);
    f("mapRenderer", mapRenderer, Optional)("mapMaterials", mapMaterials, Optional);
    f("goChapterLines", goChapterLines, Optional)("lbRequireTitle", lbRequireTitle, Optional);
    f("lbChapter", lbChapter, Optional)("lbDropTitle", lbDropTitle, Optional);
    f("lbActivityDropTitle", lbActivityDropTitle, Optional)("lbBtnFight", lbBtnFight, Optional);
    f("lbActivityBtnFight", lbActivityBtnFight, Optional)("lbActivityClose", lbActivityClose, Optional);
  }
};
