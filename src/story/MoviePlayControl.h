/*
 * Names the film player and the skip button to the field list, after the base fields.
 */
#pragma once
#include "story/MoviePlayerCtrl.h"
#include "ui/UIControlBase.h"

class MoviePlayControl final : public UIControlBase {
 public:
  Handle<MoviePlayerCtrl> MovieCtrl;
  Handle<SceneObject> SkipBtn;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("MovieCtrl", MovieCtrl)("SkipBtn", SkipBtn);
  }
};
