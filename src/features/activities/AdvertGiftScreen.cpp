/*
 * Presents limited offers in two layouts that share currentIndex and isAbleClick: pushed gifts,
 * one to a page with a countdown, and a row of packages moved by centring. OnLoadSuccess picks the
 * layout from offer_, while the two kinds for the first draws fill just one fixed card. A bought
 * gift comes back through UpdateGiftBuyRes and leaves its page list; a bought package comes back
 * through OnPackageBuy and either refreshes the row or closes the screen. Whatever changes the
 * list or the index of the gifts must end in UpdatePages, which also restarts the countdown.
 */
#include "features/activities/AdvertGiftScreen.h"

#include "account/QevCollectClient.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_shop.pb.h"
#include "features/activities/AdvertGiftScreenControl.h"
#include "features/draws/DrawCardPanel.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PushGiftManager.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

using enum QevCollectBillingEntrance;
using namespace Proto::CS;

static Shared<ShopInfoManager> Shop() { return Store()->ShopInfoNew(); }

void AdvertGiftScreen::Show(Offer offer) {
  // Static, because it has to be set before the screen object exists; OnLoadSuccess reads it.
  offer_ = offer;
  GameUIRoots::Open<AdvertGiftScreen>();
}

void AdvertGiftScreen::OnLoadSuccess() {
  using enum Offer;
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  // The flag is tested at each click, not when binding, so the arrows go dead while a page or
  // package is moving. The close button is bound without it and works during a move too.
  auto bind = [this](Handle<SceneObject> button, std::function<void()> go) {
    BindClick(button, {this, [this, go] {
                         if (isAbleClick) go();
                       }});
  };
  BindClick(c.btnClose, On<&AdvertGiftScreen::OnClose>(this));
  bind(c.btnLeft, [this] { GoToPage(currentIndex - 1); });
  bind(c.btnRight, [this] { GoToPage(currentIndex + 1); });
  bind(c.btnLeftNew, [this] { GoToPackage(currentIndex - 1); });
  bind(c.btnRightNew, [this] { GoToPackage(currentIndex + 1); });
  c.centerOn->onCenter.Set(On<&AdvertGiftScreen::OnChosen>(this));
  c.centerOn->onFinished.Set(On<&AdvertGiftScreen::OnCentered>(this));
  // The arrows start hidden; the layout chosen below brings back those that lead somewhere.
  for (auto& button : {c.btnLeft, c.btnRight, c.btnLeftNew, c.btnRightNew}) ::Show(button, false);
  ::Show(c.firstDrawGift, offer_ == FirstDraws || offer_ == GuidedFirstDraws);
  Listen(UIMsg::Shop_ChapterPackage_Buy, On<&AdvertGiftScreen::OnPackageBuy>(this));
  Listen(DayMsg::NewDay, On<&AdvertGiftScreen::Update>(this));
  if (offer_ == PushedGifts || offer_ == LatestGift) {
    std::vector<Shared<PushGiftInfo>> gifts;
    for (auto& gift : Store()->PushGift()->PushGiftInfoList)
      if (!gift->info->isbuy() && !gift->IsOverdue()) gifts.push_back(gift);
    // Keeps the first gift that is neither bought nor overdue. The test for empty matters, since
    // resize(1) on an empty list would add a null gift.
    if (offer_ == LatestGift && !gifts.empty()) gifts.resize(1);
    ShowGifts(gifts);
  } else if (offer_ == FirstDraws) {
    c.firstDrawGift->InitFirstDrawCard(DrawSC);
  } else if (offer_ == GuidedFirstDraws) {
    c.firstDrawGift->InitFirstDrawCardGuide();
  } else {
    ShowPackages();
  }
  GameUIRoots::Close<RecommendScreen>();
}

void AdvertGiftScreen::OnClose() {
  // The countdown, the last purchase and the button can all end here; a screen already closed
  // sends no second message.
  if (IsClosed()) return;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_GetSaleShopInfo, 0);
  ScreenBase::OnClose();
}

// ---- Pushed gifts

void AdvertGiftScreen::ShowGifts(const std::vector<Shared<PushGiftInfo>>& gifts) {
  // Leaves before UpdatePages, whose countdown would otherwise index an empty itemList.
  if (gifts.empty()) return OnClose();
  for (auto& gift : gifts) {
    auto item = AddChild(control->gridItemList->object, control->itemTemplate);
    item->parentPanel = control->panelSc;
    item->Init(gift);
    itemList.push_back(item);
    // The two lists run in parallel: the same index means the same gift, so entries are added and
    // erased in both together.
    pageItemList.push_back(AddChild(control->gridPageList->object, control->pageItemTemplate));
  }
  control->gridPageList->Reposition();
  UpdatePages();
}

