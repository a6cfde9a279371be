/*
 * Shows the two editions of the season with their prices and rewards, previews single rewards and
 * starts a purchase. ShowScreen and InitPayShopPassportBuy are the two ways in; both end up in
 * ShowOffers, which sets the buttons from PassportInfoManager and refills the reward cells through
 * FillRewards and FillCells. A click on a cell runs Select and then Preview, a click on a buy
 * button runs Buy. The same ShowOffers runs again on the Passport_Info message, so an open panel
 * follows changes of the season's data. isInPayShop decides which cells can be selected and where
 * a fashion is previewed.
 */
#include "features/quests/passport/PassportBuyPanel.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_transactions.pb.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/shop/ShopWords.h"
#include "features/skills/fashion/FashionPreviewScreen.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

using namespace Proto::CS;
using Proto::Com::IT_Fashion, Proto::Com::IT_FashionFragment, Proto::Com::IT_SoulCore;

namespace {

Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }

}  // namespace

void PassportBuyPanel::Start() {
  BindClick(btnClose, On<&PassportBuyPanel::OnClickBtnClose>(this));
  BindClick(btnBuy, {this, [this] { Buy(PBT_Normal); }});
  BindClick(btnBuyHigh, {this, [this] { Buy(PBT_High); }});
  // The owned buttons take the place of the buy buttons in ShowOffers and only answer with a sound
  // and a tip.
  for (auto& owned : {btnHaveBuy, btnHaveBuyHigh}) BindClick(owned, On<&PassportBuyPanel::TellOwned>(this));
  BindClick(btnClosePreview, {this, [this] {
                                Show(fashionPanel, false);
                                for (auto& label : {lbRewardName, lbRewardDes}) SetTxt(label, "");
                              }});
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Passport_Info, On<&PassportBuyPanel::ShowOffers>(this));
}

// ---- Showing it

void PassportBuyPanel::ShowScreen() {
  TittleBar::ShowTittle(false);
  // Has to come before the loop, which reads the cells that it fills and relies on the click
  // handlers that it binds.
  ShowOffers();
  for (auto& cell : rewardItemListRight) {
    auto item = cell->object->ActiveSelf() && cell->mItemVo
                    ? DataManager::Instance()->GetItemInfo(cell->mItemVo->itemId)
                    : nullptr;
    if (!item || (item->type() != IT_Fashion && item->type() != IT_FashionFragment)) continue;
    // Opens the preview of the first fashion by clicking its cell, so it takes the same path as a
    // player's click.
    ExecuteClickEvents(cell->btnIcon);
    break;
  }
  if (auto button = btnClose->Get<Widget>(); button && FullFitScreen)
    button->SetAnchor(FullFitScreen, 80, -41, 157, -8);
}

void PassportBuyPanel::InitPayShopPassportBuy() {
  // Set before ShowOffers, because FillCells reads it: in the shop a soul core can't be selected
  // for a preview.
  isInPayShop = true;
  Show(object->Find("back"), false);  // the shop has a background and a close button of its own
  Show(btnClose, false);
  for (auto [edition, x] : {std::pair{"normal", -240.0f}, {"high", 240.0f}})  // previews have a screen of their own
    if (auto card = object->Find(edition)) card->localPosition.x = x;
  ShowOffers();
}

// Picks one button for an edition: owned, for sale, or none if the server has sent no offer. Runs
// on opening and again on Passport_Info, so it must bear repeating while a preview is open.
void PassportBuyPanel::ShowOffers() {
  auto passport = Passport();
  auto normal = passport->NormalBuyInfo(), high = passport->HighBuyInfo();
  Show(btnHaveBuy, passport->IsBuy());
  Show(btnBuy, !passport->IsBuy() && normal);
  if (!passport->IsBuy() && normal) SetTxt(lbNormalPrice, PriceInMoney(normal->transactions_id()));

  // An owner of the normal edition pays the upgrade offer, others the full one. The high offer
  // must exist in both cases, since Buy also reads its transaction.
  auto offer = passport->BuyType() == PBT_Normal ? passport->UpgradeBuyInfo() : high;
  const bool isForSale = passport->BuyType() != PBT_High && offer && high;
  Show(btnHaveBuyHigh, passport->BuyType() == PBT_High);
  Show(btnBuyHigh, isForSale);
  if (isForSale) SetTxt(lbHighPrice, PriceInMoney(offer->transactions_id()));
  SetTxt(lbTimeCounter, GetUIText("UIPassportScreen_Remain") + Ex::FormatTimeStrWithDays(passport->LeftActivityTime()));

  // Another season has other clothes.
  const int32 previewed = selected_ ? selected_->mItemVo->itemId : 0;
  // FillRewards reuses the cells, so the selected cell may hold another item afterwards. The id is
  // taken before and compared after, and an open fashion preview is renewed only if it differs.
  FillRewards();
  if (selected_ && selected_->mItemVo->itemId != previewed && fashionPanel->ActiveInHierarchy()) Select(selected_);
}

