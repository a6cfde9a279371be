// From the draws to other screens, and back.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/LoadImageController.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/render/Texture.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/draws/DrawHistory.h"
#include "features/draws/DrawPoolRewardsShowPanel.h"
#include "features/draws/DrawProbabilityPanel.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PackageShop.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Draws.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/lists/CustomScrollView.h"

// Both serve only as template arguments here, so a declaration is enough.
class ChestLotteryScreen;
class ExchangeShopScreen;

using Bus = MessageDispatcher<UIMsg>;
using enum UISoundID;

void DrawCardPanel::BindLinks() {
  auto& c = *control;
  // Wraps an action without arguments into the callback BindClick takes, so that member calls and
  // static ones can be listed alike.
  auto bind = [this](Handle<SceneObject> button, auto then) { BindClick(button, {this, [then] { then(); }}); };
  bind(c.btnAddCurrency, [this] { BuyItem(HighCurrency); });
  bind(c.btnAddLowCurrency, [this] { BuyItem(LowCurrency); });
  bind(c.btnAddHighTrick, [this] { BuyItem(HighTicket); });
  bind(c.btnExchange, [this] { ToShopPanel(); });
  bind(c.btnPackageShop, [this] { OnClickBtnPackage(); });
  bind(c.btnGift, [] { AdvertGiftScreen::Show(AdvertGiftScreen::Offer::FirstDraws); });
  bind(c.btnGuideGift, [] { AdvertGiftScreen::Show(AdvertGiftScreen::Offer::GuidedFirstDraws); });
  bind(c.btnShowAd, [this] { ShowAd(); });
  bind(c.btnSpine, [this] { ShowAd(); });
  bind(c.btnYokePreview, [this] { OnClickBtnYokePreview(); });
  bind(c.btnHistory, [] { CClientSendMessage::SendDrawHistoryReq(); });
  bind(c.btnPedestals, [this] {
    SoundManager::PlayUISound(BtnNormalClick);
    GameUIRoots::OpenInsteadOf<ChestLotteryScreen>(this);
  });
  bind(c.btnShowRewards, [this] { ShowDetail(); });
  bind(c.btnDetial, [this] { ShowDetail(); });
  bind(c.backCloseAd, [this] {
    SoundManager::PlayUISound(BtnBack);
    Show(control->sprBack, false);
  });
  bind(c.lbPoolName->object, [this] { ShowRewards(); });
  bind(c.sprUpIcon->object, [this] { LoadBackground(); });
  Show(c.btnDetial, false);
}

// ---- Shops

void DrawCardPanel::BuyItem(int32 item) { GameUIRoots::OpenChangeCurrency(item, mPanelRoot); }

void DrawCardPanel::ToShopPanel() {
  SoundManager::PlayUISound(BtnNormalClick);
  std::string reason;
  // The check is handed reason, which becomes the tip when the shop is not open.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::SoulcoreShop, reason)) return Tip(reason);
  // Set before the request. The shop opens only in the callback below, so the tab is already
  // chosen by then.
  ExchangeShopScreenControl::firstOpenTabIndex = 0;  // soul cores
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq(
      {this, [this] { GameUIRoots::OpenInsteadOf<ExchangeShopScreen>(this); }});
}

void DrawCardPanel::OnClickBtnPackage() {
  SoundManager::PlayUISound(PayPop);
  CClientSendMessage::SendShopPackageInfoReq(On<&DrawCardPanel::OnPackages>(this));
}
void DrawCardPanel::OnPackages(const CNetRecvMsg& msg) {
  // A return code other than 0, no data and an empty list all end in the same tip.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<Proto::CS::ResShopPackageInfo>() : nullptr;
  if (!reply || reply->package_list().empty()) return Tip("UICommonCloseNow");
  // Made from its template at the first good answer and reused afterwards; each such answer fills
  // it again before it is shown.
  if (!goPackageShop) goPackageShop = AddChild(mPanelRoot, control->packageShop);
  goPackageShop->Init(reply);
  Show(goPackageShop, true);
}

// ---- The offer for those who draw: first a package, then the shop of packages

void DrawCardPanel::CheckGiftBtn(bool isForceShow) {
  // Gift and package shop exclude each other: guided and not bought shows the gift, guided and
  // bought the shop, not guided neither. isForceShow shows the gift whatever the store says.
  const auto offer = Store()->ShopInfoNew()->GetZUDEInfo();
  Show(control->btnGift, isForceShow || (offer.isGuided && !offer.isBought));
  Show(control->btnPackageShop, !isForceShow && offer.isGuided && offer.isBought);
}
void DrawCardPanel::HideGuideGiftBtn() { Show(control->btnGuideGift, false); }

// ---- Soul cores

void DrawCardPanel::ShowAd() {
  if (!selectPool()) return Console::Error("No pool of soul cores is chosen");
  if (!DataManager::Instance()->GetSoulcoreInfo(selectPool()->upid()))
    return Console::Error("There is no soul core " + std::to_string(selectPool()->upid()));
  Preview(selectPool()->upid());
}