// Expects a valid currentIndex. With three gifts and index 0, the page marks show, the left arrow
// is hidden and the right one is shown; with a single gift, marks and arrows are all hidden.
void AdvertGiftScreen::UpdatePages() {
  const auto count = static_cast<int32>(itemList.size());
  ShowOnly(itemList, currentIndex);
  for (int32 i = 0; i < count; i++) ::Show(pageItemList[static_cast<size_t>(i)]->Find("spBg"), i == currentIndex);
  ::Show(control->gridPageList, count > 1);
  ::Show(control->btnLeft, currentIndex > 0);
  ::Show(control->btnRight, currentIndex + 1 < count);
  control->gridItemList->Reposition();
  StartCountDown();
}
void AdvertGiftScreen::GoToPage(int32 page) {
  if (page < 0 || page >= static_cast<int32>(itemList.size())) return;
  StartRoutine(Slide(page));
}

// The page that goes and the one that comes lie side by side while they slide.
Routine AdvertGiftScreen::Slide(int32 page) {
  constexpr float kSlide = 0.3f;  // s
  auto grid = control->gridItemList;
  const Vector3 rest = grid->object->localPosition;
  // For a cell width of 600 and a higher page, the grid jumps to rest + 300 and glides to rest -
  // 300, one whole cell. For a lower page the signs are reversed.
  const Vector3 aside{grid->cellWidth / (page > currentIndex ? 2 : -2), 0, 0};
  // A second slide started now would take a position in mid-move as its rest, and the grid would
  // stay displaced.
  isAbleClick = false;
  ::Show(itemList[static_cast<size_t>(page)], true);
  grid->Reposition();
  grid->object->localPosition = rest + aside;
  PositionTween::Begin(grid->object, kSlide, rest - aside);
  AWAIT(Seconds(kSlide));
  AWAIT(NextFrame());
  grid->object->localPosition = rest;
  // Set only at the end, so until then the countdown still belongs to the page that leaves.
  // UpdatePages then hides that page and starts the count for the new one.
  currentIndex = page;
  isAbleClick = true;
  UpdatePages();
}

void AdvertGiftScreen::StartCountDown() {
  // Without this the count of an earlier page would go on and close the screen when that gift runs
  // out.
  if (timeCounterCoro) control->StopRoutine(timeCounterCoro);
  timeCounterCoro = StartRoutine(CountDown());
}
// Asks the gift for its remaining time on each pass instead of subtracting one, so a late wake-up
// adds no error. It keeps to the item it started with, and at zero closes the whole screen.
Routine AdvertGiftScreen::CountDown() {
  auto item = itemList[static_cast<size_t>(currentIndex)];
  for (int32 left = ToInt(item->Gift()->GetRemainSecond()); left > 0; left = ToInt(item->Gift()->GetRemainSecond())) {
    item->SetTime(left);
    AWAIT(RealSeconds(1));
  }
  OnClose();
}

void AdvertGiftScreen::UpdateGiftBuyRes(Shared<ResAdvertGiftBuy> reply) {
  auto bought = std::ranges::find_if(itemList, [&](auto& item) { return item->Gift()->info->id() == reply->id(); });
  if (bought == itemList.end()) return;
  (*bought)->isAbleClick = false;
  for (auto& icon : (*bought)->Rewards().items)
    AttachShopEffect("UI_pushgift_click_eff", icon->object, {7.5f, 0, 0}, 1, control->panelSc);
  // Runs after a delay, and its inner callback only when the reward window closes, so the screen
  // may be gone by then. The handle is checked for that; the rewards are shown in either case.
  auto show = [self = Handle<AdvertGiftScreen>(this), reply] {
    GetItemScreen::Fill([self, reply](GetItemScreen& screen) {
      screen.AddItem(MapOf(reply->reward()));
      screen.StartAction();
      screen.InitTitle("uiAchObtainTips");
      screen.SetOnCloseCallback([self, reply] {
        if (self && !self->IsClosed()) self->RemoveBought(reply->id());
      });
    });
  };
  TimerBehaviour::Instance()->Invoke(show, 0.5f);  // after the light
}

