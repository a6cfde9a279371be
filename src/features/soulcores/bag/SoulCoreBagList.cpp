// The list of the bag: what it shows, in which order, and the way through it.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum SoulCorepBagPanelType;
using enum SoulCoreSortType;
using List = SoulCoreBagCultivate;

// Asked of the store anew at each call, so the buttons, the arrows and the way around the end
// follow the bag as it is now.
int32 SoulCoreBagScreen::Count() const { return Store()->GetSoulCoreCountByBagType(sBagShowType, Listed()); }

void SoulCoreBagScreen::BindList() {
  auto& c = *control;
  // The list of the bag and the one of the cultivate page build their rows from the same template,
  // so a change to it shows in both.
  c.rows->soulCoreItemRow = c.goCultivatePanel->rows->soulCoreItemRow = c.soulCoreItemRow;
  // The index is captured by value, since the loop is long over when a tab is clicked; Choose
  // turns it into a category.
  for (size_t i = 0; i < c.tgTypes.size(); i++) BindClick(c.tgTypes[i], {this, [this, i] { Choose(i); }});
  BindClick(c.btnSort, On<&SoulCoreBagScreen::OnClickSort>(this));
  BindClick(c.btnSortOrder, On<&SoulCoreBagScreen::OnClickSortOrder>(this));
  BindClick(c.btnInfoToLast, On<&SoulCoreBagScreen::OnClickLast>(this));
  BindClick(c.btnInfoToNext, On<&SoulCoreBagScreen::OnClickNext>(this));
}

// The rows go first: if the chosen core is gone, UpdateBagInfo looks for its successor among the
// cells that ShowBagRows has just laid out.
void SoulCoreBagScreen::UpdateBagRows(bool resetPanel) {
  ShowBagRows(resetPanel);
  UpdateBagInfo();
}

// Cores, or what one needs, have come or gone. What the page tells of the chosen one stays: it may be read.
void SoulCoreBagScreen::FollowBag() {
  ShowBagRows(false);  // the one that grows may be chosen by now
  auto told = mSoulCoreBagInfo->mItemInfo;
  // If the page tells of nothing, or the store now gives another core or none for the chosen id,
  // the whole page is filled anew. Otherwise only its buttons are set again, as the price or the
  // red points may have changed.
  if (!told || told != Selected()) return UpdateBagInfo();
  mSoulCoreBagInfo->SetBagButtons();
}

void SoulCoreBagScreen::ShowBagRows(bool resetPanel) {
  auto& c = *control;
  auto store = Store();
  if (resetPanel)
    c.rows->ShowFrom(sBagShowType, SoulCoreBag, Count());
  else
    c.rows->Refresh(sBagShowType, SoulCoreBag, Count());
  SetTxt(c.lbBagStatistic,
         std::to_string(store->CurrentSoulCoreBagNum()) + "[b7b2ad]/" + std::to_string(store->MaxSoulCoreBagNum));
  Show(c.goBagSoulCoreResolveRedPoint, RedPointManager::Instance()->EnableBagSoulCoreResolveRedPoint());
  // This counts the shown category, not the whole bag: an empty category hides the buttons even
  // while others hold cores. The arrows need two cores, since with one they would lead back to it.
  const int32 count = Count();
  for (auto& part : {c.btnToCultivate, c.btnDraw}) Show(part, count > 0);
  Show(c.soulCoreCultivateBtnGrid, count > 0);
  Show(c.btnSoulCoreProtect, count > 0);
  Show(c.btnInfoToLast, count > 1);
  Show(c.btnInfoToNext, count > 1);
}

void SoulCoreBagScreen::UpdateBagInfo() {
  // Nothing to choose from: selection, figure and page are emptied together, so that none of them
  // still speaks of a core that has left.
  if (Count() < 1) {
    SoulCoreBagItem::SetSelect(nullptr);
    UpdateMonster3D(false);
    return mSoulCoreBagInfo->UpdateSoulCoreInfo(nullptr, SoulCoreBag);
  }
  if (auto core = Selected()) {
    mSoulCoreBagInfo->UpdateSoulCoreInfo(core, SoulCoreBag);
    return UpdateMonster3D(true);  // another one may have grown
  }
  // Also reached when nothing was selected, as after Choose. If the core at row 2, column 3 was
  // used up, whichever now stands there is chosen; if that place has no cell, the first cell is.
  // The click without a button then takes the usual way of selecting.
  auto& gone = SoulCoreBagItem::s_SelectBagItem;  // the next one has taken its place
  auto next = control->rows->CellAt(gone.rowIndex, gone.colIndex);
  if (auto first = control->rows->Cells(); !next && !first.empty()) next = first[0];
  if (next) next->OnClickSoulCoreItem(nullptr);
}

