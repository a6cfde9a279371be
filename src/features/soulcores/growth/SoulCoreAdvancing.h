/*
 * Declares the page that advances one soul core: the bound widgets, the panel that fills them and
 * the row type for the list beside it. When the bag changes, the inherited FollowBag calls Offer
 * and then ShowChoice, so one call brings both the list and the advance info up to date.
 */
#pragma once
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"

class DropItemInfo;

class SoulCoreAdvancedControl final : public UIControlBase {
 public:
  Handle<Label> lbSoulcoreTitle, lbAdvancedSure, lbAdvancedSureNoEnough, lbAdvancedMax, lbCurrNum;
  Handle<SceneObject> btnAdvancedSure, btnAdvancedSureNoEnough, btnAdvancedMax;
  Handle<Grid> materialItemGrid;
  Handle<DropItemInfo> materialItem;  // template
  Handle<SceneObject> unSelectRedPoint, selectRedPoint;
  void Fields(FieldList& f) override;
};

// The next advance level, for items. The list beside it shows the cores that can have one.
class SoulCoreBagAdvanced final : public SoulCoreGrowPanel {
 public:
  Handle<SoulCoreAdvancedControl> mControl;
  void SetUp() override;
  void UpdatePanel() override;
  bool SelectItem(int32 id) override;  // the core that shall grow
  void UpdateAdvancedInfo();

 private:
  void Offer() override;
  // The base version refreshes the list alone; here the advance info is redrawn as well, before
  // the list.
  void ShowChoice() override {
    UpdateAdvancedInfo();
    UpdateSelected();
  }
  void ShowCosts();
  void OnClickAdvancedSure();
  void OnClickAdvancedSureNoEnough();
  std::vector<Handle<DropItemInfo>> cells_;
  Map<int32, int32> costs_;
};

class SoulCoreBagAdvancedItem final : public SoulCoreBagItem {
 public:
  using SoulCoreBagItem::UpdateSoulCoreItem;
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) override;
  void OnClickSoulCoreItem(Handle<SceneObject> btn) override;
  void Start() override;
};
