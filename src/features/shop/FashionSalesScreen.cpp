/*
 * Sells fashions on one screen in two ways, as pages of goods paid for with tickets and as packs
 * paid for with money, and sells the tickets too. Loading builds the three lists and then shows
 * the lottery. From there a click leads to ShowLottery, swithOneAxePage or ClickChooseRefesh,
 * which share the same widgets and so first undo what another view has switched on. axeGoodsSelect
 * and SelectId remember the chosen page and pack for the buy buttons.
 */
#include "features/shop/FashionSalesScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ex/Pairs.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_axe_goods.pb.h"
#include "data/data_transactions.pb.h"
#include "engine/ui/ScrollView.h"
#include "engine/video/VideoPlayer.h"
#include "features/settings/GameSystemSetting.h"
#include "features/shop/FashionSalesControl.h"
#include "features/shop/SalesManager.h"
#include "features/shop/pay/KyvIAPManager.h"
#include "features/shop/pay/PayRecords.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum UISoundID;

static constexpr int32 kTicket = SalesManager::LOTTERYAXE;
// These ids get a badge in setInfo; the price shown still comes from the row's payprice.
static constexpr int32 kHalfPrice[] = {30001, 30006};  // two sets of clothes

static std::string InMoney(const Data::Transactions& row) {
  // payprice counts hundredths: 1250 becomes 12.5 before it is formatted.
  return GetUIText("uiCurrencyUnit", {Decimals(row.payprice() / 100.0, 2)});
}

// "3001$1;3002$1"
static std::vector<std::pair<int32, int32>> FashionsOf(const Data::AxeGoods& row) {
  // The text above gives the pairs (3001, 1) and (3002, 1), a fashion and its count.
  return Ex::PairsOf(row.goods(), ';', '$');
}
// A set counts as owned when none of its fashions is missing: with 3001 but not 3002 it can still
// be bought. A row without fashions counts as owned.
static bool IsOwned(const Data::AxeGoods& row) {
  return std::ranges::all_of(FashionsOf(row),
                             [](auto& fashion) { return Store()->isAcquiredFashionByDataId(fashion.first); });
}

void FashionSalesControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnBack", btnBack)("btnBudan", btnBudan)("btnBuy", btnBuy)("btnBuyWeapon", btnBuyWeapon);
  f("btnBuyClothes", btnBuyClothes)("btnlLotteryAdd", btnlLotteryAdd)("goAxeFashionBuyArea", goAxeFashionBuyArea);
  f("goMoviePart", goMoviePart)("goLotteryPart", goLotteryPart)("LbSketch", LbSketch)("LbSalesState", LbSalesState);
  f("lbBuyWeapon", lbBuyWeapon)("lbBuyClothes", lbBuyClothes)("lblLotteryNum", lblLotteryNum);
  f("lbFashionTitle", lbFashionTitle)("itemGrid", itemGrid)("gridAxeItem", gridAxeItem)("itemTemp", itemTemp);
  f("AxeFashionItem", AxeFashionItem)("LotteryItem", LotteryItem)("goAxeItem", goAxeItem)("moviePlayer", moviePlayer);
  f("movieTarget", movieTarget)("sp2dSalesInfo", sp2dSalesInfo);
}

void FashionSalesItem::setInfo(Ptr<Data::Transactions> row) {
  itemSalesInfo = row;
  const bool isReduced = Has(kHalfPrice, row->id());
  lbName->SetText(GetUIText(row->payname()));
  Show(spSelect, false);
  Show(spDiscount, isReduced);
  if (isReduced) lbDiscount->SetText(GetUIText("uiFashionSalesDiscount ", {"5"}));  // the key ends with a blank
}

// ---- Its lists

void FashionSalesScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  c.lbFashionTitle->SetText(GetUIText("NSTSecretStore"));
  c.LotteryItem->lbName->SetText(GetUIText("uiFashionLotteryAxeTitle"));
  c.LotteryItem->lbDiscount->SetText(GetUIText("uiFashionLimitTime"));
  BindClick(c.btnBack, On<&FashionSalesScreen::GoBack>(this));
  BindClick(c.btnBudan, [](Handle<SceneObject>) {
    SoundManager::PlayUISound(BtnNormalClick);
    KyvIAPManager::Instance()->replenishPay();
  });
  BindClick(c.btnBuy, On<&FashionSalesScreen::OnClickedBuy>(this));
  BindClick(c.LotteryItem, On<&FashionSalesScreen::ShowLottery>(this));
  BindClick(c.btnlLotteryAdd, On<&FashionSalesScreen::ShowLottery>(this));
  // The numbers are places within the page's group, so the table must list the weapon's row before
  // that of the clothes.
  BindClick(c.btnBuyWeapon, {this, [this] { buyAxeGoods(0); }});
  BindClick(c.btnBuyClothes, {this, [this] { buyAxeGoods(1); }});
  InitSalesInfo();
  ShowLottery();
  SoundManager::SetBgmVolumeZero();
  updateLotteryNum();
}

void FashionSalesScreen::OnClose() {
  // Asked before the base closes the screen, so that the music muted on loading is restored once
  // and not again by a second call.
  if (!IsClosed()) SoundManager::ResetBgmSettingVolume();
  ScreenBase::OnClose();
}

void FashionSalesScreen::InitSalesInfo() {
  AddPages();
  AddGifts();
  AddTickets();
  control->itemGrid->Reposition();
  control->gridAxeItem->Reposition();
  auto points = RedPointManager::Instance();
  // The list of seen sales is written when the red point was due, and clearing the flag keeps
  // later openings from writing it again.
  if (!points->NeedShowFashionPoint) return;
  SaveSeenFashion();
  points->NeedShowFashionPoint = false;
}

// Gathers rows of the same group into one page, even if they aren't neighbours: groups 1, 2, 1
// give two pages, the first with two rows. The first row of a group supplies the entry's title and
// picture.
void FashionSalesScreen::AddPages() {
  Map<int32, size_t> places;  // of the groups
  for (auto& row : DataManager::Instance()->GetAxeGoods()) {
    if (!places.Add(row->group(), pages_.size())) {
      pages_[places.at(row->group())].push_back(row);
      continue;
    }
    auto item = AddChild(control->itemGrid->object, control->AxeFashionItem);
    item->lbName->SetText(GetUIText(row->title_name()));
    CommonUtil::PictureSwitch(item->spIcon, row->content());
    Show(item->spSelect, false);
    // The size is captured before the page is pushed below, so it is the index this page will get.
    // listFashionSales grows in step with pages_, so one index serves both.
    BindClick(item, {this, [this, page = pages_.size()] {
                       SoundManager::PlayUISound(BtnNormalClick);
                       swithOneAxePage(page);
                     }});
    listFashionSales.push_back(item);
    pages_.push_back({row});
  }
}

void FashionSalesScreen::AddGifts() {
  for (auto& row : SalesManager::Instance()->GetTransactionsSalesByTypes({TransactionType::Fashion})) {
    auto item = AddChild(control->itemGrid->object, control->itemTemp);
    item->setInfo(row);
    // As with the pages, the size before the push is this pack's own index.
    BindClick(item, {this, [this, gift = mFSItems.size()] {
                       SoundManager::PlayUISound(BtnNormalClick);
                       ClickChooseRefesh(gift);
                     }});
    mFSItems.push_back(item);
  }
}

void FashionSalesScreen::AddTickets() {
  for (auto& row : SalesManager::Instance()->GetTransactionsSalesByType(TransactionType::LotteryAxe)) {
    auto item = AddChild(control->gridAxeItem->object, control->goAxeItem);
    item->lbCount->SetText("");
    item->lbBuyPrice->SetText(InMoney(*row));
    // Tickets are bought straight from their row, without becoming the selected pack.
    BindClick(item->btnBuy, {this, [this, row] {
                               SoundManager::PlayUISound(BtnNormalClick);
                               Buy(row);
                             }});
  }
}