// ---- What it shows

void SoulCoreBagScreen::Choose(size_t type) {
  // Tabs 0 to 4 become the categories 1 to 5. Tab 5 shares category 1 with tab 0 and differs by
  // sShowsMaterials alone, which is why the test for a second click on the same tab has to compare
  // both values.
  constexpr size_t kMaterials = 5;
  const bool isMaterials = type == kMaterials;
  const auto shown = static_cast<SoulCoreBagShowType>(isMaterials ? 1 : static_cast<int32>(type) + 1);
  if (shown == sBagShowType && isMaterials == sShowsMaterials) return SoundManager::PlayUISound(UISoundID::NoClick);
  Click();
  sBagShowType = shown;
  sShowsMaterials = isMaterials;
  // The store is sorted for the new category before the rows are laid out from it. Clearing the
  // selection then makes UpdateBagInfo choose a core from the new list.
  Store()->LstSoulCoreBagOrderAssistSort();
  SoulCoreBagItem::SetSelect(nullptr);
  UpdateBagRows(true);
}

// Only draws the present sort and order; whoever changes either of them has to call it afterwards.
void SoulCoreBagScreen::ShowSort() {
  auto& c = *control;
  SetTxt(c.lbSort, GetUIText(List::SortKey(sBagSortType)));
  SetTxt(c.lbSortOrder, GetUIText(List::OrderKey(sBagSortOrder)));
  if (c.iconSortOrder)
    c.iconSortOrder->flip = sBagSortOrder == SoulCoreSortOrder::BagSortOrder_Negative ? Flip::Vertical : Flip::None;
}
void SoulCoreBagScreen::OnClickSort() {
  Click();
  // The chosen id stays, so the page goes on telling of the same core while the list is laid out
  // in its new order.
  sBagSortType = List::NextSort(sBagSortType);
  ShowSort();
  Store()->LstSoulCoreBagOrderAssistSort();
  UpdateBagRows(true);
}
void SoulCoreBagScreen::OnClickSortOrder() {
  Click();
  sBagSortOrder = List::OtherOrder(sBagSortOrder);
  ShowSort();
  Store()->LstSoulCoreBagOrderAssistSort();
  UpdateBagRows(true);
}

// ---- From one core to the next, around the end of the list

// A cell without a core changes nothing.
void SoulCoreBagScreen::SelectAt(int32 row, int32 column) {
  // Rows and columns count from 1. The cell is scrolled to before it is clicked, so the new choice
  // is in view.
  if (auto cell = control->rows->ScrollTo(row, column)) cell->OnClickSoulCoreItem(nullptr);
}

void SoulCoreBagScreen::OnClickLast() {
  Click();
  auto [row, column, id, type] = SoulCoreBagItem::s_SelectBagItem;
  if (column > 1) return SelectAt(row, column - 1);
  if (row > 1) return SelectAt(row - 1, s_GridNumPreRow);
  // From the very first cell it goes to the last core. With 4 cells a row and 10 cores, the rest
  // is 2, so column 2 of the last row; with 8 cores the rest is 0, which means a full row and
  // column 4.
  const int32 rest = Count() % s_GridNumPreRow;
  SelectAt(control->rows->limit, rest ? rest : s_GridNumPreRow);
}

void SoulCoreBagScreen::OnClickNext() {
  Click();
  auto [row, column, id, type] = SoulCoreBagItem::s_SelectBagItem;
  const int32 limit = control->rows->limit, rest = Count() % s_GridNumPreRow;
  // The last row ends at its rest unless it is full. With 4 cells a row and 10 cores, row 1,
  // column 4 leads to row 2, column 1, and row 3, column 2 leads back to the first cell.
  if (column < (row < limit || !rest ? s_GridNumPreRow : rest)) return SelectAt(row, column + 1);
  row < limit ? SelectAt(row + 1, 1) : SelectAt(1, 1);
}

// ---- For the guide

Handle<SceneObject> SoulCoreBagScreen::GetItemBtnByDataId(int32 dataId, int32 bagType, int32 selectType) {
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  // Without the cultivate page the screen was opened for the handbook and has no list to point at.
  if (!screen || !screen->mSoulCoreCultivate) return nullptr;
  if (bagType == 1) return screen->mSoulCoreCultivate->GuideSortOrder(dataId, selectType == 1);
  // The store is sorted by this id first and the rows are then laid out from their start, so
  // ButtonOf searches a list already in that order.
  Store()->LstBagSoulCoreOrderAssistSortById(dataId);
  screen->UpdateBagRows(true);
  return screen->control->rows->ButtonOf(dataId, selectType == 1);
}