// Those of the level with the season's clothes, and what all levels together bring of two currencies.
void PassportBuyPanel::FillRewards() {
  constexpr int32 kSummed[] = {kHighTicket, kTideShell};
  auto passport = Passport();
  const int32 level = passport->GetFashionClothLevel();
  auto rewards = passport->LevelRewardDic().Or(level);
  // Before the season's data has come there is no such level, and the cells stay as they are.
  if (!rewards) return;
  for (auto* labels : {&lbLevelLeft, &lbLevelRight})
    for (auto& label : *labels) SetTxt(label, GetUIText("uiShowLevel2", {std::to_string(level)}));
  Map<int32, int32> items;
  for (auto& reward : rewards->high_reward()) items[reward.item_id()] += reward.item_count();
  // Adds the two currencies from the other levels; the chosen level is already in items and would
  // count twice. If it brings 50 tickets and two others bring 30 and 20, the cell shows 100. The
  // repeated reward adds nothing, as FilterReward has emptied its high list.
  for (auto& [one, all] : passport->LevelRewardDic())
    for (auto& reward : all->high_reward())
      if (all != rewards && Has(kSummed, reward.item_id())) items[reward.item_id()] += reward.item_count();
  FillCells(rewardItemListLeft, items);
  FillCells(rewardItemListRight, items);
  for (auto* cells : {&rewardItemListLeft, &rewardItemListRight})
    cells->front()->object->Parent()->Get<Grid>()->Reposition();
  auto high = passport->HighBuyInfo();
  auto gifts = high ? MapOf(high->reward()) : Map<int32, int32>();
  // The mark isn't part of the offer's own rewards, so it is put in here, and it shows even when
  // there is no high offer.
  gifts.Add(kMarkOfPatrons, 1);
  FillCells(buyRewardItemList, gifts);
  gridBuyReward->Reposition();
}

// Puts the items into the cells in the order of the map. Items beyond the last cell are dropped,
// and cells left over are hidden: two items in four cells hide the last two. Clicks are bound anew
// on each refill, since a cell may change from a fashion to a plain item.
void PassportBuyPanel::FillCells(const Cells& cells, const Map<int32, int32>& items) {
  size_t filled = 0;
  for (auto& [id, count] : items) {
    if (filled == cells.size()) break;
    auto cell = cells[filled++];
    cell->object->SetActive(true);
    cell->SetItemIcon(id, count);
    auto item = DataManager::Instance()->GetItemInfo(id);
    auto fashion = FashionOf(id);
    // Pets count as fashions by item type, but they keep the cell's own click instead of the
    // preview.
    const bool isPet = fashion && fashion->fashion_type() == Proto::Com::FT_Pet;
    const bool isFashion = item && (item->type() == IT_Fashion || item->type() == IT_FashionFragment) && !isPet;
    if (isFashion || (item && item->type() == IT_SoulCore && !isInPayShop))
      BindClick(cell->btnIcon, {this, [this, cell] { Select(cell); }});
    else
      cell->BindClick();
  }
  for (; filled < cells.size(); filled++) cells[filled]->object->SetActive(false);
}

// ---- What a reward looks like

void PassportBuyPanel::Select(Handle<ItemShowCompent> cell) {
  selected_ = cell;
  // The shop has no use for the description below, so only the preview follows.
  if (isInPayShop) return Preview(cell->mItemVo->itemId);
  const std::string level = std::to_string(Passport()->GetFashionClothLevel());
  // The cells of the level and those of the purchase gift share this method; the list a cell
  // belongs to decides which text explains it.
  const bool isOfLevel = std::ranges::count(rewardItemListLeft, cell) || std::ranges::count(rewardItemListRight, cell);
  SetTxt(lbRewardDes, isOfLevel ? GetUIText("UIPassportScreen_HighRewardResTip", {level})
                                : GetUIText("UIPassportScreen_HighEditionTip"));
  Preview(cell->mItemVo->itemId);
}

void PassportBuyPanel::Preview(int32 id) {
  // Both previews go first, so an unknown item or one without a fashion row leaves neither on
  // screen.
  Show(spinePanel, false);
  Show(fashionPanel, false);
  auto item = DataManager::Instance()->GetItemInfo(id);
  if (!item) return;
  if (item->type() != IT_SoulCore) {
    auto fashion = FashionOf(id);
    if (!fashion) return;
    isInPayShop ? FashionPreviewScreen::ShowPreviewFashion(fashion) : PreviewFashion(fashion);
  } else if (spinePanel) {
    const int32 core = item->effect_value();
    // The name is set by the callback of the loading, not at once.
    auto shown = [this, core](Handle<SceneObject>) {
      if (auto row = DataManager::Instance()->GetSoulcoreInfo(core)) SetTxt(lbRewardName, GetUIText(row->name()));
    };
    Show(spinePanel, true);
    // One below the description panel, so that the text is drawn over the figure.
    spinePanel->LoadSpine(core, desPanel ? desPanel->sortingOrder - 1 : 0, {this, shown});
  }
}

