/*
 * Ties each widget member of the equipment bag screen's control to a string key, handing both to
 * the FieldList it is given. The base class adds its own fields first, then the calls run area by
 * area: the hero, the bag, the sift list, details, breaking down, rune places and the slide to
 * attributes. Single handles go in as key and member, while vectors also carry a count.
 */
#include "features/items/equips/EquipBagScreenControl.h"

void EquipBagScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbFightLevel", lbFightLevel)("lbAttack", lbAttack)("lbDefense", lbDefense)("lbHp", lbHp)("lbRoleName", lbRoleName);
  f("goRoleBasic", goRoleBasic)("goRoleParent", goRoleParent)("camera3D", camera3D)("texture3d", texture3d)(
      "dragObject", dragObject);
  // Ten places on the body. A place's number is its index in roleEquips, so the order of the
  // elements matters as much as their count.
  f("roleInfo", roleInfo)("roleEquips", roleEquips, 10)("effectEquip", effectEquip);
  f("bagRoot", bagRoot)("goEquipArea", goEquipArea)("goBagButtons", goBagButtons)("lbBagCount", lbBagCount);
  // Toggles and red points both have four entries, in the page order all, weapons, armour,
  // jewellery.
  f("tgPages", tgPages, 4)("pageRedPoints", pageRedPoints, 4)("bagScrollView", bagScrollView);
  f("wrapContent", wrapContent)("itemRowTemplate", itemRowTemplate)("btnMultiResolve", btnMultiResolve);
  f("resolveRedPoint", resolveRedPoint)("btnSort", btnSort)("lbSort", lbSort)("RuneBtn", RuneBtn);
  f("runeRedPoint", runeRedPoint)("RCBtn", RCBtn)("rcRedPoint", rcRedPoint);
  f("goSiftArea", goSiftArea)("btnSiftClose", btnSiftClose)("lbSiftTitle", lbSiftTitle)("lbSiftCount", lbSiftCount);
  f("siftScrollView", siftScrollView)("siftWrapContent", siftWrapContent);
  f("middlePoint", middlePoint)("leftPoint", leftPoint)("rightPoint", rightPoint)("goCompare", goCompare);
  f("btnInfoClose", btnInfoClose)("btnTipsClose", btnTipsClose);
  f("goMultiResolveTips", goMultiResolveTips)("btnMultiResolveSure", btnMultiResolveSure);
  // Index 0 is the lowest quality, so reordering these toggles would change which quality each one
  // stands for.
  f("btnMultiResolveCancel", btnMultiResolveCancel)("btnEquipMultiResolveQualitys", btnEquipMultiResolveQualitys, 4);
  f("goMultiResolveArea", goMultiResolveArea)("btnResolveAreaSure", btnResolveAreaSure);
  f("btnResolveAreaCancel", btnResolveAreaCancel)("tgResolvePages", tgResolvePages, 4);
  f("multiResolveScrollView", multiResolveScrollView)("multiResolveContent", multiResolveContent);
  f("goGain", goGain)("btnGainSure", btnGainSure)("gridGain", gridGain);
  f("goUnlockRune", goUnlockRune)("btnUnlockRuneSure", btnUnlockRuneSure)("btnUnlockRuneCancel", btnUnlockRuneCancel);
  f("gridUnlockRune", gridUnlockRune)("unlockRuneCost", unlockRuneCost);
  f("levelLimitTemplate", levelLimitTemplate)("lockTemplate", lockTemplate)("runePosTemplate", runePosTemplate);
  f("btnToAttributes", btnToAttributes)("btnToEquipbag", btnToEquipbag)("btnToAttributesMove", btnToAttributesMove);
  f("btnToEquipbagMove", btnToEquipbagMove)("BagRoleInfoMove", BagRoleInfoMove)("RoleEquipMove", RoleEquipMove);
  f("RoleShowAreaMove", RoleShowAreaMove)("RoleInfoBasicMove", RoleInfoBasicMove)("BagPanelMove", BagPanelMove);
  f("bgMove", bgMove)("DragPanel", DragPanel);
}
