/*
 * Holds what ChargeRewardScreen fills; itemList has three rows in order of day, the first being
 * day 1.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/activities/ChargeRewardItem.h"
#include "ui/UIControlBase.h"

class ChargeRewardScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, traTitle;
  std::vector<Handle<ChargeRewardItem>> itemList;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("traTitle", traTitle)("itemList", itemList, 3);
  }
};
