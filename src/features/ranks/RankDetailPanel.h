/*
 * Gathers the widgets of a ranking panel, from the list of ranks to the rewards, and names them
 * for loading in Fields. It has no logic of its own: the handles are public, and whoever holds the
 * panel fills and switches them.
 */
#pragma once
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/ranks/RankMenuUICtrl.h"
#include "features/ranks/RankRows.h"
#include "features/ranks/RewardDetailItem.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class RankDetailPanel final : public UIControlBase {
 public:
  Handle<SceneObject> closeBtn;
  Handle<RankMenuUICtrl> rankMenuUICtrl;

  // The row of one's own rank has two forms, a plain one and one for guilds, as do the list items
  // below.
  Handle<MyRankDetailData> MyRank, MyRank_Guild;
  Handle<Grid> GridRankList;
  Handle<ScrollView> scrollView;
  Handle<RankDetailItem> rankDetailItem, rankDetailItem_Guild;  // to copy from
  Handle<SceneObject> levelLab;                                 // over the column of floors
  Handle<Label> seasonTime;

  Handle<SceneObject> awardBtn, rewardRule, rewardRuleCloseBtn, leftArea;
  Handle<Grid> rewardRuleGrid, rewardGrid;
  Handle<RewardDetailItem> rewardDetailItem;
  Handle<MyRankDetailData> myInfo;
  Handle<DropItemInfo> dropItemInfo;

  Handle<SceneObject> goRoleParent, titleRoot;
  Handle<Camera> camera3d;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;
  Handle<Sprite> spTitleBg, lowTitleBg;
  Handle<Label> lbTitle;

  Handle<Widget> leftMenuBg;

  // The base lists its own fields first. A handle added to this class needs an entry here as well,
  // under the name by which it is to be found.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("closeBtn", closeBtn)("rankMenuUICtrl", rankMenuUICtrl)("MyRank", MyRank)("MyRank_Guild", MyRank_Guild);
    f("GridRankList", GridRankList)("scrollView", scrollView)("rankDetailItem", rankDetailItem);
    f("rankDetailItem_Guild", rankDetailItem_Guild)("levelLab", levelLab)("seasonTime", seasonTime);
    f("awardBtn", awardBtn)("rewardRule", rewardRule)("rewardRuleCloseBtn", rewardRuleCloseBtn)("leftArea", leftArea);
    f("rewardRuleGrid", rewardRuleGrid)("rewardGrid", rewardGrid)("rewardDetailItem", rewardDetailItem);
    f("myInfo", myInfo)("dropItemInfo", dropItemInfo)("goRoleParent", goRoleParent)("titleRoot", titleRoot);
    f("camera3d", camera3d)("texture3d", texture3d)("dragObject", dragObject)("spTitleBg", spTitleBg);
    // The one handle marked Optional, so code that uses it has to allow for its absence.
    f("lowTitleBg", lowTitleBg)("lbTitle", lbTitle)("leftMenuBg", leftMenuBg, Optional);
  }
};
