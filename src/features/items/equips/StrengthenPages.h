/*
 * Declares the pages as plain holders of handles, each with one Fields override and no handlers or
 * state of its own. Small gem controls are put together into larger ones: an item into the bag, a
 * property into the tip, and bag, holes and properties into the two gem screens. Whoever fills a
 * page goes through these public members, so a member that is added must also be listed in Fields.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Further pages that layouts of the strengthen screen can hold. They only show what stands in them.

class StrengthenWsControl final : public UIControlBase {  // a piece is washed
 public:
  Handle<Grid> washItemGrid;
  Handle<ScrollView> washItemScrollView;
  Handle<Sprite> spEquipIcon, spEquipQuality;
  Handle<Toggle> tgBag, tgEquipped, tgNormalWash, tgVipWash;
  Handle<SceneObject> btnWashType, btnWashValue, btnReset, btnSave;
  Handle<Label> lbStoneCost, lbGoldCost, lbDiamondCost, lbWashCount, lbResetCount, lbValue, lbNewValue;
  void Fields(FieldList& f) override;
};

class StrengthenRfControl final : public UIControlBase {  // a place of the body is refined
 public:
  Handle<Sprite> spIcon, spQuality;
  Handle<Label> lbName, lbLevel, lbNextLevel, lbProperty, lbNextProperty, lbMaterialCost, lbGoldCost, lbOdds;
  Handle<SceneObject> btnRefine, btnAutoRefine;
  Handle<Slider> experience;
  void Fields(FieldList& f) override;
};

// ---- Gems

class StrengthenInGemBagItemControl final : public UIControlBase {
 public:
  Handle<Sprite> spIcon, spQuality;
  Handle<Label> lbName, lbCount;
  Handle<SceneObject> btnClick, goSelected;
  void Fields(FieldList& f) override;
};

class StrengthenInGemBagControl final : public UIControlBase {
 public:
  Handle<Grid> grid;
  Handle<ScrollView> scrollView;
  // One handle, not a list: it is the pattern for entries, while grid and scrollView are where
  // they are laid out.
  Handle<StrengthenInGemBagItemControl> item;  // to copy from
  void Fields(FieldList& f) override;
};

class StrengthenInGemPosControl final : public UIControlBase {  // a hole for one
 public:
  Handle<Sprite> spIcon, spEmpty;
  Handle<SceneObject> btnClick, goLocked, goSelected;
  void Fields(FieldList& f) override;
};

class StrengthenInGemPropControl final : public UIControlBase {  // what one gives
 public:
  Handle<Label> lbName, lbValue;
  void Fields(FieldList& f) override;
};

class StrengthenInGemTipControl final : public UIControlBase {
 public:
  Handle<Sprite> spIcon, spQuality;
  Handle<Label> lbName;
  // The same control as in the screens' own properties lists, but a single one: a tip has room for
  // one property.
  Handle<StrengthenInGemPropControl> property;
  Handle<SceneObject> btnInlay, btnRemove, btnClose;
  void Fields(FieldList& f) override;
};

class GemInlayScreenControl final : public UIControlBase {
 public:
  Handle<StrengthenInGemBagControl> bag;
  // Nothing here ties a position to the property of the same index. The two lists only agree in
  // the 6 that Fields gives them.
  std::vector<Handle<StrengthenInGemPosControl>> positions;
  std::vector<Handle<StrengthenInGemPropControl>> properties;
  Handle<StrengthenInGemTipControl> tip;
  Handle<SceneObject> btnClose;
  void Fields(FieldList& f) override;
};

// Holds the same bag, position and property controls as GemInlayScreenControl, but shares no base
// with it beyond UIControlBase. Code for both must take those members, not the screen. There is no
// tip here.
class GemPlateScreenControl final : public UIControlBase {
 public:
  Handle<StrengthenInGemBagControl> bag;
  std::vector<Handle<StrengthenInGemPosControl>> positions;
  std::vector<Handle<StrengthenInGemPropControl>> properties;
  Handle<Label> lbLevel;
  Handle<SceneObject> btnClose;
  void Fields(FieldList& f) override;
};