void FashionSalesScreen::SaveSeenFashion() {
  std::string seen;
  using enum TransactionType;
  // Covers more types than this screen lists, and replaces the earlier text with the current ids,
  // such as "12,15".
  for (auto& row : SalesManager::Instance()->GetTransactionsSalesByTypes({Fashion, LotteryAxe, RoleJob, Passport}))
    seen += (seen.empty() ? "" : ",") + std::to_string(row->id());
  AppGlobal::GameSetting()->SetStringSetting("setting.seen_fashion_sales", seen);
}

void FashionSalesScreen::updateLotteryNum() {
  SetTxt(control->lblLotteryNum, std::max(0, Store()->GetRoleBagItemNumByDataId(kTicket)));
}

// ---- What is shown of them

void FashionSalesScreen::SelectSalesItem(int32 type, int32 transactionId) {
  // For tickets the id doesn't matter, since they are all sold on the lottery view. An id that
  // matches no pack below leaves the view as it is.
  if (type == static_cast<int32>(TransactionType::LotteryAxe)) return ShowLottery();
  for (size_t i = 0; i < mFSItems.size(); i++) {
    if (mFSItems[i]->itemSalesInfo->id() != transactionId) continue;
    ClickChooseRefesh(i);
    auto list = control->itemGrid->object->GetAbove<ScrollView>();
    // The pages were added to the grid before the packs, so they count too: with 3 pages, pack 2
    // lies 5 cells down.
    if (list) list->MoveRelative({0, control->itemGrid->cellHeight * static_cast<float>(i + pages_.size()), 0});
    return;
  }
}

// Does nothing when SelectId is out of range, so views may call it even if there are no packs.
void FashionSalesScreen::MarkGift(bool on) {
  if (SelectId < mFSItems.size()) Show(mFSItems[SelectId]->spSelect, on);
}

void FashionSalesScreen::onSwitchLottery(bool on) {
  Show(control->LotteryItem->spSelect, on);
  Show(control->goLotteryPart, on);
  Show(control->goMoviePart, !on);
}
// The ticket buttons and the money button exclude each other. The mark goes to the page in
// axeGoodsSelect, so call this with false before changing that index and with true afterwards.
void FashionSalesScreen::onSwitchAxeFashion(bool on) {
  Show(control->goAxeFashionBuyArea, on);
  Show(control->btnBuy, !on);
  if (axeGoodsSelect < listFashionSales.size()) Show(listFashionSales[axeGoodsSelect]->spSelect, on);
}

void FashionSalesScreen::ShowLottery() {
  onSwitchAxeFashion(false);
  onSwitchLottery(true);
  MarkGift(false);
  control->LbSketch->SetText(GetUIText("LotteryAxe_tips"));
}

void FashionSalesScreen::swithOneAxePage(size_t page) {
  if (page >= pages_.size()) return;
  auto& c = *control;
  onSwitchLottery(false);
  onSwitchAxeFashion(false);
  axeGoodsSelect = page;
  // The first row decides for the whole page, and its video field may name a movie or a still
  // picture; the ending tells which.
  const std::string& picture = pages_[page][0]->video();
  const bool isMovie = picture.find(".mp4") != std::string::npos;
  Show(c.movieTarget, isMovie);
  Show(c.sp2dSalesInfo, !isMovie);
  // An empty name stops a movie left over from another page.
  PlayMovie(isMovie ? "Movie/" + picture : "");
  if (!isMovie) CommonUtil::PictureSwitch(c.sp2dSalesInfo, picture);
  onSwitchAxeFashion(true);
  const Handle<Label> labels[] = {c.lbBuyWeapon, c.lbBuyClothes};
  // Stops at the shorter of the two, so rows after the second get no label.
  for (size_t i = 0; i < std::min(pages_[page].size(), std::size(labels)); i++) {
    auto& row = *pages_[page][i];
    const std::string name = GetUIText(row.desc());
    labels[i]->SetText(IsOwned(row) ? GetUIText("uiFashionSalesTips", {name})
                                    : name + " " + GetUIText("uiAxeCurrencyUnit", {std::to_string(row.price())}));
  }
  MarkGift(false);
  c.LbSketch->SetText(GetUIText("Axe_good_tips"));
}

