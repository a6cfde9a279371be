/*
 * Lists by name the parts of the screen, from which MonsterHpBarManager copies its bars and takes
 * the places of bosses, and sorts the resistance views in a boss's row.
 */
#include "ui/bars/MonsterHpBarScreen.h"

#include "battle/skill/ElementResistView.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "ui/bars/BreakAnimBarUI.h"
#include "ui/bars/MonsterHpBarUI.h"

void MonsterHpBarControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("NormalHpBar", NormalHpBar)("TimeLeft", TimeLeft)("BreakAnimBar", BreakAnimBar)("Type_1_Left", Type_1_Left);
  f("Type_1_Right", Type_1_Right)("Type_2_Left", Type_2_Left)("Type_2_Right", Type_2_Right)("Type_0_Mid", Type_0_Mid);
  f("BossHpBarNormal", BossHpBarNormal)("BossHpBar_Type_1", BossHpBar_Type_1)("BossHpBar_Type_2", BossHpBar_Type_2);
}

void MonsterHpBarScreen::ChangeViewListValue(Handle<ElementResistView> view, bool show) {
  auto row = view->object->GetAbove<Grid>();  // each boss has his own
  if (!row) return;
  // The order among siblings has to change before the row is laid out again: a shown view goes to
  // the front, a hidden one to the end.
  show ? view->object->SetAsFirstSibling() : view->object->SetAsLastSibling();  // empty ones keep their places, too
  row->Reposition();
}

SCREEN(MonsterHpBarScreen);
