#pragma once
#include "engine/render/Camera.h"
#include "features/items/StrengthStPanel.h"
#include "ui/UIControlBase.h"

// A place of the body with what the role wears there.
class EquipWearPosInfo final : public Component {
 public:
  int32 wearPos = 0;
  void UpdateUI();
  void Awake() override;
  void Fields(FieldList& f) override {
    f("wearPos", wearPos, Optional)("spNoIcon", spNoIcon)("spItemIcon", spItemIcon)("spriteQuality", spriteQuality);
    f("lblName", lblName)("lblLevel", lblLevel)("btnClick", btnClick);
  }

 private:
  Handle<SceneObject> spNoIcon, btnClick;
  Handle<Sprite> spItemIcon, spriteQuality;
  Handle<Label> lblName, lblLevel;
};

class StrengthenScreenControl final : public UIControlBase {
 public:
  std::vector<Handle<EquipWearPosInfo>> wearPosItems;
  Handle<StrengthStPanel> goST;
  Handle<SceneObject> effectQHSuccess, effectQHFailed;  // templates
  Handle<SceneObject> goNpcBg, goRefineScroll;
  Handle<Camera> camera3d;
  Handle<TextureWidget> texture3d;
  Handle<Label> lbEquipList, lbStrengthenLevel, lbStrengthenCost;
  Handle<Grid> ScrollGrid;
  Handle<StrengBagItem> bagItem;          // template
  std::vector<Handle<Toggle>> tgFilters;  // all, weapons, armour, jewellery
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("wearPosItems", wearPosItems, 10)("goST", goST)("effectQHSuccess", effectQHSuccess);
    f("effectQHFailed", effectQHFailed)("goNpcBg", goNpcBg, Optional)("goRefineScroll", goRefineScroll, Optional);
    f("camera3d", camera3d, Optional)("texture3d", texture3d, Optional)("lbEquipList", lbEquipList);
    f("lbStrengthenLevel", lbStrengthenLevel)("lbStrengthenCost", lbStrengthenCost)("ScrollGrid", ScrollGrid);
    f("bagItem", bagItem)("tgFilters", tgFilters, 4);
  }
};
