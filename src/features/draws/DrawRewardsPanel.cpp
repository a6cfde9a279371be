/*
 * Runs the screen of a draw from the reward message to the final cards, and supplies the texts and
 * picture names by which cores are shown. InitRes begins each draw: it stops what still runs,
 * sorts the rewards into cores and an extra item, works out the pages and starts the first play.
 * ShowPage deals the cards later, and the routine TurnCards turns them over. After the reset in
 * InitRes, cardPage changes through ChangePage, whether a toggle or an arrow button asks for it.
 */
#include "features/draws/DrawRewardsPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawEffects.h"
#include "features/draws/DrawResCard.h"
#include "features/draws/DrawResControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopInfoManager.h"
#include "fx/post/PostProcessValueChange.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

constexpr int32 kCardsOnPage = 10;

static int32 Owned(int32 id) { return Store()->GetRoleBagItemVoQtyByDataId(id); }
static void ResetPostEffects() {
  auto stage = MainCityTimeLineCtrl::Instance;
  if (!stage || !stage->postChange) return;
  Show(stage->postChange, true);
  stage->postChange->Reset();
}

void DrawResControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("processPanel", processPanel)("resultPanel", resultPanel)("btnSkip", btnSkip)("btnSkip1", btnSkip1);
  f("btnInteraction", btnInteraction)("btnSure", btnSure)("btnAgain", btnAgain)("DrawGrid", DrawGrid)("spr", spr);
  f("cardList", cardList)("showPic", showPic)("btnSkipOne", btnSkipOne)("LabPiece", LabPiece)("sprPiece", sprPiece);
  f("labNameGrid", labNameGrid)("lbTitle", lbTitle)("lbName", lbName)("lbEnName", lbEnName);
  f("lbSocoreType", lbSocoreType)("sprType", sprType)("spStar", spStar)("labLine1", labLine1)("btnGroup", btnGroup);
  f("lbCurrency", lbCurrency)("sprCurrency", sprCurrency)("btnNextPage", btnNextPage)("btnPrePage", btnPrePage);
  f("pageGrid", pageGrid)("spineParent", spineParent)("cherishParent", cherishParent)("Spe_bomb", Spe_bomb);
  f("Normal_bomb", Normal_bomb)("roleBack_eff", roleBack_eff, 6)("SpineAni", SpineAni);
}

void DrawRewardsPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnSkip, On<&DrawRewardsPanel::OnClickSkip>(this));
  BindClick(c.btnInteraction, On<&DrawRewardsPanel::OnClickStone>(this));
  BindClick(c.btnSure, On<&DrawRewardsPanel::OnClickBtnSure>(this));
  BindClick(c.btnAgain, On<&DrawRewardsPanel::OnClickBtnAgain>(this));
  BindClick(c.btnSkipOne, On<&DrawRewardsPanel::OnClickSkipOne>(this));
  BindClick(c.btnSkip1, On<&DrawRewardsPanel::OnClickSkipAll>(this));
  BindClick(c.btnNextPage, On<&DrawRewardsPanel::NextPage>(this));
  BindClick(c.btnPrePage, On<&DrawRewardsPanel::PageBefore>(this));
  toggles = c.pageGrid->object->GetAllBelow<Toggle>(true);
  for (size_t i = 0; i < toggles.size(); i++)
    toggles[i]->onChange.Add(Action<>(this, [this, i] {
      if (toggles[i]->Value()) ChangePage(static_cast<int32>(i));
    }));
  // OnClose takes this back: the draw panel is shown again if it is there, else the main layout.
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) panel->SetActivity(false);
  GameUIRoots::ShowUILayout(false);
  Listen(UIMsg::Refresh_Currency, On<&DrawRewardsPanel::ShowCurrency>(this));
  Listen(UIMsg::Exchange_Item, On<&DrawRewardsPanel::ShowCurrency>(this));
  PlaceSkipButtons();
}

// Into the upper right corner, whatever the display's shape.
void DrawRewardsPanel::PlaceSkipButtons() {
  if (!control->fitFullScreenWidget) return;
  auto screen = control->fitFullScreenWidget->object;
  // Each pair is a share of the screen's side and an offset from it: {1, -100} and {1, -70} make
  // the button 30 wide and end it 70 before the right edge.
  Tie(control->btnSkip->Get<Widget>(), screen, {1, -100}, {1, -70}, {1, -60}, {1, -28});
  Tie(control->btnSkip1->Get<Widget>(), screen, {1, -222}, {1, -70}, {1, -72}, {1, -16});
}

void DrawRewardsPanel::OnClose() {
  if (IsClosed() || !mPanelRoot) return ScreenBase::OnClose();
  // Also puts the time scale back to 1 when the first play is cut off.
  StopPart();
  ShowStone(false);
  Show(FlashTransform, false);
  ResetPostEffects();
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) {
    panel->SetActivity(true);
  } else {
    if (auto stage = MainCityTimeLineCtrl::Instance) Show(stage->DrawCardTimeline, false);
    GameUIRoots::ShowUILayout(true);
  }
  ScreenBase::OnClose();
}

