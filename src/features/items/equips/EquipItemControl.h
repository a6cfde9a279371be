/*
 * Holds the widgets of an equipment cell and of a row of such cells, for lists that fill them from
 * outside. The cell is shared by layouts of different richness, so most of its widgets are
 * optional.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A cell with a piece of equipment.
class EquipItemControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnEquipItem;
  Handle<Sprite> spEquipIcon, spQualityBg;
  Handle<DragScroll> dragScroll;
  Handle<SceneObject> spEquipSelect, spIsEquip, spProtected, spPurified;  // selected, worn, protected, washed
  Handle<Sprite> spStrengthened, spBattleCompare;                         // the second: better than what is worn
  Handle<Label> lbStrengthenedNum;
  Handle<SceneObject> goRedPoint, addicon;  // the last in empty cells
  Handle<Grid> runeGrid1, runeGrid2;        // places for runes
  // Button, icon and quality background are required, and everything after them is Optional. Code
  // that fills a cell has to check those handles first, because a plain layout may lack them.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnEquipItem", btnEquipItem)("spEquipIcon", spEquipIcon)("spQualityBg", spQualityBg);
    f("dragScroll", dragScroll, Optional)("spEquipSelect", spEquipSelect, Optional)("spIsEquip", spIsEquip, Optional);
    f("spProtected", spProtected, Optional)("spPurified", spPurified, Optional);
    f("spStrengthened", spStrengthened, Optional)("lbStrengthenedNum", lbStrengthenedNum, Optional);
    f("spBattleCompare", spBattleCompare, Optional)("goRedPoint", goRedPoint, Optional)("addicon", addicon, Optional);
    f("runeGrid1", runeGrid1, Optional)("runeGrid2", runeGrid2, Optional);
  }
};

// Groups cells so that a list can handle a whole row as one element.
class EquipItemRowControl final : public UIControlBase {
 public:
  std::vector<Handle<EquipItemControl>> equipItems;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // A row has four cells, so the piece with index 6 in a list belongs in row 1, cell 2, counting
    // from 0.
    f("equipItems", equipItems, 4);
  }
};
