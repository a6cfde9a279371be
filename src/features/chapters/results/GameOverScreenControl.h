/*
 * Holds the two widgets of GameOverScreen: the object that closes it and the background it
 * exchanges.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class GameOverScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> BtnClose;
  Handle<Sprite2D> sp2dBg;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("BtnClose", BtnClose)("sp2dBg", sp2dBg);
  }
};