// The index must be valid, as it is used unchecked below; callers take it from mFSItems.
void FashionSalesScreen::ClickChooseRefesh(size_t gift) {
  onSwitchLottery(false);
  onSwitchAxeFashion(false);
  // The old pack must lose its mark before SelectId changes, because MarkGift knows the current
  // one alone.
  MarkGift(false);
  SelectId = gift;
  MarkGift(true);
  auto row = mFSItems[gift]->itemSalesInfo;
  control->LbSalesState->SetText(GetUIText(row->payname()) + "   " + InMoney(*row));
  control->LbSketch->SetText(GetUIText(row->sketch()));
  // Comes after the price was set, since for an owned pack it replaces that text.
  updateState(row);
}

void FashionSalesScreen::updateState(Ptr<Data::Transactions> row) {
  // Kept for OnClickedBuy, which refuses a pack that the player already has.
  isAcquiredFashionGift = SalesManager::isAcquiredFashionGift(row->id());
  if (isAcquiredFashionGift)
    control->LbSalesState->SetText(GetUIText("uiFashionSalesTips", {GetUIText(row->payname())}));
}

void FashionSalesScreen::PlayMovie(const std::string& file) {
  auto player = control->moviePlayer;
  if (file.empty()) return player->Stop();
  // A file that is already loaded just plays on; one that failed or isn't ready is loaded again,
  // even under the same name.
  const bool isLoaded =
      player->fileName == file && player->State() != VideoState::NotReady && player->State() != VideoState::Error;
  if (!isLoaded) player->Load(file);
  player->Play();
}

// ---- Buying

void FashionSalesScreen::OnClickedBuy() {
  SoundManager::PlayUISound(BtnBack);
  if (isAcquiredFashionGift) return Tip("uiFashionSalesRepeat");
  if (SelectId < mFSItems.size()) Buy(mFSItems[SelectId]->itemSalesInfo);
}

void FashionSalesScreen::Buy(Ptr<Data::Transactions> row) {
  // The outcome arrives later in onSalesCallback, so nothing on the screen changes here.
  KyvIAPManager::Instance()->BuyItemTrigger(row, On<&FashionSalesScreen::onSalesCallback>(this));
}

void FashionSalesScreen::onSalesCallback(const PayStateInfo& result) {
  // A failed payment is logged and leaves labels and ownership state as they were.
  if (!result.IsSuccess)
    return Console::Error("Transaction " + std::to_string(result.PayItem->id()) + " failed: " + result.FailCode);
  SoundManager::PlayUISound(BtnBuyItem);
  KyvIAPManager::onBudanCallback(result);
  updateState(result.PayItem);
}

void FashionSalesScreen::buyAxeGoods(size_t which) {
  // Guards against a missing page and against a group with one row, where the second button has
  // nothing to sell.
  if (axeGoodsSelect >= pages_.size() || which >= pages_[axeGoodsSelect].size()) return;
  auto& row = *pages_[axeGoodsSelect][which];
  if (IsOwned(row)) return Tip("uiFashionSalesRepeat");
  if (Store()->GetRoleBagItemNumByDataId(kTicket) < row.price()) return Tip("UIAxeNotEnoughTip");
  // The price goes out as a negative count, so a price of 5 sends -5 tickets; then each fashion of
  // the set is sent with its own count.
  CClientSendMessage::SendItemGetItem(kTicket, -row.price());
  for (auto& [fashion, count] : FashionsOf(row)) CClientSendMessage::SendItemGetItemWithTip(fashion, count);
  SoundManager::PlayUISound(BtnBuyItem);
  // Opening the same page again rebuilds its labels, which depend on what the player owns.
  swithOneAxePage(axeGoodsSelect);
  updateLotteryNum();
}

SCREEN(FashionSalesScreen);