void DrawCardPanel::Preview(int32 soulCoreId) {
  if (!DataManager::Instance()->GetSoulcoreInfo(soulCoreId)) return;
  // The panel is held through a Handle because the callback may run after Preview has returned.
  GameUIRoots::Open<SoulCorePreviewScreen>({.post = [self = Handle<DrawCardPanel>(this), soulCoreId] {
    auto preview = GameUIRoots::Get<SoulCorePreviewScreen>();
    preview->SetLastUIScreen(false, {self->mPanelRoot});
    preview->OpenCrdCultivate(soulCoreId, true);
    // The pool's name is kept, not its pointer: loading the panel again clears the selection, so
    // the pool has to be chosen anew.
    preview->afterTrial = [pool = self->selectPool()->poolnmae()] {
      GameUIRoots::Open<DrawCardPanel>({.post = [pool] { GameUIRoots::Get<DrawCardPanel>()->ChangeSelectPool(pool); }});
    };
    preview->SetOnCloseCallback([] {  // the stage begins anew
      auto stage = MainCityTimeLineCtrl::Instance;
      // The city's stage may be absent; then there is nothing to restart.
      if (!stage) return;
      Show(stage->DrawCardTimeline, false);
      Show(stage->DrawCardTimeline, true);
    });
  }});
}

void DrawCardPanel::OnClickBtnYokePreview() {
  const int32 yoke = selectPool() ? selectPool()->yoke_id() : 0;
  if (yoke == 0) return;
  // Once loaded, the tips are kept and only filled anew.
  if (yokeTip) return ShowYoke(yoke);
  AttachAsset("Prefab/UI/$SkillLinkScreen/SoulCoreFetterTips.prefab", GameUIRoots::Instance->fixedLayout4,
              {this, [this, yoke](Handle<SceneObject> tips) {
                 // Two clicks before the first load is done start two loads. The second to arrive
                 // finds yokeTip set and removes its own copy.
                 if (yokeTip) return Destroy(tips);  // of another click
                 yokeTip = tips->Get<SkillLInkTips>();
                 auto own = mPanelRoot->Get<Panel>();
                 for (size_t i = 0; i < yokeTip->infoPanels.size(); i++) {
                   // Offsets from the panel's own values put the tips above it and keep their
                   // panels in order: with an own depth of 20, the first gets 1020 and the second
                   // 1021.
                   yokeTip->infoPanels[i]->depth = own->depth + static_cast<int32>(i) + 1000;
                   yokeTip->infoPanels[i]->sortingOrder = own->sortingOrder + static_cast<int32>(i) + 15;
                 }
                 ShowYoke(yoke);
               }});
}

// Taps on the tips don't turn the ring below.
void DrawCardPanel::ShowYoke(int32 yoke) {
  Show(yokeTip, true);
  SetCardsTouchable(false);
  // The close callback undoes SetCardsTouchable(false); without it the ring would stay dead to
  // taps after the tips are gone.
  yokeTip->SetCloseCallback(Action<>(this, [this] { SetCardsTouchable(true); }));
  yokeTip->ShowFetterTips(yoke, false);
}
void DrawCardPanel::SetCardsTouchable(bool on) {
  // Cards without a child BtnWorld1 are passed over.
  for (auto& card : control->customScroll->scrollViewItems)
    if (auto button = card->object->Find("BtnWorld1")) button->Get<BoxCollider>()->SetEnabled(on);
}

// ---- What the pool has given, and may give

void DrawCardPanel::UpdateDrawHistory() {
  std::vector<Shared<Proto::CS::DrawHistory>> records;
  auto all = Store()->drawHistory;
  // Draws are matched by the pool's name, not its id. A record points into the whole reply and
  // shares its ownership, so it stays valid for as long as the list is held.
  for (auto& draw : *all->mutable_drawhistorytlist())
    if (selectPool() && draw.poolnmae() == selectPool()->poolnmae()) records.push_back({all, &draw});
  control->drawHistory->InitDrawCard(records);
}

void DrawCardPanel::ShowDetail() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (selectPool()) control->probabilityPanel->OpenProbabilityPanel(selectPool());
}

void DrawCardPanel::ShowRewards() {
  SoundManager::PlayUISound(BtnNormalClick);
  auto& pool = *selectPool();
  control->rewardPanel->Init({pool.rewardids().begin(), pool.rewardids().end()}, pool.upid());
  Bus::SendMessage(UIMsg::HideDrawGuide, 0, 0);
}

// ---- The pool's picture, for a moment

void DrawCardPanel::LoadBackground() {
  const std::string address = selectPool() ? selectPool()->backgroundimage() : "";
  // Without a picture the tap leads to the core's preview instead; ShowAd itself reports that no
  // pool is chosen.
  if (address.empty()) return ShowAd();
  // Kept in a member because the callback reads its Texture and may run after this method has
  // returned; a local loader would be gone by then.
  picture_ = std::make_shared<LoadImageController>();
  picture_->LoadImage(address, "", address, Action<>(this, [this] {
                        control->sprBack->mainTexture = picture_->Texture;
                        StartRoutine(ShwoSpr());
                      }));
}

Routine DrawCardPanel::ShwoSpr() {
  // backCloseAd may hide the picture sooner; hiding it again after 3 seconds then changes nothing.
  Show(control->sprBack, true);
  AWAIT(Seconds(3));
  Show(control->sprBack, false);
}
