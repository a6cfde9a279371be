#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Something that a picker offers.
class CreateRoomDiffItem final : public Component {
 public:
  Handle<Label> txt;
  int32 num = 0;                // what it stands for
  Handle<SceneObject> lockObj;  // seen when there is no choice
  void Fields(FieldList& f) override { f("txt", txt)("lockObj", lockObj, Optional); }
};

// Limits for those who want to join.
class CreateRoomRuleItem final : public Component {
 public:
  Handle<Label> lbRuleTitle;
  Handle<InputField> inputMin, inputMax;
  int32 Min() const;  // 0 for anything that isn't a number
  int32 Max() const;
  void Set(int32 min, int32 max);
  void ShowMaxLimitRule(bool isShow);
  void Fields(FieldList& f) override { f("lbRuleTitle", lbRuleTitle)("inputMin", inputMin)("inputMax", inputMax); }
};

class CreateRoomInfoControl final : public UIControlBase {
 public:
  Handle<SceneObject> closeBtn, StartGameBtn;
  Handle<InputField> roomName, password;
  Handle<SceneObject> levelLimit, monsterLevel, getScoreSpeed, recommendCombat, maxLayer;  // rows
  Handle<Label> recommendCombatLb, lb_levelLimit, lb_monsterLevel, lb_getScoreSpeed, lb_maxLayer;

  // Three pickers
  Handle<ScrollView> diffSV, layerSV, layer2SV;
  Handle<Widget> diffSVDrag, layerSVDrag, layerSVDrag2;  // to drag them by; without a collider there is no choice
  Handle<Grid> diffGrid, layerGrid, layerGrid2;
  Handle<CenterOnChild> diffCenter, layerCenter, layerCenter2;  // on the grids
  Handle<CreateRoomDiffItem> diffItem, layerItem, layerItem2;
  Handle<Grid> SelectGridSv, SelectBoxGridSv;  // hold the pickers, and what they are dragged by
  Handle<Label> lbSwitchTitle;

  Handle<TableLayout> tableLimit;
  Handle<CreateRoomRuleItem> goLimitTemp;
  Handle<Widget> svBg, maskBG, BG;
  Handle<Label> worldDiff;  // the role's difficulty mode
  Handle<Sprite> worldDiffSp;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("closeBtn", closeBtn)("StartGameBtn", StartGameBtn)("roomName", roomName)("password", password);
    f("levelLimit", levelLimit)("monsterLevel", monsterLevel)("getScoreSpeed", getScoreSpeed);
    f("recommendCombat", recommendCombat)("maxLayer", maxLayer)("recommendCombatLb", recommendCombatLb);
    f("diffSV", diffSV)("layerSV", layerSV)("layer2SV", layer2SV)("diffSVDrag", diffSVDrag);
    f("layerSVDrag", layerSVDrag)("layerSVDrag2", layerSVDrag2)("lb_levelLimit", lb_levelLimit);
    f("lb_monsterLevel", lb_monsterLevel)("lb_getScoreSpeed", lb_getScoreSpeed)("lb_maxLayer", lb_maxLayer);
    f("diffGrid", diffGrid)("layerGrid", layerGrid)("layerGrid2", layerGrid2)("diffCenter", diffCenter);
    f("layerCenter", layerCenter)("layerCenter2", layerCenter2)("diffItem", diffItem)("layerItem", layerItem);
    f("layerItem2", layerItem2)("SelectGridSv", SelectGridSv)("SelectBoxGridSv", SelectBoxGridSv);
    f("lbSwitchTitle", lbSwitchTitle)("tableLimit", tableLimit)("goLimitTemp", goLimitTemp)("svBg", svBg);
    f("maskBG", maskBG, Optional)("BG", BG, Optional)("worldDiff", worldDiff)("worldDiffSp", worldDiffSp);
  }
};
