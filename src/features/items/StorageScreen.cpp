/*
 * Shows the role's items by class, with details and a button for the chosen one, and makes soul
 * cores from fragments. Data goes one way: LoadAllClassesAndItems sorts the store's bags into
 * itemClassList, ShowItemMenu draws the classes, ShowItemGrid fills the cells of one class, and
 * SelectItem shows one cell. That order matters, since each step reads what the one before has
 * left. Clicks on cells and answers from the server come back as UIMsg messages, and a change of
 * currency or items runs the whole chain again through RefreshItems.
 */
#include "features/items/StorageScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_item.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_bag_sort.pb.h"
#include "data/data_compound_soulcore.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_item.pb.h"
#include "engine/physics/Collider.h"
#include "features/items/GetItemScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/StorageScreenControl.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Guild.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/lists/StayScrolled.h"

using namespace Proto::CS;
using enum UISoundID;

// What can be done with an item: bits of its function, and some effects.
enum ItemFunction : int32 { kUse = 2, kCompound = 8 };
enum ItemEffect : int32 { kEnergy = 14, kPackage = 16, kJump = 17, kChoice = 18, kFragment = 27 };

void StorageScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goBack", goBack)("goSortButton", goSortButton)("usePanel", usePanel)("pageTemplate", pageTemplate);
  f("menuItemParnet", menuItemParnet)("menuColors", menuColors, Optional)("menuSelectEffect", menuSelectEffect);
  f("itemTemplate", itemTemplate)("itemGrid", itemGrid)("itemScrollView", itemScrollView);
  f("itemSelectEffect", itemSelectEffect)("itemInfo", itemInfo)("soulcoreInfo", soulcoreInfo);
  f("goUseButton", goUseButton)("lbUseButton", lbUseButton)("btnAddHighCurrency", btnAddHighCurrency);
  f("btnAddLowCurrency", btnAddLowCurrency)("btnAddHighTrick", btnAddHighTrick)("lbHighCurrency", lbHighCurrency);
  f("lbLowCurrency", lbLowCurrency)("lbHighTicket", lbHighTicket)("goCompoundPanel", goCompoundPanel);
  f("compoundMaterial", compoundMaterial)("compoundTarget", compoundTarget)("btnMinus", btnMinus)("btnAdd", btnAdd);
  f("btnMin", btnMin)("btnMax", btnMax)("btnCompound", btnCompound)("btnCancelCompound", btnCancelCompound);
  f("lbCompoundCount", lbCompoundCount);
}

// ---- A cell

void StorageItem::InitItem(int32 index, Shared<RoleBagItemVo> itemVo) {
  // The place in the sorted list, which a click sends back. It holds only until the list is sorted
  // or loaded again, so ShowItemGrid writes it anew for each visible cell.
  ItemIndex = index;
  ItemVo = itemVo;
  InitItem(itemVo->iData->id(), itemVo->iInfo->overlap_count());
}
void StorageItem::InitItem(int32 id, int32 count) {
  DropItemInfo::InitItem(id, count, nullptr);
  SetTxt(itemNum, count);
}
void StorageItem::OnClickItemInfo(Handle<SceneObject>) {
  SoundManager::PlayUISound(BtnNormalClick);
  // The cell doesn't know its screen: it sends its index, and the listener in BindButtons selects
  // it.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Select, 0, ItemIndex);
}

// ---- Opening and closing

void StorageScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindButtons();
  auto& c = *control;
  // Colours by index: 0 for a usual page, 1 for the chosen one, 2 for an empty one. A shorter list
  // is replaced as a whole, because the code reads all three places.
  if (c.menuColors.size() < 3) c.menuColors = {Color::white, {1, 0.85f, 0.5f, 1}, {0.5f, 0.5f, 0.5f, 1}};
  for (auto& hidden : {c.pageTemplate->object, c.itemTemplate->object, c.usePanel->object, c.goCompoundPanel})
    Show(hidden, false);
  Show(c.itemInfo->btnInfoCloseMask, false);
  soulcoreInfo_ = c.soulcoreInfo->Add<SoulCoreBagInfo>();
  soulcoreInfo_->mControl = c.soulcoreInfo;
  for (auto& row : DataManager::Instance()->GetBagSortList()) {
    ItemClass kind{row->id(), {}, row->name(), {}};
    // A type of "1,3,7" gives three kinds. A part that isn't a number is logged and left out, and
    // the class remains with the others.
    for (auto& part : Split(row->type(), ',')) {
      if (auto number = ParseNumber<int32>(part))
        kind.kinds.push_back(*number);
      else
        Console::Error("An unknown kind of items: " + part + " in " + row->type());
    }
    itemClassList.push_back(std::move(kind));
  }
  // Comes before the menu, which greys out the classes that are found empty.
  LoadAllClassesAndItems();
  ShowItemMenu();
  RefreshCurrency();
  // Opens at the first class that has something: with 0, 0 and 5 items that is the third. If all
  // are empty it is the first.
  auto full = std::ranges::find_if(itemClassList, [](auto& kind) { return !kind.items.empty(); });
  ShowItemGrid(full == itemClassList.end() ? 0 : static_cast<size_t>(full - itemClassList.begin()));
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::StorageScreen, "", "");
}

void StorageScreen::OnClose() {
  // The rest must run once only, or the guild would be told of the leaving twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
}

void StorageScreen::BindButtons() {
  auto& c = *control;
  BindClick(c.goBack, On<&StorageScreen::OnClose>(this));
  BindClick(c.goSortButton, On<&StorageScreen::OnClickSort>(this));
  BindClick(c.goUseButton, On<&StorageScreen::OnClickUse>(this));
  for (auto& [button, currency] : {std::pair(c.btnAddHighCurrency, kHunYu), std::pair(c.btnAddLowCurrency, kDiamonds),
                                   std::pair(c.btnAddHighTrick, kHighTicket)})
    BindClick(button, {this, [this, id = currency] { GameUIRoots::OpenChangeCurrency(id, control->object); }});
  // One handler for the four buttons, which differ only in how they get the new count from the
  // present one and the most possible. It reads currentCompoundInfo, so it needs an open compound
  // panel.
  auto set = [this](Handle<SceneObject> button, int32 (*count)(int32 now, int32 most)) {
    BindClick(button, {this, [this, count] {
                         const auto price = Split(currentCompoundInfo->item_id_num1(), ',');
                         const int32 perUnit = price.size() > 1 ? Ex::ParseInt(price[1]) : 0;
                         const int32 owned = Store()->GetRoleBagItemNumByDataId(Ex::ParseInt(price[0]));
                         // Worked out at each click, as the stock may have changed. With a price
                         // of "7,20" and 95 owned it is 95 / 20 = 4. It is at least 1, so the
                         // panel can also show what is lacking.
                         const int32 most = std::max(perUnit > 0 ? owned / perUnit : 0, 1);
                         // Plus doesn't lower the count: with 5 chosen and only 3 still affordable
                         // it stays at 5, while the button for the most goes to 3.
                         UpdateCompoundInfo(count(compoundCount_, most));
                       }});
  };
  set(c.btnMinus, [](int32 now, int32) { return std::max(now - 1, 1); });
  set(c.btnAdd, [](int32 now, int32 most) { return std::max(std::min(now + 1, most), now); });
  set(c.btnMin, [](int32, int32) { return 1; });
  set(c.btnMax, [](int32, int32 most) { return most; });
  BindClick(c.btnCompound, On<&StorageScreen::OnClickBtnCompound>(this));
  BindClick(c.btnCancelCompound, On<&StorageScreen::OnClickBtnCancelCompound>(this));

  Listen(UIMsg::Item_Select, [this](const Message<UIMsg>& message) {
    auto index = message.data.As<int32>();
    if (index && control->object->ActiveInHierarchy())  // else it is told of goods of the shop above
      SelectItem(static_cast<size_t>(*index));
  });
  Listen(UIMsg::SoulCore_Select, [this](const Message<UIMsg>& message) { HandleSoulCoreGridSelect(message.data); });
  // A change of currency reloads the items as well, not just the three labels.
  Listen(UIMsg::Refresh_Currency, On<&StorageScreen::RefreshItems>(this));
  Listen(UIMsg::Compound_Finish, [this](const Message<UIMsg>& message) {
    // The answer brings what was made. It is shown first, then the panel closes and forgets its
    // recipe.
    auto made = message.data.As<Shared<ResItemCompound>>();
    GetItemScreen::ShowGetItems({{(*made)->id(), (*made)->count()}});
    OnClickBtnCancelCompound();
  });
  Listen(UIMsg::Item_Get, [](const Message<UIMsg>& message) {
    auto used = message.data.As<Shared<ItemUseGeneralRes>>();
    Map<int32, int32> sums;
    // Gains of the same thing are added up: 5 and 3 of one id appear as a single entry of 8.
    for (auto& gain : (*used)->reward()) sums[gain.data_id()] += gain.count();
    if (sums.empty()) return Tip("uiBuyStaminaRestored");  // all else that can be used brings something
    GetItemScreen::ShowGetItems(sums);
  });
}

