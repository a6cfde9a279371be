#pragma once
#include "Forward.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class EquipContrastControl;
class ExchangeShopScreenControl;
class ShopTab;
enum class FunctionType : int32;

// Shops that trade items for items, each on a tab: first that for soul cores, then those that the server has opened.
class ExchangeShopScreen final : public Screen<ExchangeShopScreenControl> {
 public:
  static inline int32 currSelectShotType = 0;  // of the shop shown

  void ClickMainTab(Handle<ShopTab> tab);
  bool ClickMainTab(const std::string& word);  // the first one with this word in its name; false when there is none
  std::string ShownTab() const;                // its name
  Handle<EquipContrastControl> ShowComparison();
  void OnClickBtnEquipShowPanelClose();

  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;

 private:
  void InitTabs();
  void OpenFirst();
  void OnClickTab(Handle<ShopTab> tab);
  bool TakeTurn();  // false right after the last change
  void OnSeen(Handle<ShopTab> tab);
  void InitCurrency();

  bool canRefresh = true;
  std::vector<Handle<ShopTab>> tabs_;  // soul cores, then as the server has them
  Handle<ShopTab> shown_;
  std::optional<CoverTitle> title_;
};
