/*
 * Binds the widgets of the screen for a trial broken off: the hero's state, the layer, the drops
 * so far and the partner's card.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

class TTOBTempBreakControl final : public UIControlBase {
 public:
  Handle<SceneObject> backCityBtn, dropObj, imageObj;
  Handle<Label> hpLb, enLb, cureLayerLb;
  Handle<Grid> dropItemGrid;
  Handle<DropItemInfo> dropItemInfo;  // to copy from
  Handle<ScrollView> dropScrollView;
  Handle<Label> name_, level_, battleNum;  // of the partner's image
  Handle<Sprite> camp, icon, kuang;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("backCityBtn", backCityBtn)("dropObj", dropObj)("imageObj", imageObj)("hpLb", hpLb)("enLb", enLb);
    f("cureLayerLb", cureLayerLb)("dropItemGrid", dropItemGrid)("dropItemInfo", dropItemInfo);
    f("dropScrollView", dropScrollView)("name_", name_)("level_", level_)("battleNum", battleNum)("camp", camp);
    // A prefab may do without kuang, as it alone is registered as Optional; the other names are
    // expected to exist.
    f("icon", icon)("kuang", kuang, Optional);
  }
};
