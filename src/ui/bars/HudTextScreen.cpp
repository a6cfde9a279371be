/*
 * Ties the templates of the floating texts to their names, after the base's own fields.
 */
#include "ui/bars/HudTextScreen.h"

#include "ui/bars/HUDText.h"

void HudTextControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("TEXT1", TEXT1)("PuGong", PuGong)("BeiDong", BeiDong)("BaoJi", BaoJi)("Others", Others)("Hp", Hp)("Mp", Mp);
  f("Coin", Coin)("Immune", Immune);
}

SCREEN(HudTextScreen);
