/*
 * Hands a button's four sprite names to the field list as optional.
 */
#include "engine/ui/controls/Button.h"

void Button::Fields(FieldList& f) {
  f("normalSprite", normalSprite, Optional)("hoverSprite", hoverSprite, Optional);
  f("pressedSprite", pressedSprite, Optional)("disabledSprite", disabledSprite, Optional);
}
