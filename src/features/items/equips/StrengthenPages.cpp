/*
 * Pairs a string key with each widget of the further strengthen pages, so that a FieldList can be
 * walked over them. Each Fields calls that of UIControlBase first, which puts the entries of the
 * base before its own. The gem screens hold smaller gem controls from here as members, and those
 * list their own widgets in their own Fields. No entry is marked Optional here.
 */
#include "features/items/equips/StrengthenPages.h"

// The string is the key and the member only its target: renaming a member leaves the key as it is,
// so the two may come to differ.
void StrengthenWsControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("washItemGrid", washItemGrid)("washItemScrollView", washItemScrollView)("spEquipIcon", spEquipIcon);
  f("spEquipQuality", spEquipQuality)("tgBag", tgBag)("tgEquipped", tgEquipped)("tgNormalWash", tgNormalWash);
  f("tgVipWash", tgVipWash)("btnWashType", btnWashType)("btnWashValue", btnWashValue)("btnReset", btnReset);
  f("btnSave", btnSave)("lbStoneCost", lbStoneCost)("lbGoldCost", lbGoldCost)("lbDiamondCost", lbDiamondCost);
  f("lbWashCount", lbWashCount)("lbResetCount", lbResetCount)("lbValue", lbValue)("lbNewValue", lbNewValue);
}

void StrengthenRfControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spIcon", spIcon)("spQuality", spQuality)("lbName", lbName)("lbLevel", lbLevel)("lbNextLevel", lbNextLevel);
  f("lbProperty", lbProperty)("lbNextProperty", lbNextProperty)("lbMaterialCost", lbMaterialCost);
  f("lbGoldCost", lbGoldCost)("lbOdds", lbOdds)("btnRefine", btnRefine)("btnAutoRefine", btnAutoRefine);
  f("experience", experience);
}

void StrengthenInGemBagItemControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spIcon", spIcon)("spQuality", spQuality)("lbName", lbName)("lbCount", lbCount)("btnClick", btnClick);
  f("goSelected", goSelected);
}
void StrengthenInGemBagControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("grid", grid)("scrollView", scrollView)("item", item);
}
void StrengthenInGemPosControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spIcon", spIcon)("spEmpty", spEmpty)("btnClick", btnClick)("goLocked", goLocked)("goSelected", goSelected);
}
void StrengthenInGemPropControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbName", lbName)("lbValue", lbValue);
}
void StrengthenInGemTipControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spIcon", spIcon)("spQuality", spQuality)("lbName", lbName)("property", property)("btnInlay", btnInlay);
  f("btnRemove", btnRemove)("btnClose", btnClose);
}

// Both lists are passed with the same 6, here and in GemPlateScreenControl: a change to one of
// these four entries leaves the other three behind.
void GemInlayScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("bag", bag)("positions", positions, 6)("properties", properties, 6)("tip", tip)("btnClose", btnClose);
}
// Shares the keys bag, positions, properties and btnClose with GemInlayScreenControl, but has
// lbLevel where that one has the tip.
void GemPlateScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("bag", bag)("positions", positions, 6)("properties", properties, 6)("lbLevel", lbLevel)("btnClose", btnClose);
}
