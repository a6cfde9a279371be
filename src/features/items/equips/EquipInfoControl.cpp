/*
 * Ties the widgets of the equipment detail view to the members of EquipInfoControl. It holds no
 * logic: other code fills and shows the widgets through those members.
 */
#include "features/items/equips/EquipInfoControl.h"

#include "ui/WidgetTemplates.h"

// Makes the control available to the widget templates, as Get needs for DrawingBagInfoControl.
WIDGET(EquipInfoControl);

// Lists each member of the header under its own name, in the same groups. A new widget needs both
// the member there and a pair here, or its handle is never listed.
void EquipInfoControl::Fields(FieldList& f) {
  // The inherited widgets, such as the close mask, are listed by the base class, so this call has
  // to stay.
  DetailControl::Fields(f);
  f("Bg", Bg)("spIsEquip", spIsEquip);
  f("goEquipInfoBasic", goEquipInfoBasic)("equipIcon", equipIcon)("lbEquipName", lbEquipName)("lbEquipType",
                                                                                              lbEquipType);
  f("lbEquipStrengthen", lbEquipStrengthen)("lbEquipRequireLevel", lbEquipRequireLevel)("lbEquipFight", lbEquipFight);
  f("lbFightAdd", lbFightAdd)("lbFightReduce", lbFightReduce)("lbFightTitle", lbFightTitle);
  f("lbRequireTitle", lbRequireTitle)("spInfoQuality", spInfoQuality)("spHardMode", spHardMode);
  f("spBattleCompare", spBattleCompare)("spCompareCopy", spCompareCopy)("btnBattleLevel", btnBattleLevel);
  // Names just the component itself; its labels, grid and mask are listed in its own Fields.
  f("battleLevelDesc", battleLevelDesc);
  // The master block has its own icon, name and type, so text written to lbEquipName does not
  // appear in it.
  f("goMasterInfo", goMasterInfo)("masterIcon", masterIcon)("lbMasterName", lbMasterName)("lbMasterType", lbMasterType);
  f("lbMasterProgress", lbMasterProgress)("spMasterProgress", spMasterProgress);
  f("scrollView", scrollView)("infoTable", infoTable)("attributeTable", attributeTable);
  f("lbEquipMainAttribute", lbEquipMainAttribute)("lbEquipEntryAttribute", lbEquipEntryAttribute);
  f("lbEquipLegendAttribute", lbEquipLegendAttribute)("entryEffect", entryEffect);
  f("goSplitLine", goSplitLine)("suitTable", suitTable)("suitNameTable", suitNameTable);
  f("suitAttributeTable", suitAttributeTable)("lbSuitName", lbSuitName)("lbSuitPartName", lbSuitPartName);
  f("lbSuitAttribute", lbSuitAttribute);
  f("runeArea", runeArea)("runeGrid", runeGrid)("itemEquipRune", itemEquipRune)("runeWords1", runeWords1);
  f("runeWords2", runeWords2)("lbRuneWords1", lbRuneWords1)("lbRuneWords2", lbRuneWords2);
  f("lbRuneAttribute", lbRuneAttribute)("lbRuneTip", lbRuneTip);
  f("RunePosRandom", RunePosRandom)("btnRandomClose", btnRandomClose)("spRandomIcon", spRandomIcon)("link1", link1);
  f("link2", link2)("gridRandom", gridRandom)("itemRandomRunePos", itemRandomRunePos);
  f("btnRandomCost", btnRandomCost)("lbRandomTip", lbRandomTip);
  f("equipHandleBtnGrid", equipHandleBtnGrid)("btnEquipResolve", btnEquipResolve)("btnRune", btnRune);
  f("btnResharpen", btnResharpen)("btnRefine", btnRefine)("btnStrengthen", btnStrengthen)("btnWear", btnWear);
  // The red point is the one widget here that a layout may leave out, so code has to check the
  // handle before using it.
  f("btnTakeOff", btnTakeOff)("lbStrengthenBtn", lbStrengthenBtn)("strengthenRedPoint", strengthenRedPoint, Optional);
  // The button does not know its panel: Open and Close of EquipDescriptionBtn take it as an
  // argument, which is why both are listed here.
  f("tgProtect", tgProtect)("btnDescription", btnDescription)("equipDescriptionPanel", equipDescriptionPanel);
}