void PassportBuyPanel::PreviewFashion(Ptr<Data::FashionInfo> row) {
  // Built at the first preview and reused for later ones until OnClose drops it.
  if (!previewFashionModel) previewFashionModel.emplace(fashionParent, camera3D, texture3D, dragObject, 1500, 1024);
  auto store = Store();
  SetTxt(lbRewardName, GetUIText(row->fashion_name()));
  previewFashionModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(), MakeShared<LoadFashionInfo>(row),
                                       nullptr, 180, 1);
  Show(fashionPanel, true);
}

// ---- Buying

void PassportBuyPanel::Buy(PassportBuyType edition) {
  auto passport = Passport();
  // Refuses what is already covered: anything for an owner of the high edition, and the normal one
  // for an owner of either. The null handle keeps TellOwned from playing its sound.
  if (passport->BuyType() == PBT_High || (edition == PBT_Normal && passport->IsBuy())) return TellOwned(nullptr);
  Click();
  auto normal = passport->NormalBuyInfo(), high = passport->HighBuyInfo();
  // The offers are used without a null check; ShowOffers shows a buy button only while those
  // needed here exist.
  auto paid = edition == PBT_Normal ? normal : passport->IsBuy() ? passport->UpgradeBuyInfo() : high;
  const int32 transaction = paid->transactions_id();
  // An upgrade is paid with its own transaction but reported under that of the high edition. Both
  // ids are copied out, so the callbacks don't depend on the offers still being there.
  const int32 reported = (edition == PBT_Normal ? normal : high)->transactions_id();
  CClientSendMessage::SendTransactionReq(
      [=] {
        CClientSendMessage::SendTransactionReq(transaction);
        QevCollectClient::UpdateProduceStartOrderCount(QevCollectBillingEntrance::PassportSC, reported);
      },
      [=] { CClientSendMessage::SendPassportHighBuyReq(edition); });
}

void PassportBuyPanel::TellOwned(Handle<SceneObject> button) {
  if (button) SoundManager::PlayUISound(UISoundID::NoClick);
  Tip("PushTipPurchased");
}

void PassportBuyPanel::UpdateQevCollect(QevCollectBillingEntrance entrance) {
  std::vector<int32> transactions;
  // Only existing offers are passed on, and the upgrade offer isn't among them.
  for (auto& offer : {Passport()->NormalBuyInfo(), Passport()->HighBuyInfo()})
    if (offer) transactions.push_back(offer->transactions_id());
  QevCollectClient::UpdateBillingDisplay(entrance, transactions);
}

// ---- Closing

void PassportBuyPanel::OnClickBtnClose(Handle<SceneObject> button) {
  if (button) SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
  TittleBar::ShowTittle(true);
  TittleBar::HideBackground();
  if (auto screen = GameUIRoots::Get<PassportScreen>()) Show(screen->control->passportMainPanel, true);
}
void PassportBuyPanel::OnClose() { previewFashionModel.reset(); }

void PassportBuyPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("isInPayShop", isInPayShop, Optional)("btnClose", btnClose)("btnBuy", btnBuy)("btnHaveBuy", btnHaveBuy);
  f("btnBuyHigh", btnBuyHigh)("btnHaveBuyHigh", btnHaveBuyHigh)("lbNormalPrice", lbNormalPrice);
  f("lbHighPrice", lbHighPrice)("lbTimeCounter", lbTimeCounter, Optional)("rewardItemListLeft", rewardItemListLeft, 4);
  f("rewardItemListRight", rewardItemListRight, 4)("buyRewardItemList", buyRewardItemList, 4);
  f("lbLevelLeft", lbLevelLeft, 1)("lbLevelRight", lbLevelRight, 1)("gridBuyReward", gridBuyReward);
  // FullFitScreen, spinePanel and desPanel may be missing, which is why the code above tests them
  // before use.
  f("FullFitScreen", FullFitScreen, Optional)("lbRewardName", lbRewardName, Optional);
  f("lbRewardDes", lbRewardDes, Optional)("fashionPanel", fashionPanel)("fashionParent", fashionParent);
  f("btnClosePreview", btnClosePreview, Optional)("texture3D", texture3D)("camera3D", camera3D);
  f("dragObject", dragObject)("spinePanel", spinePanel, Optional)("desPanel", desPanel, Optional);
}