// ---- Kinds

void StorageScreen::LoadAllClassesAndItems() {
  auto store = Store();
  for (auto& kind : itemClassList) {
    kind.items.clear();
    for (auto* bag : {&store->RoleBagitems, &store->RoleRuneItems, &store->RoleDrawItems})
      for (auto& [id, item] : *bag)
        if (item->iData && std::ranges::count(kind.kinds, item->iData->bag_sort())) kind.items.push_back(item);
  }
}

void StorageScreen::ShowItemMenu() {
  auto& c = *control;
  // Pages are made once and reused afterwards; a refresh only sets them up again.
  while (menuPageList.size() < itemClassList.size())
    menuPageList.push_back(AddChild(c.menuItemParnet->object, c.pageTemplate));
  for (size_t i = 0; i < itemClassList.size(); i++) {
    const bool isEmpty = itemClassList[i].items.empty();
    auto open = [this, i](auto) { ShowItemGrid(i); };
    // Colours each page as if it weren't chosen, so ShowItemGrid has to follow and mark the chosen
    // one.
    menuPageList[i]->Init(static_cast<int32>(i), itemClassList[i].id, GetUIText(itemClassList[i].name),
                          c.menuColors[isEmpty ? 2 : 0], {this, open});
    // Without its collider an empty class can't be clicked.
    if (auto collider = menuPageList[i]->pageButton->Get<Collider>()) collider->SetEnabled(!isEmpty);
  }
  c.menuItemParnet->Reposition();
}

void StorageScreen::ShowItemGrid(size_t classIndex) {
  auto& c = *control;
  if (menuPageList.empty()) return;
  // The old page gets its colour back while selectedPage still points to it.
  menuPageList[selectedPage]->SetColor(c.menuColors[itemClassList[selectedPage].items.empty() ? 2 : 0]);
  selectedPage = classIndex;
  menuPageList[classIndex]->SetColor(c.menuColors[1]);
  TransformExtension::SetY(c.menuSelectEffect, menuPageList[classIndex]->object->Position().y);
  // Sorts the class that selectedPage names, so it must come after the change above and before the
  // cells take their indexes.
  SortItems();
  const auto& items = itemClassList[classIndex].items;
  while (dropItemList.size() < items.size()) dropItemList.push_back(AddChild(c.itemGrid->object, c.itemTemplate));
  // Cells are kept for reuse. After a class of 30 a class of 12 fills the first 12 and hides the
  // other 18.
  for (size_t i = 0; i < dropItemList.size(); i++) {
    Show(dropItemList[i], i < items.size());
    if (i < items.size()) dropItemList[i]->InitItem(static_cast<int32>(i), items[i]);
  }
  for (auto& part : {c.itemInfo->object, c.itemSelectEffect}) Show(part, !items.empty());
  Show(c.soulcoreInfo, false);
  Show(c.goUseButton, false);
  // The cells must be in place before SelectItem below, which puts the frame at the position of
  // the chosen cell.
  c.itemGrid->Reposition();
  c.itemScrollView->ResetPosition();
  selectedItem = nullptr;
  if (!items.empty()) SelectItem(0);
}

