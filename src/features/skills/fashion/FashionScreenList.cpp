// What the wardrobe lists: rows of three, by kind and quality.
#include <algorithm>
#include <cmath>

#include "com/com_item.pb.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_fashion_type.pb.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/FashionScreen.h"
#include "features/skills/fashion/FashionScreenControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

// ---- All entries

Shared<FashionInfo> FashionScreen::NewEntry(Ptr<Data::FashionInfo> row) {
  // Joins the table row with the role's own record of the same id. Without such a record, info is
  // left unset.
  auto entry = MakeShared<FashionInfo>();
  entry->data = row;
  entry->isShowSelf = IsOwn();
  for (auto& mine : TempFashionInfo()->FashionInfoList())
    if (mine->DataId() == row->fashion_id()) {
      entry->info = mine->info;
      break;
    }
  // Remembered so that the sort can put the fashion asked for at the front, where the first row
  // shows it.
  if (row->fashion_id() == Store()->FashionCheckID) defaultCheck = entry;
  return entry;
}

// Some fashions are a secret until one has them.
void FashionScreen::InitLocalFashionInfoList() {
  constexpr int32 kSecret = 2;
  tempInfoList.clear();
  for (auto& row : DataManager::Instance()->GetFashionListByFashionType(FT_None))
    if (auto entry = NewEntry(row); entry->IsHave() || row->before_unlock() != kSecret) tempInfoList.push_back(entry);
  SortFashionInfoList();
}

// Lists only what the other role wears, so the rule about secrets isn't applied. The old entries
// go first, so that nothing of them stays when there is no data.
void FashionScreen::InitOtherRoleFashionInfoList() {
  tempInfoList.clear();
  if (!otherFashionInfo) return;
  if (otherFashionInfo->clothFashion) tempInfoList.push_back(NewEntry(otherFashionInfo->clothFashion));
  for (auto* worn : {&otherFashionInfo->commonFashionDic, &otherFashionInfo->weaponFashionDic})
    for (auto& [place, row] : *worn) tempInfoList.push_back(NewEntry(row));
  SortFashionInfoList();
}

// The one to be selected, what the role wears, what it has; then by how much of the price it has.
void FashionScreen::SortFashionInfoList() {
  std::vector<std::pair<std::pair<int32, int32>, Shared<FashionInfo>>> ranked;
  for (auto& entry : tempInfoList) {
    const int32 rank = entry == defaultCheck ? 0 : IsWorn(*entry) ? 1 : entry->IsHave() ? 2 : 3;
    // Smaller keys come first, hence the minus: of two fashions not owned, with counts of 3 and 5,
    // the keys are {3, -3} and {3, -5}, and the one with 5 leads. Ranks 0 to 2 have no second key,
    // and the stable sort keeps their order.
    ranked.push_back({{rank, rank == 3 ? -entry->ConsumeBagCount() : 0}, entry});
  }
  std::ranges::stable_sort(ranked, {}, [](auto& entry) { return entry.first; });
  std::ranges::transform(ranked, tempInfoList.begin(), [](auto& entry) { return entry.second; });
}

// All entries are made anew, and cells are matched with the selection by identity, so an old
// selection would match none of them. UpdateFashionGrid clears it.
void FashionScreen::RefreshItemFashionList() {
  InitLocalFashionInfoList();
  UpdateFashionGrid();
}

// ---- Those that are shown

std::vector<Shared<FashionInfo>> FashionScreen::GetFashionInfoList(const Data::FashionType& type) const {
  const std::string state = std::to_string(type.status());
  std::vector<Shared<FashionInfo>> found;
  for (auto& entry : tempInfoList) {
    auto& row = *entry->data;
    // Type 0 takes every kind. The weapon types are told apart by their state as well: the row's
    // state_limit must contain it as text.
    const bool isOfType = type.fashion_type() == 0 ||
                          (row.fashion_type() == type.fashion_type() &&
                           (type.fashion_type() != FT_Weapon || row.state_limit().find(state) != std::string::npos));
    if (isOfType && (selectQuality == 0 || selectQuality == row.fashion_quality()) && (!isHave || entry->IsHave()))
      found.push_back(entry);
  }
  return found;
}

void FashionScreen::UpdateFashionGrid() {
  if (!selectType) return;  // there is no list yet
  currentShowFashionList = GetFashionInfoList(*selectType->typeInfo);
  auto& c = *control;
  constexpr size_t perRow = FashionInfoItemRow::rowLimit;
  // Rounds up, so that a last row that isn't full still counts: with three to a row, 7 entries
  // give (7 + 2) / 3 = 3 rows.
  const auto rows = static_cast<int32>((currentShowFashionList.size() + perRow - 1) / perRow);
  sumHeight = static_cast<float>(rows * c.wrapContent->itemSize);
  // Rows are numbered downwards from 0: three rows have the indices 0, -1 and -2, so minIndex is 1
  // - 3 = -2. With one row or none it stays at -1, and OnInitializeItem then finds no entries for
  // the row too many.
  c.wrapContent->minIndex = std::min(1 - rows, -1);  // a list of one row would have no end
  c.wrapContent->maxIndex = 0;
  c.wrapContent->SortBasedOnScrollMovement();
  c.scFashionList->ResetPosition();
  // Called by hand because the bar depends on sumHeight, which has just changed without a drag.
  OnSCDrag();
  ClearSelection();
  ClearDetails();

  // A reference into the store, so setting it to 0 uses the request up, and later updates don't
  // select again. If the filters leave the fashion out, no cell is found and the id waits for the
  // next update.
  int32& wanted = Store()->FashionCheckID;
  if (auto cell = wanted ? GetFashionInfoItem(wanted) : nullptr) {
    wanted = 0;
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Fashion_Select, 0, cell);
  }
}

