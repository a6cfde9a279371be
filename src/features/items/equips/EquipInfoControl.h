#pragma once
#include "features/items/DetailControl.h"
#include "features/items/equips/EquipBattleLevelDesc.h"
#include "features/items/equips/EquipDescription.h"
#include "features/items/equips/EquipEntryControl.h"
#include "features/items/equips/EquipItemControl.h"
#include "features/items/equips/RunePlaces.h"
#include "ui/widgets/Prices.h"

// The widgets of everything about a piece of equipment.
class EquipInfoControl final : public DetailControl {
 public:
  Handle<SceneObject> Bg, spIsEquip;  // the second: it is worn

  // Who it is
  Handle<SceneObject> goEquipInfoBasic;
  Handle<EquipItemControl> equipIcon;
  Handle<Label> lbEquipName, lbEquipType, lbEquipStrengthen, lbEquipRequireLevel, lbEquipFight;
  Handle<Label> lbFightAdd, lbFightReduce, lbFightTitle, lbRequireTitle;
  Handle<Sprite> spInfoQuality, spHardMode, spBattleCompare, spCompareCopy;  // the last is a template
  Handle<SceneObject> btnBattleLevel;
  Handle<EquipBattleLevelDesc> battleLevelDesc;

  // The same for a master: how many of its values are at their greatest
  Handle<SceneObject> goMasterInfo;
  Handle<EquipItemControl> masterIcon;
  Handle<Label> lbMasterName, lbMasterType, lbMasterProgress;
  Handle<Sprite> spMasterProgress;

  // What it gives; the lines are templates
  Handle<ScrollView> scrollView;
  Handle<TableLayout> infoTable, attributeTable;
  Handle<EquipEntryControl> lbEquipMainAttribute, lbEquipEntryAttribute, lbEquipLegendAttribute;
  Handle<SceneObject> entryEffect;

  // Its suit
  Handle<SceneObject> goSplitLine;
  Handle<TableLayout> suitTable, suitNameTable, suitAttributeTable;
  Handle<Label> lbSuitName, lbSuitPartName, lbSuitAttribute;  // the last two are templates

  // Its runes
  Handle<TableLayout> runeArea;
  Handle<Grid> runeGrid;
  Handle<ItemRuneEquip> itemEquipRune;  // template
  Handle<TableLayout> runeWords1, runeWords2;
  Handle<Label> lbRuneWords1, lbRuneWords2, lbRuneAttribute, lbRuneTip;  // the third is a template

  // Rolls the places for runes anew
  Handle<SceneObject> RunePosRandom, btnRandomClose;
  Handle<Sprite> spRandomIcon, link1, link2;
  Handle<Grid> gridRandom;
  Handle<ItemBtnRandomRunePos> itemRandomRunePos;  // template
  Handle<ButtonAndTxt> btnRandomCost;
  Handle<Label> lbRandomTip;

  // What can be done with it
  Handle<Grid> equipHandleBtnGrid;
  Handle<SceneObject> btnEquipResolve, btnRune, btnResharpen, btnRefine, btnStrengthen, btnWear, btnTakeOff;
  Handle<Label> lbStrengthenBtn;
  Handle<SceneObject> strengthenRedPoint;
  Handle<Toggle> tgProtect;
  Handle<EquipDescriptionBtn> btnDescription;
  Handle<EquipDescriptionPanel> equipDescriptionPanel;

  void Fields(FieldList& f) override;
};