void StorageScreen::SortItems() {
  // Quality and count are negated so that the highest comes first in an ascending sort: 5 and 3
  // become -5 and -3. Equal ones, and all items in the remaining mode, go by ascending score.
  auto key = [this](const RoleBagItemVo& item) {
    const int32 first = sortMode == Sorting::Quality ? -item.iData->quality()
                        : sortMode == Sorting::Count ? -item.iInfo->overlap_count()
                                                     : 0;
    return std::pair(first, item.iData->score());
  };
  Sort(itemClassList[selectedPage].items, [&](auto& a, auto& b) { return key(*a) < key(*b); });
}

void StorageScreen::OnClickSort() {
  SoundManager::PlayUISound(BtnNormalClick);
  // Goes round the modes and back to the first. End must stay the last value of Sorting, as it
  // serves as their number.
  sortMode = Sorting((static_cast<int32>(sortMode) + 1) % static_cast<int32>(Sorting::End));
  ShowItemsAnew();
}

void StorageScreen::RefreshItems() {
  LoadAllClassesAndItems();
  ShowItemMenu();
  RefreshCurrency();
  // ShowItemGrid resets the scroll position, so the redrawing is wrapped to keep the player's
  // place in the list.
  StayScrolled(control->itemScrollView, [this] { ShowItemsAnew(); });
  if (control->usePanel->IsOutdated()) Show(control->usePanel, false);
  // An open compound panel keeps its count, but stock, colour and button are worked out anew.
  if (currentCompoundInfo) UpdateCompoundInfo(compoundCount_);
}

// The same thing stays chosen while there is some of it.
void StorageScreen::ShowItemsAnew() {
  // Read before the grid is drawn, because that gives the cells other items and clears the choice.
  const int32 chosen = selectedItem ? selectedItem->ItemVo->iData->id() : 0;
  ShowItemGrid(selectedPage);
  const auto& items = itemClassList[selectedPage].items;
  auto place = std::ranges::find_if(items, [&](auto& item) { return item->iData->id() == chosen; });
  // If the thing is gone, the first item, which ShowItemGrid has already chosen, stays.
  if (place != items.end()) SelectItem(static_cast<size_t>(place - items.begin()));
}

void StorageScreen::RefreshCurrency() {
  auto show = [](Handle<Label> label, int32 id) { SetTxt(label, Store()->GetRoleBagItemVoQtyByDataId(id)); };
  show(control->lbHighCurrency, kHunYu);
  show(control->lbLowCurrency, kDiamonds);
  show(control->lbHighTicket, kHighTicket);
}

// ---- The selected one

// Forges that can't be used yet and aren't announced.
static bool IsHiddenForge(int32 jump) {
  // The keys are whole jump numbers, as JumpToPanel takes them apart. A jump that isn't listed
  // counts as not hidden.
  static const Map<int32, FunctionType> kForges = {
      {20600, FunctionType::AdvForging}, {20601, FunctionType::LegForging}, {20602, FunctionType::MasterForging}};
  auto data = DataManager::Instance();
  auto* function = kForges.Find(jump);
  return function && !data->IsFunctionOpen(*function) && !data->IsFunctionShow(*function);
}

// The caption of the button that uses it; none: it has no use.
static const char* UseOf(const Data::Item& row) {
  // The bit for use is looked at first and settles the matter. An item with both bits, 2 + 8 = 10,
  // and the effect kFragment leaves the switch without a caption and isn't offered for
  // compounding.
  if (row.function_type() & kUse) {
    switch (row.effect_type()) {
      case kPackage:
      case kChoice: return "uiBagBtnUnpack";
      case kEnergy: return "uiBagBtnUse";
      case kJump: return IsHiddenForge(row.effect_value()) ? nullptr : "uiBagBtnUse";
    }
    return nullptr;
  }
  return (row.function_type() & kCompound) && row.effect_type() == kFragment ? "uiBagBtnCompound" : nullptr;
}

void StorageScreen::SelectItem(size_t index) {
  auto& c = *control;
  // The index must lie within the cells made so far; at() throws otherwise.
  selectedItem = dropItemList.at(index);
  c.itemInfo->UpdateItemInfo(selectedItem->itemId);
  c.itemSelectEffect->SetPosition(selectedItem->object->Position());
  Show(c.itemInfo, true);
  Show(c.soulcoreInfo, false);
  const char* use = UseOf(*selectedItem->ItemVo->iData);
  Show(c.goUseButton, use != nullptr);
  if (use) c.lbUseButton->SetText(GetUIText(use));
}

