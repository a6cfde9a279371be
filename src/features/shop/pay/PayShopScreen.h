#pragma once
#include <optional>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class PayShopScreenControl;
enum class UIMsg : int32;

// The shop for what money buys: a page for each kind, on two of them with tabs.
class PayShopScreen final : public Screen<PayShopScreenControl> {
 public:
  static inline int32 defaultIndex = 1;  // page that it opens on; then the page shown

  void SelectMainPage(int32 page);
  void SelectSecondaryPage(int32 page);             // 1 daily goods, 2 high funds
  void InitBackScreen(Handle<SceneObject> screen);  // makes room until the shop closes
  void ChangeShop(Proto::CS::ShopIndex shop);       // to the page that sells it

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  using Msg = const Message<UIMsg>&;
  void BindButtons();
  void BuyCurrency(int32 item);
  void OnClickBtnPageSelect(Handle<SceneObject> button);
  void OnClickBtnSecondaryPageSelect(Handle<SceneObject> button);
  void UpdateLeftMenu(int32 page);
  void UpdateRightWindow(int32 page);
  void UpdateTab();
  void ShowWindow(Handle<Component> panel);
  void TagViewPositionFix();
  void UpdateCurrency();
  void UpdateRedPoints();

  void OnShopBuyRes();
  void OnJumpPage(Msg message);
  void OnShopInfo();
  void OnRedPointRefresh(Msg message);
  void OnPassportBuy(Msg message);

  Handle<SceneObject> currentBtnPage, currentBtnSecondaryPage, currentWindowPanel;
  std::vector<Handle<SceneObject>> backScreen;
  std::optional<CoverTitle> title_;
};
