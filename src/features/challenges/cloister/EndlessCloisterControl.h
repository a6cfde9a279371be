/*
 * Holds the widgets of the endless cloister's screen in two controls, one for a single floor in
 * the list and one for the screen around it. Both are mainly tables of handles, each bound by name
 * in Fields. The screen's control also carries the state of the season's countdown, which is why
 * it has an Update.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A floor has a big form for when it is selected and a small one, each with its own mark for open
// and for locked. EndlessCloisterFloor fills the control and switches the marks.
class EndlessCloisterFloorControl final : public UIControlBase {
 public:
  // All of them get the same caption.
  std::vector<Handle<Label>> lbl_floors;
  Handle<SceneObject> go_big;  // while it is selected
  // Of each pair, pass and lock, one is shown and the other hidden. Pass also covers the next
  // floor to be fought, not only those already won.
  Handle<SceneObject> go_bigPass, go_bigLock, go_smallPass, go_smallLock;
  Handle<Toggle> tgl_floor;
  // BossTipSp is shown on floors whose number divides by five.
  std::vector<Handle<SceneObject>> BossTipSp, leftTip;
  // Visible only for a hard mode above 1.
  std::vector<Handle<Sprite>> hardModeSp;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbl_floors", lbl_floors, 2)("go_big", go_big)("go_bigPass", go_bigPass)("go_bigLock", go_bigLock);
    f("go_smallPass", go_smallPass)("go_smallLock", go_smallLock)("tgl_floor", tgl_floor)("BossTipSp", BossTipSp, 1);
    f("leftTip", leftTip, 1)("hardModeSp", hardModeSp, 1);
  }
};

// The handles cover the floor list, the details of the selected floor, its fastest player, and the
// buttons around them.
class EndlessCloisterControl final : public UIControlBase {
 public:
  Handle<Button> btn_Close, btn_StartFighting;
  Handle<Grid> grid_Floor, grid_FirstTime;
  Handle<ScrollView> grid_FirstTimeScrollView;
  Handle<Label> lbECTitle, lbECDesc, lbDropTitle, lbBtnFight;
  Handle<Panel> FloorsScrollPanel;  // of the list's scroll view
  Handle<EndlessCloisterFloorControl> item;
  Handle<SceneObject> fastInfoObj, fastInfoNoObj;  // the season's fastest on the floor, or nobody
  Handle<Label> fastInfoName, fastInfouserTime, fastInfoLevel, myUserTime;
  Handle<Sprite> fastInfoIcon;
  Handle<Label> monsterName;
  Handle<SceneObject> rightDownObj;
  Handle<Label> floorNum;
  Handle<Sprite> spIsBossFloor;
  Handle<SceneObject> RankListBtn;
  Handle<Label> SeasonLb, lblLotteryNum;
  Handle<SceneObject> btnLotteryAdd, goRoleParent;
  Handle<Camera> camera3d;
  Handle<TextureWidget> texture3d;
  Handle<Label> powerNum, lbFightForce;
  Handle<SceneObject> ChangeTypeBtn;
  Handle<Label> ChangeTypeBtnLb;
  Handle<SceneObject> leftObj, rightObj;  // slide away while the tower changes
  Handle<Sprite2D> BG;

  // Counted in whole seconds and 64 bits wide; 0 until a season's end has been put in.
  int64 EndTime = 0;   // of the season, s
  // Lets Update keep track of the time between two writings of the countdown, so the text needn't
  // be written every frame.
  float timeTemp = 0;  // s since its countdown was written
  void Update() override;

  // Handles marked Optional may stay unbound, so code that uses fastInfoIcon, rightDownObj,
  // lblLotteryNum or btnLotteryAdd has to expect them empty.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btn_Close", btn_Close)("btn_StartFighting", btn_StartFighting)("grid_Floor", grid_Floor);
    f("grid_FirstTime", grid_FirstTime)("grid_FirstTimeScrollView", grid_FirstTimeScrollView)("lbECTitle", lbECTitle);
    f("lbECDesc", lbECDesc)("lbDropTitle", lbDropTitle)("lbBtnFight", lbBtnFight);
    f("FloorsScrollPanel", FloorsScrollPanel)("item", item)("fastInfoObj", fastInfoObj);
    f("fastInfoNoObj", fastInfoNoObj)("fastInfoName", fastInfoName)("fastInfouserTime", fastInfouserTime);
    f("fastInfoLevel", fastInfoLevel)("myUserTime", myUserTime)("fastInfoIcon", fastInfoIcon, Optional);
    f("monsterName", monsterName)("rightDownObj", rightDownObj, Optional)("floorNum", floorNum);
    f("spIsBossFloor", spIsBossFloor)("RankListBtn", RankListBtn)("SeasonLb", SeasonLb);
    f("lblLotteryNum", lblLotteryNum, Optional)("btnLotteryAdd", btnLotteryAdd, Optional);
    f("goRoleParent", goRoleParent)("camera3d", camera3d)("texture3d", texture3d)("powerNum", powerNum);
    f("lbFightForce", lbFightForce)("ChangeTypeBtn", ChangeTypeBtn)("ChangeTypeBtnLb", ChangeTypeBtnLb);
    f("leftObj", leftObj)("rightObj", rightObj)("BG", BG);
  }
};