void StorageScreen::HandleSoulCoreGridSelect(const Boxed& core) {
  auto view = core.As<Shared<SoulCoreItemVo>>();
  // If the message holds no soul core, the panel is updated with null.
  soulcoreInfo_->UpdateSoulCoreInfo(view ? *view : nullptr, SoulCorepBagPanelType::None);
  Show(control->itemInfo, false);
  Show(control->soulcoreInfo, true);
  Show(control->goUseButton, false);
}

void StorageScreen::OnClickUse() {
  if (!selectedItem) return;
  const auto& row = *selectedItem->ItemVo->iData;
  SoundManager::PlayUISound(BtnNormalClick);
  // Jump and fragment are handled here and return. What remains goes to the panel for use; since
  // the button shows only if UseOf finds a caption, that means packages, choices and energy.
  if (row.effect_type() == kJump) return JumpToPanel(row.effect_value());
  if (row.effect_type() == kFragment) {
    // A fragment without a recipe opens nothing.
    if (auto recipe = DataManager::Instance()->GetCompoundSoulcoreByItemId(row.id())) OpenCompoundPanel(recipe);
    return;
  }
  Show(control->usePanel, true);
  control->usePanel->InitItemId(selectedItem->ItemVo);
}

// ---- Making one thing of many

void StorageScreen::OpenCompoundPanel(Ptr<Data::CompoundSoulcore> recipe) {
  // Set first, as UpdateCompoundInfo reads it.
  currentCompoundInfo = recipe;
  Show(control->goCompoundPanel, true);
  // The recipe's id is also the id of the thing that is made.
  control->compoundTarget->InitItem(recipe->id(), 1);
  UpdateCompoundInfo(1);
}

static std::pair<int32, int32> PriceOf(const Data::CompoundSoulcore& recipe, int32 count) {
  const auto parts = Split(recipe.item_id_num1(), ',');
  // Gives the material and the amount for the whole count: "7,20" for 3 pieces gives 7 and 60.
  // Without a second part the amount is 0, and any stock is enough.
  return {Ex::ParseInt(parts[0]), parts.size() > 1 ? Ex::ParseInt(parts[1]) * count : 0};
}

void StorageScreen::UpdateCompoundInfo(int32 count) {
  auto& c = *control;
  compoundCount_ = count;
  SetTxt(c.lbCompoundCount, count);
  const auto [material, need] = PriceOf(*currentCompoundInfo, count);
  const int32 owned = Store()->GetRoleBagItemNumByDataId(material);
  // InitItem writes a number of its own, so the text of stock and need must be set after it.
  c.compoundMaterial->InitItem(material, 1);
  const std::string ownedText = std::to_string(owned);
  // With 15 owned and 60 needed it reads "15/60", and only the 15 takes the warning colour.
  c.compoundMaterial->itemNum->SetText((owned < need ? kWarningTag + ownedText + "[-]" : ownedText) + "/" +
                                       std::to_string(need));
  SetTxt(c.compoundTarget->itemNum, count);
  MarkMain(*c.btnCompound, owned >= need);
}

void StorageScreen::OnClickBtnCompound() {
  const auto [material, need] = PriceOf(*currentCompoundInfo, compoundCount_);
  // Checked at the click as well, since MarkMain is only told whether the stock suffices and the
  // handler stays bound. The panel stays open until Compound_Finish arrives.
  if (Store()->GetRoleBagItemNumByDataId(material) < need) return Refuse("EcCompoundMaterialNoEnough");
  SoundManager::PlayUISound(BtnNormalClick);
  CClientSendMessage::SendItemCompoundReq(currentCompoundInfo->id(), compoundCount_);
}

void StorageScreen::OnClickBtnCancelCompound() {
  Show(control->goCompoundPanel, false);
  // A null recipe is how RefreshItems knows that there is no compound panel to update.
  currentCompoundInfo = nullptr;
}

SCREEN(StorageScreen);
