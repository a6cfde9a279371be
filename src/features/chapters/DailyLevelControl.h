/*
 * Binds the widgets of the daily level screen by name: the list of levels on one side, the
 * details, drops and start button of the chosen level on the other.
 */
#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/worldmap/LevelProperty.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

class DailyLevelControl final : public UIControlBase {
 public:
  Handle<Grid> levelGrid;
  // Copied once per level and then hidden.
  Handle<LevelProperty> levelPrefab;
  Handle<Sprite2D> levelPic;
  Handle<Label> lbLevelNum;  // entries left
  Handle<SceneObject> levelInfo;
  Handle<Label> lbLevelName;
  Handle<Sprite> spDailyLevelType;
  Handle<TableLayout> levelDiffTable;
  Handle<Label> lbLevelDiff, lbLevelDesc;
  // While there are drops to show, its cells are reused from level to level and surplus ones are
  // hidden.
  Handle<Grid> dropGrid;
  Handle<SceneObject> itemInfoParent;  // where details of items open
  Handle<DropItemInfo> itemPrefab;
  Handle<Button> btnStart;
  Handle<Label> lbPowerTL, lbBattleLevel;
  // Optional, like bgTexture: without it FillBackground leaves the screen as it is.
  Handle<Sprite2D> bg;
  Handle<SpriteAsset> bgTexture;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("levelGrid", levelGrid)("levelPrefab", levelPrefab)("levelPic", levelPic)("lbLevelNum", lbLevelNum);
    f("levelInfo", levelInfo)("lbLevelName", lbLevelName)("spDailyLevelType", spDailyLevelType);
    f("levelDiffTable", levelDiffTable)("lbLevelDiff", lbLevelDiff)("lbLevelDesc", lbLevelDesc)("dropGrid", dropGrid);
    f("itemInfoParent", itemInfoParent)("itemPrefab", itemPrefab)("btnStart", btnStart)("lbPowerTL", lbPowerTL);
    f("lbBattleLevel", lbBattleLevel)("bg", bg, Optional)("bgTexture", bgTexture, Optional);
  }
};
