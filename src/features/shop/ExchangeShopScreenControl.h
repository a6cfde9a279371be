#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/items/equips/EquipContrastControl.h"
#include "features/shop/NormalExchangePanel.h"
#include "features/soulcores/SoulCoreExchangePanel.h"
#include "ui/widgets/Prices.h"

// A tab of the exchange shop, locked until its function is open.
class ShopTab final : public UIControlBase {
 public:
  Handle<Label> tabName;
  Handle<Toggle> toggle;
  Handle<SceneObject> spLock, redPoint;
  int32 index = 5;                        // its place: the tab with the largest index comes first
  bool isLock = false, isClosed = false;  // the function isn't open yet; and the tab neither
  int32 function = 0;
  int32 tabId = 0;  // of the server's; 0: soul cores

  void SetSoulCores();
  void SetTabData(const Proto::CS::normalShopTabs& tab);
  void ShowMark();  // for new goods
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tabName", tabName)("toggle", toggle)("spLock", spLock)("redPoint", redPoint)("index", index, Optional);
  }

 private:
  void SetFunction(int32 id, const char* unlockTips);
};

class ExchangeShopScreenControl final : public UIControlBase {
 public:
  // What the next one opens on: a tab by its place, or the first with this word in its name.
  static inline int32 firstOpenTabIndex = -1;
  static inline std::string firstOpenTabKeyWord;

  Handle<Grid> tabTable;
  Handle<ShopTab> tabTemplate;
  Handle<SoulCoreExchangePanel> soulCoreExPanel;
  Handle<NormalExchangePanel> normalExchangePanel;
  std::vector<Handle<PriceItem>> currency;
  Handle<SceneObject> btnAddLowPiece, btnAddHighPiece, btnClose, SoulCoreRoot;
  Handle<EquipContrastControl> equipCompareItem;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tabTable", tabTable)("tabTemplate", tabTemplate)("soulCoreExPanel", soulCoreExPanel);
    f("normalExchangePanel", normalExchangePanel)("currency", currency, 3)("btnAddLowPiece", btnAddLowPiece);
    f("btnAddHighPiece", btnAddHighPiece)("btnClose", btnClose)("SoulCoreRoot", SoulCoreRoot, Optional);
    f("equipCompareItem", equipCompareItem);
  }
};