// The next gift takes the place of one that has been bought.
void AdvertGiftScreen::RemoveBought(int32 gift) {
  for (size_t i = 0; i < itemList.size(); i++) {
    if (itemList[i]->Gift()->info->id() != gift) continue;
    if (itemList.size() == 1) return OnClose();
    for (auto& part : {itemList[i]->object, pageItemList[i]}) {
      ::Show(part, false);  // it takes no place any more
      Destroy(part);
    }
    itemList.erase(itemList.begin() + static_cast<std::ptrdiff_t>(i));
    pageItemList.erase(pageItemList.begin() + static_cast<std::ptrdiff_t>(i));
    // Keeps the same gift in view: with index 2 shown and gift 0 removed, the index becomes 1.
    if (static_cast<int32>(i) < currentIndex) currentIndex--;
    break;
  }
  control->gridPageList->Reposition();
  // Needed when the last page goes: of three gifts with index 2 bought, two remain and the index
  // falls to 1.
  currentIndex = std::min(currentIndex, static_cast<int32>(itemList.size()) - 1);
  UpdatePages();
}

// ---- Packages

void AdvertGiftScreen::ShowPackages() {
  auto& c = *control;
  const auto draws = Shop()->GetZUDEInfo();
  if (draws.isGuided && !draws.isBought) {
    itemZUDE = AddChild(c.gridPackage->object, c.firstDrawGift);
    // The card must be child 0, as ReportShown counts the packages from the place after it.
    itemZUDE->object->SetAsFirstSibling();
    for (auto* part : itemZUDE->object->Children()) part->localPosition.x += 115;  // like those of the packages
    itemZUDE->InitFirstDrawCard(AdvertGiftSC);
  }
  const auto packages = Shop()->GetChapterPackageInfoList(true, true);
  packageItemList.Fill(c.gridPackage, c.templateChapterPackage, packages,
                       [](auto& item, auto& package) { item->InitChapterPackage(package, AdvertGiftSC); });
  // Four packages and the card make 5, so places run from 0 to 4.
  maxCount = static_cast<int32>(packages.size()) + (itemZUDE ? 1 : 0);
  ::Show(c.btnRightNew, maxCount > 1);
}

void AdvertGiftScreen::GoToPackage(int32 place) {
  const auto entries = control->gridPackage->GetChildList();
  if (place < 0 || place >= std::min(maxCount, static_cast<int32>(entries.size()))) return;
  // Stays off until OnCentered. The index isn't set here but in OnChosen, which also serves moves
  // that don't come from an arrow.
  isAbleClick = false;
  control->centerOn->CenterOn(entries[static_cast<size_t>(place)]);
}
// By an arrow, or by the mouse's wheel.
void AdvertGiftScreen::OnChosen(Handle<SceneObject> entry) {
  const auto entries = control->gridPackage->GetChildList();
  const auto place = static_cast<int32>(std::ranges::find(entries, entry) - entries.begin());
  // exchange returns the old place, so choosing the same entry again reports nothing.
  if (std::exchange(currentIndex, place) != place) ReportShown();
}
void AdvertGiftScreen::OnCentered() {
  ::Show(control->btnLeftNew, currentIndex > 0);
  ::Show(control->btnRightNew, currentIndex < maxCount - 1);
  isAbleClick = true;
}
void AdvertGiftScreen::ReportShown() {
  // With the card in front, index 0 gives -1 and stands for the card, and index 1 gives package 0.
  // Without it, index 0 is package 0.
  const int32 place = currentIndex - (itemZUDE ? 1 : 0);
  const int32 transaction = place < 0 ? ShopInfoManager::ZUDE_TranstractioId
                                      : packageItemList.items[static_cast<size_t>(place)]->GetPackageTransactionId();
  if (transaction > 0) QevCollectClient::UpdateBillingDisplay(AdvertGiftSC, {transaction});
}

void AdvertGiftScreen::OnPackageBuy(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResBuyInstanceChapterPkg>());
  if (!reply) return;
  GetItemScreen::ShowGetItems(MapOf(reply->reward()));
  auto package = Shop()->GetChapterPackageInfoById(reply->id());
  const auto cost = package->Price();
  // With currency type 0 the price is compared with a transaction id, so there it holds an id and
  // not an amount.
  if (cost.currency_type == 0 && cost.price == ShopInfoManager::ZUDE_TranstractioId) {
    auto draws = GameUIRoots::Get<DrawCardPanel>();
    if (!draws && itemZUDE) return Update();  // its diamonds pay for the others
    OnClose();
    if (draws) draws->CheckGiftBtn(false);
    return;
  }
  Update();
}
// Fetches each package anew by its id, since the items still hold the data from before the
// purchase or the new day. Outside the package layout there is no card or package here, and
// nothing happens.
void AdvertGiftScreen::Update() {
  if (itemZUDE) itemZUDE->InitFirstDrawCard(AdvertGiftSC);
  for (auto& item : packageItemList.items)
    item->InitChapterPackage(Shop()->GetChapterPackageInfoById(item->GetChapterPackageInfo()->Id()), AdvertGiftSC);
}

SCREEN(AdvertGiftScreen);