// ---- What has been drawn

void DrawRewardsPanel::InitRes(Shared<Proto::CS::ResDrawCardRewards> reward) {
  auto& c = *control;
  auto tables = DataManager::Instance();
  StopPart();
  // Reveal walks waitForShowList by index, so it has to stop before the list is cleared below.
  for (auto* run : {&reveal_, &figure_, &cards_}) control->StopRoutine(std::exchange(*run, nullptr));
  Show(c.processPanel, true);
  for (auto& later : {c.resultPanel, c.cardList, c.btnGroup, c.spr, c.Spe_bomb, c.Normal_bomb->object})
    Show(later, false);
  Show(c.btnSkip1, true);
  waitForShowList.clear();
  isSkip = false;
  // Set before ChangePage(0), which then sees no change and deals no cards yet; EndReveal does
  // that.
  cardPage = 0;
  if (auto stage = MainCityTimeLineCtrl::Instance) {
    Show(stage->DrawPart02, false);
    Show(stage->DrawPart03, false);
  }
  res = reward;
  if (auto panel = GameUIRoots::Get<DrawCardPanel>()) panel->StartPoolSound(false);

  auto pool = Store()->SelectPool;
  currencyId = pool ? pool->costitemid() : 0;
  if (auto cost = tables->GetItemInfo(currencyId)) ItemShowCompent::SetItemIcon(c.sprCurrency, IconRes(*cost));
  int32 highest = 0;
  Ptr<Data::Item> extra;
  // An id is looked up as a core first, and as an item only if that fails. Items share one icon
  // and label, so a later one replaces the one before.
  for (auto& drawn : res->drawrewardslist()) {
    if (auto core = tables->GetSoulcoreInfo(drawn.id())) {
      waitForShowList.push_back(core);
      highest = std::max(highest, core->quality());
    } else if ((extra = tables->GetItemInfo(drawn.id()))) {
      ItemShowCompent::SetItemIcon(c.sprPiece, IconRes(*extra));
      c.LabPiece->SetText(" " + GetUIText(extra->name()) + "×" + std::to_string(drawn.count()));
    }
  }
  Show(c.sprPiece, static_cast<bool>(extra));
  num = static_cast<int32>(waitForShowList.size());
  // Index of the last page, not the number of pages: 10 cores give 19 / 10 - 1 = 0, 11 give 1, and
  // none gives -1.
  totalPage = (num + kCardsOnPage - 1) / kCardsOnPage - 1;
  Show(c.pageGrid, totalPage >= 1);
  for (size_t i = 0; i < toggles.size(); i++) Show(toggles[i], static_cast<int32>(i) <= totalPage);
  ChangePage(0);
  PrepareFlash(highest);
  ShowCurrency();
  StartPart(true);
}

// ---- The cards

void DrawRewardsPanel::ChangePage(int32 page) {
  const bool isOther = page != cardPage;
  // Steps beyond either end are ignored. With no cores totalPage is -1, and the max still lets
  // page 0 through.
  if (page < 0 || page > std::max(totalPage, 0)) return;
  cardPage = page;
  Show(control->btnPrePage, page > 0);
  Show(control->btnNextPage, page < totalPage);
  // This may call back into ChangePage through the toggle's listener. cardPage is already set by
  // then, so the inner call finds no other page and deals nothing.
  if (static_cast<size_t>(page) < toggles.size()) toggles[static_cast<size_t>(page)]->SetValue(true);
  if (isOther) ShowPage();
}

void DrawRewardsPanel::ShowPage() {
  auto grid = control->DrawGrid;
  auto all = grid->object->GetAllBelow<DrawResCard>(true);
  for (auto& card : all) Show(card, false);
  const auto first = static_cast<size_t>(cardPage * kCardsOnPage);
  std::vector<Handle<DrawResCard>> cards;
  // With 23 cores, page index 2 starts at 20 and fills three cards; the others stay hidden.
  for (size_t i = 0; i < all.size() && first + i < waitForShowList.size() && i < kCardsOnPage; i++) {
    Show(all[i], true);
    all[i]->Init(waitForShowList[first + i], 0, false, {mPanelRoot});
    cards.push_back(all[i]);
  }
  // Has to come after the cards are shown or hidden and before their places are read below.
  grid->Reposition();
  for (size_t i = 0; i < cards.size(); i++) {
    const Vector3 place = cards[i]->object->localPosition;
    // From three cards on they end in a zigzag: the first and third slide 20 up from their place,
    // the second 20 down. One or two stay level.
    const float rise = cards.size() > 2 ? (i % 2 == 0 ? 20.0f : -20.0f) : 0;
    cards[i]->SetPosition(place + Vector3(0, rise, 0), place);
  }
  // Else the earlier run would go on turning the same cards, which now show another page.
  control->StopRoutine(cards_);
  cards_ = control->StartRoutine(TurnCards(cards));
}

