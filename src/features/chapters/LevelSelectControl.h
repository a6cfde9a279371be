/*
 * Holds the widgets that LevelSelectPanel fills and binds, each tied by Fields to a name.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/LevelProperty.h"
#include "ui/UIControlBase.h"

class LevelSelectControl final : public UIControlBase {
 public:
  Handle<SceneObject> LevelUI;        // the chosen level
  Handle<SceneObject> levelListInfo;  // those of the chapter
  Handle<Grid> levelGrid, rewardGrid;
  Handle<LevelProperty> levelItem;  // to copy from
  // lbLocked is empty for an unlocked level, and lbBattleLevel takes the warning colour when the
  // hero is below it.
  Handle<Label> lbLevelName, lbLevelDesc, lbPower, lbBattleLevel, lbLocked;
  Handle<Button> startBtn, btnGo;

  void Fields(FieldList& f) override {
    // Without this call the fields of the base class would stay unbound.
    UIControlBase::Fields(f);
    f("LevelUI", LevelUI)("levelListInfo", levelListInfo)("levelGrid", levelGrid)("rewardGrid", rewardGrid);
    f("levelItem", levelItem)("lbLevelName", lbLevelName)("lbLevelDesc", lbLevelDesc)("lbPower", lbPower);
    f("lbBattleLevel", lbBattleLevel)("lbLocked", lbLocked)("startBtn", startBtn)("btnGo", btnGo);
  }
};
