/*
 * Holds the buttons, labels and key sprites of the choice between sacrifice and saving, which the
 * screen fills and binds.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class SacrificeSaviorContral final : public UIControlBase {
 public:
  Handle<SceneObject> btnSacr, btnSavi;
  Handle<Label> lbSacrifice, lbSavior, lbSacrificeAdd, lbSaviorAdd;
  Handle<Sprite> KeyBoard1, KeyBoard2;
  /* The base lists its fields first, then these follow under their own names. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnSacr", btnSacr)("btnSavi", btnSavi)("lbSacrifice", lbSacrifice)("lbSavior", lbSavior);
    f("lbSacrificeAdd", lbSacrificeAdd)("lbSaviorAdd", lbSaviorAdd)("KeyBoard1", KeyBoard1)("KeyBoard2", KeyBoard2);
  }
};