// Turns the cards over one after the other; then they can be tapped.
Routine DrawRewardsPanel::TurnCards(std::vector<Handle<DrawResCard>> cards) {
  // Total time until the cards take taps, whatever their number: ten use 1 + 9 × 0.1 = 1.9 s and
  // leave 0.4 s, a single one leaves 1.3 s.
  float left = 2.3f;  // s
  for (size_t i = 0; i < cards.size(); i++) {
    const float wait = i == 0 ? 1 : 0.1f;
    AWAIT(Seconds(wait));
    left -= wait;
    SoundManager::PlayUISound(CardOpen);
    cards[i]->StartAni();
  }
  AWAIT(Seconds(left));
  for (auto& card : cards) card->SetColliderEnable(true);
}

void DrawRewardsPanel::ShowCurrency() {
  const int32 owned = Owned(currencyId);
  // The price is counted as one unit per core. The colour tag stands before both numbers: 10
  // needed and 7 owned give "[FF6A5E]10/7".
  control->lbCurrency->SetText((owned < num ? "[FF6A5E]" : "") + std::to_string(num) + "/" + std::to_string(owned));
  MarkMain(*control->btnAgain, owned >= num);  // else a click says where more comes from
  MarkMain(*control->btnSure, owned < num);
}

// ---- What the player does next

void DrawRewardsPanel::OnClickBtnAgain() {
  const int32 owned = Owned(currencyId);
  if (owned < num) {
    SoundManager::PlayUISound(NoClick);
    // Asks for the missing part, 3 when 7 of 10 are there, and hands on this same method, so that
    // the amount is checked again before a draw.
    return GameUIRoots::OpenExchangeHunShi(currencyId, num - owned, On<&DrawRewardsPanel::OnClickBtnAgain>(this));
  }
  SoundManager::PlayUISound(BtnNormalClick);
  ResetPostEffects();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GetDrawCardRes, 0, num);
}

// The first ten cards bring an offer, once.
void DrawRewardsPanel::OnClickBtnSure() {
  using namespace SignValueConst;
  SoundManager::PlayUISound(BtnNormalClick);
  OnClose();
  auto store = Store();
  if (!store->GetSignStrValueWithOutClear(FirstDrawTenCard).empty() &&
      store->GetSignStrValueWithOutClear(PushDrawTenCard).empty()) {
    // Noted before the offer is shown, so it counts as made even if the callback finds the pack
    // already bought.
    CClientSendMessage::SaveRoleSignStrValue(PushDrawTenCard, "true");
    AdvertGiftScreen::advertGiftCallback() = [] {
      if (!Store()->ShopInfoNew()->GetZUDEInfo().isBought) AdvertGiftScreen::Show(AdvertGiftScreen::Offer::FirstDraws);
    };
  }
  AdvertGiftScreen::RunPending();
}

// ---- How every screen shows a new core

std::string DrawRewardsPanel::GetQualityColor(int32 quality) {
  return quality == 1 ? "[bdbdbd]" : quality == 2 ? "[479ccd]" : quality == 3 ? "[b57bf0]" : "[de8434]";
}

std::string DrawRewardsPanel::GetQualityPic(int32 quality) {
  static constexpr const char* kPictures[] = {"pic_PuTong",    "pic_XiYou",   "pic_ShiShi",
                                              "pic_ChuanShuo", "pic_YuanChu", "Pic_ShenHua"};
  return quality >= 1 && quality <= 6 ? kPictures[quality - 1] : "pic_ChuanShuo";
}

std::string DrawRewardsPanel::GetFashionQualityPic(int32 quality) {
  // One step above the cores' pictures: fashion quality 1 has the picture of core quality 2.
  // Values outside 1 to 3 get that of core quality 1.
  return quality == 1 ? "pic_XiYou" : quality == 2 ? "pic_ShiShi" : quality == 3 ? "pic_ChuanShuo" : "pic_PuTong";
}

std::string DrawRewardsPanel::GetSprName(int32 type) {
  static constexpr const char* kPictures[] = {"pic_GongJi", "pic_FangYu", "pic_HuiFu", "pic_LingNeng"};
  return type >= 1 && type <= 4 ? kPictures[type - 1] : "pic_SuCai";
}

// Sets nothing, it looks up a text: 1 gives the key DrawResPanel_Attack, a value outside 1 to 4
// gives DrawResPanel_Function.
std::string DrawRewardsPanel::SetSoulCoreType(int32 type) {
  static constexpr const char* kKeys[] = {"Attack", "Defen", "Live", "Power"};
  return GetUIText(std::string("DrawResPanel_") + (type >= 1 && type <= 4 ? kKeys[type - 1] : "Function"));
}

SCREEN(DrawRewardsPanel);
