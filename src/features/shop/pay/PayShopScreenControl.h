/*
 * Gathers the scene handles that the pay shop screen drives: the page and tab buttons, a panel for
 * each kind of goods, the currency row and the red points. Fields pairs each handle with a name,
 * so the screen code can use typed members instead of searching the scene. The class holds no
 * logic and no state of its own; the screen decides what is shown.
 */
#pragma once
#include "features/quests/passport/PassportBuyPanel.h"
#include "features/shop/GoodsShowPanel.h"
#include "features/shop/HunYuShopPanel.h"
#include "features/shop/PicShowPanel.h"
#include "features/shop/pay/FundPanel.h"
#include "features/shop/pay/MonthlyCardPanel.h"

class PayShopScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;
  std::vector<Handle<SceneObject>> btnPageList;  // each with "goSelect" and "goUnSelect", as the tabs
  Handle<SceneObject> btnRecommend, btnDaily, btnChapter, btnFundNormal, btnFundHigh;
  Handle<Grid> gridBtnList;
  Handle<ScrollView> scrollViewBtnList;
  Handle<SceneObject> goBtnSelectEff;

  Handle<PicShowPanel> picShowPanel;
  Handle<HunYuShopPanel> HunYuPanel;
  // Five panels share one type, so the compiler won't notice if two are swapped. Only the name in
  // Fields tells them apart.
  Handle<GoodsShowPanel> smallGoodsShowPanel, bigGoodsShowPanel, chapterPackagePanel, marketPanel, versionExchangePanel;
  Handle<MonthlyCardPanel> monthlyCardPanel;
  Handle<FundPanel> fundPanel;
  Handle<PassportBuyPanel> passportPanel;

  Handle<Label> lbHighCurrency, lbLowCurrency, lbHighTicket, lbVersionCurrency, lbGold;
  Handle<SceneObject> btnAddCurrency, btnAddLowCurrency, btnAddHighTrick, btnAddVersionCurrency;
  Handle<SceneObject> highCurrencyBg, lowCurrencyBg, versionCurrencyBg;

  // Every red point is Optional in Fields, so code that touches one must cope with an empty
  // handle.
  Handle<SceneObject> goFundRedPoint, goNormalFundRP, goHighFundRP, goMonthCardPoint, goSaleRedPoint,
      goSaleRecommeedRedPoint, goDailyShopRP;

  // The base class lists its own fields first. The strings repeat the members' spelling, odd ones
  // included, so a rename has to keep the string that the layout uses.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnPageList", btnPageList, 8)("btnRecommend", btnRecommend)("btnDaily", btnDaily);
    f("btnChapter", btnChapter)("btnFundNormal", btnFundNormal)("btnFundHigh", btnFundHigh);
    f("gridBtnList", gridBtnList)("scrollViewBtnList", scrollViewBtnList, Optional);
    f("goBtnSelectEff", goBtnSelectEff, Optional)("picShowPanel", picShowPanel)("HunYuPanel", HunYuPanel);
    f("smallGoodsShowPanel", smallGoodsShowPanel)("bigGoodsShowPanel", bigGoodsShowPanel);
    f("chapterPackagePanel", chapterPackagePanel)("marketPanel", marketPanel);
    f("versionExchangePanel", versionExchangePanel)("monthlyCardPanel", monthlyCardPanel)("fundPanel", fundPanel);
    f("passportPanel", passportPanel)("lbHighCurrency", lbHighCurrency)("lbLowCurrency", lbLowCurrency);
    f("lbHighTicket", lbHighTicket)("lbVersionCurrency", lbVersionCurrency)("btnAddCurrency", btnAddCurrency);
    // The only currency label that may be absent.
    f("lbGold", lbGold, Optional);
    f("btnAddLowCurrency", btnAddLowCurrency)("btnAddHighTrick", btnAddHighTrick);
    f("btnAddVersionCurrency", btnAddVersionCurrency)("highCurrencyBg", highCurrencyBg)("lowCurrencyBg", lowCurrencyBg);
    f("versionCurrencyBg", versionCurrencyBg)("goFundRedPoint", goFundRedPoint, Optional);
    f("goNormalFundRP", goNormalFundRP, Optional)("goHighFundRP", goHighFundRP, Optional);
    f("goMonthCardPoint", goMonthCardPoint, Optional)("goSaleRedPoint", goSaleRedPoint, Optional);
    f("goSaleRecommeedRedPoint", goSaleRecommeedRedPoint, Optional)("goDailyShopRP", goDailyShopRP, Optional);
  }
};