void FashionScreen::OnInitializeItem(Handle<SceneObject> go, int32, int32 realIndex) {
  constexpr size_t perRow = FashionInfoItemRow::rowLimit;
  // Index -2 with three to a row starts at entry 6 and takes 6 to 8, or fewer where the list ends.
  // Beyond the end the row gets an empty vector.
  const size_t from = static_cast<size_t>(std::abs(realIndex)) * perRow;
  std::vector<Shared<FashionInfo>> entries;
  for (size_t i = from; i < std::min(from + perRow, currentShowFashionList.size()); i++)
    entries.push_back(currentShowFashionList[i]);
  go->Get<FashionInfoItemRow>()->UpdateRowInfo(entries);
  // The cells now stand for other entries, so the mark has to be set again.
  MarkSelection();
}

void FashionScreen::MarkSelection() {
  // A cell without an entry must be ruled out first: with nothing selected, both sides would be
  // null and the empty cell would be marked.
  for (auto& row : control->itemRowList)
    for (auto& cell : row->itemList) cell->SetSelect(cell->info && cell->info == selectFashion);
}

void FashionScreen::OnSCDrag() {
  auto panel = control->scFashionList->GetPanel();
  // The lower edge of what is in view. With a list of 600, a view of 300 and an offset of 150, it
  // is 450, and the bar is filled to 0.75; at the top it already stands at 0.5.
  const float seen = std::abs(panel->clipOffset.y) + panel->ViewSize().y;
  Show(control->spProgress->object->Parent(), sumHeight > panel->ViewSize().y);
  control->spProgress->fillAmount = sumHeight > 0 ? std::min(seen / sumHeight, 1.0f) : 1;
}

// Looks only through the cells, not the whole list, so it returns null for a fashion whose row is
// out of view.
Handle<FashionInfoItem> FashionScreen::GetFashionInfoItem(int32 dataId) const {
  for (auto& row : control->itemRowList)
    for (auto& cell : row->itemList)
      if (cell->info && cell->info->DataId() == dataId) return cell;
  return nullptr;
}

// ---- Kinds

void FashionScreen::InitFashionTypeBtnList() {
  auto fill = [](const Ptr<Data::FashionType>& row, Handle<FashionTypeButtonItem> button) {
    button->object->name = "btnButtonTemp" + std::to_string(row->fashion_type());
    button->Init(row);
    button->SetSelect(false);
  };
  fashionTypeButtonItemList =
      CommonUtil::InitGridList(DataManager::Instance()->GetFashionTypeByJob(roleId), control->gridButton,
                               control->btnFashionTypeTemplate, fill, true);
  // Needs the typeInfo that Init has set on each button.
  UpdateBtnRedPoint();
}

void FashionScreen::UpdateBtnRedPoint() {
  // The button for all kinds is set aside until the end, since its mark sums up the others. It may
  // therefore stand anywhere in the list.
  Handle<FashionTypeButtonItem> all;
  bool isAny = false;
  for (auto& button : fashionTypeButtonItemList) {
    if (button->typeInfo->fashion_type() == 0) {
      all = button;
      continue;
    }
    const bool isMarked = RedPointManager::Instance()->CheckFashionByFashionType(button->typeInfo);
    button->SetRedPoint(isMarked);
    isAny |= isMarked;
  }
  if (all) all->SetRedPoint(isAny);
}

void FashionScreen::OnTypeSelect(const Message<UIMsg>& message) {
  auto button = message.data.As<FashionTypeButtonItem>();
  // Choosing the same kind again does nothing, which also keeps the scroll position and the
  // selection.
  if (!button || button == selectType) return;
  if (selectType) selectType->SetSelect(false);
  // Has to be set before UpdateFashionGrid, which filters by it.
  selectType = button;
  selectType->SetSelect(true, control->goSelectEff);
  UpdateFashionGrid();
  if (auto& place = selectType->typeInfo->camera_info(); !place.empty()) MoveCameraFor(place);
}

// ---- Filters

void FashionScreen::OnQualitySelect(const Message<UIMsg>& message) {
  auto quality = message.data.As<int32>();
  // Tests whether the message carries a number at all; quality 0 is a valid choice and passes.
  if (!quality) return;
  // Closes the choice even if the quality stays the same.
  Show(control->goQualityLimit, false);
  if (std::exchange(selectQuality, *quality) == *quality) return;
  UpdateFashionGrid();
  auto choice = control->btnQualityList.at(static_cast<size_t>(*quality));  // stands on the button from now on
  SetTxt(control->btnOpenQualitySelect->GetBelow<Label>(true), choice->GetBelow<Label>(true)->Text());
}

void FashionScreen::OnIsHaveSelect(const Message<UIMsg>& message) {
  auto value = message.data.As<bool>();
  // Only a message that carries the present value flips the filter: false while isHave is false
  // turns it on, whereas true is then ignored.
  if (!value || *value != isHave) return;
  isHave = !isHave;
  UpdateFashionGrid();
}

void FashionScreen::OnRedPointRefresh(const Message<UIMsg>& message) {
  auto type = message.data.As<RedPointType>();
  if (IsOwn() && type && (*type == RedPointType::ALL || *type == RedPointType::FASHIONSCREEN)) UpdateBtnRedPoint();
}
